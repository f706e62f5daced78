#pragma once
#include <algorithm>
#include <cmath>

// When to try again what has failed: after a first pause, and after twice as long each further time.
//
//   Backoff retry{.first = 0.5, .longest = 30};
//   if (!retry.Due(now)) return;
//   Load() ? retry.Succeeded() : retry.Failed(now);
struct Backoff {
  double first = 1, longest = 30;  // s
  int failures = 0;                // in a row
  double next = 0;                 // s; not before

  bool Due(double now) const { return now >= next; }
  void Failed(double now) { next = now + std::min(longest, first * std::exp2(failures++)); }
  void Succeeded() { failures = 0, next = 0; }
};
