#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/gui/gui.h"

struct TouchScrollState {
  std::unordered_map<std::string, float> layoutScrollHeights;  // of what touch layouts hold
  std::string fingerScrollOwner;                               // the context that the finger scrolls in
  int skillScrollFinger = -1;                                  // -1: none
  Vec2 skillScrollStart{0};
  float skillScrollOrigin = 0;
  double skillDragBlockUntil = 0;  // s; entries of the list can't be tapped or dragged before
  int skillInputFrame = -1;        // whose touches were dealt with

  int systemScrollFinger = -1;
  std::string systemScrollOwner;
  Vec2 systemScrollOrigin{0};
  float systemScrollOffset = 0;
};

// An area of automatic layout that one finger scrolls, at the open panel's place in its list.
class TouchLayout {
 public:
  [[nodiscard]] explicit TouchLayout(const Rect& viewport);
  ~TouchLayout();

 private:
  std::string key;  // what its height is remembered by
  gui::Area area;
  gui::ScrollColumn column;
};

// For lists that lay themselves out: moves the panel's list, or the given offset, with one finger.
void SkillPanelTouchScroll(const Rect& viewport, float contentHeight);
void SystemTouchScroll(std::string_view owner, const Rect& viewport, float& offset, float contentHeight);
