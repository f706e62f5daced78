/*
 * Turns touches on the open world into camera turns, zoom and taps. Take() adopts one finger,
 * Turn() follows it and reports a tap when it lifts, and Pinch() takes the camera away from it as
 * soon as two fingers zoom. All of them share the time until which clicks are blocked, so that the
 * end of a gesture isn't taken for a click.
 */
#include "control/camera_fingers.h"

#include <algorithm>

#include "control/follow_camera.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"

namespace {

constexpr float turn = 0.14f, tilt = 0.09f;           // degrees for a canvas unit
constexpr float lowest = 12, highest = 72;            // degrees over the player
constexpr float tapReach = 12, dragStarts = 8;        // units
constexpr double tapTime = 0.5;                       // s at most
constexpr double afterDrag = 0.3, afterPinch = 0.25;  // s without clicks

}  // namespace

double CameraFingers::Now() const { return game.GetEngine().clock.Now(); }

void CameraFingers::BlockClicks(double time) { cameraClickBlockedUntil = Now() + time; }

bool CameraFingers::CameraGestureBlocksClick() const {
  return cameraPinch.BlocksClick() || Now() < cameraClickBlockedUntil;
}

void CameraFingers::Pinch(std::span<const QzPinchZoom::Touch> touches) {
  camera.distance = cameraPinch.Step(touches, camera.distance);
  // A finger missing from the touches is dropped here, or Held() would stay true and keep Take()
  // from adopting another.
  const bool gone = std::ranges::find(touches, cameraFinger, &QzPinchZoom::Touch::id) == touches.end();
  if (cameraPinch.BlocksClick()) BlockClicks(afterPinch);
  if (cameraPinch.BlocksClick() || gone) cameraFinger = -1;
}

void CameraFingers::Take(const Touch& touch, Vec2 point) {
  if (Held() || cameraPinch.BlocksClick()) return;
  cameraFinger = touch.finger;
  cameraLast = tapStart = point;
  swipeStart = Now();
  // A finger that comes down while clicks are blocked may turn the camera but can't tap.
  stays = Now() >= cameraClickBlockedUntil;
}

bool CameraFingers::Turn(const Touch& touch, Vec2 point) {
  if (touch.finger != cameraFinger) return false;
  if (touch.phase == TouchPhase::Moved) {
    // At sensitivity 1, a move of 100 units to the side turns by 14 degrees.
    const Vec2 moved = (point - cameraLast) * cameraSensitivity;
    camera.yaw += moved.x * turn;
    camera.pitch = std::clamp(camera.pitch + moved.y * tilt, lowest, highest);
  }
  cameraLast = point;
  const float away = glm::distance(point, tapStart);
  if (away > dragStarts) BlockClicks(afterDrag);
  // This isn't undone when the finger comes back to where it began.
  if (away > tapReach) stays = false;
  if (!touch.Lifted()) return false;
  cameraFinger = -1;
  return touch.phase == TouchPhase::Ended && stays && Now() - swipeStart < tapTime;
}

void CameraFingers::Reset() {
  if (cameraPinch.BlocksClick()) BlockClicks(afterPinch);
  cameraPinch.Reset();
  cameraFinger = -1;
}
