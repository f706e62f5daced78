/*
 * Computes the pictures of auras and clear wings from formulas, one pixel at a time. TulipRing and
 * Rays are plain white with the shape held in alpha alone, which leaves the colour to the aura
 * that uses them, while ClearWing mixes its own colours.
 */
#include "attire_pictures.h"

#include <glm/gtc/constants.hpp>

#include "brushes.h"
#include "paint.h"

Image TulipRing(float turn) {
  constexpr int petals = 8;
  return Paint(160, 160, [=](Vec2 at) {
    const Vec2 from = (at - 0.5f) * 2.f;
    const float away = glm::length(from),
                angle = std::atan2(from.y, from.x) / glm::two_pi<float>() * petals + turn;
    // Dropping the whole part leaves the place within one of eight sectors, from -0.5 to 0.5, so a
    // single tulip repeats all around. Adding 1 to `turn` moves on by exactly one sector and gives
    // the same picture.
    const float along = angle - std::floor(angle) - 0.5f;
    const float flower = Tulip({along * 2.1f, (away - 0.78f) * 3.1f});
    const float ring = std::exp(-1800 * (away - 0.60f) * (away - 0.60f)) +
                       0.6f * std::exp(-2600 * (away - 0.95f) * (away - 0.95f));
    const float haze = 0.16f * std::exp(-30 * (away - 0.76f) * (away - 0.76f));
    return Color{1, 1, 1, std::min(1.f, flower * 0.95f + ring + haze)};
  });
}

Image Rays(int number) {
  return Paint(96, 96, [=](Vec2 at) {
    const Vec2 from = (at - 0.5f) * 2.f;
    const float away = glm::length(from), angle = std::atan2(from.y, from.x);
    const float rays = std::pow(std::abs(std::cos(angle * 3 + float(number) * 0.8f)), 18.f) +
                       0.6f * std::pow(std::abs(std::cos(angle * 5 + float(number) * 1.9f)), 30.f);
    // The fade reaches 0 at a distance of 1, where the circle touches the picture's sides, so the
    // square's border cuts no ray.
    return Color{1, 1, 1, std::min(1.f, rays * SmoothStep((1 - away) * 1.2f) * (1 - 0.5f * away))};
  });
}

namespace {

// Between the veins one sees through them. `at`: from the back to the tip, and down.
float Outline(Vec2 at) {  // 1 inside
  const auto lobe = [&](Vec2 middle, Vec2 size, float turn) {
    const Vec2 d = at - middle;
    return Spotted({d.x * std::cos(turn) + d.y * std::sin(turn), d.y * std::cos(turn) - d.x * std::sin(turn)},
                   size, 0.035f);
  };
  return std::max(lobe({0.52f, 0.31f}, {0.50f, 0.24f}, -0.42f), lobe({0.36f, 0.70f}, {0.37f, 0.19f}, 0.62f));
}

}  // namespace

Image ClearWing(const Color& near, const Color& far) {
  return Paint(256, 256, [=](Vec2 at) {
    // Stretching the coordinates by 1.06 about the middle gives a slightly smaller wing; what lies
    // in the full one but not in the smaller is the rim.
    const float inside = Outline(at), rim = inside * (1 - Outline((at - 0.5f) * 1.06f + 0.5f));
    const float angle = std::atan2(at.y - 0.47f, at.x + 0.02f), away = glm::length(at - Vec2(0, 0.47f));
    const float rays = std::pow(std::abs(std::cos(angle * 9)), 26.f);
    const float rings = std::pow(std::abs(std::cos(away * 21 + 1.6f * std::sin(angle * 9))), 30.f) * 0.7f;
    const float vein = std::clamp(std::max(rays, rings) + 1.4f * rim, 0.f, 1.f);
    const float glint = Noise(at.x * 30, at.y * 30, 121);
    const Color ice = Lerp(near, far, Smooth(0.2f, 0.9f, away + 0.3f * (glint - 0.5f)));
    const Color shown = Lerp(ice, {0.97f, 0.99f, 1}, 0.85f * vein);
    return Color{shown.r, shown.g, shown.b,
                 inside * std::clamp(0.42f + 0.55f * vein + 0.2f * glint, 0.f, 1.f)};
  });
}
