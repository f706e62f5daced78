#include "ui/touch_scroll.h"

#include "ui/kit.h"
#include "ui/system_window.h"

TouchLayout::TouchLayout(const Rect& viewport) : area(viewport), column(UiKit::Now().panels.list.scroll) {}

void SkillPanelTouchScroll(const Rect& viewport, float contentHeight) {
  gui::ScrollByFinger(viewport, UiKit::Now().panels.list.scroll.y, contentHeight);
}

void SystemTouchScroll(std::string_view, const Rect& viewport, float& offset, float contentHeight) {
  constexpr float slop = 8;
  offset = QzSystemWindowPolicy::ScrollOffset(offset, contentHeight, viewport.height);
  gui::ScrollByFinger(viewport, offset, contentHeight, slop);
}
