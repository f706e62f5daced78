#pragma once
#include <string>

#include "combat/impact_queue.h"

class QzMorvGame;
struct Actor;

// How those who are hit move.
class HurtReactions {
 public:
  explicit HurtReactions(QzMorvGame& game) : game(game) {}

  // The body shakes, and plays its clip for being hit if it isn't busy. False: nobody is there, or it is
  // dead. `attacker`: who struck, if that is known.
  bool PresentOriginalReaction(const Actor& victim, float age, const Actor* attacker = nullptr);

  void PresentHitReactions();  // each frame: what the server tells, unless it was seen before
  void Reset() { hitReactionQueue = {}; }

 private:
  std::string ClipOf(const Actor& victim, const Actor* attacker) const;  // empty: there is none

  QzMorvGame& game;
  QzImpactQueue hitReactionQueue;
};
