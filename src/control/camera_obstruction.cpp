/*
 * Accepts a mesh by its counts and size: whole triangles, bounded numbers, and at least 0.4 m both
 * in height and along one ground axis. A wall 0.1 m thick passes; a flat floor or thin pole
 * doesn't.
 */
#include "control/camera_obstruction.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr size_t mostVertices = 100'000, mostIndices = 150'000;
constexpr float leastSize = 0.4f;  // m
}  // namespace

bool QzCameraObstructionPolicy::Occluder(size_t vertices, size_t indices, Vec3 size) {
  const bool finite = std::isfinite(size.x) && std::isfinite(size.y) && std::isfinite(size.z);
  return indices % 3 == 0 && vertices >= 3 && vertices <= mostVertices && indices >= 3 &&
         indices <= mostIndices && finite && size.x >= 0 && size.z >= 0 && size.y >= leastSize &&
         std::max(size.x, size.z) >= leastSize;
}
