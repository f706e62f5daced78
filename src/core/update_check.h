#pragma once
class QzMorvGame;

// The player asks for program updates on the entry screen, and sees the update room until the phone's module
// is done or the player turns back.
class UpdateCheck {
 public:
  explicit UpdateCheck(QzMorvGame& game) : game(game) {}

  bool Begin();              // false: the module refused
  void Return();             // to the entry screen, unless the module holds something that the player needs
  void ObserveUpdates248();  // each frame
  bool TakesLong() const;    // so that the player may turn back from the search itself

  bool reviewScreen248 = false;  // it is shown

 private:
  void TellResult() const;

  QzMorvGame& game;
  double begun = 0, nextPoll = 0;  // s
};
