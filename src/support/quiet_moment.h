#pragma once
#include <cstdint>

class QzMorvGame;

// Whether the player's character and hands are free, so that something may be shown to them by itself.
class QuietMoment {
 public:
  explicit QuietMoment(QzMorvGame& game) : game(game) {}

  void Poll();  // each frame in a world that shows
  void ForgetPlayer() { life = 0; }
  int64_t Owner() const;              // the character's player id; 0: there is none
  bool Hurt() const { return hurt; }  // in this frame it has lost life

  bool PlayerTourOwnReadyV165() const;  // it stands in a world, alive
  bool PlayerTourIdleV165() const;      // and the player does nothing else
  bool SafeTourOffer245() const;        // in a capital, on foot, without enemies near or a fight just now
  bool Attacks() const;                 // by itself
  bool Unfinished() const;              // something that the player has begun is still on its way

 private:
  QzMorvGame& game;
  int64_t life = 0;
  bool hurt = false;
  double lastFight = -100;  // s
  bool tourEnemy245 = false;
  double tourScanAt245 = 0;  // s
  int64_t tourEpoch245 = 0;
};
