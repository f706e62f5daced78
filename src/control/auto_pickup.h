#pragma once
#include "control/character_switch.h"
#include "engine/base/math.h"

// While it is switched on, the server picks up again and again what lies near the player.
class AutoPickup {
 public:
  explicit AutoPickup(QzMorvGame& game) : game(game), wanted(game, "Qz.AutoPickup.Character.") {}

  void PersistentPickupPoll239();  // each frame
  void ToggleAutoPickup();
  bool On() const { return wanted.On(); }
  bool Chosen() const { return wanted.Chosen(); }  // by the player, either way
  void SetPickup239(bool on) { wanted.Set(on); }

  void AutoPickupGUI();                           // its button over the world
  void AutoPickupSystemButton(const Rect& rect);  // on the pages of functions

 private:
  bool Ready() const;

  QzMorvGame& game;
  CharacterSwitch wanted;
  double nextTick = 0;  // s
};
