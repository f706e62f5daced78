#pragma once
#include <cstdint>
#include <string_view>

class QzMorvGame;

// What the player fights with.
class OwnWeapon {
 public:
  explicit OwnWeapon(QzMorvGame& game) : game(game) {}

  float AttackReachFor231(int64_t target) const;  // m, to that actor; 0: to nobody in particular
  bool ManualBow244() const;                      // it is a bow
  std::string_view ArrowFault() const;            // why the bow can't shoot; empty: it can, or there is none

 private:
  int Subtype() const;

  QzMorvGame& game;
};
