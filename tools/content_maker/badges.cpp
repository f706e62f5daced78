/*
 * Draws badges from distances to simple shapes and writes them as PNG: plates with letters, three
 * medals with digits, and a crown. Letters and digits are lists of points, which Written turns
 * into a distance, so that one measure gives both the fill and the wider dark outline of a plate's
 * text. Each picture is coloured in layers from back to front, and its alpha is set last from the
 * outer shape.
 */
#include "badges.h"

#include <span>

#include "content_folder.h"
#include "emblems.h"
#include "icons.h"
#include "paint.h"
#include "shade.h"

namespace {

constexpr Color white{1, 0.98f, 0.92f}, ink{0.05f, 0.05f, 0.08f};

using Stroke = std::vector<Vec2>;  // of a letter that reaches from -0.5 to 0.5 across, and 0.7 up and down

// y grows downwards, so -0.7 is the top of a letter.
const Stroke letterG{{0.45f, -0.42f}, {0.2f, -0.7f}, {-0.2f, -0.7f}, {-0.45f, -0.4f}, {-0.45f, 0.4f},
                     {-0.2f, 0.7f},   {0.2f, 0.7f},  {0.45f, 0.4f},  {0.45f, 0.05f},  {0.08f, 0.05f}};
const Stroke letterM{{-0.5f, 0.7f}, {-0.5f, -0.7f}, {0, 0.15f}, {0.5f, -0.7f}, {0.5f, 0.7f}};
const Stroke letterS{{0.42f, -0.45f}, {0.2f, -0.7f}, {-0.2f, -0.7f}, {-0.42f, -0.45f},
                     {-0.42f, -0.2f}, {-0.2f, 0},    {0.2f, 0},      {0.42f, 0.2f},
                     {0.42f, 0.45f},  {0.2f, 0.7f},  {-0.2f, 0.7f},  {-0.42f, 0.45f}};
// The digit 1 is at index 0, which is why MakeBadges adds 1 for the file's name.
const Stroke digits[] = {{{-0.25f, -0.42f}, {0.06f, -0.7f}, {0.06f, 0.7f}},
                         {{-0.4f, -0.4f},
                          {-0.2f, -0.7f},
                          {0.2f, -0.7f},
                          {0.4f, -0.4f},
                          {0.34f, -0.1f},
                          {-0.4f, 0.7f},
                          {0.42f, 0.7f}},
                         {{-0.4f, -0.5f},
                          {-0.15f, -0.7f},
                          {0.2f, -0.7f},
                          {0.4f, -0.42f},
                          {0.36f, -0.18f},
                          {0.06f, 0},
                          {0.36f, 0.18f},
                          {0.4f, 0.42f},
                          {0.2f, 0.7f},
                          {-0.15f, 0.7f},
                          {-0.4f, 0.5f}}};

// The distance to the nearest stretch between two neighbouring points, in the letter's own units.
// A stroke of fewer than two points gives 9, far enough away that nothing is drawn.
float Written(Vec2 p, const Stroke& stroke, float width) {
  float nearest = 9;
  for (size_t i = 1; i < stroke.size(); ++i)
    nearest = std::min(nearest, Line(p, stroke[i - 1], stroke[i], width));
  return nearest;
}

// ---- Staff: a plate with their initials

constexpr Vec2 plate{330, 84};  // pixels

Color StaffPlate(Vec2 pixel, std::span<const Stroke> letters, const Color& ground) {
  const float height = 22, step = 56;
  const float shape = Box(pixel, plate / 2.0f, plate / 2.0f - 2.0f, 30);
  float text = 999;
  for (size_t i = 0; i < letters.size(); ++i) {
    // Centres the row on the plate: two letters stand at 165 - 28 = 137 and 165 + 28 = 193, three
    // at 109, 165 and 221.
    const float x = plate.x / 2 + step * (static_cast<float>(i) - static_cast<float>(letters.size() - 1) / 2);
    // Dividing by 22 * 1.15 = 25.3 takes pixels to the letter's units, and multiplying the result
    // by it brings the distance back to pixels, in which the outline of 5 is meant.
    text = std::min(
        text, Written((pixel - Vec2(x, plate.y / 2)) / height / 1.15f, letters[i], 0.17f) * height * 1.15f);
  }
  Color color = Lerp(light, deep, pixel.y / plate.y);
  // The ground starts 6 pixels inside the edge, so the gradient laid before it remains as a frame.
  color = Lerp(color, Shade(ground, 1.3f - 0.7f * pixel.y / plate.y), Inside(shape + 6));
  color = Lerp(color, ink, Inside(text - 5));
  color = Lerp(color, white, Inside(text));
  color.a = Inside(shape);
  return color;
}

// ---- The arena: a medal with its place

constexpr int medal = 132;  // pixels

Color Medal(Vec2 p, const Stroke& digit, const Color& metal) {
  const float ribbon = std::min(Line(p, {-0.5f, -0.95f}, {-0.2f, -0.3f}, 0.17f),
                                Line(p, {0.5f, -0.95f}, {0.2f, -0.3f}, 0.17f));
  const float disc = Disc(p, {0, 0.26f}, 0.68f);
  // The medal is 2 units wide, so a distance times 132 / 2 is in pixels: -0.005 becomes -0.33 and
  // covers 0.83.
  const auto covered = [](float distance) { return std::clamp(0.5f - distance * medal / 2, 0.0f, 1.0f); };
  const float text = Written((p - Vec2(0, 0.26f)) / 0.55f, digit, 0.15f) * 0.55f;
  Color color = Lerp(ink, {0.75f, 0.12f, 0.16f}, covered(ribbon + 0.05f));
  color = Lerp(color, ink, covered(disc));
  color = Lerp(color, Shade(metal, 1.25f - 0.5f * (p.y + 0.4f)), covered(disc + 0.06f));
  // A darker ring, 0.04 wide, that lies 0.15 inside the rim.
  color = Lerp(color, Shade(metal, 0.72f), covered(std::abs(disc + 0.15f) - 0.02f));
  color = Lerp(color, ink, covered(text));
  color.a = std::max(covered(ribbon), covered(disc));
  return color;
}

// ---- VIPs: a crown, at the lower edge so that it isn't too large

constexpr int vip = 160;  // pixels

float Crown(Vec2 p) {
  // Mirrored about the middle, so one side point and one side ball serve for both halves.
  const Vec2 q{std::abs(p.x), p.y};
  const float middle = std::max(q.x * 0.9f - (p.y + 0.62f) * 0.42f, p.y - 0.3f);
  const float side = std::max(std::abs(q.x - 0.5f + 0.12f * p.y) * 0.92f - (p.y + 0.42f) * 0.38f, p.y - 0.3f);
  const float balls = std::min(Disc(q, {0, -0.66f}, 0.11f), Disc(q, {0.58f, -0.46f}, 0.1f));
  return std::min({middle, side, balls, Box(p, {0, 0.42f}, {0.66f, 0.14f}, 0.05f)});
}

Color VipCrown(Vec2 p) {
  // Shrinks the crown to 0.56 and moves it down by 0.42. Distances in `at` are therefore too large
  // by 1 / 0.56, which `covered` makes up for by multiplying with 0.56.
  const Vec2 at = (p - Vec2(0, 0.42f)) / 0.56f;
  const auto covered = [](float distance) {
    return std::clamp(0.5f - distance * 0.56f * vip / 2, 0.0f, 1.0f);
  };
  const float crown = Crown(at);
  Color color = Lerp(ink, Lerp({1, 0.92f, 0.55f}, {0.93f, 0.6f, 0.12f}, at.y / 1.2f + 0.5f), covered(crown));
  const float stones =
      std::min(Disc(at, {0, 0.42f}, 0.08f), Disc({std::abs(at.x), at.y}, {0.36f, 0.42f}, 0.06f));
  color = Lerp(color, {0.80f, 0.10f, 0.24f}, covered(stones));
  // Alpha reaches 0.09 further out than the gold, and the colour there is still ink, which makes
  // the dark outline.
  color.a = covered(crown - 0.09f);
  return color;
}

// Takes pixels to the range from -1 to 1 both ways, with 0 in the middle: of 132 pixels, 66
// becomes 0.
Image Round(int side, const std::function<Color(Vec2)>& at) {
  return Draw(side, side, [&](Vec2 pixel) { return at(pixel * (2.0f / static_cast<float>(side)) - 1.0f); });
}

}  // namespace

void MakeBadges(const ContentFolder& assets) {
  const auto staff = [&](const char* file, std::vector<Stroke> letters, const Color& ground) {
    assets.Write(file, WritePng(Draw(int(plate.x), int(plate.y),
                                     [&](Vec2 pixel) { return StaffPlate(pixel, letters, ground); })));
  };
  staff("ui/mobile-v106/gm.png", {letterG, letterM}, {0.10f, 0.34f, 0.62f});
  staff("ui/mobile-v106/sgm.png", {letterS, letterG, letterM}, {0.52f, 0.16f, 0.60f});
  constexpr Color metals[] = {{0.98f, 0.78f, 0.28f}, {0.80f, 0.84f, 0.88f}, {0.84f, 0.52f, 0.30f}};
  // Digits and metals are matched by index, so a further digit needs a metal of its own.
  for (size_t i = 0; i < std::size(digits); ++i)
    assets.Write("ui/mobile-v106/top" + std::to_string(i + 1) + ".png",
                 WritePng(Round(medal, [&](Vec2 p) { return Medal(p, digits[i], metals[i]); })));
  assets.Write("ui/qz67/vip.png", WritePng(Round(vip, VipCrown)));
}
