/*
 * Draws four dark bars around the focus, then a mask that darkens its corners and a ring along its
 * edge. Both pictures are computed texel by texel in the proportions of the focus, and kept until
 * its size changes or Release drops them.
 */
#include "support/tour_spotlight.h"

#include <algorithm>
#include <cmath>

#include "engine/render/texture.h"
#include "support/tour_layout.h"
#include "ui/canvas.h"
#include "ui/fills.h"

namespace {

constexpr int side = 128, darkness = 198;  // texels, and of 255
constexpr float widestCorner = 24, nearlySquare = 4;

std::unique_ptr<Texture> Picture(std::vector<Color32> pixels, const char* name) {
  return std::make_unique<Texture>(side, side, std::move(pixels), TextureOptions{.wrap = Wrap::Clamp}, name);
}

uint8_t Alpha(float share, int most) {
  return static_cast<uint8_t>(std::nearbyint(std::clamp(share, 0.0f, 1.0f) * static_cast<float>(most)));
}

}  // namespace

// Here rather than in the header, where Texture is incomplete and unique_ptr couldn't delete it.
TourSpotlight::TourSpotlight() = default;
TourSpotlight::~TourSpotlight() = default;

void TourSpotlight::Release() {
  mask.reset();
  ring.reset();
}

void TourSpotlight::PlayerTourMaskV165(Vec2 focus) {
  if (mask && focus == size) return;
  size = focus;
  // A focus of 100 x 102 gets radius 50, nearly a circle; 200 x 40 gets 18, and 200 x 100 would
  // get 45 but stops at 24.
  const float smaller = std::min(focus.x, focus.y), radius = std::abs(focus.x - focus.y) < nearlySquare
                                                                 ? smaller / 2
                                                                 : std::min(0.45f * smaller, widestCorner);
  std::vector<Color32> dark, bright;
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      const Vec2 point = focus * ((Vec2(x, y) + 0.5f) / float(side) - 0.5f);
      const float away = QzPlayerTourLayoutV165::RoundedDistance(point, focus / 2.0f, radius);
      // Goes from 0 at a distance of -0.5 to full darkness at 0.5, which smooths the edge.
      dark.push_back({0, 0, 0, Alpha(away + 0.5f, darkness)});
      // Opaque up to 2 units on either side of the edge, gone at 3.
      bright.push_back({255, 207, 90, Alpha(3 - std::abs(away), 255)});
    }
  mask = Picture(std::move(dark), "Tour mask");
  ring = Picture(std::move(bright), "Tour ring");
}

void TourSpotlight::Draw(const Rect& f, float shine) {
  if (!gui::Repainting()) return;
  constexpr LinearColor dark{0, 0, 0, darkness / 255.0f};
  const Rect full = FullCanvas();
  Fill({full.x, full.y, full.width, f.y - full.y}, dark);
  Fill({full.x, f.Bottom(), full.width, full.Bottom() - f.Bottom()}, dark);
  // Only as high as the focus: overlapping bars would darken twice.
  Fill({full.x, f.y, f.x - full.x, f.height}, dark);
  Fill({f.Right(), f.y, full.Right() - f.Right(), f.height}, dark);
  PlayerTourMaskV165({f.width, f.height});
  gui::Picture(f, mask.get());
  const gui::Keep keep;
  gui::color.a *= shine;
  gui::Picture(f, ring.get());
}
