#pragma once
#include <cstdint>

class QzMorvGame;
struct Actor;

// Whom the next strike goes to. Actors go by their ids; 0 is nobody.
class Targets {
 public:
  explicit Targets(QzMorvGame& game) : game(game) {}

  int64_t Wanted() const;           // the server's target, or the one that it has been asked for
  int64_t CombatTarget241() const;  // within reach
  bool MeleeTarget241(int64_t id, float reach) const;
  float Away(const Actor& actor) const;  // m over the ground

 private:
  int64_t NearbyManual244() const;  // the nearest, each by the reach to itself
  bool InReach(const Actor& actor, float reach) const;
  template <class ReachTo>
  int64_t Nearest(ReachTo reachTo) const;

  QzMorvGame& game;
};
