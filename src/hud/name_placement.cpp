/*
 * Looks for the smallest lift, in steps, that clears the reserved rectangles, and gives up at the
 * edges of the safe area.
 */
#include "hud/name_placement.h"

#include <algorithm>

namespace {
constexpr float hostileLift = 26, mostLift = 218, gap = 6;
constexpr float beside = 2, below = 64;  // from the edges of the safe area
constexpr int mostSteps = 32;
}  // namespace

std::optional<float> QzNameplatePlacement::TryPlace(const Rect& rect, bool hostile, const Rect& safe,
                                                    std::span<const Rect> reserved) {
  if (rect.x < safe.x + beside || rect.Right() > safe.Right() - beside) return {};
  float lift = hostile ? hostileLift : 0;
  for (int step = 0; step < mostSteps; ++step) {
    const Rect at{rect.x, rect.y - lift, rect.width, rect.height};
    if (at.y < safe.y + beside || at.Bottom() > safe.Bottom() - below) return {};
    float free = lift;
    // Measured from the unlifted rectangle: with its bottom at 120 and an obstacle's top at 80,
    // the lift becomes 46, which leaves a gap of 6.
    for (const Rect& other : reserved)
      if (other.Overlaps(at)) free = std::max(free, rect.Bottom() - other.y + gap);
    if (free == lift) return lift;
    if (!hostile || free > mostLift) return {};
    lift = free;
  }
  return {};
}
