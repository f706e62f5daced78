#pragma once
#include <string>

#include "engine/base/backoff.h"
#include "engine/scene/routine.h"

class QzMorvGame;

// Looks for new game content while the player is on the entry screen, and whenever the application comes back
// from the background. What is found is put in place, and the application starts anew.
class ContentUpdate {
 public:
  explicit ContentUpdate(QzMorvGame& game) : game(game) {}

  void TickContent250();  // first in each frame
  void PauseContent250(bool paused);
  void CheckAfter(double seconds);

  bool block250 = false;  // the update owns the screen, and the game stands still

 private:
  bool SafeEntry250() const;  // the player would lose nothing
  Routine ForegroundContent250();
  bool Begin();
  bool Follow(const std::string& phase);  // false: that was all
  void Found();
  void ShowProgress();
  void Failed();
  void Block(std::string_view bootState);
  std::string Phase() const;

  QzMorvGame& game;
  bool foreground250 = true;
  bool wanted250 = false;
  bool watching250 = false;  // a check isn't over
  StartedRoutine routine;    // that follows it
  Backoff retry{.first = 30, .longest = 480};
};
