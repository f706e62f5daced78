#pragma once
#include "engine/base/math.h"

// Where a framed window has its title bar, its caption and its close button. A window that is too small
// for them has none: the rectangle is empty.
struct QzPcWindowLayout {
  static constexpr Rect Title(const Rect& window) {
    return Has(window) ? Rect{window.x + 8, window.y + 6, window.width - 16, 45} : Rect{};
  }
  static constexpr Rect Caption(const Rect& window) {
    return Has(window) ? Rect{window.x + 22, window.y + 9, window.width - 96, 37} : Rect{};
  }
  static constexpr Rect Close(const Rect& window) {
    return Has(window) ? Rect{window.Right() - 58, window.y + 7, 44, 44} : Rect{};
  }

 private:
  static constexpr bool Has(const Rect& window) { return window.width >= 110 && window.height >= 64; }
};
