/*
 * Watches over the way into a world with two limits, 90 s in all and 30 s without progress. Begin
 * starts both, Observe renews only the second, and Expired tests them.
 */
#include "world/world_entry_budget.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr double longestEntry = 90, longestStandstill = 30;  // s
constexpr float nearTrees = 90;                              // m
}  // namespace

void QzWorldEntryBudgetV180::Begin(double now) {
  started = lastProgress = now;
  phase = "drain";
  progress = 0;
  active = true;
}

void QzWorldEntryBudgetV180::Observe(double now, std::string_view newPhase, float value) {
  // Reports from an earlier time are dropped, so `lastProgress` never runs backwards.
  if (!active || !std::isfinite(now) || now < lastProgress || !std::isfinite(value)) return;
  if (newPhase == phase && value <= progress) return;
  phase = newPhase;
  progress = value;
  lastProgress = now;
}

bool QzWorldEntryBudgetV180::Expired(double now) const {
  if (!active) return false;
  const bool clockIsSound = std::isfinite(now) && now >= lastProgress;
  // A broken clock counts as expired, or the wait might never end.
  return !clockIsSound || now - started >= longestEntry || now - lastProgress >= longestStandstill;
}

bool QzWorldEntryBudgetV180::InitialDecoration(bool compact, bool tree, float squaredDistance, float extent) {
  if (!compact || !tree || !std::isfinite(squaredDistance) || !std::isfinite(extent)) return true;
  const float reach = std::max(0.0f, extent) + nearTrees;
  // An extent of 10 m gives a reach of 100 m, compared as 10,000.
  return squaredDistance <= reach * reach;
}
