/*
 * Leads an orbit around the figure on the stage by touches, or by the mouse when there are none.
 * Stand records the stage's area and the frame in which it was shown. Poll needs both, and cancels
 * the orbit once they are out of date.
 */
#include "commerce/stage_fingers.h"

#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr int mouseFinger = INT32_MAX;

bool Covered(Vec2 point) { return UiKit::Now().overlays.Covered(point, Overlay::Panel); }

}  // namespace

void StageFingers::Stand(const Rect& area) {
  stage = area;
  shownFrame = UiKit::Now().Frame();
}

void StageFingers::Poll() {
  const UiKit& kit = UiKit::Now();
  // One frame of lag is allowed: in frame 10, a stage shown in 9 still counts, one from 8 doesn't.
  if (shownFrame < kit.Frame() - 1 || kit.overlays.AllCovered()) return orbit.Cancel();
  const auto touches = game.GetEngine().input.Touches();
  if (touches.empty()) return FollowMouse();
  // Otherwise a mouse drag would go on as one more finger.
  orbit.End(mouseFinger);
  for (const Touch& touch : touches) {
    const Vec2 point = ScreenToUI(touch.position);
    if (touch.phase == TouchPhase::Began && !Covered(point)) orbit.Begin(touch.finger, point, stage);
    orbit.Move(touch.finger, point, stage);
    if (touch.Lifted()) orbit.End(touch.finger);
  }
}

void StageFingers::FollowMouse() {
  const Mouse& mouse = game.GetEngine().input.GetMouse();
  const Vec2 point = ScreenToUI(mouse.position);
  if (mouse.Pressed() && !Covered(point)) orbit.Begin(mouseFinger, point, stage);
  orbit.Move(mouseFinger, point, stage);
  if (!mouse.Held()) orbit.Cancel();
}
