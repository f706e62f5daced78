#pragma once
#include "engine/scene/routine.h"

class QzMorvGame;

// The player asks for program updates on the entry screen, and sees the update room until the phone's module
// is done or the player turns back.
class UpdateCheck {
 public:
  explicit UpdateCheck(QzMorvGame& game) : game(game) {}

  bool Begin();   // false: the module refused
  void Return();  // to the entry screen, if the module lets go

  bool reviewScreen248 = false;  // it is shown

 private:
  Routine ObserveUpdates248();
  void TellResult() const;

  QzMorvGame& game;
};
