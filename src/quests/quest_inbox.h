#pragma once
#include <deque>
#include <optional>
#include <set>

struct QzLetters;

// Which letters are new, so that each gets its banner. Those that lie there when the player arrives aren't.
class QzQuestInbox235 {
 public:
  void Reset() { *this = {}; }
  void Quiet();  // nothing is announced any more that has come so far
  void Observe(const QzLetters& told, bool quiet);

  // The letter whose banner shows now. -1: none. What is covered waits.
  int Present(double now, bool covered);

 private:
  std::optional<int> revision;  // none: nothing was told yet
  std::set<int> known;          // letters, by index
  std::deque<int> queue;
  int active = -1;
  double expires = 0;  // s
};
