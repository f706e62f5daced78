#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>

#include "engine/base/math.h"
#include "engine/render/mesh.h"

// The phone's library that builds, poses and frees the game's own models. What it gives out is read at once:
// a pointer lasts until the next call for the same model. All calls are made on the main thread.
class ModelLibrary {
 public:
  ModelLibrary();  // loads it; throws without it
  ~ModelLibrary();

  // `base` is a folder. Without a body it is the folder's own model. 0: refused, and `Error` says why.
  int64_t Build(const std::string& base, const std::string& body, const std::string& hair,
                const std::string& overrides) const;
  bool Attach(int64_t model, const std::string& weapon, const std::string& overrides, bool left) const;
  void Free(int64_t model) const;
  std::string Error() const;

  int Parts(int64_t model) const;
  int RangeCount(int64_t model, int part) const;
  std::span<const ModelVertex> Vertices(int64_t model, int part) const;  // in the present pose, m
  std::span<const uint32_t> Indices(int64_t model, int part) const;
  IndexRange Range(int64_t model, int part, int range) const;
  std::string Texture(int64_t model, int part, int range) const;
  bool Cutout(int64_t model, int part, int range) const;

  float MotionSeconds(int64_t model, const std::string& clip) const;  // not above 0: missing
  // The blend time with which it started; not above 0: it didn't.
  float Play(int64_t model, const std::string& clip, bool loop, float blend, float speed, double now) const;
  bool Sample(int64_t model, const std::string& clip, float seconds, bool loop, float speed,
              double now) const;
  bool SampleAlone(int64_t model, const std::string& clip, float seconds, bool loop) const;  // no blending

  std::optional<Mat4> Bone(int64_t model, const std::string& name) const;  // in the model's space
  std::optional<Mat4> DefendingPoint(int64_t model, const std::string& name) const;
  std::optional<Vec3> FlyTarget(int64_t model) const;

 private:
  struct Calls;
  std::unique_ptr<Calls> calls;
};
