/*
 * Holds a key back until it has stayed the same for 0.12 s and two frames, then lets it through
 * once.
 */
#include "actors/preview_request_gate.h"

#include <cmath>

namespace {
constexpr double rest = 0.12;  // s
constexpr int restingFrames = 2;
}  // namespace

bool QzPreviewRequestGate::Observe(std::string_view wanted, double now, int frame) {
  if (wanted == key) return false;
  key = wanted;
  due = now + rest;
  since = frame;
  taken = false;
  return true;
}

bool QzPreviewRequestGate::Take(std::string_view wanted, double now, int frame) {
  // Put as a negation so that a `due` of NaN is refused too.
  if (key.empty() || wanted != key || taken || !(now >= due) || !std::isfinite(now)) return false;
  taken = frame - since >= restingFrames;
  return taken;
}
