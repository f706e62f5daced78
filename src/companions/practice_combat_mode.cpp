#include "companions/practice_combat_mode.h"

#include "companions/practice_session.h"
#include "companions/practice_world.h"

void AddPracticeCombatMode(PracticeSession& server, PracticeWorld& world) {
  constexpr int peace = 0, freeFight = 2;
  constexpr double deciding = 0.3;  // s
  server.OnWorldAction("pkmode257", [&](std::span<const int32_t> arguments) {
    if (arguments.size() != 1 || (arguments[0] != peace && arguments[0] != freeFight) || !world.hero.Acts())
      return false;
    world.After(deciding, [&, mode = arguments[0]] { world.hero.FightPlayers(mode); });
    return true;
  });
}
