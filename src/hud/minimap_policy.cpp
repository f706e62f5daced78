/*
 * Works out the minimap's zoom, the parts of its frame and when its ground is due for another
 * look, without drawing anything. Only the refresh policy keeps state.
 */
#include "hud/minimap_policy.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float farthest = 0.5f, nearest = 4;  // zooms
constexpr float usualRange = 65;               // m

constexpr double restsOnWeakPhones = 0.5, rests = 0.3, restsWhileStanding = 1.5;  // s
constexpr float aStep = 0.5f;                                                     // m

// Scales from the 160-unit design: in a frame of 320, the plus at 115, 136 lies 230, 272 from the
// corner.
Rect Part(const Rect& frame, const Rect& part) {
  const Vec2 unit{frame.width / QzMinimapFrame::side, frame.height / QzMinimapFrame::side};
  return {frame.x + part.x * unit.x, frame.y + part.y * unit.y, part.width * unit.x, part.height * unit.y};
}

}  // namespace

float QzMinimapZoom::Clamp(float zoom) {
  // The finite test comes first because std::clamp would let NaN through.
  return std::isfinite(zoom) ? std::clamp(zoom, farthest, nearest) : 1;
}

float QzMinimapZoom::Step(float zoom, bool closer) { return Clamp(Clamp(zoom) * (closer ? 2 : 0.5f)); }

// 65 m at zoom 1, 130 at 0.5 and 16.25 at 4; the clamp also rules out a division by zero.
float QzMinimapZoom::Range(float zoom) { return usualRange / Clamp(zoom); }

Rect QzMinimapFrame::Content(const Rect& frame) { return Part(frame, {7, 7, 146, 146}); }
Rect QzMinimapFrame::Plus(const Rect& frame) { return Part(frame, {115, 136, 31, 24}); }
Rect QzMinimapFrame::Minus(const Rect& frame) { return Part(frame, {136, 111, 24, 24}); }

bool QzMinimapRefreshPolicy::Due(std::string_view key, Vec3 player, bool wide, int quality, double now) {
  const double since = now - sampled;
  // Another map, another view or a clock that ran backwards is due at once.
  if (ready && map == key && atlas == wide && since >= 0) {
    if (since < (quality <= 0 && !wide ? restsOnWeakPhones : rests)) return false;
    // Past the short rest, a player who moved less than 0.5 m waits until 1.5 s.
    if (!wide && since < restsWhileStanding && glm::distance(player, position) < aStep) return false;
  }
  map = key;
  ready = true;
  atlas = wide;
  position = player;
  sampled = now;
  return true;
}
