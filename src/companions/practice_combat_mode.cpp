#include "companions/practice_session.h"

// Lets the player choose between peace and a free fight with other players.
class PracticeCombatMode : public PracticeAddition {
 public:
  explicit PracticeCombatMode(PracticeSession& session) : PracticeAddition(session) {
    server.OnWorldAction("pkmode257", [this](auto a) { return a.size() == 1 && Choose(a[0]); });
  }

 private:
  bool Choose(int mode) {
    constexpr int peace = 0, freeFight = 2;
    constexpr double deciding = 0.3;  // s
    if ((mode != peace && mode != freeFight) || !world.hero.Acts()) return false;
    world.After(deciding, [this, mode] { world.hero.FightPlayers(mode); });
    return true;
  }
};

const PartOfVillage<PracticeCombatMode> added;
