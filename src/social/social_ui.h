#pragma once
#include "engine/base/math.h"

// Where the player meets others on the canvas.
struct QzSocialUiV166 {
  static Rect Target(const Rect& safe, int actions, bool health);  // the plate of a selected player
  static Rect TargetButton(const Rect& target, int actions, int index, bool health);
};
