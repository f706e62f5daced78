#pragma once
#include <memory>

#include "engine/physics/collision_mesh.h"
#include "engine/scene/component.h"

// What ray and sphere casts can hit: a shape on its node, in the node's layer. Only active ones count.
class Collider : public Component {
 public:
  bool trigger = false;  // hit only by casts that ask for triggers

  void OnDestroy() override;

 protected:
  void Added() override;
  // What casts see from now on. The answer holds the whole shape.
  virtual Bounds TakePlace(const Mat4& place) = 0;
  virtual std::optional<Contact> Touch(const Sweep& sweep) const = 0;

 private:
  friend class Physics;
  // As casts see it:
  unsigned placeSeen = 0;  // the node's revision; 0: no place taken yet
  int layerSeen = 0;
  Bounds bounds;
};

class MeshCollider final : public Collider {
 public:
  explicit MeshCollider(std::shared_ptr<const CollisionMesh> mesh);
  const CollisionMesh* Mesh() const { return mesh.get(); }
  std::unique_ptr<Component> Copy() const override;

 private:
  Bounds TakePlace(const Mat4& place) override;
  std::optional<Contact> Touch(const Sweep& sweep) const override;

  std::shared_ptr<const CollisionMesh> mesh;
  Mat4 toWorld{1}, toLocal{1};
};

// Along the node's own axes.
class BoxCollider final : public Collider {
 public:
  explicit BoxCollider(Vec3 center = Vec3(0), Vec3 size = Vec3(1)) : center(center), size(size) {}
  Vec3 Center() const { return center; }
  Vec3 Size() const { return size; }
  std::unique_ptr<Component> Copy() const override;

 private:
  Bounds TakePlace(const Mat4& place) override;
  std::optional<Contact> Touch(const Sweep& sweep) const override;

  Vec3 center, size;
  Mat4 toWorld{1}, toLocal{1};  // of a cube of one unit
};

// Upright on its node. The height includes the round ends.
class CapsuleCollider final : public Collider {
 public:
  CapsuleCollider(Vec3 center, float radius, float height) : center(center), radius(radius), height(height) {}
  std::unique_ptr<Component> Copy() const override;

 private:
  Bounds TakePlace(const Mat4& place) override;
  std::optional<Contact> Touch(const Sweep& sweep) const override;

  Vec3 center;
  float radius, height;
  Vec3 low{0}, high{0};  // the middles of the round ends in the world
  float worldRadius = 0;
};
