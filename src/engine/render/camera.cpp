/*
 * Turns a camera's node and settings into the matrices, planes and rays that drawing and picking
 * use. View and Projection are the base: the other conversions go through them, so an override of
 * either reaches those too. PixelRect gives the part of the target that is drawn to, and with it
 * the aspect when none is set. Command buffers are kept in one list per event.
 */
#include "engine/render/camera.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/engine.h"
#include "engine/render/command_buffer.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"

void Camera::Added() { GetEngine().graphics.List(*this); }

void Camera::Render() { GetEngine().graphics.Draw(*this); }

IVec2 Camera::PixelSize() const {
  const Rect rect = PixelRect();
  return {static_cast<int>(rect.width), static_cast<int>(rect.height)};
}

Rect Camera::PixelRect() const {
  const IVec2 whole = GetEngine().graphics.SizeOf(target.Get());
  const Vec2 size(whole);
  // Both edges are rounded, so that neighbours meet.
  const float left = std::round(viewport.x * size.x), right = std::round(viewport.Right() * size.x);
  // y counts upwards here, so Bottom() yields the upper edge. On a target 101 pixels high, two
  // halves meet at 50.5, which both round to 51.
  const float low = std::round(viewport.y * size.y), high = std::round(viewport.Bottom() * size.y);
  // At least one pixel, so that the aspect never divides by zero.
  return {left, low, std::max(1.0f, right - left), std::max(1.0f, high - low)};
}

Mat4 Camera::View() const {
  if (viewOverride) return *viewOverride;
  // The inverse of the node's place, built from its rotation and position alone: its scale has no
  // effect. The node looks along +z and camera space along -z, hence the flip.
  const Quat back = glm::conjugate(GetNode().Rotation());
  return glm::scale(Mat4(1), {1, 1, -1}) * glm::mat4_cast(back) *
         glm::translate(Mat4(1), -GetNode().Position());
}

Vec3 Camera::ScreenRight() const {
  const Mat4 view = View();
  // The first row of the view matrix, as glm indexes by column first: the world direction that
  // becomes the camera's +x.
  return Normalized({view[0][0], view[1][0], view[2][0]});
}

Mat4 Camera::Projection() const {
  if (projectionOverride) return *projectionOverride;
  const Rect rect = PixelRect();
  const float wide = aspect.value_or(rect.width / rect.height);
  if (orthographic)
    return glm::orthoRH_NO(-halfHeight * wide, halfHeight * wide, -halfHeight, halfHeight, nearest, farthest);
  return glm::perspectiveRH_NO(glm::radians(fieldOfView), wide, nearest, farthest);
}

Mat4 Camera::ObliqueProjection(const Plane& nearPlane) const {
  const Mat4 projection = Projection();
  const Vec4 plane(nearPlane.normal, nearPlane.distance);
  // The far corner of the frustum that lies deepest behind the plane stays just inside.
  const Mat4 toCamera = glm::inverse(projection);
  // A plane times the inverse projection is that plane in clip space; its signs choose the corner.
  const Vec4 inClip = plane * toCamera;
  const Vec4 corner = toCamera * Vec4{glm::sign(inClip.x), glm::sign(inClip.y), 1, 1};
  const Mat4 rows = glm::transpose(projection);
  Mat4 oblique = rows;
  // The near plane of a projection is its fourth row plus its third, so the new third row makes
  // that sum a multiple of `plane`. At the corner, where w is 1, the sum is 2, so z is 1: just on
  // the far limit.
  oblique[2] = plane * (2 / glm::dot(plane, corner)) - rows[3];
  return glm::transpose(oblique);
}

std::array<Plane, 6> Camera::FrustumPlanes() const { return FrustumPlanesOf(Projection() * View()); }

Vec3 Camera::WorldToViewport(Vec3 point) const {
  const Vec4 inCamera = View() * Vec4(point, 1);
  const Vec4 clip = Projection() * inCamera;
  // A point in the camera's own plane has no place on the picture; far outside will do.
  const float w = std::abs(clip.w) < 1e-6f ? 1e-6f : clip.w;
  return {clip.x / w * 0.5f + 0.5f, clip.y / w * 0.5f + 0.5f, -inCamera.z};
}

Vec3 Camera::WorldToScreen(Vec3 point) const {
  const Vec3 at = WorldToViewport(point);
  const Rect rect = PixelRect();
  return {rect.x + at.x * rect.width, rect.y + at.y * rect.height, at.z};
}

Ray Camera::ViewportToRay(Vec2 point) const {
  const Vec2 clip = point * 2.0f - 1.0f;
  const Mat4 toCamera = glm::inverse(Projection()), toWorld = glm::inverse(View());
  // Through camera space in two steps: the world's coordinates are too large for one.
  const Vec4 nearPoint = toCamera * Vec4(clip, -1, 1), farPoint = toCamera * Vec4(clip, 1, 1);
  const Vec3 from = Vec3(nearPoint) / nearPoint.w;
  // Without dividing by the far point's w: an oblique projection may have it beyond the infinite.
  const Vec3 ahead = Vec3(farPoint) * nearPoint.w - Vec3(nearPoint) * farPoint.w;
  return {TransformPoint(toWorld, from), Normalized(TransformDirection(toWorld, ahead))};
}

void Camera::AddCommands(CameraEvent when, CommandBuffer& commands) {
  // The event is the index, so a further CameraEvent needs a larger array.
  commandsAt[static_cast<size_t>(when)].emplace_back(commands);
}

void Camera::RemoveCommands(CameraEvent when, const CommandBuffer& commands) {
  // Handles that have gone empty are swept out along the way, and a buffer added twice is removed
  // twice.
  std::erase_if(commandsAt[static_cast<size_t>(when)],
                [&](const auto& added) { return !added || added.Get() == &commands; });
}

std::vector<const CommandBuffer*> Camera::Commands(CameraEvent when) const {
  std::vector<const CommandBuffer*> living;
  for (const auto& commands : commandsAt[static_cast<size_t>(when)])
    if (commands) living.push_back(commands.Get());
  return living;
}

std::array<Plane, 6> FrustumPlanesOf(const Mat4& worldToClip) {
  const Mat4 rows = glm::transpose(worldToClip);
  std::array<Plane, 6> planes;
  for (int i = 0; i < 6; ++i) {
    // A point is inside while -w <= x <= w, and likewise for y and z; each bound is one plane. So
    // i = 3 takes the fourth row minus the second, the upper edge. Dividing by the length makes
    // distances come out in metres.
    const Vec4 plane = rows[3] + rows[i / 2] * (i % 2 == 0 ? 1.0f : -1.0f);
    const float length = glm::length(Vec3(plane));
    planes[static_cast<size_t>(i)] = {Vec3(plane) / length, plane.w / length};
  }
  return planes;
}

bool IsInside(std::span<const Plane> planes, const Bounds& bounds) {
  // The dot product is the box's half width along the normal: 1.4 for normal (0.6, 0.8, 0) and
  // extents of 1. A centre 1.5 behind the plane is out, one 1 behind is in. A box near a corner of
  // the frustum may pass although it lies outside.
  for (const Plane& plane : planes)
    if (plane.Side(bounds.center) < -glm::dot(glm::abs(plane.normal), bounds.extents)) return false;
  return true;
}
