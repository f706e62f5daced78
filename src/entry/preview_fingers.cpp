/*
 * Turns the fingers of a frame into one change: two pinch, one turns or taps, and any other number
 * does nothing. The members carry the gesture from one Poll to the next, so it needs each frame in
 * order.
 */
#include "entry/preview_fingers.h"

#include <utility>

namespace {
constexpr float degreesPerUnit = 0.45f;
constexpr float tapReach = 10, leastPinch = 1;  // units
}  // namespace

PreviewFingers::Change PreviewFingers::Poll(std::span<const Finger> fingers,
                                            const std::function<Target(Vec2)>& at) {
  if (fingers.size() == 2) {
    // The finger left after a pinch neither turns nor taps until a new touch begins.
    selectionDragged = true;
    selectionTouch.reset();
    return Pinch(fingers[0], fingers[1], at);
  }
  selectionPinchLength = 0;
  if (fingers.size() == 1) return Drag(fingers[0], at);
  selectionTouch.reset();
  return {};
}

PreviewFingers::Change PreviewFingers::Pinch(const Finger& one, const Finger& other,
                                             const std::function<Target(Vec2)>& at) {
  const Target target = at(one.point);
  // Emptied first, so each early return ends the pinch and the next length starts afresh.
  const float before = std::exchange(selectionPinchLength, 0);
  if (target == Target::None || target != at(other.point) || one.lifted || other.lifted) return {};
  const float length = selectionPinchLength = glm::distance(one.point, other.point);
  const bool goesOn = std::exchange(entryGestureTarget, target) == target;
  if (!goesOn || before <= leastPinch || length <= leastPinch) return {};
  // Fingers going from 100 to 125 units apart give 0.8, which is nearer.
  return {.target = target, .zoom = before / length};
}

PreviewFingers::Change PreviewFingers::Drag(const Finger& finger, const std::function<Target(Vec2)>& at) {
  if (finger.begins) {
    entryGestureTarget = at(finger.point);
    selectionTouch.reset();
    if (entryGestureTarget != Target::None) selectionTouch = finger.id;
    origin = position = finger.point;
    selectionDragged = false;
  }
  if (selectionTouch != finger.id) return {};
  // Stays set even if the finger comes back, so a long stroke never ends as a tap.
  if (glm::distance(finger.point, origin) > tapReach) selectionDragged = true;
  Change change{.target = entryGestureTarget};
  if (!finger.lifted) {
    // 20 units to the right turn by -9 degrees.
    change.turn = -degreesPerUnit * (finger.point.x - std::exchange(position, finger.point).x);
    return change;
  }
  change.tapped = !finger.cancelled && !selectionDragged;
  selectionTouch.reset();
  return change;
}
