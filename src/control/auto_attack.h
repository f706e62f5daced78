#pragma once
#include <cstdint>

#include "control/character_switch.h"
#include "engine/base/math.h"

class QzMorvGame;

// While it is switched on, the character strikes whatever monster or stone is the target until it falls,
// under any open panel, and the server knows. It rests while the player steers, or has selected somebody.
class AutoAttack {
 public:
  explicit AutoAttack(QzMorvGame& game) : game(game), wanted(game, "Qz.AutoAttack.Character.") {}

  bool On() const { return wanted.On(); }
  bool Running() const { return target != 0; }
  void BindAttack238();  // each frame in the world that shows, before the player walks
  void Stop();           // and tells the server
  void SwitchOff();      // until the player switches it on again
  void AutoAttackGUI();
  static Rect Box();  // of its button

 private:
  int64_t Target() const;  // 0: it doesn't run now
  void TellServer();

  QzMorvGame& game;
  CharacterSwitch wanted;
  int64_t target = 0;
  bool autoPanelSentV155 = false;  // the server counts on it
  double autoPanelNextV155 = 0;    // s
};
