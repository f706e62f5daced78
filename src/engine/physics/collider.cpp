/*
 * Places meshes, boxes and capsules in the world and tests sweeps against them. TakePlace stores a
 * shape's world data and answers its bounds; Touch works from what the last TakePlace stored, so
 * it has to come after one. A box is a unit cube mesh under its own matrix, a capsule two end
 * points and a radius.
 */
#include "engine/physics/collider.h"

#include <algorithm>
#include <glm/gtc/matrix_inverse.hpp>

#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/physics/physics.h"

namespace {
// Bits 0, 1 and 2 of a corner's number pick the high side in x, y and z: corner 5 is (h, -h, h).
// The faces wind so that their normals, (b - a) x (c - a), point outwards.
const CollisionMesh& UnitCube() {
  constexpr float h = 0.5f;
  static constexpr Vec3 corners[]{{-h, -h, -h}, {h, -h, -h}, {-h, h, -h}, {h, h, -h},
                                  {-h, -h, h},  {h, -h, h},  {-h, h, h},  {h, h, h}};
  static constexpr uint32_t faces[]{0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6, 0, 4, 2, 2, 4, 6,
                                    1, 3, 5, 3, 7, 5, 0, 1, 4, 1, 5, 4, 2, 6, 3, 3, 6, 7};
  static const CollisionMesh cube(corners, faces);
  return cube;
}

// The constructors take only the shape, so the flag is carried over here; the copy has no place
// yet.
template <class T>
std::unique_ptr<Component> WithTrigger(std::unique_ptr<T> copy, const Collider& original) {
  copy->trigger = original.trigger;
  return copy;
}
}  // namespace

void Collider::Added() { GetEngine().physics.Add(*this); }
void Collider::OnDestroy() { GetEngine().physics.Remove(*this); }

MeshCollider::MeshCollider(std::shared_ptr<const CollisionMesh> mesh) : mesh(std::move(mesh)) {
  // The parameter of the same name has been moved from, hence `this->`.
  if (!this->mesh) throw ArgumentError("A mesh collider needs a mesh");
}

std::unique_ptr<Component> MeshCollider::Copy() const {
  return WithTrigger(std::make_unique<MeshCollider>(mesh), *this);
}

Bounds MeshCollider::TakePlace(const Mat4& place) {
  toWorld = place;
  toLocal = glm::affineInverse(place);
  return mesh->GetBounds().Transformed(place);
}

std::optional<Contact> MeshCollider::Touch(const Sweep& sweep) const {
  return mesh->Touch(sweep, toWorld, toLocal);
}

std::unique_ptr<Component> BoxCollider::Copy() const {
  return WithTrigger(std::make_unique<BoxCollider>(center, size), *this);
}

Bounds BoxCollider::TakePlace(const Mat4& place) {
  // Sizes the cube, then shifts it: with a height of 4 and a center at 1, its top goes from 0.5 to
  // 3 on the node.
  toWorld = place * Transform(center, noRotation, size);
  toLocal = glm::affineInverse(toWorld);
  return UnitCube().GetBounds().Transformed(toWorld);
}

std::optional<Contact> BoxCollider::Touch(const Sweep& sweep) const {
  return UnitCube().Touch(sweep, toWorld, toLocal);
}

std::unique_ptr<Component> CapsuleCollider::Copy() const {
  return WithTrigger(std::make_unique<CapsuleCollider>(center, radius, height), *this);
}

Bounds CapsuleCollider::TakePlace(const Mat4& place) {
  Vec3 stretch = glm::abs(ScaleOf(place));
  worldRadius = radius * std::max(stretch.x, stretch.z);
  // Unscaled, radius 0.5 and height 2 leave 0.5 from the middle to each end point. A height below
  // twice the radius gives 0, which is a sphere.
  float half = std::max(0.0f, height * stretch.y / 2 - worldRadius);
  Vec3 middle = TransformPoint(place, center), up = Normalized(TransformDirection(place, {0, 1, 0}));
  low = middle - up * half;
  high = middle + up * half;
  // On a node turned upside down `low` is the upper end, so the corners are sorted by axis.
  return Bounds::Of(glm::min(low, high) - worldRadius, glm::max(low, high) + worldRadius);
}

std::optional<Contact> CapsuleCollider::Touch(const Sweep& sweep) const {
  return TouchCapsule(sweep, low, high, worldRadius);
}
