#include "commerce/stage_fingers.h"

#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr float leastPinch = 1;  // units
constexpr int mouseFinger = INT32_MAX;

}  // namespace

void StageFingers::Enter() {
  orbit.Reset();
  pinch = 0;
}

void StageFingers::Stand(const Rect& area) {
  stage = area;
  shownFrame = UiKit::Now().Frame();
}

void StageFingers::Poll() {
  const UiKit& kit = UiKit::Now();
  if (shownFrame < kit.Frame() - 1 || kit.overlays.AllCovered()) {
    orbit.Cancel();
    pinch = 0;
    return;
  }
  Follow();
}

void StageFingers::Follow() {
  const Input& input = game.GetEngine().input;
  const auto touches = input.Touches();
  const auto begin = [this](int finger, Vec2 point) {
    if (!UiKit::Now().overlays.Covered(point, Overlay::Panel)) orbit.Begin(finger, point, stage);
  };
  if (touches.empty()) {
    const Mouse& mouse = input.GetMouse();
    const Vec2 point = ScreenToUI(mouse.position);
    if (mouse.Pressed()) begin(mouseFinger, point);
    orbit.Move(mouseFinger, point, stage);
    if (!mouse.Held()) orbit.Cancel();
    pinch = 0;
    return;
  }
  const float before = std::exchange(pinch, 0);
  if (touches.size() == 2 && !touches[0].Lifted() && !touches[1].Lifted()) {
    const Vec2 one = ScreenToUI(touches[0].position), other = ScreenToUI(touches[1].position);
    if (!stage.Contains(one) || !stage.Contains(other)) return;
    orbit.Cancel();
    pinch = std::max(leastPinch, glm::distance(one, other));
    if (before > 0) orbit.Magnify(orbit.Zoom * (pinch / before - 1));
    return;
  }
  for (const Touch& touch : touches) {
    const Vec2 point = ScreenToUI(touch.position);
    if (touch.phase == TouchPhase::Began) begin(touch.finger, point);
    orbit.Move(touch.finger, point, stage);
    if (touch.Lifted()) orbit.End(touch.finger);
  }
}
