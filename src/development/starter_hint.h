#pragma once
#include <cstdint>

#include "engine/base/math.h"

class EquipmentCatalogue;
class QzMorvGame;
struct QzItemState;

// Costumes and wings that beginners are given lie in bags of their own. This shows where, until the player
// has put them on or wants to see no more of it.
class StarterHint {
 public:
  StarterHint(QzMorvGame& game, EquipmentCatalogue& equipment) : game(game), equipment(equipment) {}

  void StarterHud278();             // over the world
  void StarterInventoryGuide278();  // over the bags
  void Forget() {
    starter = 0;
    opened = false;
  }

 private:
  const QzItemState* Find() const;  // something to put on; none: there is nothing
  int Weapon() const;               // the kind of the worn one; -1: none
  void Reveal();
  bool Dismissed() const;

  QzMorvGame& game;
  EquipmentCatalogue& equipment;
  int64_t starter = 0;   // that is in a bag; 0: none
  bool opened = false;   // the player was led to the bags
  double nextCheck = 0;  // s
};
