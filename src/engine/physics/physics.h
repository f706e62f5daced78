#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <span>

#include "engine/base/math.h"

class Collider;
struct Sweep;

struct CastHit {
  Collider* collider;
  float distance;  // m from the origin; of a sphere, how far its centre went
  Vec3 point, normal;
};

enum class Triggers { Ignored, Hit };
inline constexpr uint32_t allLayers = ~0u;

// Ray and sphere casts against the scene's colliders. Layers are given by bit. A mesh is hit on its
// visible side only. What a ray or a sphere starts in isn't hit.
class Physics {
 public:
  Physics();
  ~Physics();

  // The nearest hit.
  std::optional<CastHit> CastRay(const Ray& ray, float distance, uint32_t layers = allLayers,
                                 Triggers triggers = Triggers::Ignored) const;
  std::optional<CastHit> CastSphere(const Ray& ray, float radius, float distance, uint32_t layers = allLayers,
                                    Triggers triggers = Triggers::Ignored) const;
  // One hit for each collider on the way, in no order. Returns how many; when `hits` is full, the rest
  // is left out.
  size_t CastRayAll(const Ray& ray, float distance, std::span<CastHit> hits, uint32_t layers = allLayers,
                    Triggers triggers = Triggers::Ignored) const;

  // Casts see all nodes where they are now. The engine calls it once a frame; call it to see new or
  // moved colliders at once.
  void SyncTransforms();

 private:
  friend class Collider;
  void Add(Collider& collider);
  void Remove(Collider& collider);
  template <class Visit>
  void VisitTouched(Sweep& sweep, uint32_t layers, Triggers triggers, Visit visit) const;

  struct State;
  std::unique_ptr<State> state;
};
