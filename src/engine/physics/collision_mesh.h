#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/physics/box_tree.h"
#include "engine/physics/sweep.h"

class Mesh;

// Triangles that casts can hit, with the search tree over them. Making one takes some milliseconds for
// a terrain chunk, so colliders share it. Only the side that (b - a) x (c - a) points to is hit.
class CollisionMesh {
 public:
  CollisionMesh(std::span<const Vec3> positions, std::span<const uint32_t> indices);
  explicit CollisionMesh(const Mesh& mesh);

  const Bounds& GetBounds() const { return bounds; }

  // The place puts the mesh into the world; it may stretch and mirror. `inverse` is its inverse.
  std::optional<Contact> Touch(const Sweep& sweep, const Mat4& place, const Mat4& inverse) const;

 private:
  std::optional<Contact> TouchByRay(const Sweep& ray, const Mat4& inverse) const;
  std::optional<Contact> TouchBySphere(const Sweep& sphere, const Mat4& place, const Mat4& inverse) const;

  std::vector<Triangle> triangles;  // in the tree's order
  BoxTree tree;
  Bounds bounds;
};
