#pragma once
#include "engine/gui/gui.h"

// Automatic layout in an area that scrolls, at the open panel's place in its list. A list has ui/list.h, and
// anything else a gui::ScrollView: they all follow a finger, which then presses nothing.
class TouchLayout {
 public:
  [[nodiscard]] explicit TouchLayout(const Rect& viewport);

 private:
  gui::Area area;
  gui::ScrollColumn column;
};
