#pragma once
#include <cstdint>
#include <string>

#include "engine/base/math.h"

struct EffectVertex {
  Vec3 position;  // m, in the world
  Vec2 uv;
  Vec4 color;
};
static_assert(sizeof(EffectVertex) == 9 * sizeof(float));

// One running effect in the phone's library, which moves its particles and gives their triangles, batch by
// batch. What it refuses is an InvalidOperationError with its own text. The content has to be open.
class NativeEffect {
 public:
  explicit NativeEffect(const std::string& file);
  ~NativeEffect();
  NativeEffect(const NativeEffect&) = delete;
  NativeEffect& operator=(const NativeEffect&) = delete;

  bool SetLoops(uint32_t layers);  // bit i: layer i never ends
  std::string Info() const;        // JSON: how long it lasts, and what its batches look like
  // `parent` is where it hangs; the others are the axes of the camera, all in the world.
  void Step(float seconds, const Mat4& parent, Vec3 forward, Vec3 right, Vec3 up);
  bool Done() const;

  int Count(int batch) const;                     // of vertices; three are a triangle
  const EffectVertex* Vertices(int batch) const;  // until the next step

 private:
  int64_t handle;
};
