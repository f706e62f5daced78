/*
 * Sorts the session's stage names into groups, checks world positions and paces the polling for
 * state documents. The stage checks compare exact, case-sensitive text and keep no state; an
 * unknown name fails them all. The poll clock stores its progress in the caller's variable.
 */
#include "session/snapshot_policy.h"

#include <algorithm>
#include <cmath>

namespace {

// A stage listed here also passes Stage(), so it needs no entry in the table below.
constexpr std::string_view onTheWay[] = {"connecting",    "connecting-game",    "entering-game",
                                         "world-loading", "world-assets-ready", "loading",
                                         "playing"};
constexpr std::string_view others[] = {"idle", "checked", "select", "characters", "creating", "error"};
// As a float this rounds up to 2147483648, so an accepted coordinate still fits int32_t after
// conversion.
constexpr float largestPosition = 2147483647;  // exclusive, in centimetres

constexpr float usualInterval = 0.04f, shortestInterval = 0.02f, longestInterval = 0.2f;  // s
constexpr float tolerance = 0.000001f;

}  // namespace

bool QzSnapshotPolicy::Stage(std::string_view stage) {
  return OnTheWay(stage) || std::ranges::find(others, stage) != std::end(others);
}

bool QzSnapshotPolicy::OnTheWay(std::string_view stage) {
  return std::ranges::find(onTheWay, stage) != std::end(onTheWay);
}

bool QzSnapshotPolicy::HasWorld(std::string_view stage) {
  return stage == "world-loading" || stage == "playing";
}

bool QzSnapshotPolicy::SignsIn(std::string_view stage) { return stage == "idle" || stage == "error"; }

bool QzSnapshotPolicy::ChoosesCharacter(std::string_view stage) {
  return stage == "select" || stage == "characters";
}

bool QzSnapshotPolicy::Position(float x, float y) {
  return std::abs(x) < largestPosition && std::abs(y) < largestPosition;  // never true of what isn't a number
}

bool QzMobilePollClock::Due(float& elapsed, float delta, float interval) {
  if (!std::isfinite(delta) || delta < 0) return false;
  if (!std::isfinite(interval) || interval <= 0) interval = usualInterval;
  interval = std::clamp(interval, shortestInterval, longestInterval);
  if (!std::isfinite(elapsed) || elapsed < 0) elapsed = 0;
  // With an interval of 0.04, a frame of 0.5 s is cut to 0.08: this call is due and leaves 0.04,
  // enough for one more.
  elapsed = std::min(2 * interval, elapsed + delta);
  if (interval > elapsed + tolerance) return false;
  elapsed = std::max(0.0f, elapsed - interval);
  return true;
}
