#pragma once
#include <deque>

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
  bool Shows() const { return shown > 0; }
  Rect Box() const;  // empty: it can't be seen
  void Draw() const;
  void Forget();

 private:
  size_t Arrange();
  bool Covered() const;

  QzMorvGame& game;
  std::deque<QzReward273> rewards;
  size_t shown = 0;  // of the first ones
  Rect box;          // for those, or the next ones
  double age = 0;    // s that they have been seen
};
