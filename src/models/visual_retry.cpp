#include "models/visual_retry.h"

#include <algorithm>
#include <cmath>

#include "engine/base/errors.h"

namespace {
constexpr int mostFailures = 7;
constexpr double firstDelay = 0.5, longestDelay = 30;  // s
bool Valid(double now) { return std::isfinite(now) && now >= 0; }
}  // namespace

bool QzActorVisualRetry::Due(const std::string& requested, double now) const {
  if (!Valid(now) || requested.empty()) return false;
  return requested != signature || (!complete && now >= nextAttempt);
}

void QzActorVisualRetry::Record(const std::string& requested, bool ready, double now) {
  if (requested.empty() || !Valid(now)) throw ArgumentError("Invalid appearance retry state.");
  if (requested != signature) failures = 0;
  signature = requested;
  complete = ready;
  failures = ready ? 0 : std::min(mostFailures, failures + 1);
  nextAttempt = ready ? 0 : now + std::min(longestDelay, firstDelay * std::exp2(failures - 1));
}
