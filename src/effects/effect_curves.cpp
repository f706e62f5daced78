/*
 * Reads a value or a point off timed keys, both in the same way: find the first key not yet
 * passed, then blend towards it from the one before. The keys must be in ascending time, or the
 * neighbours are wrong.
 */
#include "effects/effect_curves.h"

#include <algorithm>

#include "engine/base/find.h"

namespace {

// How far `time` has come between two keys, 0..1.
template <class Key>
float PartBetween(const Key& from, const Key& to, float time) {
  // Two keys at the same time give 0 instead of a division by zero.
  return to.time > from.time ? std::clamp((time - from.time) / (to.time - from.time), 0.f, 1.f) : 0;
}

// The first key that is still to come; none: all are over.
template <class Key>
const Key* NextOf(std::span<const Key> keys, float time) {
  return FindIf(keys, [&](const Key& key) { return time <= key.time; });
}

}  // namespace

float Curve(std::span<const QzItemFxKey> keys, float time) {
  if (keys.empty()) return 1;
  const QzItemFxKey* next = NextOf(keys, time);
  if (!next) return keys.back().value;
  if (next == keys.data()) return next->value;
  // Keys of 0 at 1 s and 10 at 3 s give 2.5 at 1.5 s.
  return glm::mix(next[-1].value, next->value, PartBetween(next[-1], *next, time));
}

Vec3 PositionOn(std::span<const QzItemFxPosition> stops, float time) {
  if (stops.empty()) return Vec3(0);
  const QzItemFxPosition* next = NextOf(stops, time);
  if (!next) return stops.back().Point();
  if (next == stops.data()) return next->Point();
  const QzItemFxPosition& last = next[-1];
  const float t = PartBetween(last, *next, time);
  if (last.kind != 1) return glm::mix(last.Point(), next->Point(), t);
  // The control is relative to its stop. At t = 0.5 the three points weigh 0.25, 0.5 and 0.25.
  const Vec3 bend = last.Point() + last.Control();
  return (1 - t) * (1 - t) * last.Point() + 2 * (1 - t) * t * bend + t * t * next->Point();
}
