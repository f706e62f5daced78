/*
 * Draws a waiting clip by weighted chance and decides when an actor that isn't a player has to
 * change its clip. TrySelect proposes a clip and keeps it as pending; Complete then makes it the
 * current one, or sets a time before which nothing is proposed. Interrupted forgets all of this,
 * so that the next TrySelect can propose at once.
 */
#include "models/npc_motions.h"

#include <algorithm>
#include <cmath>

#include "assets/actor_layers.h"
#include "engine/base/errors.h"

namespace {

constexpr double longestClip = 600, retry = 0.5;  // s
constexpr std::string_view runClip = "run.gr2";

constexpr int32_t stationaryActors[] = {2301, 2311};
constexpr std::string_view stationaryRoot = "actors/originals-v086/4f327915ee81175413e0fe14/";

bool IsTime(double now) { return std::isfinite(now) && now >= 0; }

}  // namespace

std::string QzNpcMotionPolicy::Entry::Idle(int roll) const {
  if (roll < 0 || roll > 99) throw ArgumentError("roll");
  // The weights are added up until the sum passes the roll: with 70 and 30, rolls 0 to 69 give
  // "wait.gr2" and 70 to 99 "wait1.gr2". If the sum is below 100, rolls at or above it throw.
  int end = 0;
  for (size_t i = 0; i < weights.size(); ++i)
    if (roll < (end += weights[i])) return Root + "wait" + (i ? std::to_string(i) : "") + ".gr2";
  throw InvalidOperationError("Idle weights");
}

QzNpcMotionPolicy::Entry QzNpcMotionPolicy::MotionOf(const KnownActor& actor, std::string_view root) {
  std::vector<int> weights(actor.idleWeights.begin(), actor.idleWeights.end());
  // Idle numbers the clips by their place in this list, counted after the zeros are gone.
  std::erase(weights, 0);
  return {std::string(root), std::move(weights), actor.run};
}

std::optional<QzNpcMotionPolicy::Entry> QzNpcMotionPolicy::OriginalV088(int32_t id, std::string_view root) {
  const auto known = std::ranges::find(originalsV088, id, &KnownActor::id);
  if (known == std::end(originalsV088) || root != known->Root(originalsFolderV088)) return {};
  return MotionOf(*known, root);
}

std::optional<QzNpcMotionPolicy::Entry> QzNpcMotionPolicy::OriginalStationaryV086(int32_t id,
                                                                                  std::string_view root) {
  if (std::ranges::find(stationaryActors, id) == std::end(stationaryActors) || root != stationaryRoot)
    return {};
  return Entry{std::string(root), {70, 30}};
}

std::optional<std::string> QzNpcIdleState::TrySelect(bool wantsRun, double now, int roll) {
  if (!IsTime(now) || roll < 0 || roll > 99 || now < retryAt) return {};
  const bool run = wantsRun && entry.HasRun;
  // A run goes on for as long as it is wanted, and a waiting clip until its time is up. A change
  // between the two doesn't wait for that time.
  if (!current.empty() && running == run && (running || now < due)) return {};
  return pending = run ? entry.Root + std::string(runClip) : entry.Idle(roll);
}

bool QzNpcIdleState::Complete(std::string_view clip, double now, double duration, bool success) {
  // Only the answer to the latest proposal counts; one for another clip changes nothing.
  if (clip.empty() || clip != pending || !IsTime(now)) return false;
  pending.clear();
  // The negated test also catches a duration that is NaN. The current clip stays as it was, and
  // after a failure at 10 s nothing is proposed before 10.5 s.
  if (!success || !(duration > 0 && duration <= longestClip)) {
    retryAt = now + retry;
    return false;
  }
  current = clip;
  running = current == entry.Root + std::string(runClip);
  due = now + duration;
  retryAt = 0;
  return true;
}

void QzNpcIdleState::Interrupted() {
  current.clear();
  pending.clear();
  running = false;
  due = retryAt = 0;
}
