#pragma once
#include <string_view>

#include "engine/gui/gui.h"

// Ways to scroll besides ScrollList (ui/list.h). A finger that scrolls presses nothing.

// Automatic layout in an area that scrolls, at the open panel's place in its list.
class TouchLayout {
 public:
  [[nodiscard]] explicit TouchLayout(const Rect& viewport);

 private:
  gui::Area area;
  gui::ScrollColumn column;
};

// For what is no gui::ScrollView: one finger moves the open panel's place in its list, or the given offset.
void SkillPanelTouchScroll(const Rect& viewport, float contentHeight);
void SystemTouchScroll(std::string_view owner, const Rect& viewport, float& offset, float contentHeight);
