#include "control/touch_controls.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "control/follow_camera.h"
#include "core/game.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr Rect stick{31, 448, 145, 145};               // on the canvas
constexpr float leastReach = 25, reach = 0.46f;        // units; part of the stick's width
constexpr float lockShows = 0.12f;                     // of the stick's way
constexpr float runLockDistance = 1.5f;                // of the lock from the stick
constexpr float mouseTurn = 3, mouseTilt = 2;          // degrees for 20 pixels
constexpr float mouseLowest = 15, mouseHighest = 65;   // degrees over the player
constexpr float touchTurn = 0.14f, touchTilt = 0.09f;  // degrees for a unit
constexpr float touchLowest = 12, touchHighest = 72;   // degrees over the player
constexpr float leastWheel = 0.1f;                     // notches

constexpr Color rim{0.4f, 0.29f, 0.12f, 0.72f}, dish{0.012f, 0.014f, 0.012f, 0.75f},
    knob{0.49f, 0.37f, 0.18f, 0.85f};
constexpr Color unlocked{0.04f, 0.08f, 0.09f, 0.85f}, locked{0.32f, 0.25f, 0.07f, 0.95f};
constexpr Color gold{0.95f, 0.77f, 0.38f, 1}, dark{0.04f, 0.08f, 0.09f, 1};

Vec2 Shortened(Vec2 v) {
  const float length = glm::length(v);
  return length > 1 ? v / length : v;
}

Rect StickRect() { return QzAndroidCanvas::Place("joystick", stick, SafeCanvas()); }

Rect RunLockRect() {
  Rect box = QzRunLockLayout::For(StickRect(), runLockDistance);
  const Vec2 shift = QzAndroidCanvas::Offset("runLock", SafeCanvas());
  box.x -= shift.x;
  box.y -= shift.y;
  return QzAndroidCanvas::Place("runLock", box, SafeCanvas());
}

}  // namespace

void TouchControls::ProcessControls() {
  Input& input = game.GetEngine().input;
  input.multiTouch = true;
  if (CanvasInputBlocked() || Modal()) return ResetTouchControls();
  PollPinch();
  if (joystickFinger >= 0 && !input.FindTouch(joystickFinger)) ReleaseStick();
  if (cameraFinger >= 0 && !input.FindTouch(cameraFinger)) cameraFinger = -1;
  if (input.Touches().empty()) return UsePointer();
  for (const Touch& touch : input.Touches())
    if (!cameraPinch.Owns(touch.finger)) UseTouch(touch);
}

void TouchControls::ResetTouchControls() {
  cameraPinch.Reset();
  runLatch.Reset();
  cameraFinger = -1;
  ReleaseStick();
}

void TouchControls::ReleaseStick() {
  joystickFinger = -1;
  joystick = {0, 0};
}

bool TouchControls::WorldPoint(Vec2 point) const {
  return SafeCanvas().Contains(point) && !NoticeHit(point) && !StickRect().Contains(point) &&
         !(RunLockVisible() && RunLockRect().Contains(point));
}

void TouchControls::PollPinch() {
  std::vector<QzPinchZoom::Touch> touches;
  for (const Touch& touch : game.GetEngine().input.Touches())
    touches.push_back({.id = touch.finger,
                       .x = touch.position.x,
                       .y = touch.position.y,
                       .began = touch.phase == TouchPhase::Began,
                       .ended = touch.Lifted(),
                       .eligible = WorldPoint(ScreenToUI(touch.position))});
  camera.distance = cameraPinch.Step(touches, camera.distance);
  if (cameraPinch.BlocksClick()) cameraFinger = -1;
}

void TouchControls::UsePointer() {
  const Input& input = game.GetEngine().input;
  const Mouse& mouse = input.GetMouse();
  if (mouse.Held(MouseButton::Right)) {
    camera.yaw += mouse.motion.x * mouseTurn;
    camera.pitch = std::clamp(camera.pitch - mouse.motion.y * mouseTilt, mouseLowest, mouseHighest);
  }
  if (std::abs(mouse.wheel) > leastWheel)
    camera.distance = QzCameraZoomPolicy::Clamp(camera.distance - mouse.wheel);
  const Vec2 keys = Shortened({input.Horizontal(), input.Vertical()});
  if (keys != Vec2(0, 0)) runLatch.Reset();
  joystick = runLatch.Locked() ? runLatch.Direction() : keys;
}

void TouchControls::UseTouch(const Touch& touch) {
  const Vec2 point = ScreenToUI(touch.position);
  if (touch.phase == TouchPhase::Began) Begin(touch, point);
  if (touch.finger == joystickFinger) Steer(touch, point);
  if (touch.finger == cameraFinger) Turn(touch, point);
}

void TouchControls::Begin(const Touch& touch, Vec2 point) {
  if (joystickFinger < 0 && StickRect().Contains(point) && !NoticeHit(point)) {
    runLatch.Reset();
    joystickFinger = touch.finger;
    joystick = {0, 0};
  } else if (cameraFinger < 0 && !cameraPinch.BlocksClick() && WorldPoint(point)) {
    cameraFinger = touch.finger;
    cameraLast = point;
  }
}

// A finger that slides onto the lock leaves the character running.
void TouchControls::Steer(const Touch& touch, Vec2 point) {
  if (touch.phase != TouchPhase::Cancelled && RunLockRect().Contains(point) && runLatch.Lock(joystick)) {
    joystick = runLatch.Direction();
    joystickFinger = -1;
    return;
  }
  const Rect rect = StickRect();
  const Vec2 way = (point - rect.Center()) / std::max(leastReach, rect.width * reach);
  joystick = Shortened({way.x, -way.y});
  if (touch.Lifted()) ReleaseStick();
}

void TouchControls::Turn(const Touch& touch, Vec2 point) {
  if (touch.phase == TouchPhase::Moved) {
    const Vec2 moved = point - cameraLast;
    camera.yaw += moved.x * touchTurn;
    camera.pitch = std::clamp(camera.pitch + moved.y * touchTilt, touchLowest, touchHighest);
  }
  cameraLast = point;
  if (touch.Lifted()) cameraFinger = -1;
}

bool TouchControls::RunLockVisible() const {
  if (Modal() || !game.state || !game.state->main || game.state->main->dead) return false;
  return runLatch.Locked() || (joystickFinger >= 0 && glm::length(joystick) > lockShows);
}

void TouchControls::ControlsGUI() {
  if (Modal()) return;
  const Rect r = StickRect();
  Round(r, rim);
  Round({r.x + 3, r.y + 3, r.width - 6, r.height - 6}, dish);
  const Vec2 corner =
      Vec2(r.x, r.y) + Vec2(r.width, r.height) * (0.365f + 0.32f * Vec2(joystick.x, -joystick.y));
  Round({corner.x, corner.y, r.width * 0.27f, r.height * 0.27f}, knob);
  if (RunLockVisible()) RunLatchGUI();
}

void TouchControls::RunLatchGUI() {
  const Rect r = RunLockRect();
  const float middle = r.x + r.width / 2;
  Round(r, runLatch.Locked() ? locked : unlocked);
  Round({middle - 11, r.y + 5, 22, 27}, gold);
  Round({middle - 7, r.y + 9, 14, 23}, dark);
  Fill({middle - 16, r.y + 23, 32, 23}, gold);
  Round({middle - 3, r.y + 28, 6, 6}, dark);
  Fill({middle - 1, r.y + 32, 2, 7}, dark);
  if (runLatch.Locked() && UiHitAreaV158(r)) {
    runLatch.Reset();
    joystick = {0, 0};
  }
}
