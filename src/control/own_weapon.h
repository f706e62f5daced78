#pragma once
#include <cstdint>

class QzMorvGame;

// What the player fights with.
class OwnWeapon {
 public:
  explicit OwnWeapon(QzMorvGame& game) : game(game) {}

  float AttackReachFor231(int64_t target) const;  // m, to that actor; 0: to nobody in particular
  bool ManualBow244() const;                      // it is a bow
  bool BowReady231() const;                       // no bow without an arrow; else the player is told

 private:
  int Subtype() const;

  QzMorvGame& game;
};
