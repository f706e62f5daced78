#pragma once
#include <vector>

#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/scene/component.h"

// Whom bands and billboards face.
struct Viewer {
  Vec3 position, forward;
  bool orthographic;
  float finest = 0;  // m; a light's picture shows nothing smaller
  Vec3 Towards(Vec3 from) const { return orthographic ? -forward : position - from; }
};

inline constexpr Mat4 inWorld{1};
struct Surface {
  Mesh* mesh = nullptr;          // none: nothing to draw
  const Mat4* place = &inWorld;  // of the renderer's node, or the mesh lies in the world already
  const PropertySet* overrides = nullptr;
};

// What can be seen. Enabled and active renderers are drawn by every camera whose mask has their layer.
class Renderer : public Component {
 public:
  std::vector<Handle<Material>> materials;  // one for each part of the mesh; the last serves for the rest
  bool castsShadows = true;                 // bands and billboards start without
  bool receivesShadows = true;
  int sortingOrder = 0;  // among equals of a queue

  virtual Bounds WorldBounds() const = 0;
  // What this viewer sees. Bands and billboards are made anew each time, with meshes from the pool.
  virtual Surface SurfaceFor(const Viewer& viewer, MeshPool& pool) const = 0;

 protected:
  void Added() override;
};

class MeshRenderer : public Renderer {
 public:
  Handle<Mesh> mesh;
  PropertySet* overrides = nullptr;  // of the owner; win over the material's values

  Bounds WorldBounds() const override;
  Surface SurfaceFor(const Viewer& viewer, MeshPool& pool) const override;
  std::unique_ptr<Component> Copy() const override;
};

// A line through points, as a band that faces the camera.
class LineRenderer : public Renderer {
 public:
  LineRenderer() { castsShadows = receivesShadows = false; }

  std::vector<Vec3> points;
  bool closed = false;
  float startWidth = 0.1f, endWidth = 0.1f;  // m
  Color startColor{}, endColor{};

  Bounds WorldBounds() const override;
  Surface SurfaceFor(const Viewer& viewer, MeshPool& pool) const override;
};

// A band that follows its node and fades behind it.
class TrailRenderer : public Renderer {
 public:
  TrailRenderer() { castsShadows = receivesShadows = false; }

  float time = 0.5f;  // s that a point lives
  float startWidth = 0.1f, endWidth = 0;
  float shortestStep = 0.1f;  // m between two points
  Color startColor{}, endColor{1, 1, 1, 0};

  void Clear() { points.clear(); }
  Bounds WorldBounds() const override;
  Surface SurfaceFor(const Viewer& viewer, MeshPool& pool) const override;
  void LateUpdate() override;

  struct Point {
    Vec3 position;
    double born;
  };
  const std::vector<Point>& Points() const { return points; }  // the oldest first

 private:
  std::vector<Point> points;
};

// Stretched billboards that fall out of a box, such as rain. They live in world space.
class ParticleRenderer : public Renderer {
 public:
  ParticleRenderer() { castsShadows = receivesShadows = false; }

  Vec3 box{1};  // m, around the node
  Vec3 velocity{0, -1, 0};
  float lifetime = 1;  // s
  float size = 0.05f;  // m across
  float length = 1;    // along the flight, in sizes
  float stretch = 0;   // m longer for each m/s
  float rate = 10;     // born each second
  int most = 1000;
  Color color{};
  bool emitting = true;

  void Clear() { particles.clear(); }
  int Count() const { return static_cast<int>(particles.size()); }
  Bounds WorldBounds() const override;
  Surface SurfaceFor(const Viewer& viewer, MeshPool& pool) const override;
  void LateUpdate() override;

  struct Particle {
    Vec3 position;
    float age;
  };
  const std::vector<Particle>& Particles() const { return particles; }

 private:
  void Emit(float passed);
  float Random();  // 0..1

  std::vector<Particle> particles;
  double owed = 0;  // parts of particles not yet born
  uint32_t random = 1;
};
