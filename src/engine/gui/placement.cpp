/*
 * Converts between the units of rectangles and pixels, using the two axes and the origin taken
 * from a matrix, and intersects rectangles.
 */
#include "engine/gui/placement.h"

Rect Common(const Rect& a, const Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  // Rectangles that don't meet give a size of 0, never a negative one.
  return {x, y, std::max(0.0f, std::min(a.Right(), b.Right()) - x),
          std::max(0.0f, std::min(a.Bottom(), b.Bottom()) - y)};
}

Placement::Placement(const Mat4& matrix)
    : across(matrix[0]), down(matrix[1]), origin(matrix[3]), scale(glm::length(down)) {
  // Mirrored or turned axes don't count as upright, so WholePixels may rely on a positive scale.
  upright = across.y == 0 && down.x == 0 && across.x > 0 && down.y > 0;
}

Vec2 Placement::ToUnits(Vec2 pixel) const {
  const float area = across.x * down.y - across.y * down.x;
  // Axes that lie on one line have no inverse; this avoids dividing by zero.
  if (area == 0) return {0, 0};
  const Vec2 from = pixel - origin;
  return {(from.x * down.y - from.y * down.x) / area, (from.y * across.x - from.x * across.y) / area};
}

Rect Placement::PixelsAround(const Rect& rect) const {
  if (upright) return ToWholePixels(rect);
  Vec2 low = ToPixels({rect.x, rect.y}), high = low;
  for (Vec2 corner :
       {Vec2{rect.Right(), rect.y}, Vec2{rect.Right(), rect.Bottom()}, Vec2{rect.x, rect.Bottom()}}) {
    low = glm::min(low, ToPixels(corner));
    high = glm::max(high, ToPixels(corner));
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}
