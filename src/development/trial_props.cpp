/*
 * Builds the cup and the die as meshes: first the points, then the triangles, which refer to the
 * points by index.
 */
#include "development/trial_props.h"

#include <cmath>

#include "development/trial_motions.h"
#include "engine/render/mesh.h"

std::unique_ptr<Mesh> TrialProps::Cup() {
  constexpr uint32_t sides = 32, ring = sides + 1;
  constexpr float foot = 0.6f, top = 0.38f, height = 1.25f;
  auto mesh = std::make_unique<Mesh>("cup");
  // Two rings, the wide one at the bottom. Each has 33 points for 32 sides, the last on top of the
  // first, so that side i can reach for i + 1.
  for (const Vec2& at : {Vec2(foot, 0), Vec2(top, height)})
    for (uint32_t side = 0; side <= sides; ++side) {
      const float angle = glm::two_pi<float>() * static_cast<float>(side) / sides;
      mesh->positions.emplace_back(at.x * std::cos(angle), at.y, at.x * std::sin(angle));
    }
  const auto middle = static_cast<uint32_t>(mesh->positions.size());
  mesh->positions.emplace_back(0, height, 0);
  // Two triangles of wall and one of the lid around `middle`; the bottom stays open.
  for (uint32_t i = 0; i < sides; ++i)
    for (const uint32_t corner :
         {i, i + ring, i + 1, i + 1, i + ring, i + ring + 1, middle, i + ring + 1, i + ring})
      mesh->indices.push_back(corner);
  mesh->RecalculateNormals();
  mesh->RecalculateBounds();
  return mesh;
}

std::unique_ptr<Mesh> TrialProps::Die() {
  constexpr uint32_t steps = 8, corners = steps + 1;
  constexpr float half = 0.5f, edge = 0.08f;
  auto mesh = std::make_unique<Mesh>("die");
  for (int face = 1; face <= 6; ++face) {
    // The helper axis must not be parallel to `out`, or the cross product would be 0.
    const Vec3 out = TrialDie::Direction(face),
               right = glm::cross(out, std::abs(out.y) > 0.5f ? Vec3(0, 0, 1) : Vec3(0, 1, 0)),
               up = glm::cross(right, out);
    for (uint32_t j = 0; j <= steps; ++j)
      for (uint32_t k = 0; k <= steps; ++k) {
        const Vec3 flat = out * half + right * (static_cast<float>(j) / steps - half) +
                          up * (static_cast<float>(k) / steps - half);
        // Pulls the point into a cube of ±0.42 and pushes it out again by 0.08, which bevels the
        // edges: the middle of a face stays at 0.5, a corner comes to about 0.466 on each axis.
        const Vec3 inner = glm::clamp(flat, Vec3(edge - half), Vec3(half - edge)),
                   normal = Normalized(flat - inner);
        const auto at = static_cast<uint32_t>(mesh->positions.size());
        mesh->positions.push_back(inner + normal * edge);
        mesh->normals.push_back(normal);
        if (j == steps || k == steps) continue;
        for (const uint32_t corner : {at, at + 1, at + corners + 1, at, at + corners + 1, at + corners})
          mesh->indices.push_back(corner);
      }
  }
  mesh->RecalculateBounds();
  return mesh;
}
