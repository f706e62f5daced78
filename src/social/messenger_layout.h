/*
 * Divides the safe area into a window with a row of tabs above two columns, all derived from Frame
 * so that they move together.
 */
#pragma once
#include <cmath>

#include "engine/base/math.h"

// Where the parts of the community's window lie in the safe area.
struct QzMessenger238 {
  static constexpr int tabs = 5;

  static Rect Frame(const Rect& safe) { return {safe.x + 12, safe.y + 8, safe.width - 24, safe.height - 16}; }
  static Rect Tab(int index, const Rect& safe) {
    const Rect f = Frame(safe);
    // The 48 are two margins of 16 and four gaps of 4, so they depend on tabs.
    const float width = (f.width - 48) / tabs;
    return {f.x + 16 + (width + 4) * static_cast<float>(index), f.y + 67, width, 56};
  }
  static Rect Left(const Rect& safe) {
    const Rect f = Frame(safe);
    return {f.x + 16, f.y + 137, std::nearbyint((f.width - 48) * 0.54f), f.height - 152};
  }
  static Rect Right(const Rect& safe) {
    const Rect f = Frame(safe), left = Left(safe);
    const float x = left.Right() + 12;
    return {x, left.y, f.Right() - 16 - x, left.height};
  }
};
