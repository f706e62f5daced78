#pragma once

class Engine;

// Ray and sphere casts against the scene's colliders.
class Physics {
 public:
  explicit Physics(Engine& engine);
  ~Physics();

  void SyncTransforms();  // queries see every place as it is now; the engine calls it once a frame
};
