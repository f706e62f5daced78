#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/math.h"

class QzMorvGame;

// Strikes whom the player wants to, and walks up to them before. The server chains the strikes for as long as
// it is told that the player holds the attack.
class Attacks {
 public:
  explicit Attacks(QzMorvGame& game) : game(game) {}

  // In this order, each frame in the world that shows:
  void PollHeldAttackV138();
  void YieldHeldAttackToMovementV135();  // who wants to walk doesn't finish the strike
  Vec3 CombatApproachDirection();        // of length 1; zero: there is nowhere to walk
  void PollTapCombatV182();              // once the player has walked
  void PerformAttack();                  // while the attack is held

  void BeginTapCombatV182(int64_t target);  // strikes it until it falls
  void Disarm();                            // whoever was tapped on is left alone
  void LetGo();                             // nothing is attacked any more, and the server knows
  bool Approaches() const { return attackApproachTarget != 0; }

 private:
  bool Allowed() const;
  int64_t Wanted() const;   // whom the player has selected or fights
  bool WalksFirst() const;  // who is wanted is out of reach, and can be walked up to
  bool MayApproach(int64_t target) const;
  bool InReach(int64_t target) const;
  float InputInterval() const;
  void Hindered(std::string_view why);
  bool BowReady231();
  void Strike(int64_t target);
  void StrikeOffline(int64_t target);

  QzMorvGame& game;
  int64_t attackApproachTarget = 0;  // whom the player walks up to; 0: nobody
  bool tapCombatV182 = false;        // and strikes then, without holding the attack
  double lastAttack = 0;             // s
  bool heldInputSentV138 = false;    // the server counts on more strikes
  std::string hindrance;             // that the player was told of last
  bool told = false;                 // since the player last began an attack
};
