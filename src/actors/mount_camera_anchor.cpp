/*
 * Eases the camera's height towards the saddle's, or towards 0 on foot. Another world or actor
 * jumps straight to the target, so nothing glides over from the last one.
 */
#include "actors/mount_camera_anchor.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr float usualHeight = 1.7f, greatestHeight = 15, arrived = 0.0001f;  // m
constexpr double longestStep = 0.1, pace = 8;                                // s, and how fast it rises
}  // namespace

float QzMountCameraAnchor::BindHeight(float saddle) {
  return std::isfinite(saddle) ? std::clamp(saddle, 0.0f, greatestHeight) : usualHeight;
}

float QzMountCameraAnchor::Sample(int64_t world, int64_t actor, int64_t mount, float bindHeight,
                                  double elapsed) {
  const float target = mount > 0 ? BindHeight(bindHeight) : 0;
  if (epoch != world || owner != actor) {
    epoch = world;
    owner = actor;
    return height = target;
  }
  if (!(elapsed > 0) || !std::isfinite(elapsed)) return height;
  // From 0 to 1.7 m, a step of 0.1 s covers 55 % and gives about 0.94 m; longer frames count as
  // 0.1 s.
  height += (target - height) * static_cast<float>(1 - std::exp(-pace * std::min(longestStep, elapsed)));
  if (std::abs(target - height) < arrived) height = target;
  return height;
}
