/*
 * Goes through viewport shares, which hold at any drawing size; sides below 1 pixel count as 1, so
 * that Ray never divides by zero.
 */
#include "world/world_projection.h"

#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"

namespace {
Vec2 ScreenSize(const Camera& camera) {
  return glm::max(Vec2(camera.GetEngine().input.ScreenSize()), Vec2(1));
}
}  // namespace

Vec3 QzWorldProjection::ScreenPoint(const Camera& camera, Vec3 place) {
  return camera.WorldToViewport(place) * Vec3(ScreenSize(camera), 1);
}

Ray QzWorldProjection::Ray(const Camera& camera, Vec2 pixel) {
  return camera.ViewportToRay(pixel / ScreenSize(camera));
}
