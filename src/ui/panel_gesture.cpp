/*
 * Follows one finger from Begin through Move to End and tells whether it turned a page. Once it
 * has gone far enough it counts as a drag, and clicks are blocked until it ends and for a moment
 * after, so that a swipe doesn't press what lies under it. Callers must pass times of one clock,
 * since they are compared with each other.
 */
#include "ui/panel_gesture.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "ui/kit.h"

namespace {

constexpr float dragStarts = 12, pageTurns = 44;  // units
constexpr float mainly = 1.3f;                    // so much more in one direction than in the other
constexpr float turnsUnderFinger = 40, mainlyUnderFinger = 1.2f;  // the same while it is still down
constexpr double longestSwipe = 1.5;                              // s
constexpr double quiet = 0.35;                                    // s without clicks after a drag

}  // namespace

bool QzPanelGesturePolicy::Begin(int finger, float x, float y, bool inside, double now) {
  // The captured finger keeps the gesture: a second one can't take it over.
  if (finger < 0 || !inside || Captured() || !std::isfinite(x) || !std::isfinite(y)) return false;
  LetGo();
  Finger = finger;
  startX = x, startY = y;
  Began = now;
  return true;
}

void QzPanelGesturePolicy::Move(int finger, float x, float y) {
  if (!Captured() || finger != Finger || !std::isfinite(x) || !std::isfinite(y)) return;
  // Stays set when the finger comes back, so it can't become a tap again. 8 across and 9 down are
  // enough, being just over 12.
  Dragged = Dragged || std::hypot(x - startX, y - startY) >= dragStarts;
}

int QzPanelGesturePolicy::Turns(float x, float y, double now) const {
  const float across = std::abs(x - startX);
  const bool turns = Captured() && now - Began < longestSwipe && across >= turnsUnderFinger &&
                     across > mainlyUnderFinger * std::abs(y - startY);
  // Moving left goes on to the next page, as in End.
  return !turns ? 0 : x < startX ? 1 : -1;
}

int QzPanelGesturePolicy::End(int finger, float x, float y, double now, bool cancelled) {
  if (!Captured() || finger != Finger) return 0;
  if (!std::isfinite(x) || !std::isfinite(y)) {
    Cancel(now);
    return 0;
  }
  // A quick swipe may first be seen far away when it lifts; without this it wouldn't count as
  // dragged.
  Move(finger, x, y);
  const float across = std::abs(x - startX);
  // 60 across turns with 40 down, which asks for 52, but not with 50, which asks for 65.
  const bool turns = Dragged && !cancelled && across >= pageTurns && across >= mainly * std::abs(y - startY);
  const int step = !turns ? 0 : x < startX ? 1 : -1;
  if (Dragged || cancelled) Suppress(now);
  Finger = -1;
  Dragged = false;
  return step;
}

void QzPanelGesturePolicy::Cancel(double now) {
  if (Captured()) Suppress(now);
  LetGo();
}

void QzPanelGesturePolicy::LetGo() {
  Finger = -1;
  Dragged = false;
}

// A later end that is already set isn't shortened.
void QzPanelGesturePolicy::Suppress(double now) { BlockedUntil = std::max(BlockedUntil, now + quiet); }

int QzPanelGesturePolicy::Pages(int count, int pageSize) {
  // 10 things at 5 a page make 2 pages, 11 make 3, none still make 1.
  return count <= 0 ? 1 : (count - 1) / std::max(1, pageSize) + 1;
}

int QzPanelGesturePolicy::Page(int page, int step, int pages) {
  // Added in 64 bits, so that the sum can't overflow before it is clamped.
  return static_cast<int>(std::clamp<int64_t>(int64_t{page} + step, 0, std::max(1, pages) - 1));
}

bool PanelGestureBlocksClick() {
  const UiKit& kit = UiKit::Now();
  return kit.panelGestureWaitRelease || kit.panelGesture.BlocksClick(kit.Clock());
}

void ResetPanelGesture() {
  UiKit& kit = UiKit::Now();
  kit.panelGesture.Cancel(kit.Clock());
  // With no finger down, all_of is true and there is nothing to wait for.
  kit.panelGestureWaitRelease = !std::ranges::all_of(kit.GetEngine().input.FreeTouches(),
                                                     [](const Touch& touch) { return touch.Lifted(); });
}
