#pragma once
#include <algorithm>

#include "engine/base/math.h"

struct QzPcWindowLayout {
  // Where a framed window has its title bar, its caption and its close button. A window that is too small
  // for them has none: the rectangle is empty.
  static Rect Title(const Rect& window) {
    return Has(window) ? Rect{window.x + 8, window.y + 6, window.width - 16, 45} : Rect{};
  }
  static Rect Caption(const Rect& window) {
    return Has(window) ? Rect{window.x + 22, window.y + 9, window.width - 96, 37} : Rect{};
  }
  static Rect Close(const Rect& window) {
    return Has(window) ? Rect{window.Right() - 58, window.y + 7, 44, 44} : Rect{};
  }

  // A frame made of nine pictures, row by row: the corners keep their size.
  static constexpr int pieces = 9;
  static Rect Piece(const Rect& frame, float corner, int index) {
    const float across = std::min(corner, frame.width / 2), down = std::min(corner, frame.height / 2);
    const float lefts[] = {frame.x, frame.x + across, frame.Right() - across, frame.Right()};
    const float tops[] = {frame.y, frame.y + down, frame.Bottom() - down, frame.Bottom()};
    const int column = index % 3, row = index / 3;
    return {lefts[column], tops[row], lefts[column + 1] - lefts[column], tops[row + 1] - tops[row]};
  }

 private:
  static bool Has(const Rect& window) { return window.width >= 110 && window.height >= 64; }
};
