#pragma once
#include <optional>
#include <span>

#include "engine/base/math.h"

struct QzNameplatePlacement {
  // How far a name goes up so that it covers none that has its place already; none: there is no room. Only
  // those of monsters and stones go up, and they always do so a little.
  static std::optional<float> TryPlace(const Rect& rect, bool hostile, const Rect& safe,
                                       std::span<const Rect> reserved);
};
