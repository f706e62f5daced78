/*
 * Turns the drags of one finger into yaw and pitch, and places a camera from these. Begin binds a
 * finger, Move and End ignore others, and Turn and Magnify keep the angles and zoom in range.
 * Frame then asks the subject how far away the camera must be, and Target sizes the picture.
 */
#include "actors/studio_orbit.h"

#include <algorithm>
#include <cmath>

#include "actors/studio_subject.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"

namespace {
constexpr float acrossStage = 300, downStage = 65;  // degrees for a whole stage
constexpr float lowest = -16, highest = 26;
constexpr float farthest = 0.75f, nearest = 1.55f;
constexpr float longestSide = 1280, mostPixels = 1 << 20;
}  // namespace

bool QzOrbit258::Begin(int touch, Vec2 point, const Rect& stage) {
  if (touch < 0 || finger || !stage.Contains(point)) return false;
  finger = touch;
  last = point;
  return true;
}

void QzOrbit258::Move(int touch, Vec2 point, const Rect& stage) {
  if (finger != touch) return;
  const Vec2 way = point - std::exchange(last, point);
  // A drag over half the stage's width turns by 150 degrees. The lower limit of 1 avoids dividing
  // by zero on an empty stage.
  Turn(way.x * acrossStage / std::max(stage.width, 1.0f), -way.y * downStage / std::max(stage.height, 1.0f));
}

void QzOrbit258::End(int touch) {
  if (finger == touch) finger.reset();
}

void QzOrbit258::Turn(float yawStep, float pitchStep) {
  // fmod keeps the sign: from 0, a step of -10 gives -10, which becomes 350.
  const float yaw = std::fmod(Yaw + yawStep, 360.0f);
  Yaw = yaw < 0 ? yaw + 360 : yaw;
  Pitch = std::clamp(Pitch + pitchStep, lowest, highest);
}

void QzOrbit258::Magnify(float amount) { Zoom = std::clamp(Zoom + amount, farthest, nearest); }

void QzOrbit258::Frame(Camera& camera, const QzSubject258& subject, float aspect) const {
  const float tangent = std::tan(glm::radians(camera.fieldOfView) / 2);
  const float distance = subject.Distance(Pitch, tangent, aspect) / Zoom;
  const float radius = glm::length(subject.box.extents);
  const float yaw = glm::radians(Yaw), pitch = glm::radians(Pitch);
  camera.aspect = aspect;
  // The radius reaches the box's corners, so the whole box lies between both planes however it is
  // turned; the minimum keeps the near plane in front of the camera.
  camera.nearest = std::max(distance - radius - 0.2f, 0.015f);
  camera.farthest = distance + radius + 4;
  const Vec3 way(std::sin(yaw) * std::cos(pitch), std::sin(pitch), std::cos(yaw) * std::cos(pitch));
  camera.GetNode().SetPosition(subject.box.center + way * distance);
  camera.GetNode().LookAt(subject.box.center);
}

IVec2 QzOrbit258::Target(const Rect& area, float density) {
  const float width = std::max(area.width * density, 1.0f), height = std::max(area.height * density, 1.0f);
  // The strictest limit wins: 2000 by 1000 gives 0.64 for the side and about 0.72 for the pixels,
  // so the picture is 1280 by 640.
  const float scale =
      std::min({1.0f, longestSide / std::max(width, height), std::sqrt(mostPixels / (width * height))});
  return {std::max(RoundHalfEven(width * scale), 1), std::max(RoundHalfEven(height * scale), 1)};
}
