#pragma once
#include "engine/base/math.h"

// The interface has two kinds of colours, and the type says which one is meant:
//
// - `Color` is what people see: its parts times 255 are the bytes on the screen. Texts and the pixels of
//   pictures are given so.
// - `LinearColor` is amounts of light, which is what fills, tints and vertices are given in.
//
// A LinearColor can stand for a Color, and then looks the same. The other way says so (`Seen`), because
// three plain numbers for a fill nearly always are linear ones.
struct LinearColor {
  float r = 1, g = 1, b = 1, a = 1;

  static LinearColor Seen(const Color& color) {
    const Color light = ToLinear(color);
    return {light.r, light.g, light.b, light.a};
  }
  static LinearColor OfBytes(Color32 color);  // as people see them
  operator Color() const { return ToGamma(Color{r, g, b, a}); }

  LinearColor operator*(const LinearColor& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  bool operator==(const LinearColor&) const = default;
};
