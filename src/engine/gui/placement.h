#pragma once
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
  Rect ToWholePixels(const Rect& rect) const;
  Rect PixelsAround(const Rect& rect) const;  // also of a turned one

 private:
  Vec2 across{1, 0}, down{0, 1}, origin{0, 0};
  float scale = 1;
  bool upright = true;
};
