#pragma once
#include "engine/base/math.h"

// How far from the player the camera may be asked to stand.
struct QzCameraZoomPolicy {
  static float Clamp(float distance);  // m
};

// What may stand between the camera and the player.
struct QzCameraObstructionPolicy {
  // Whether a mesh is large enough to be in the camera's way, and small enough to be tested for it.
  static bool Occluder(size_t vertices, size_t indices, Vec3 size);

  // How far away the camera is, in metres: at once nearer than what stands `clear` metres behind the player,
  // but only gradually back to where it is `requested`. `passed` in seconds.
  static float Resolve(float requested, float clear, float previous, float passed);
};
