#pragma once
#include "engine/base/math.h"

// Where everything is on the screen on which a character is made, in canvas units.
struct QzPcEntryLayout {
  static constexpr Rect CreateBoard{28, 105, 312, 574};
  static constexpr Rect CreateName{48, 181, 272, 50};
  static constexpr Rect CreateEnter{48, 558, 272, 50};
  static constexpr Rect CreateBack{48, 620, 272, 44};
  static constexpr Rect CreateModel{465, 179, 350, 515};
  static constexpr Rect MountModel{943, 340, 290, 306};
  static constexpr Rect MountExpanded{489, 166, 728, 425};  // large, over the others
  static constexpr Rect MountExpandedClose{1155, 117, 62, 44};
  static constexpr Rect Notice{473, 623, 390, 60};
  static constexpr Rect Choice(int row) { return {48, 312 + 78 * float(row), 272, 50}; }
  static constexpr Rect CreatePortrait(int job) { return {353, 147 + 112 * float(job), 102, 102}; }
};
