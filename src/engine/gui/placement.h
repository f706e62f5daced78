#pragma once
#include <algorithm>
#include <cmath>

#include "engine/base/math.h"

Rect Common(const Rect& a, const Rect& b);  // empty when they don't meet
inline bool Holds(const Rect& outer, const Rect& inner) {
  return inner.x >= outer.x && inner.y >= outer.y && inner.Right() <= outer.Right() &&
         inner.Bottom() <= outer.Bottom();
}

// How the units of rectangles become pixels.
class Placement {
 public:
  Placement() = default;
  explicit Placement(const Mat4& matrix);

  Vec2 ToPixels(Vec2 point) const { return origin + across * point.x + down * point.y; }
  Vec2 ToUnits(Vec2 pixel) const;
  bool Upright() const { return upright; }
  float Scale() const { return scale; }  // pixels for a unit, downwards

  // Of an upright one. Edges land on whole pixels, and what has a size keeps at least one.
  struct Span {
    float start, length;
  };
  Span Across(float x, float width) const { return WholePixels(origin.x, across.x, x, width); }
  Span Down(float y, float height) const { return WholePixels(origin.y, down.y, y, height); }
  Rect ToWholePixels(const Rect& rect) const {
    const Span columns = Across(rect.x, rect.width), rows = Down(rect.y, rect.height);
    return {columns.start, rows.start, columns.length, rows.length};
  }
  Rect PixelsAround(const Rect& rect) const;  // also of a turned one

 private:
  static Span WholePixels(float origin, float unit, float from, float length) {
    const float start = std::floor(origin + unit * from + 0.5f);
    const float end = std::floor(origin + unit * (from + length) + 0.5f);
    return {start, std::max(end - start, length > 0 ? 1.0f : 0.0f)};
  }

  Vec2 across{1, 0}, down{0, 1}, origin{0, 0};
  float scale = 1;
  bool upright = true;
};
