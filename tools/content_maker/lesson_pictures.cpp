/*
 * Paints rows of pots from distance shapes, which are negative inside. Made stacks the glazes of
 * one pot, from the table up to the lip, SideBySide renders each stack and joins the pictures, and
 * MakeLessonPictures writes one PNG for each lesson. Decorations go through OnPot, so they follow
 * the pot's outline when HalfWidth changes.
 */
#include "lesson_pictures.h"

#include <cmath>

#include "content_folder.h"
#include "emblems.h"
#include "glaze.h"

namespace {

using Layers = std::vector<Glaze>;

constexpr int side = 240;  // pixels of each pot
constexpr Color clay{0.66f, 0.47f, 0.33f}, hollow{0.36f, 0.23f, 0.15f}, slip{0.95f, 0.92f, 0.85f},
    celadon{0.50f, 0.71f, 0.63f}, white{0.93f, 0.94f, 0.93f}, cobalt{0.13f, 0.23f, 0.62f},
    grey{0.52f, 0.51f, 0.48f}, table{0.24f, 0.15f, 0.10f};

// y grows downwards, from the mouth at -0.78 to the foot at 0.8. Both formulas give 0.27 at the
// neck, y = -0.62, so the outline has no jump there; the lip flares to about 0.4, and the belly is
// widest, about 0.66, near y = -0.06.
float HalfWidth(float y) {  // of a pot, from its mouth down to its foot
  if (y < -0.62f) return 0.27f + 0.8f * (-0.62f - y);
  const float down = (y + 0.62f) / 1.42f;
  return 0.27f + 0.40f * std::sin(3.1416f * std::pow(down, 0.75f)) - 0.03f * down;
}
float Pot(Vec2 p) {
  // Without the clamp, the curve would run on below the foot, where the sine turns negative.
  return std::max(
      {(std::abs(p.x) - HalfWidth(std::clamp(p.y, -0.78f, 0.8f))) * 0.8f, p.y - 0.8f, -0.78f - p.y});
}
Shape OnPot(const Shape& shape) {
  // Adding 0.03 shrinks the pot, so a decoration ends a little inside its edge.
  return [shape](Vec2 p) { return std::max(shape(p), Pot(p) + 0.03f); };
}

Shape Band(float from, float to) {
  return OnPot([=](Vec2 p) { return std::max(from - p.y, p.y - to); });
}

// Cranes between clouds; `size`: how deep they are carved.
Shape Cranes(float size) {
  return OnPot(Together(
      {Resized(Feather, 0.34f * size, {-0.22f, -0.05f}), Resized(Cloud, 0.26f * size, {0.24f, -0.20f}),
       Resized(Feather, 0.30f * size, {0.20f, 0.24f}), Resized(Cloud, 0.20f * size, {-0.22f, 0.40f})}));
}
Shape Flowers() {
  return OnPot(
      Together({Resized(Star(6, 0.45f), 0.30f, {0, 0.02f}), Resized(Star(6, 0.45f), 0.16f, {-0.38f, 0.24f}),
                Resized(Star(6, 0.45f), 0.16f, {0.38f, 0.24f}), Resized(Spiral, 0.18f, {0, 0.46f})}));
}
Shape Stamps() {
  return OnPot([](Vec2 p) {
    // Repeats one ring every 0.17. A ring reaches 0.045 + 0.016 = 0.061 from its cell's middle,
    // less than half a cell (0.085), so neighbours never touch.
    const Vec2 cell = glm::fract(p / 0.17f) - 0.5f;
    return std::max(std::abs(glm::length(cell) * 0.17f - 0.045f) - 0.016f,
                    std::max(-0.18f - p.y, p.y - 0.42f));
  });
}

Layers Made(const Color& body, float shine, Layers decorated = {}) {
  Layers pot{{[](Vec2 p) {
                return Box(p, {0, 0.86f}, {0.62f, 0.07f}, 0.03f);
              },
              table, 0.2f},
             {Pot, body, shine, 0.45f}};
  for (Glaze& layer : decorated) {
    // Replaces whatever rounding the caller gave; only the pot's body bulges with 0.45.
    layer.round = 0.03f;  // it is painted on
    pot.push_back(std::move(layer));
  }
  // The lip follows the decorations in the list and has the body's colour and shine.
  pot.push_back({[](Vec2 p) { return Box(p, {0, -0.78f}, {0.36f, 0.05f}, 0.04f); }, body, shine});
  return pot;
}

Image SideBySide(const std::vector<Layers>& pots) {
  Image row{side * int(pots.size()), side, {}};
  row.pixels.resize(size_t(row.width) * side);
  for (size_t i = 0; i < pots.size(); ++i) {
    // Each pot must come back as side by side pixels, because whole lines are copied: the third
    // pot starts at x = 480 of 720.
    const Image pot = Glazed(pots[i], side);
    for (int y = 0; y < side; ++y)
      std::copy_n(&pot.pixels[size_t(y * side)], side, &row.pixels[size_t(y * row.width) + i * side]);
  }
  return row;
}

}  // namespace

void MakeLessonPictures(const ContentFolder& assets) {
  const Color seaGreen{0.42f, 0.70f, 0.66f}, olive{0.60f, 0.66f, 0.46f}, paleBlue{0.62f, 0.78f, 0.80f};
  const std::vector<Layers> lessons[] = {
      {Made(clay, 0), Made(clay, 0, {{Cranes(1), hollow, 0}}), Made(clay, 0, {{Cranes(1), slip, 0}})},
      {Made(clay, 0, {{Cranes(1), slip, 0}}), Made({0.62f, 0.62f, 0.52f}, 0.5f, {{Cranes(1), slip, 0.3f}}),
       Made(celadon, 0.9f, {{Cranes(1), white, 0.6f}})},
      {Made(seaGreen, 0.9f), Made(paleBlue, 0.9f), Made(olive, 0.9f)},
      {Made(white, 0.1f), Made(white, 0.1f, {{Flowers(), cobalt, 0}}),
       Made(white, 0.9f, {{Flowers(), cobalt, 0.7f}})},
      {Made(grey, 0.2f, {{Band(-0.3f, 0.45f), slip, 0.1f}}), Made(grey, 0.4f, {{Stamps(), slip, 0.1f}}),
       Made(grey, 0.4f, {{Band(-0.3f, 0.45f), slip, 0.2f}, {Flowers(), grey, 0.1f}})}};
  // The file number is the lesson's place in the table, from 0, so moving a lesson renames its
  // picture.
  int page = 0;
  for (const auto& pots : lessons)
    assets.Write("ui/yonah/lesson_" + std::to_string(page++) + ".png", WritePng(SideBySide(pots)));
}
