/*
 * Paints the banners and the art of the shop window and writes them as PNG and TGA. A banner or a
 * row comes from a function that gives the colour at one place of the picture, while the sign is a
 * list of coloured shapes that `Glazed` turns into a picture. Shapes are distances to an edge,
 * negative inside, so one number tells what is covered, where a rim runs and how soft the border
 * is. One drawing in three brightnesses gives the three states of a row or a sign.
 */
#include "market_art.h"

#include "brushes.h"
#include "content_folder.h"
#include "glaze.h"
#include "paint.h"
#include "shade.h"
#include "tga.h"

namespace {

// ---- Banners: cloth between two finials

struct Banner {
  Color cloth, rim;
};
constexpr Banner banners[]{{{0.10f, 0.16f, 0.24f}, {0.72f, 0.56f, 0.30f}},
                           {{0.36f, 0.08f, 0.08f}, {0.90f, 0.72f, 0.36f}},
                           {{0.07f, 0.24f, 0.15f}, {0.80f, 0.68f, 0.36f}},
                           {{0.22f, 0.09f, 0.28f}, {0.84f, 0.66f, 0.42f}},
                           {{0.24f, 0.15f, 0.07f}, {0.95f, 0.80f, 0.45f}}};
constexpr IVec2 bannerSize{600, 100};  // pixels; twice as large as the widest one

Color PaintBanner(const Banner& banner, Vec2 pixel) {
  constexpr Vec2 middle = Vec2(bannerSize) / 2.f;
  constexpr Color nothing{0, 0, 0, 0};
  const Vec2 p = pixel - middle;
  // Its lower edge hangs in points.
  const float point = 7 * std::abs(std::fmod(std::abs(p.x) / 25, 2.f) - 1);
  // Only the half below the middle gets the points. `point` is 7 at x = 0, 0 at 25 and 7 again at
  // 50, so the cloth ends 44, 37 and 44 below the middle, within the picture's 50.
  const float cloth = Box(p - Vec2(0, 1), Vec2(0), {276, 36 + (p.y > 0 ? point : 0)}, 6);
  const float rod = Box(p, {0, -37}, {286, 4}, 4), ends = Disc({std::abs(p.x), p.y}, {286, -37}, 9);
  const float brass = std::min(rod, ends);
  // Returning here puts the metal in front of the cloth. The rod is lit from above: 0.95 at its
  // upper edge, 0.55 at its lower one.
  if (brass < 0) return Shade(banner.rim, 0.75f - 0.05f * (p.y + 37));
  if (cloth > 1) return nothing;
  Color color = Shade(banner.cloth,
                      0.92f + 0.16f * std::sin(p.x / 23) + 0.10f * Noise(p.x / 3 + 300, p.y / 3 + 60, 141));
  color = Lerp(color, banner.rim, SmoothStep(1.5f - std::abs(cloth + 6)));
  // The absolute x mirrors the flower, so one stands 252 pixels from the middle at either end.
  const float flower = Tulip({(std::abs(p.x) - 252) / 34, p.y / 40});
  color = Lerp(color, banner.rim, 0.8f * flower);
  // Set last, so that no mixing above decides the alpha. It falls from full to none between half a
  // pixel inside the edge and half a pixel outside.
  color.a = std::clamp(0.5f - cloth, 0.f, 1.f) * 0.94f;
  return color;
}

// ---- The window's rows, and the way to it

Color PaintRow(Vec2 p, float light) {
  // Half of the 800 by 48 that MakeWindowArt draws; the two must change together.
  constexpr Vec2 half{400, 24};
  const float plate = Box(p - half, Vec2(0), half - 1.f, 8);
  Color color = Lerp(Color{0.13f, 0.18f, 0.22f}, Color{0.06f, 0.09f, 0.12f}, p.y / 48);
  // The light goes on the plate before the rim is mixed in, so the rim looks the same in all three
  // states.
  color = Lerp(Shade(color, light), Color{0.62f, 0.50f, 0.30f}, SmoothStep(1.5f - std::abs(plate + 1.5f)));
  color.a = std::clamp(0.5f - plate, 0.f, 1.f);
  return color;
}

std::vector<Glaze> ShopSign(float light) {
  const auto lit = [=](const Color& color) { return Shade(color, light); };
  const auto roof = [](Vec2 p) {
    // The roof widens downwards: half its width is 0.62 at the top, y = -0.75, and about 0.79 at
    // the eaves, y = -0.15.
    const float wide = 0.62f + 0.28f * (p.y + 0.75f);
    return std::max(std::abs(p.x) - wide, std::abs(p.y + 0.45f) - 0.30f);
  };
  return {{[](Vec2 p) {
             return Box(p, {0, 0.35f}, {0.68f, 0.48f}, 0.05f);
           },
           lit({0.50f, 0.34f, 0.20f})},
          {[](Vec2 p) {
             return Box(p, {0, 0.22f}, {0.50f, 0.24f}, 0.04f);
           },
           lit({0.14f, 0.10f, 0.08f}), 0},
          {[](Vec2 p) {
             return Disc(p, {-0.18f, 0.34f}, 0.14f);
           },
           lit({0.88f, 0.66f, 0.28f}), 1},
          {[](Vec2 p) {
             return Disc(p, {0.14f, 0.34f}, 0.14f);
           },
           lit({0.68f, 0.13f, 0.12f}), 0.8f},
          {roof, lit({0.93f, 0.88f, 0.74f})},
          {[=](Vec2 p) {
             // Red where |x| is up to 0.12 and again from 0.36 to 0.60; the larger of both
             // distances keeps the stripes within the roof.
             return std::max(roof(p), std::abs(std::fmod(std::abs(p.x) + 0.12f, 0.48f) - 0.12f) - 0.12f);
           },
           lit({0.68f, 0.13f, 0.12f})}};
}

void MakeWindowArt(const ContentFolder& assets) {
  const std::string folder = "ui/offline-shop-v134/";
  const std::pair<const char*, float> rows[] = {{"default", 1}, {"over", 1.5f}, {"down", 0.7f}};
  for (const auto& [name, light] : rows)
    assets.Write(folder + "offlineshop_shoplist_shoplist_element_" + name + ".png",
                 WritePng(Draw(800, 48, [&](Vec2 p) { return PaintRow(p, light); })));
  const std::pair<const char*, float> signs[] = {{"01", 1}, {"02", 1.2f}, {"03", 0.75f}};
  for (const auto& [name, light] : signs)
    assets.Write(folder + "inventory_offshop_open_offlineshopbutton_" + name + ".tga",
                 WriteTga(Glazed(ShopSign(light), 64)));
}

}  // namespace

void MakeMarketArt(const ContentFolder& assets) {
  for (size_t i = 0; i < std::size(banners); ++i)
    assets.Write(
        "ui/shops-v197/banner-" + std::to_string(i) + ".png",
        WritePng(Draw(bannerSize.x, bannerSize.y, [&](Vec2 p) { return PaintBanner(banners[i], p); })));
  MakeWindowArt(assets);
}
