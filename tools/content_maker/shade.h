#pragma once
#include "engine/base/math.h"

// The same color in less light, or in more.
inline Color Shade(Color color, float light) {
  return {color.r * light, color.g * light, color.b * light, color.a};
}
