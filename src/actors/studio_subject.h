#pragma once
#include <array>

#include "engine/base/math.h"

class Node;

// How wide a figure is at each height, so that a camera can come as near as possible from any side.
struct QzSubject258 {
  static constexpr size_t N = 16;
  struct Band {
    bool used = false;
    float radius = 0;      // m from the axis
    float lo = 0, hi = 0;  // m from the middle
  };

  Bounds box;  // the axis runs through its middle
  std::array<Band, N> bands;

  // Of all that shows below `root`. `fallback`: the box, and the shape of what has none.
  static QzSubject258 Capture(const Node& root, const Bounds& fallback);
  static QzSubject258 FromBounds(const Bounds& bounds);
  void Corners(const Bounds& bounds, const Mat4& toWorld = Mat4(1));
  void Take(Vec3 point);
  // m from the middle to the camera. `tangent`: of half its field of view.
  float Distance(float pitch, float tangent, float aspect) const;
};
