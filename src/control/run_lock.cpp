/*
 * Keeps a stick direction for running on, and places the lock's button over the joystick.
 */
#include "control/run_lock.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr float leastPush = 0.12f;  // of the stick's way
constexpr float usualFactor = 1.5f, mostFactor = 3;
constexpr float width = 68, height = 62, gap = 57;  // canvas units; the gap between the two centres' edges
constexpr float mostLeft = 1212, leastTop = 8, mostTop = 650;
}  // namespace

bool QzRunLatch::Lock(Vec2 stick) {
  const double length = std::hypot(double{stick.x}, double{stick.y});
  // Checked before the division, which a zero length would break. A refused push keeps the earlier
  // direction; (0.3, 0.4) is stored as (0.6, 0.8).
  if (!std::isfinite(length) || length < leastPush) return false;
  direction = {static_cast<float>(stick.x / length), static_cast<float>(stick.y / length)};
  return true;
}

float QzRunLockLayout::Factor(float value) {
  return std::isfinite(value) ? std::clamp(value, 1.0f, mostFactor) : usualFactor;
}

Rect QzRunLockLayout::For(const Rect& joystick, float factor) {
  const Vec2 centre = joystick.Center();
  // A joystick 200 high with factor 1.5 gives (100 + 57) * 1.5 = 235.5 units between the centres,
  // unless the clamp below steps in.
  const float away = (joystick.height / 2 + gap) * Factor(factor);
  return {std::clamp(centre.x - width / 2, 0.0f, mostLeft),
          std::clamp(centre.y - away - height / 2, leastTop, mostTop), width, height};
}
