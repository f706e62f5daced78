#pragma once
#include <string_view>

#include "engine/gui/gui.h"

// While it lives, an element of the HUD is drawn: as faint as the player likes it, and out of use where a
// panel covers it.
class HudTint {
 public:
  HudTint(std::string_view element, float opacity, bool usable);

 private:
  gui::Keep keep;
};
