#include "engine/render/shadow_fit.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

Ball BallAroundView(const Mat4& view, const Mat4& projection, float from, float to) {
  const Mat4 toCamera = glm::inverse(projection);
  const auto cornerAt = [&](float depth) {
    const Vec4 near = toCamera * Vec4{1, 1, -1, 1}, far = toCamera * Vec4{1, 1, 1, 1};
    const Vec3 a = Vec3(near) / near.w, b = Vec3(far) / far.w;
    return a + (b - a) * ((-depth - a.z) / (b.z - a.z));
  };
  const float nearCorner = glm::length(Vec2(cornerAt(from))), farCorner = glm::length(Vec2(cornerAt(to)));
  // Where both rims are equally far, but not beyond the far one.
  const float length = to - from;
  const float middle =
      std::min(length, (length * length + farCorner * farCorner - nearCorner * nearCorner) / (2 * length));
  const float radius = std::max(std::hypot(middle, nearCorner), std::hypot(length - middle, farCorner));
  return {TransformPoint(glm::inverse(view), {0, 0, -(from + middle)}), radius};
}

ShadowFit::ShadowFit(const Ball& ball, Quat light, int resolution)
    : radius(ball.radius), resolution(resolution), farthestBack(ball.radius) {
  const float texel = Texel();
  Vec3 center = glm::conjugate(light) * ball.center;
  center.x = std::floor(center.x / texel) * texel;
  center.y = std::floor(center.y / texel) * texel;
  view = glm::scale(Mat4(1), {1, 1, -1}) * glm::translate(Mat4(1), -center) *
         glm::mat4_cast(glm::conjugate(light));
}

std::array<Plane, 5> ShadowFit::Planes() const {
  const ShadowView map = Finished(0);
  const auto [left, right, low, high, nearest, farthest] = FrustumPlanesOf(map.projection * map.view);
  return {left, right, low, high, farthest};
}

void ShadowFit::ReachBack(float beyondLastPlane) {
  farthestBack = std::max(farthestBack, beyondLastPlane - radius);
}

ShadowView ShadowFit::Finished(float until) const {
  const Mat4 projection = glm::orthoRH_NO(-radius, radius, -radius, radius, -farthestBack, radius);
  const Mat4 toUnit = glm::translate(Mat4(1), Vec3(0.5f)) * glm::scale(Mat4(1), Vec3(0.5f));
  return {.worldToShadow = toUnit * projection * view,
          .view = view,
          .projection = projection,
          .resolution = resolution,
          .until = until,
          .casters = {}};
}
