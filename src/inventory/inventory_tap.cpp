/*
 * Turns two quick taps on one item into a use; all times passed in must come from the same clock.
 */
#include "inventory/inventory_tap.h"

namespace {
constexpr double bounce = 0.06, longestGap = 0.45, afterUse = 0.4;  // s
}

bool QzInventoryTap::Tap(const QzItemSelection& item, double now) {
  if (now < blockedUntil) return false;
  const double gap = now - at;
  if (tapped == item && gap <= longestGap) {
    if (gap < bounce) return false;  // one touch that the screen has told twice
    *this = {};
    // After taps at 10.0 and 10.3, those before 10.7 are ignored.
    blockedUntil = now + afterUse;
    return true;
  }
  // Another item or too long a gap makes this tap a first one.
  tapped = item;
  at = now;
  return false;
}

void QzInventoryTap::Hide(double now) {
  Reset();
  blockedUntil = now + longestGap;
}
