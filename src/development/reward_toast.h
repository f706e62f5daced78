#pragma once
#include <deque>
#include <vector>

#include "engine/base/math.h"
#include "session/systems_document.h"

class QzMorvGame;

// Tells for a while what the player was given, a few things at a time. It waits while something else is
// open, or the player is out of the application.
class RewardToast {
 public:
  explicit RewardToast(QzMorvGame& game) : game(game) {}

  void Add(const QzReward273& reward);
  bool Poll(bool quiet);  // each frame; true: there is something to tell
  bool Shows() const { return !shown.empty(); }
  void Draw() const;
  void Forget();

 private:
  Rect Box() const;  // of those that are shown, or would be next
  bool Covered() const;

  QzMorvGame& game;
  std::deque<QzReward273> waiting;
  std::vector<QzReward273> shown;
  double age = 0;  // s that they have been seen
};
