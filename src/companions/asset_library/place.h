#pragma once
#include "engine/base/math.h"

// Matrices for bones, which are worked with by the thousand: four floats at once, in whatever way the
// processor has. Three carry a vector, the last one nothing.
using Float4 = float __attribute__((vector_size(16)));
struct Place {
  Float4 x, y, z, origin;
};

inline Float4 Load(const Vec4& column) { return Float4{column.x, column.y, column.z, column.w}; }
inline Place Load(const Mat4& matrix) {
  return {Load(matrix[0]), Load(matrix[1]), Load(matrix[2]), Load(matrix[3])};
}

inline Float4 Turned(const Place& by, Vec3 v) { return by.x * v.x + by.y * v.y + by.z * v.z; }

// Of places without scale or tilt.
inline Mat4 Product(const Mat4& left, const Mat4& right) {
  const Place by = Load(left);
  Mat4 product;
  for (int column = 0; column < 4; ++column) {
    Float4 turned = Turned(by, Vec3(right[column]));
    if (column == 3) turned += by.origin;
    product[column] = {turned[0], turned[1], turned[2], turned[3]};
  }
  return product;
}
