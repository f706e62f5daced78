#include "actors/remote_walk.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr double usualLag = 0.1;    // s; until then the next way is usually known
constexpr double latest = 0.3;      // s that a document may be late
constexpr double catchingUp = 0.1;  // s until a third is left of a difference
constexpr double turning = 0.07;    // the same, of a turn
constexpr float jump = 300;         // cm; who is farther away than that was put there

float Left(double seconds, double time) { return static_cast<float>(std::exp(-seconds / time)); }

}  // namespace

Vec2 RemoteWalk::Follow(const QzActorSnapshot& actor, double receivedAt, double now) {
  if (std::exchange(observedAt, receivedAt) != receivedAt) Observe(actor, receivedAt);
  const bool elsewhere = !(glm::distance(next.Sample(now), path.Sample(now - lag)) < jump);
  if (coming && (elsewhere || now - lag >= next.Since())) Begin();
  seenAt = now;
  return path.Sample(now - lag) + Beside(now);
}

void RemoteWalk::Observe(const QzActorSnapshot& actor, double receivedAt) {
  const double newLag = actor.pushed ? 0 : usualLag;  // whoever is struck flies at once
  Shift(path.Sample(seenAt - lag) - path.Sample(seenAt - newLag));
  lag = newLag;

  QzRemotePath told;
  told.Observe(actor, receivedAt);
  const auto isLate = [&](const QzRemotePath& known) {
    return told.LeadsAs(known) && told.Since() >= known.Since() && told.Since() < known.Since() + latest;
  };
  if (isLate(next) || isLate(path)) return;
  next = told;
  coming = true;
}

void RemoteWalk::Begin() {
  const double meeting = std::max(next.Since(), seenAt - lag);
  Shift(path.Sample(meeting) - next.Sample(meeting));
  path = next;
  coming = false;
}

void RemoteWalk::Shift(Vec2 by) {
  beside = Beside(seenAt) + by;
  besideSince = seenAt;
  if (!(glm::length(beside) < jump)) beside = {};
}

Vec2 RemoteWalk::Beside(double now) const { return beside * Left(now - besideSince, catchingUp); }

float RemoteWalk::Turn(float told, double now) {
  const float rest = std::remainder(facing - told, 360.0f);
  facing = std::isfinite(rest) ? told + rest * Left(now - facedAt, turning) : told;
  facedAt = now;
  return facing;
}

bool RemoteWalk::Walking(double now) const {
  return path.Walking(std::max(now - lag, path.Since())) || (coming && next.Walking(next.Since()));
}
