/*
 * Decides when looks have to be built again: at once if others are wanted, otherwise only while
 * they are incomplete and the wait is over.
 */
#include "models/visual_retry.h"

#include <cmath>

#include "engine/base/errors.h"

namespace {
bool Valid(double now) { return std::isfinite(now) && now >= 0; }
}  // namespace

bool QzActorVisualRetry::Due(const std::string& requested, double now) const {
  if (!Valid(now) || requested.empty()) return false;
  return requested != signature || (!complete && retry.Due(now));
}

void QzActorVisualRetry::Record(const std::string& requested, bool ready, double now) {
  if (requested.empty() || !Valid(now)) throw ArgumentError("Invalid appearance retry state.");
  // This comes before Failed, so that new looks start with the shortest wait instead of inheriting
  // the old ones' failures.
  if (ready || requested != signature) retry.Succeeded();
  if (!ready) retry.Failed(now);
  signature = requested;
  complete = ready;
}
