#include "effect_pictures.h"

#include <cmath>

#include "noise.h"
#include "paint.h"

namespace {

constexpr int side = 64;  // pixels of one picture

// Calls `color` with the picture's number and a place in it: -1..1, y upwards.
Image PaintRow(int count, int size, const std::function<Color(int, Vec2)>& color) {
  return Paint(size * count, size, [&](Vec2 at) {
    const float column = at.x * static_cast<float>(count), number = std::floor(column);
    return color(static_cast<int>(number), {2 * (column - number) - 1, 1 - 2 * at.y});
  });
}

// A soft round cloud with a frayed edge; 0 outside.
float Cloud(Vec2 at, uint32_t seed) {
  const float frayed = Layered(3 + 2.2f * at.x, 3 + 2.2f * at.y, 3, seed) - 0.5f;
  return Smooth(0.92f, 0.1f, glm::length(at) + 0.75f * frayed) * Smooth(1, 0.8f, glm::length(at));
}

float Shining(Vec2 at, float sharpness) { return std::pow(std::max(0.f, 1 - glm::length(at)), sharpness); }

// Each is the right half, with the body at its left edge. Places are 0..1 from the body, and -1..1 to the
// front.

float Oval(Vec2 at, Vec2 middle, Vec2 half) { return glm::length((at - middle) / half); }  // 1 at its edge

Color Butterfly(Vec2 at, Color color) {
  constexpr Color dark{0.20f, 0.13f, 0.10f};
  if (Oval(at, {0, 0.05f}, {0.10f, 0.55f}) < 1) return dark;
  const float edge =
      std::min(Oval(at, {0.40f, 0.40f}, {0.50f, 0.50f}), Oval(at, {0.30f, -0.38f}, {0.38f, 0.50f}));
  const float spot = Oval(at, {0.62f, 0.46f}, {0.11f, 0.13f});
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
  const float middle = 0.12f + 0.22f * std::sin(3.6f * at.x) - 0.25f * at.x * at.x;
  const float inside = 0.19f * std::sqrt(std::max(0.f, 1 - at.x)) + 0.02f - std::abs(at.y - middle);
  Color color = Lerp({0.93f, 0.94f, 0.95f}, {0.62f, 0.66f, 0.71f}, Smooth(-0.1f, 0.05f, at.y - middle));
  color = Lerp(color, {0.15f, 0.15f, 0.17f}, Smooth(0.8f, 0.86f, at.x));
  color.a = Smooth(0, 0.04f, inside);
  return color;
}

}  // namespace

Image SmokeStages() {
  return PaintRow(smokeStages, side, [](int stage, Vec2 at) {
    const float life = (static_cast<float>(stage) + 0.5f) / smokeStages;
    const float dense = 0.5f * Smooth(-0.05f, 0.07f, life) * std::pow(1 - life, 1.3f);
    const float tone = 0.80f + 0.12f * life + 0.10f * at.y;  // lit from above
    return Color{tone, tone, tone * 1.01f, dense * Cloud(at, 300)};
  });
}

Image Puffs() {
  return PaintRow(puffs, side, [](int number, Vec2 at) {
    const float tone = 0.86f + 0.14f * at.y;
    return Color{tone, tone, tone, Cloud(at, 310 + 10 * static_cast<uint32_t>(number))};
  });
}

Image Flames() {
  return PaintRow(flames, side, [](int number, Vec2 at) {
    const auto seed = static_cast<uint32_t>(350 + number);
    // A drop with its tip up, which leans and licks.
    const float height = 0.5f + 0.5f * at.y;
    const float lean = 0.5f * height * (Noise(2.5f * height, 0, seed) - 0.5f);
    const float width = 0.62f * std::sqrt(std::max(0.f, 1 - height)) * Smooth(0, 0.3f, height) + 0.001f;
    const float inside = 1 - std::abs(at.x - lean) / width;
    const float hot = SmoothStep(inside * 1.3f) * Smooth(0.02f, 0.2f, height);
    return Color{1, 0.35f + 0.6f * hot * (1 - 0.5f * height), 0.08f + 0.5f * hot * hot * (1 - height), hot};
  });
}

Image Panes() {
  return PaintRow(1, side, [](int, Vec2 at) {
    const Vec2 pane = glm::abs(glm::fract((0.5f + 0.5f * at) * Vec2(2, 3)) - 0.5f);
    const float glass = Smooth(0.44f, 0.36f, std::max(pane.x, pane.y)) *
                        Smooth(0.86f, 0.8f, std::max(std::abs(at.x), std::abs(at.y)));
    return Color{1, 1, 1, glass * (0.75f - 0.25f * at.y)};
  });
}

Image Beam() {
  return PaintRow(1, side, [](int, Vec2 at) {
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
    const float rays = std::max(Shining(at * Vec2(1, 7), 1.6f), Shining(at * Vec2(7, 1), 1.6f));
    return Color{1, 1, 1, std::min(1.f, rays + Shining(at * 1.8f, 2))};
  });
}

Image Ring() {
  return PaintRow(1, side, [](int, Vec2 at) {
    const float away = glm::length(at);
    return Color{1, 1, 1, std::pow(Smooth(0.35f, 0.9f, away), 4.f) * Smooth(0.98f, 0.92f, away)};
  });
}

Image Splinters() {
  return PaintRow(splinters, side, [](int number, Vec2 at) {
    const float widest = 0.7f * (Random(number, 0, 360) - 0.5f), middle = 0.5f * widest * at.y;
    const float width = 0.44f * (at.y < widest ? (1 + at.y) / (1 + widest) : (1 - at.y) / (1 - widest));
    const float inside = Smooth(0, 0.08f, width - std::abs(at.x - middle));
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
  static_assert(std::size(butterflies) == dragonfly);
  return PaintRow(wings, side, [&](int number, Vec2 at) {
    const Vec2 from{0.5f + 0.5f * at.x, at.y};
    if (number == gull) return Gull(from);
    return number == dragonfly ? Dragonfly(from) : Butterfly(from, butterflies[number]);
  });
}

Image Leaves() {
  constexpr Color colors[leaves] = {
      {0.62f, 0.70f, 0.26f}, {0.86f, 0.70f, 0.24f}, {0.84f, 0.46f, 0.18f}, {0.52f, 0.62f, 0.24f}};
  return PaintRow(leaves, side, [&](int number, Vec2 at) {
    const float along = at.y * 1.08f, width = 0.46f * (1 - along * along) * (1 - 0.25f * along);
    const float vein = 0.78f + 0.22f * Smooth(0, 0.09f, std::abs(at.x));
    const Color base = colors[number];
    return Color{base.r * vein, base.g * vein, base.b * vein, Smooth(0, 0.08f, width - std::abs(at.x))};
  });
}
