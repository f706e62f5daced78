#include "ui/touch_scroll.h"

#include <algorithm>
#include <cmath>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "ui/kit.h"
#include "ui/system_window.h"

namespace {

constexpr size_t mostHeights = 96;
constexpr float belowTheLast = 16;
constexpr float scrollStarts = 10, systemScrollStarts = 8;      // units
constexpr double afterScrolling = 0.18, afterTwoFingers = 0.2;  // s without taps

std::string KeyOf(const Rect& viewport) {
  return PanelGestureContext() + ':' + std::to_string(viewport.x) + ':' + std::to_string(viewport.y);
}

// The touch layout's list moves before it is drawn, so that it keeps to the finger.
Vec2& ScrolledByFinger(const std::string& key, const Rect& viewport) {
  UiKit& kit = UiKit::Now();
  const auto& heights = kit.touchScroll.layoutScrollHeights;
  const auto height = heights.find(key);
  if (!kit.panelGesture.Captured() && !kit.panelGestureWaitRelease)
    SkillPanelTouchScroll(viewport, height == heights.end() ? viewport.height : height->second);
  return kit.panels.scroll;
}

void FollowFinger(UiKit& kit, const Touch& touch, const Rect& viewport, float contentHeight) {
  TouchScrollState& state = kit.touchScroll;
  const Vec2 point = ScreenToUI(touch.position);
  if (touch.phase == TouchPhase::Began && state.skillScrollFinger < 0 && viewport.Contains(point)) {
    state.skillScrollFinger = touch.finger;
    state.skillScrollStart = point;
    state.skillScrollOrigin = kit.panels.scroll.y;
  }
  if (touch.finger != state.skillScrollFinger) return;
  const float moved = point.y - state.skillScrollStart.y;
  if (std::abs(moved) > scrollStarts || kit.Clock() < state.skillDragBlockUntil) {
    kit.panels.scroll.y = std::clamp(state.skillScrollOrigin - moved, 0.0f, contentHeight - viewport.height);
    state.skillDragBlockUntil = kit.Clock() + afterScrolling;
  }
  if (touch.Lifted()) state.skillScrollFinger = -1;
}

}  // namespace

TouchLayout::TouchLayout(const Rect& viewport)
    : key(KeyOf(viewport)), area(viewport), column(ScrolledByFinger(key, viewport)) {}

TouchLayout::~TouchLayout() {
  if (!gui::Repainting()) return;
  auto& heights = UiKit::Now().touchScroll.layoutScrollHeights;
  if (heights.size() > mostHeights) heights.clear();
  heights[key] = std::max(0.0f, gui::LastPlaced().Bottom() + belowTheLast);
}

void SkillPanelTouchScroll(const Rect& viewport, float contentHeight) {
  UiKit& kit = UiKit::Now();
  TouchScrollState& state = kit.touchScroll;
  if (std::string context = PanelGestureContext(); context != state.fingerScrollOwner) {
    state.skillScrollFinger = -1;
    state.fingerScrollOwner = std::move(context);
  }
  const auto touches = kit.GetEngine().input.Touches();
  if (touches.size() > 1) {
    state.skillScrollFinger = -1;
    state.skillDragBlockUntil = kit.Clock() + afterTwoFingers;
    return;
  }
  if (std::exchange(state.skillInputFrame, kit.Frame()) == kit.Frame()) return;
  if (viewport.height >= contentHeight) {
    state.skillScrollFinger = -1;
    return;
  }
  for (const Touch& touch : touches) FollowFinger(kit, touch, viewport, contentHeight);
}

void SystemTouchScroll(std::string_view owner, const Rect& viewport, float& offset, float contentHeight) {
  UiKit& kit = UiKit::Now();
  TouchScrollState& state = kit.touchScroll;
  offset = QzSystemWindowPolicy::ScrollOffset(offset, contentHeight, viewport.height);
  const auto touches = kit.GetEngine().input.Touches();
  if (touches.size() != 1) {
    state.systemScrollFinger = -1;
    return;
  }
  const Touch& touch = touches[0];
  const Vec2 point = ScreenToUI(touch.position);
  if (touch.phase == TouchPhase::Began && viewport.Contains(point)) {
    state.systemScrollFinger = touch.finger;
    state.systemScrollOwner = owner;
    state.systemScrollOrigin = point;
    state.systemScrollOffset = offset;
  }
  if (touch.finger != state.systemScrollFinger || owner != state.systemScrollOwner) return;
  const Vec2 moved = point - state.systemScrollOrigin;
  if (std::abs(moved.y) > systemScrollStarts && std::abs(moved.y) > std::abs(moved.x))
    offset = QzSystemWindowPolicy::ScrollOffset(state.systemScrollOffset - moved.y, contentHeight,
                                                viewport.height);
  if (touch.Lifted()) state.systemScrollFinger = -1;
}
