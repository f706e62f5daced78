#include "companions/practice_mounts.h"

#include "companions/practice_session.h"
#include "companions/practice_world.h"

void AddPracticeMounts(PracticeSession& server, PracticeWorld& world) {
  constexpr double gettingDown = 0.4;  // s
  server.OnAction("mount_unmount", [&](std::span<const int32_t> arguments) {
    const PracticeHero& hero = world.hero;
    if (!arguments.empty() || !hero.Acts() || hero.Actor().mountVnum == 0) return false;
    if (hero.Busy()) return server.Deny("[LC;Harc közben nem szállhatsz le.;You can't get down while you fight.]");
    world.After(gettingDown, [&] {
      if (world.hero.Actor().mountVnum != 0) world.hero.Ride(0);
    });
    return true;
  });
}
