/*
 * Turns the changing gap between two fingers into a camera distance. Each Step refreshes the
 * touches, may begin a pinch with two candidates, and scales the distance by the old span over the
 * new one.
 */
#include "control/pinch_zoom.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "world/camera_obstruction.h"

namespace {
constexpr double leastSpan = 16;  // pixels; nearer fingers say nothing

bool Present(const QzPinchZoom::Touch& touch) {
  return !touch.ended && std::isfinite(touch.x) && std::isfinite(touch.y);
}
}  // namespace

float QzPinchZoom::Step(std::span<const Touch> touches, float distance) {
  const float wanted = QzCameraZoomPolicy::Clamp(distance);
  // Copied before Look drops the lifted fingers, so that a finger still blocks clicks in the frame
  // in which it goes up.
  consumed = owned;
  Look(touches);
  Begin();
  consumed.insert(owned.begin(), owned.end());
  if (first < 0) return wanted;
  const float before = std::exchange(span, Span(touches));
  // A pinch's first frame only records the span. Afterwards, fingers going from 100 to 200 pixels
  // turn 10 m into 5, before the clamp.
  return before > 0 && span > 0 ? QzCameraZoomPolicy::Clamp(wanted * before / span) : wanted;
}

void QzPinchZoom::Look(std::span<const Touch> touches) {
  seen.clear();
  for (const Touch& touch : touches) {
    if (!Present(touch)) continue;
    seen.insert(touch.id);
    if (!touch.began) continue;
    candidates.erase(touch.id);
    if (touch.eligible) candidates.insert(touch.id);
  }
  const auto gone = [this](int id) { return !seen.contains(id); };
  std::erase_if(candidates, gone);
  std::erase_if(owned, gone);
  if (first >= 0 && (gone(first) || gone(second))) {
    first = second = -1;
    span = 0;
  }
}

void QzPinchZoom::Begin() {
  if (first >= 0 || BlocksClick() || candidates.size() < 2) return;
  first = *candidates.begin();
  second = *std::next(candidates.begin());
  owned = {first, second};
  span = 0;
}

float QzPinchZoom::Span(std::span<const Touch> touches) const {
  // Both searches succeed, because Look has just ended any pinch with a missing finger.
  const auto a = std::ranges::find(touches, first, &Touch::id),
             b = std::ranges::find(touches, second, &Touch::id);
  const double apart = std::hypot(double{a->x} - b->x, double{a->y} - b->y);
  return apart >= leastSpan ? static_cast<float>(apart) : 0;
}
