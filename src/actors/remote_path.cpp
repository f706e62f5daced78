/*
 * Keeps the last path told of an actor and works out from the clock where on it the actor is.
 * Observe stores the path, or only a place if the actor is dead or the path isn't valid; the other
 * methods then derive everything from that and the time of arrival. Sample stays at the end once
 * the time is over.
 */
#include "actors/remote_path.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace {

constexpr int longest = 10000;            // ms
constexpr double farthest = 100'000'000;  // cm
constexpr double shortest = 0.01;         // cm that count as walking

bool Coordinate(double value) { return value >= 0 && value <= farthest; }  // false for what isn't a number

}  // namespace

bool QzRemotePath::Valid(const QzActorPath& way) {
  return way.known && way.durationMs > 0 && way.durationMs <= longest && way.ageMs >= 0 &&
         way.ageMs <= way.durationMs && Coordinate(way.fromX) && Coordinate(way.fromY) &&
         Coordinate(way.toX) && Coordinate(way.toY);
}

void QzRemotePath::Observe(const QzActorSnapshot& actor, double receivedAt) {
  // `observedAt` starts as NaN, which equals nothing, so the first document counts whatever its
  // time.
  if (receivedAt == observedAt) return;
  observedAt = receivedAt;
  fallback = {actor.x, actor.y};
  path = !actor.dead && actor.path && Valid(*actor.path) ? *actor.path : QzActorPath();
}

double QzRemotePath::Passed(double now) const { return (now - observedAt) * 1000 + path.ageMs; }

Vec2 QzRemotePath::Sample(double now) const {
  if (!path.known) return fallback;
  double part = std::clamp(Passed(now) / path.durationMs, 0.0, 1.0);
  // Fast at first and slower towards the end: after half the time it is 0.5 * 1.5 = 0.75 of the
  // way.
  if (path.easeOut) part *= 2 - part;
  return {static_cast<float>(path.fromX + (path.toX - path.fromX) * part),
          static_cast<float>(path.fromY + (path.toY - path.fromY) * part)};
}

bool QzRemotePath::Walking(double now) const {
  return path.known && now >= Since() && Passed(now) < path.durationMs &&
         std::abs(path.toX - path.fromX) + std::abs(path.toY - path.fromY) > shortest;
}

double QzRemotePath::Speed() const {
  return path.known ? std::hypot(path.toX - path.fromX, path.toY - path.fromY) * 1000 / path.durationMs : 0;
}

// A path that comes at 10 s and is 500 ms old began at 9.5 s.
double QzRemotePath::Since() const { return observedAt - path.ageMs / 1000; }

// The age isn't compared, so a later document about the same path still matches.
bool QzRemotePath::LeadsAs(const QzRemotePath& other) const {
  const auto ends = [](const QzActorPath& way) {
    return std::tuple(way.known, way.fromX, way.fromY, way.toX, way.toY, way.durationMs);
  };
  return ends(path) == ends(other.path) && (path.known || fallback == other.fallback);
}
