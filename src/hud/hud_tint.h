#pragma once
#include <map>
#include <string>
#include <string_view>

#include "engine/gui/gui.h"

// Where the HUD's elements were drawn last.
class ShownElements {
 public:
  void Add(std::string_view element, const Rect& box);
  bool At(Vec2 point) const;  // one that is still there

 private:
  struct Picture {
    Rect box;
    int frame = -1;
  };
  std::map<std::string, Picture, std::less<>> pictures;
};

// While it lives, an element of the HUD is drawn: as faint as the player likes it, and out of use where a
// panel covers it.
class HudTint {
 public:
  HudTint(std::string_view element, float opacity);

 private:
  gui::Keep keep;
};
