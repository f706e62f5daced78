#pragma once
#include <string>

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
  int Failures() const { return failures; }
  double NextAttempt() const { return nextAttempt; }

 private:
  std::string signature;
  bool complete = false;
  int failures = 0;  // in a row, at most 7
  double nextAttempt = 0;
};
