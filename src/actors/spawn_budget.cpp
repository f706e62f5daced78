/*
 * Keeps a flag and a count that Begin has to clear each frame, since TryTake only uses them up;
 * the main actor doesn't count against the others.
 */
#include "actors/spawn_budget.h"

#include <cmath>
#include <utility>

namespace {
constexpr double young = 0.004;  // s
}

void QzActorSpawnBudget::Begin(double now) {
  started = now;
  remoteCount = 0;
  mainTaken = false;
}

bool QzActorSpawnBudget::TryTake(bool main, double now) {
  if (!std::isfinite(now) || now < started) return false;
  if (main) return !std::exchange(mainTaken, true);
  if (remoteCount > 1 || (remoteCount == 1 && now - started >= young)) return false;
  ++remoteCount;
  return true;
}
