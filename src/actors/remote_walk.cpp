#include "actors/remote_walk.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr double usualLag = 0.1;     // s; until then the next way is usually known
constexpr double latest = 0.3;       // s that a document may be late
constexpr double hardlyLate = 0.07;  // s; whoever comes so late or early has kept their pace
constexpr float evened = 0.75f;      // as much of that isn't shown
constexpr float newPace = 0.4f;      // counts so much, the former one the rest
constexpr double catchingUp = 0.1;   // s until a third is left of a difference
constexpr double turning = 0.07;     // the same, of a turn
constexpr float jump = 300;          // cm; who is farther away than that was put there
constexpr float shortest = 0.1f;     // cm that count as walking

float Left(double seconds, double time) { return static_cast<float>(std::exp(-seconds / time)); }

}  // namespace

Vec2 RemoteWalk::Way::Sample(double time) const {
  if (until <= 0) return told.Sample(told.Since() + time - since);
  return glm::mix(Start(), next, static_cast<float>(std::clamp((time - since) / (until - since), 0.0, 1.0)));
}

bool RemoteWalk::Way::Walking(double time) const {
  if (until <= 0) return told.Walking(told.Since() + std::max(time - since, 0.0));
  return time < until && glm::distance(Start(), next) > shortest;
}

Vec2 RemoteWalk::Follow(const QzActorSnapshot& actor, double receivedAt, double now) {
  if (std::exchange(observedAt, receivedAt) != receivedAt) Observe(actor, receivedAt);
  const auto elsewhere = [&] {
    return !(glm::distance(ways.back().Sample(now), ways.front().Sample(now - lag)) < jump);
  };
  while (ways.size() > 1 && (now - lag >= ways[1].since || elsewhere())) BeginNext();
  seenAt = now;
  return ways.front().Sample(now - lag) + Beside(now);
}

void RemoteWalk::Observe(const QzActorSnapshot& actor, double receivedAt) {
  Way way;
  way.told.Observe(actor, receivedAt);
  way.since = way.told.Since();
  const double newLag = actor.pushed ? 0 : usualLag;  // whoever is struck flies at once
  const auto isLate = [&](const Way& known) {
    return way.told.LeadsAs(known.told) && way.since >= known.since && way.since < known.since + latest;
  };
  const Vec2 seen = ways.empty() ? way.Start() : ways.front().Sample(seenAt - lag);
  if (std::ranges::none_of(ways, isLate)) {
    while (ways.size() > 1 && ways.back().since >= way.since) ways.pop_back();
    if (!ways.empty() && lag > 0 && newLag > 0) LeadTo(way);
    ways.push_back(way);
  }
  lag = newLag;
  Shift(seen - ways.front().Sample(seenAt - lag));
}

// Who keeps their pace is there when they should be, however late the document was.
void RemoteWalk::LeadTo(Way& next) {
  Way& last = ways.back();
  const bool walks = last.told.Speed() > 0;  // else only places are told
  if (walks) pace = last.told.Speed();
  const float far = glm::distance(last.Start(), next.Start());
  const double late = pace > 0 ? next.since - last.since - far / pace : hardlyLate;
  if (std::abs(late) < hardlyLate)
    next.since -= evened * late;
  else if (walks || next.since > last.since + latest || far >= jump)
    return;  // it stood there meanwhile, or was put elsewhere
  if (next.since <= last.since) return;
  last.next = next.Start();
  last.until = next.since;
  const double measured = far / (last.until - last.since);
  pace = pace > 0 ? std::lerp(pace, measured, newPace) : measured;
}

void RemoteWalk::BeginNext() {
  const double meeting = std::max(ways[1].since, seenAt - lag);
  Shift(ways[0].Sample(meeting) - ways[1].Sample(meeting));
  ways.erase(ways.begin());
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
  return std::ranges::any_of(ways, [&](const Way& way) { return way.Walking(now - lag); });
}
