#pragma once
#include <cstdint>

// How high the camera looks over the player's mount. It rises and sinks smoothly.
class QzMountCameraAnchor {
 public:
  static float BindHeight(float saddle);  // m
  // Each frame; `mount` 0: on foot. Gives m.
  float Sample(int64_t world, int64_t actor, int64_t mount, float bindHeight, double elapsed);

 private:
  int64_t epoch = -1, owner = -1;  // of the last frame
  float height = 0;
};
