#pragma once
#include <optional>

#include "inventory/item_selection.h"

// Two taps on the same thing within a moment use it.
class QzInventoryTap {
 public:
  bool Tap(const QzItemSelection& item, double now);  // true: this is the second
  void Reset() { tapped.reset(); }                    // the next tap is a first one
  void Hide(double now);  // no thing can be seen; who taps on at what was there before uses none

 private:
  std::optional<QzItemSelection> tapped;
  double at = 0, blockedUntil = 0;  // s
};
