/*
 * Paints the pictures of the effects from formulas, without any image files. PaintRow sets several
 * pictures side by side in one image and gives each a square of -1..1, in which a function works
 * out the colour of a point. Most shapes are a distance to an edge that Smooth turns into opacity,
 * so edges stay soft. What moves between pictures is left to whoever shows them. The pictures for
 * skills are mainly white with varying opacity, so that any tint can be laid on them.
 */
#include "effect_pictures.h"

#include <cmath>
#include <glm/gtc/constants.hpp>

#include "noise.h"
#include "paint.h"

namespace {

constexpr int side = 64;  // pixels of one picture

// Calls `color` with the picture's number and a place in it: -1..1, y upwards.
Image PaintRow(int count, int size, const std::function<Color(int, Vec2)>& color) {
  return Paint(size * count, size, [&](Vec2 at) {
    // With 4 pictures, 0.3 across gives column 1.2: picture 1, at x = 2 * 0.2 - 1 = -0.6. The y is
    // turned round, because image rows count downwards.
    const float column = at.x * static_cast<float>(count), number = std::floor(column);
    return color(static_cast<int>(number), {2 * (column - number) - 1, 1 - 2 * at.y});
  });
}

// A soft round cloud with a frayed edge; 0 outside.
float Cloud(Vec2 at, uint32_t seed) {
  const float frayed = Layered(3 + 2.2f * at.x, 3 + 2.2f * at.y, 3, seed) - 0.5f;
  // The second factor is 0 from radius 1 on, whatever the noise does, so a cloud never spills into
  // its neighbour in the row.
  return Smooth(0.92f, 0.1f, glm::length(at) + 0.75f * frayed) * Smooth(1, 0.8f, glm::length(at));
}

// Without the max, points beyond radius 1 would give pow a negative base, which is no number for
// broken exponents.
float Shining(Vec2 at, float sharpness) { return std::pow(std::max(0.f, 1 - glm::length(at)), sharpness); }

// Each is the right half, with the body at its left edge. Places are 0..1 from the body, and -1..1 to the
// front.

float Oval(Vec2 at, Vec2 middle, Vec2 half) { return glm::length((at - middle) / half); }  // 1 at its edge

Color Butterfly(Vec2 at, Color color) {
  constexpr Color dark{0.20f, 0.13f, 0.10f};
  // The body is tested first, so it covers the wings' inner ends.
  if (Oval(at, {0, 0.05f}, {0.10f, 0.55f}) < 1) return dark;
  // The smaller of the two distances joins fore and hind wing into one shape.
  const float edge =
      std::min(Oval(at, {0.40f, 0.40f}, {0.50f, 0.50f}), Oval(at, {0.30f, -0.38f}, {0.38f, 0.50f}));
  const float spot = Oval(at, {0.62f, 0.46f}, {0.11f, 0.13f});
  // The wing keeps its colour just where it is away from both the spot and the edge; either factor
  // at 0 makes it dark.
  color = Lerp(dark, color, Smooth(0.6f, 1.1f, spot) * Smooth(0.97f, 0.82f, edge));
  color.a = Smooth(1.03f, 0.96f, edge);
  return color;
}

Color Dragonfly(Vec2 at) {
  if (Oval(at, {0, -0.1f}, {0.09f, 0.88f}) < 1) return {0.10f, 0.42f, 0.62f};
  const float edge =
      std::min(Oval(at, {0.46f, 0.42f}, {0.48f, 0.13f}), Oval(at, {0.43f, 0.12f}, {0.45f, 0.15f}));
  const float border = 0.5f * Smooth(0.7f, 0.95f, edge);
  return {0.80f - 0.6f * border, 0.94f - 0.7f * border, 1 - 0.8f * border, 0.8f * Smooth(1.04f, 0.94f, edge)};
}

Color Gull(Vec2 at) {
  if (Oval(at, {0, 0.05f}, {0.09f, 0.42f}) < 1) return {0.97f, 0.97f, 0.95f};
  // The wing's middle line starts at 0.12 by the body, rises to about 0.29 and bends back to about
  // -0.23 at the tip.
  const float middle = 0.12f + 0.22f * std::sin(3.6f * at.x) - 0.25f * at.x * at.x;
  // Positive within the wing, whose half width falls from 0.21 at the body to 0.02 at the tip.
  const float inside = 0.19f * std::sqrt(std::max(0.f, 1 - at.x)) + 0.02f - std::abs(at.y - middle);
  Color color = Lerp({0.93f, 0.94f, 0.95f}, {0.62f, 0.66f, 0.71f}, Smooth(-0.1f, 0.05f, at.y - middle));
  color = Lerp(color, {0.15f, 0.15f, 0.17f}, Smooth(0.8f, 0.86f, at.x));
  color.a = Smooth(0, 0.04f, inside);
  return color;
}

}  // namespace

Image SmokeStages() {
  return PaintRow(smokeStages, side, [](int stage, Vec2 at) {
    // The middle of each stage is taken, so neither the first nor the last is quite empty.
    const float life = (static_cast<float>(stage) + 0.5f) / smokeStages;
    const float dense = 0.5f * Smooth(-0.05f, 0.07f, life) * std::pow(1 - life, 1.3f);
    const float tone = 0.80f + 0.12f * life + 0.10f * at.y;  // lit from above
    // All stages use one seed, so a puff keeps its shape as it passes from stage to stage.
    return Color{tone, tone, tone * 1.01f, dense * Cloud(at, 300)};
  });
}

Image Puffs() {
  return PaintRow(puffs, side, [](int number, Vec2 at) {
    const float tone = 0.86f + 0.14f * at.y;
    // Here each picture has its own seed, so the puffs differ in shape.
    return Color{tone, tone, tone, Cloud(at, 310 + 10 * static_cast<uint32_t>(number))};
  });
}

Image Flames() {
  return PaintRow(flames, side, [](int number, Vec2 at) {
    const auto seed = static_cast<uint32_t>(350 + number);
    // A drop with its tip up, which leans and licks.
    const float height = 0.5f + 0.5f * at.y;
    // The lean grows with height, so the foot of the flame stays in place.
    const float lean = 0.5f * height * (Noise(2.5f * height, 0, seed) - 0.5f);
    // The small addition keeps the division below from dividing by zero at the tip and the foot.
    const float width = 0.62f * std::sqrt(std::max(0.f, 1 - height)) * Smooth(0, 0.3f, height) + 0.001f;
    const float inside = 1 - std::abs(at.x - lean) / width;
    const float hot = SmoothStep(inside * 1.3f) * Smooth(0.02f, 0.2f, height);
    // Red stays full while heat adds green and then blue, so the core is pale yellow and the rim
    // red.
    return Color{1, 0.35f + 0.6f * hot * (1 - 0.5f * height), 0.08f + 0.5f * hot * hot * (1 - height), hot};
  });
}

Image Panes() {
  return PaintRow(1, side, [](int, Vec2 at) {
    // Two by three panes: the value is 0 in the middle of a pane and 0.5 on the bars between them.
    const Vec2 pane = glm::abs(glm::fract((0.5f + 0.5f * at) * Vec2(2, 3)) - 0.5f);
    const float glass = Smooth(0.44f, 0.36f, std::max(pane.x, pane.y)) *
                        Smooth(0.86f, 0.8f, std::max(std::abs(at.x), std::abs(at.y)));
    // Brightest at the bottom, 1 against 0.5 at the top, as from a candle on the sill.
    return Color{1, 1, 1, glass * (0.75f - 0.25f * at.y)};
  });
}

Image Beam() {
  return PaintRow(1, side, [](int, Vec2 at) {
    // The beam widens from 0.12 at the lamp to the full picture, while its light falls with the
    // square: a quarter is left halfway.
    const float far = 0.5f + 0.5f * at.y, width = 0.12f + 0.88f * far;
    return Color{1, 1, 1,
                 Smooth(1, 0, std::abs(at.x) / width) * (1 - far) * (1 - far) * Smooth(0, 0.2f, far)};
  });
}

Image Glow() {
  return PaintRow(1, side, [](int, Vec2 at) { return Color{1, 1, 1, Shining(at, 2.2f)}; });
}

Image Spark() {
  return PaintRow(1, side, [](int, Vec2 at) {
    // Squeezing one axis by 7 turns the round shine into a thin ray, once lying and once standing.
    const float rays = std::max(Shining(at * Vec2(1, 7), 1.6f), Shining(at * Vec2(7, 1), 1.6f));
    return Color{1, 1, 1, std::min(1.f, rays + Shining(at * 1.8f, 2))};
  });
}

Image Impact() {
  constexpr int spikes = 11;
  return PaintRow(1, 128, [](int, Vec2 at) {
    float light = Shining(at * 3.2f, 1.2f);
    for (int i = 0; i < spikes; ++i) {
      // Each spike has a slot of about 33 degrees and strays over at most 0.6 of it, so two never
      // fall together.
      const float angle = glm::two_pi<float>() * (static_cast<float>(i) + 0.6f * Random(i, 0, 370)) / spikes;
      const Vec2 way{std::cos(angle), std::sin(angle)};
      const float length = 0.45f + 0.5f * Random(i, 1, 370), far = glm::dot(at, way) / length;
      // This drops what lies behind the middle or beyond the tip, and keeps the root below from a
      // negative number.
      if (far <= 0 || far >= 1) continue;
      const float aside = std::abs(at.x * way.y - at.y * way.x);
      light = std::max(light, Smooth(0.13f * (1 - far), 0, aside) * std::sqrt(1 - far));
    }
    return Color{1, 1, 1, std::min(1.f, light)};
  });
}

Image Ring() {
  return PaintRow(1, side, [](int, Vec2 at) {
    const float away = glm::length(at);
    // The fourth power leaves a long faint inside and a bright rim, which ends before the picture
    // does.
    return Color{1, 1, 1, std::pow(Smooth(0.35f, 0.9f, away), 4.f) * Smooth(0.98f, 0.92f, away)};
  });
}

Image Splinters() {
  return PaintRow(splinters, side, [](int number, Vec2 at) {
    // `widest` stays within 0.35 of the middle, so neither division below can come near zero.
    const float widest = 0.7f * (Random(number, 0, 360) - 0.5f), middle = 0.5f * widest * at.y;
    const float width = 0.44f * (at.y < widest ? (1 + at.y) / (1 + widest) : (1 - at.y) / (1 - widest));
    const float inside = Smooth(0, 0.08f, width - std::abs(at.x - middle));
    // One side is darker, like a second face, and the ridge between them glows.
    const float facet = at.x > middle ? 0.55f : 1, hot = Smooth(0.07f, 0, std::abs(at.x - middle));
    return Color{0.42f * facet + 0.58f * hot, 0.38f * facet + 0.2f * hot, 0.50f * facet * (1 - hot), inside};
  });
}

Image Wings() {
  constexpr Color butterflies[] = {{0.98f, 0.86f, 0.30f},
                                   {0.97f, 0.97f, 0.93f},
                                   {0.96f, 0.52f, 0.16f},
                                   {0.42f, 0.62f, 0.96f},
                                   {0.93f, 0.45f, 0.62f}};
  // Butterflies are looked up by picture number, so their colours must fill all numbers before
  // `dragonfly`.
  static_assert(std::size(butterflies) == dragonfly);
  return PaintRow(wings, side, [&](int number, Vec2 at) {
    // The wing painters measure x from the body, 0..1, so the square's left edge becomes 0.
    const Vec2 from{0.5f + 0.5f * at.x, at.y};
    if (number == gull) return Gull(from);
    return number == dragonfly ? Dragonfly(from) : Butterfly(from, butterflies[number]);
  });
}

Image Leaves() {
  constexpr Color colors[leaves] = {
      {0.62f, 0.70f, 0.26f}, {0.86f, 0.70f, 0.24f}, {0.84f, 0.46f, 0.18f}, {0.52f, 0.62f, 0.24f}};
  return PaintRow(leaves, side, [&](int number, Vec2 at) {
    // The factor 1.08 lets the width reach 0 at about 0.93, so both tips lie within the picture.
    const float along = at.y * 1.08f, width = 0.46f * (1 - along * along) * (1 - 0.25f * along);
    const float vein = 0.78f + 0.22f * Smooth(0, 0.09f, std::abs(at.x));
    const Color base = colors[number];
    return Color{base.r * vein, base.g * vein, base.b * vein, Smooth(0, 0.08f, width - std::abs(at.x))};
  });
}

// ---- Of skills. They are white, and get their colours when they are shown.

namespace {

// The limits let the formulas below overshoot.
Color White(float opaque) { return {1, 1, 1, std::clamp(opaque, 0.f, 1.f)}; }
float Up(float y) { return 0.5f + 0.5f * y; }  // 0..1

}  // namespace

Image Crescent() {
  return PaintRow(1, side, [](int, Vec2 at) {
    const float head = Up(at.x), outside = Up(at.y);
    const float edge = Smooth(1, 0.93f, outside) * Smooth(1, 0.9f, head);
    // The light gathers at the right end and the outer edge, and fades to nothing towards the tail
    // and the inside.
    return White(edge * std::pow(head, 1.1f) * (0.4f * outside + 0.6f * std::pow(outside, 3.f)));
  });
}

Image Shock() {
  return PaintRow(1, side, [](int, Vec2 at) {
    // x plays no part, so the picture can be laid around a ring without a seam.
    const float outside = Up(at.y);
    return White(Smooth(1, 0.9f, outside) * (0.3f * outside * outside + 0.7f * std::pow(outside, 7.f)));
  });
}

Image Column() {
  return PaintRow(1, side, [](int, Vec2 at) {
    const float up = Up(at.y), aside = std::abs(at.x);
    // Bright at the core and near the foot; the last factor softens the foot itself, so it has no
    // hard line.
    return White(Smooth(1, 0, aside) * (0.55f + 0.45f * Smooth(0.4f, 0, aside)) * std::pow(1 - up, 1.3f) *
                 Smooth(0, 0.12f, up));
  });
}

Image Ribbon() {
  return PaintRow(1, side, [](int, Vec2 at) {
    return White(Smooth(1, 0.1f, std::abs(at.y)) * Smooth(0, 0.7f, Up(at.x)) * Smooth(1, 0.9f, Up(at.x)));
  });
}

Image Lightnings() {
  return PaintRow(lightnings, 2 * side, [](int number, Vec2 at) {
    // Seeds are 7 apart and each bolt uses two layers, so no two bolts share their bends.
    const auto seed = static_cast<uint32_t>(360 + 7 * number);
    const auto way = [&](float y, uint32_t own) {
      const auto jag = [&](float steps, uint32_t layer) {  // straight from bend to bend
        const float place = steps * Up(y), bend = std::floor(place);
        const auto aside = [&](float which) {
          return Random(static_cast<int>(which), 0, own + layer) - 0.5f;
        };
        return glm::mix(aside(bend), aside(bend + 1), place - bend);
      };
      // Five coarse bends and thirteen fine ones; together they stray at most 0.55 from the
      // middle, so the bolt stays in the picture.
      return 0.8f * jag(5, 1) + 0.3f * jag(13, 2);
    };
    const float main = std::abs(at.x - way(at.y, seed)), ends = Smooth(1, 0.9f, std::abs(at.y));
    // The branch leaves the main bolt at y = 0.2, where its distance is 0, and moves away further
    // down. To which side, and how far, is set by the picture's number.
    const float branch =
        std::abs(at.x - way(at.y, seed) - 0.9f * (0.2f - at.y) * (Random(number, 1, 361) - 0.5f) * 2);
    const float forked = at.y < 0.2f ? Smooth(0.05f, 0, branch) * (1 + at.y) : 0;
    // A thin core, a wide faint glow and the branch; the strongest wins, so they do not add up
    // where they cross.
    return White(ends *
                 std::max({Smooth(0.075f, 0.02f, main), 0.45f * Smooth(0.4f, 0, main), 0.7f * forked}));
  });
}

Image Bubble() {
  return PaintRow(1, 2 * side, [](int, Vec2 at) {
    const float away = glm::length(at), shine = Smooth(0.3f, 0, glm::length(at - Vec2(-0.38f, 0.42f)));
    // The seventh power keeps the inside at about 0.10 and lights up the rim, as a thin skin does.
    return White(Smooth(1, 0.95f, away) * (0.10f + 0.9f * std::pow(away, 7.f) + 0.35f * shine));
  });
}

Image Serpent() {
  return PaintRow(1, 2 * side, [](int, Vec2 at) {
    const float along = Up(at.x);  // from the tail to the nose
    const float neck = Smooth(0.78f, 0.84f, along);
    const float body = (0.06f + 0.34f * std::sqrt(along)) * (1 - 0.3f * neck);
    // A saw that falls from one spike to the next, fourteen along the body. The spikes end at the
    // neck and are added to the upper side alone.
    const float tooth = 14 * along - std::floor(14 * along);
    const float spikes = 0.28f * (1 - tooth) * (1 - neck) * Smooth(0, 0.2f, along);
    // An ellipse around 0.88, from 0.79 to 0.97; outside it the max gives 0 instead of a root of a
    // negative number.
    const float skull = 0.62f * std::sqrt(std::max(0.f, 1 - std::pow((along - 0.88f) / 0.09f, 2.f)));
    const float snout = along > 0.88f ? 0.40f * Smooth(1.01f, 0.97f, along) : 0;
    const float horns = along > 0.74f && along < 0.86f ? 0.9f * (0.86f - along) / 0.12f : 0;
    // A wedge that opens towards the nose. It is negative inside the gap, and elsewhere 1, too
    // large to matter in the min below.
    const float mouth = along > 0.91f ? std::abs(at.y + 0.12f) - 1.6f * (along - 0.91f) : 1.f;
    const float width = std::max({body * Smooth(1, 0.95f, along), skull, snout}) + (at.y > 0 ? spikes : 0);
    const float horn = std::abs(at.y - 0.45f - 0.4f * horns) < 0.09f && horns > 0 ? 0.05f : -1.f;
    // Positive is inside. The mouth is cut out of the body, and the horn is joined on last, so
    // that it may stand outside the body's width.
    const float inside = std::max(std::min(width - std::abs(at.y), mouth), horn);
    const float scales = 0.8f + 0.2f * std::sin(90 * along + 4 * std::cos(9 * at.y));
    const bool eye = glm::length((Vec2(along, at.y) - Vec2(0.89f, 0.25f)) * Vec2(9, 1.2f)) < 0.12f;
    const float light = eye ? 0.05f : scales * (0.55f + 0.45f * Smooth(0, 0.25f, inside));
    return Color{light, light, light, Smooth(0, 0.05f, inside) * Smooth(0, 0.10f, along)};
  });
}

Image Charm() {
  return PaintRow(1, side, [](int, Vec2 at) {
    const Vec2 paper = glm::abs(at) / Vec2(0.46f, 0.94f);
    // The distance to the nearest stroke: one upright, two bars and a wavy line. Adding 1 beyond
    // 0.3 ends the bars and the wave there.
    const float writing =
        std::min({std::abs(at.x), std::abs(std::abs(at.y) - 0.35f) + (std::abs(at.x) > 0.3f ? 1.f : 0.f),
                  std::abs(at.y - 0.1f * std::sin(9 * at.x)) + (std::abs(at.x) > 0.3f ? 1.f : 0.f)});
    const float ink = Smooth(0.09f, 0.05f, writing) * Smooth(0.8f, 0.75f, std::abs(at.y));
    Color color = Lerp({1, 0.95f, 0.72f}, {0.85f, 0.08f, 0.05f}, ink);
    color.a = std::max(paper.x, paper.y) < 1 ? 1.f : 0.f;
    return color;
  });
}

Image Rock() {
  return PaintRow(1, side, [](int, Vec2 at) {
    // The grain varies around 1, and the tone rises from 0.45 at the bottom to 0.85 at the top, as
    // if lit from above.
    const float grain = 0.75f + 0.5f * Layered(6 * at.x, 6 * at.y, 3, 370),
                tone = grain * (0.45f + 0.4f * Up(at.y));
    return Color{tone, 0.93f * tone, 0.84f * tone};
  });
}
