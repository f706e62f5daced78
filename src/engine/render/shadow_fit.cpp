/*
 * Wraps one depth slice of the camera's view in a ball and lays an orthographic box over it, seen
 * from the light. The constructor settles the texel size and the snapped centre.
 * PlanesAroundCasters then bounds what can throw a shadow into the slice, and ReachBack stretches
 * the box towards the light for what was found there. The map to draw with comes from a call of
 * Finished after the last ReachBack.
 */
#include "engine/render/shadow_fit.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

namespace {

constexpr float softEdge = 3;  // texels around a point that its shadow is read from

struct Ball {
  Vec3 center;
  float radius;
};

// Its size depends on the projection alone.
Ball BallAround(const ViewSlice& slice) {
  const auto& [view, projection, from, until] = slice;
  const Mat4 toCamera = glm::inverse(projection);
  // One corner stands for all four, which needs a projection that is symmetric about the view
  // axis.
  const auto cornerAt = [&](float depth) {
    const Vec4 near = toCamera * Vec4{1, 1, -1, 1}, far = toCamera * Vec4{1, 1, 1, 1};
    const Vec3 a = Vec3(near) / near.w, b = Vec3(far) / far.w;
    return a + (b - a) * ((-depth - a.z) / (b.z - a.z));
  };
  const float nearCorner = glm::length(Vec2(cornerAt(from))), farCorner = glm::length(Vec2(cornerAt(until)));
  // Where both rims are equally far, but not beyond the far one.
  const float length = until - from;
  // With a length of 10 and corners 1 and 3 off the axis this gives 108 / 20 = 5.4, and both rims
  // are about 5.5 away. The length must be above 0.
  const float middle =
      std::min(length, (length * length + farCorner * farCorner - nearCorner * nearCorner) / (2 * length));
  const float radius = std::max(std::hypot(middle, nearCorner), std::hypot(length - middle, farCorner));
  return {TransformPoint(glm::inverse(view), {0, 0, -(from + middle)}), radius};
}

// Opposite ones are neighbours.
std::array<Plane, 6> PlanesAround(const ViewSlice& slice) {
  std::array<Plane, 6> planes = FrustumPlanesOf(slice.projection * slice.view);
  const Mat4 rows = glm::transpose(slice.view);
  // The slice's own ends replace the near and far planes of the projection. Inside, the dot
  // product with the normal plus the distance is positive.
  planes[4] = {-Vec3(rows[2]), -rows[2].w - slice.from};
  planes[5] = {Vec3(rows[2]), rows[2].w + slice.until};
  return planes;
}

}  // namespace

ShadowFit::ShadowFit(const ViewSlice& slice, Quat light, int resolution)
    : slice(slice), shining(light * Vec3(0, 0, 1)), resolution(resolution) {
  const Ball ball = BallAround(slice);
  radius = farthestBack = ball.radius;
  const float texel = Texel();
  Vec3 center = glm::conjugate(light) * ball.center;
  // With texels of 0.25 m, an x of 1.1 becomes 1.0.
  center.x = std::floor(center.x / texel) * texel;
  center.y = std::floor(center.y / texel) * texel;
  // The light shines along +z in its own space, but the projection looks along -z, hence the flip.
  view = glm::scale(Mat4(1), {1, 1, -1}) * glm::translate(Mat4(1), -center) *
         glm::mat4_cast(glm::conjugate(light));
}

// A shadow never comes back through a plane that the light leaves behind. Of one that it leaves and one that
// it passes inwards, it can't come past the edge between them.
std::vector<Plane> ShadowFit::PlanesAroundCasters() const {
  std::vector<Plane> planes;
  std::array<Plane, 6> sides = PlanesAround(slice);
  for (Plane& side : sides) side.distance += softEdge * Texel();
  for (size_t i = 0; i < sides.size(); ++i) {
    const float leaving = -glm::dot(sides[i].normal, shining);
    if (leaving < 0) continue;
    planes.push_back(sides[i]);
    for (size_t j = 0; j < sides.size(); ++j) {
      const float entering = glm::dot(sides[j].normal, shining);
      if (entering <= 0 || i / 2 == j / 2) continue;
      // With these weights the light's direction cancels out, so the plane runs parallel to the
      // light through the edge of both sides.
      const Vec3 normal = sides[i].normal * entering + sides[j].normal * leaving;
      const float length = glm::length(normal);
      planes.push_back(
          {normal / length, (sides[i].distance * entering + sides[j].distance * leaving) / length});
    }
  }
  const ShadowView map = Finished();
  planes.push_back(FrustumPlanesOf(map.projection * map.view)[5]);
  return planes;
}

void ShadowFit::ReachBack(float beyondLastPlane) {
  // With a radius of 20, something 75 m from the last plane lies 55 m behind the centre.
  farthestBack = std::max(farthestBack, beyondLastPlane - radius);
}

ShadowView ShadowFit::Finished() const {
  const Mat4 projection = glm::orthoRH_NO(-radius, radius, -radius, radius, -farthestBack, radius);
  const Mat4 toUnit = glm::translate(Mat4(1), Vec3(0.5f)) * glm::scale(Mat4(1), Vec3(0.5f));
  return {.worldToShadow = toUnit * projection * view,
          .view = view,
          .projection = projection,
          .resolution = resolution,
          .until = slice.until,
          .casters = {}};
}
