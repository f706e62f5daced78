#pragma once
#include <string>

#include "engine/base/backoff.h"

// Which looks something was last built for, and when to try again if they came out incomplete:
// after 0.5 s, then twice as long each time, at most 30 s.
class QzActorVisualRetry {
 public:
  bool Due(const std::string& requested, double now) const;
  void Record(const std::string& requested, bool ready, double now);
  // The same looks could be seen before and can't be seen now: the caller keeps what it had.
  static bool PreserveVisible(bool sameAppearance, bool previousVisible, bool replacementVisible) {
    return sameAppearance && previousVisible && !replacementVisible;
  }

 private:
  std::string signature;
  bool complete = false;
  Backoff retry{.first = 0.5};
};
