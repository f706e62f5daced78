/*
 * Works out the part of the screen left for touches. Touch checks the phone's figures against the
 * screen and scales them to it, or else relies on the engine's safe area. Merge takes the insets
 * off and falls back to a larger area when nothing would be left.
 */
#include "ui/safe_area.h"

#include <cmath>

#include "engine/gui/placement.h"

namespace {

constexpr float mostDistortion = 0.08f;  // between the phone's surface and the screen

bool Plausible(const QzAndroidInsets& edges, Vec2 screen) {
  // Surface and screen must lie the same way, upright or across. The sums are 64-bit because two
  // large insets could overflow 32.
  return edges.ready && edges.width > 0 && edges.height > 0 &&
         (edges.height < edges.width) == (screen.y < screen.x) && edges.left >= 0 && edges.top >= 0 &&
         edges.right >= 0 && edges.bottom >= 0 && int64_t{edges.left} + edges.right < edges.width &&
         int64_t{edges.top} + edges.bottom < edges.height;
}

}  // namespace

bool IsLength(float pixels) { return std::isfinite(pixels) && pixels > 0; }

bool IsArea(const Rect& r) {
  return std::isfinite(r.x) && std::isfinite(r.y) && IsLength(r.width) && IsLength(r.height);
}

Rect QzMobileSafeArea::Merge(Edges insets, const Rect& engineSafe, Vec2 screen) {
  // Written as a negation so that NaN lands here too.
  if (!(screen.x >= 1 && screen.y >= 1)) return {0, 0, 1280, 720};
  Rect whole{0, 0, screen.x, screen.y};
  Rect area = IsArea(engineSafe) ? Common(engineSafe, whole) : whole;
  if (!IsArea(area)) area = whole;

  float left = std::max(insets.left, 0.0f), right = std::max(insets.right, 0.0f);
  float top = std::max(insets.top, 0.0f), bottom = std::max(insets.bottom, 0.0f);
  Rect inside = Common(area, {left, bottom, screen.x - left - right, screen.y - top - bottom});
  return IsArea(inside) ? inside : area;
}

Rect QzHudEdges249::Touch(Vec2 screen, const QzAndroidInsets& edges, const Rect& engineSafe) {
  Rect base = QzMobileSafeArea::Merge({}, engineSafe, screen);
  if (!(screen.x > 0 && screen.y > 0) || !Plausible(edges, screen)) return base;
  double across = screen.x / static_cast<double>(edges.width),
         down = screen.y / static_cast<double>(edges.height);
  if (std::abs(across / down - 1) > mostDistortion) return base;
  // Rounded up to whole pixels: an inset of 75 at scale 0.5 takes 38, not 37.5.
  auto pixels = [](double scale, int inset) { return static_cast<float>(std::ceil(scale * inset)); };
  // The phone's insets replace the engine's area here, rather than adding to it.
  return QzMobileSafeArea::Merge({pixels(across, edges.left), pixels(across, edges.right),
                                  pixels(down, edges.top), pixels(down, edges.bottom)},
                                 {0, 0, screen.x, screen.y}, screen);
}
