/*
 * Keeps the camera's distance within limits, picks the meshes that can block its view, and works
 * out the distance for the next frame. Nothing is stored: the caller hands Resolve its last result
 * as `previous`.
 */
#include "world/camera_obstruction.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr float usualZoom = 12, nearestZoom = 2.2f, farthestZoom = 25;  // m
constexpr size_t mostVertices = 100'000, mostIndices = 150'000;
constexpr float leastSize = 0.4f;                     // m
constexpr float gap = 0.18f, nearest = 0.45f;         // m to what stands behind, and to the player at least
constexpr float returnRate = 7, longestFrame = 0.1f;  // part of the way back each second; s
}  // namespace

float QzCameraZoomPolicy::Clamp(float distance) {
  return std::isfinite(distance) ? std::clamp(distance, nearestZoom, farthestZoom) : usualZoom;
}

bool QzCameraObstructionPolicy::Occluder(size_t vertices, size_t indices, Vec3 size) {
  // A flat floor fails for its height and a thin pole for its width.
  return indices % 3 == 0 && vertices >= 3 && vertices <= mostVertices && indices >= 3 &&
         indices <= mostIndices && IsFinite(size) && size.x >= 0 && size.z >= 0 && size.y >= leastSize &&
         std::max(size.x, size.z) >= leastSize;
}

float QzCameraObstructionPolicy::Resolve(float requested, float clear, float previous, float passed) {
  float wanted = QzCameraZoomPolicy::Clamp(requested);
  // An obstacle may bring the camera nearer than the zoom allows: 5 m clear gives 4.82, 1 m gives
  // 0.82. A non-finite `clear` stands for a free view.
  if (std::isfinite(clear)) wanted = std::max(nearest, std::min(wanted, clear - gap));
  if (!std::isfinite(previous) || previous <= 0 || wanted < previous) return wanted;
  const float time = std::isfinite(passed) ? std::clamp(passed, 0.0f, longestFrame) : 0;
  // The exponential makes the return independent of the frame rate. From 4 m towards 12, a frame
  // of 0.1 s leads to about 8.03.
  return std::min(wanted, previous + (wanted - previous) * (1 - std::exp(-returnRate * time)));
}
