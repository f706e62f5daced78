#pragma once

class QzMorvGame;

// The way back to the player's other characters.
class AccountActions {
 public:
  explicit AccountActions(QzMorvGame& game) : game(game) {}

  void ChangeCharacter();
  bool CharacterChangePending() const { return characterChangePending; }  // until then nothing else begins
  void Poll();

 private:
  QzMorvGame& game;
  bool characterChangePending = false;
  double characterChangeAt = 0;  // s
};
