/*
 * Finds where a ray or a moving sphere first meets a triangle mesh. The constructor checks the
 * input, then stores the triangles in the order that the tree's Build returns, so an index the
 * tree hands to a visitor addresses `triangles` directly. A cast carries the sweep into the mesh's
 * own space to walk the tree, and a closer hit shortens that local sweep. Rays are tested right
 * there, but spheres against triangles moved into the world, because a stretched mesh would turn
 * the sphere into an ellipsoid.
 */
#include "engine/physics/collision_mesh.h"

#include <algorithm>
#include <cmath>

#include "engine/base/errors.h"
#include "engine/render/mesh.h"

namespace {
constexpr size_t mostTriangles = 1 << 29;  // that the tree can count
constexpr float edgeSlack = 1e-5f;         // part of a triangle: no ray falls through between two

std::vector<Vec3> PositionsOf(const Mesh& mesh) {
  std::vector<Vec3> positions(mesh.VertexCount());
  for (size_t i = 0; i < positions.size(); ++i) positions[i] = mesh.PositionAt(i);
  return positions;
}

Bounds BoundsOf(const Triangle& t) {
  return Bounds::Of(glm::min(t[0], glm::min(t[1], t[2])), glm::max(t[0], glm::max(t[1], t[2])));
}

// How far the ray goes until it meets the triangle's face; beyond its end when it doesn't.
float ReachTriangle(const Sweep& ray, const Triangle& t) {
  constexpr float missed = std::numeric_limits<float>::infinity();
  const Vec3 ab = t[1] - t[0], ac = t[2] - t[0], from = ray.origin - t[0];
  // u and v stay multiplied by `facing`, so the division waits until a hit is certain. With
  // corners (0,0,0), (1,0,0), (0,1,0) and a ray from (0.25,0.25,2) along (0,0,-1), facing is 1, u
  // and v are 0.25 and the way is 2.
  const Vec3 across = glm::cross(ray.direction, ac);
  const float facing = glm::dot(ab, across), least = -edgeSlack * facing;
  // Zero means that the ray runs along the plane, less than zero that it comes from behind.
  // Written as a negation, it turns NaN away too.
  if (!(facing > 0)) return missed;
  const float u = glm::dot(from, across);
  if (u < least) return missed;
  const Vec3 turned = glm::cross(from, ab);
  const float v = glm::dot(ray.direction, turned);
  if (v < least || u + v > facing - least) return missed;
  const float way = glm::dot(ac, turned) / facing;
  return way >= 0 ? way : missed;
}

Triangle InWorld(const Triangle& local, const Mat4& place, bool mirrored) {
  Triangle t;
  for (int i = 0; i < 3; ++i) t[i] = TransformPoint(place, local[i]);
  // Mirroring reverses the winding; without the swap the cross product would point to the side
  // that can't be hit.
  if (mirrored) std::swap(t[1], t[2]);
  return t;
}
}  // namespace

CollisionMesh::CollisionMesh(std::span<const Vec3> positions, std::span<const uint32_t> indices) {
  // The test for empty has to come first, since the largest element of an empty range is
  // undefined.
  if (indices.empty() || indices.size() % 3 != 0 || indices.size() / 3 > mostTriangles ||
      std::ranges::max(indices) >= positions.size())
    throw ArgumentRangeError("indices");
  // One NaN or infinite coordinate makes the sum non-finite, so a single test covers three.
  for (Vec3 position : positions)
    if (!std::isfinite(position.x + position.y + position.z)) throw ArgumentRangeError("positions");

  auto triangleAt = [&](size_t i) {
    return Triangle{positions[indices[3 * i]], positions[indices[3 * i + 1]], positions[indices[3 * i + 2]]};
  };
  std::vector<Bounds> boxes(indices.size() / 3);
  for (size_t i = 0; i < boxes.size(); ++i) boxes[i] = BoundsOf(triangleAt(i));
  bounds = boxes[0];
  for (const Bounds& box : boxes) bounds.Include(box);
  triangles.reserve(boxes.size());
  for (uint32_t i : tree.Build(boxes)) triangles.push_back(triangleAt(i));
}

CollisionMesh::CollisionMesh(const Mesh& mesh) : CollisionMesh(PositionsOf(mesh), mesh.indices) {}

std::optional<Contact> CollisionMesh::Touch(const Sweep& sweep, const Mat4& place,
                                            const Mat4& inverse) const {
  return sweep.radius > 0 ? TouchBySphere(sweep, place, inverse) : TouchByRay(sweep, inverse);
}

std::optional<Contact> CollisionMesh::TouchByRay(const Sweep& ray, const Mat4& inverse) const {
  // The direction isn't made one unit long, so distances stay those of the world.
  Sweep local{TransformPoint(inverse, ray.origin), TransformDirection(inverse, ray.direction), ray.distance};
  const Triangle* nearest = nullptr;
  tree.Along(local, Vec3(0), [&](uint32_t i) {
    float way = ReachTriangle(local, triangles[i]);
    if (way > local.distance) return;
    local.distance = way;
    nearest = &triangles[i];
  });
  if (!nearest) return {};
  const auto& [a, b, c] = *nearest;
  // The transposed inverse keeps the normal upright on the face under uneven stretching, and on
  // the same side under mirroring, so no corners are swapped here.
  Vec3 normal = glm::normalize(glm::transpose(glm::mat3(inverse)) * Normalized(glm::cross(b - a, c - a)));
  return Contact{local.distance, ray.origin + ray.direction * local.distance, normal};
}

std::optional<Contact> CollisionMesh::TouchBySphere(const Sweep& sphere, const Mat4& place,
                                                    const Mat4& inverse) const {
  const bool mirrored = IsMirrored(place);
  // In the mesh's own space the sphere may be an ellipsoid; this box holds it.
  const glm::mat3 rows = glm::transpose(glm::mat3(inverse));
  // The ellipsoid's half size along an axis is the radius times the length of that row of the
  // inverse. A mesh stretched to twice its size along x has the row (0.5, 0, 0), so a radius of 1
  // reaches 0.5 there.
  const Vec3 reach = sphere.radius * Vec3(glm::length(rows[0]), glm::length(rows[1]), glm::length(rows[2]));
  Sweep local{TransformPoint(inverse, sphere.origin), TransformDirection(inverse, sphere.direction), 0};

  bool inside = false;
  // With distance 0 this walk asks for what lies around the start. One triangle under the sphere
  // there rules out a contact with the whole mesh, so this must be settled before the search for
  // the nearest.
  tree.Along(local, reach, [&](uint32_t i) {
    inside = inside || StartsOnTriangle(sphere, InWorld(triangles[i], place, mirrored));
  });
  if (inside) return {};

  std::optional<Contact> nearest;
  local.distance = sphere.distance;
  tree.Along(local, reach, [&](uint32_t i) {
    std::optional<Contact> contact = TouchTriangle(sphere, InWorld(triangles[i], place, mirrored));
    if (!contact || contact->distance > local.distance) return;
    local.distance = contact->distance;
    nearest = contact;
  });
  return nearest;
}
