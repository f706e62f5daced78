/*
 * Makes amounts of light from bytes through a table filled on first use; alpha is only divided by
 * 255.
 */
#include "engine/gui/linear_color.h"

#include <array>

LinearColor LinearColor::OfBytes(Color32 color) {
  static const auto light = [] {
    std::array<float, 256> made;
    for (size_t i = 0; i < made.size(); ++i) made[i] = ToLinear(static_cast<float>(i) / 255);
    return made;
  }();
  return {light[color.r], light[color.g], light[color.b], static_cast<float>(color.a) / 255};
}
