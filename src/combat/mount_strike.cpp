/*
 * Lets a mount strike along with its rider, at the same rate and age: with the clip that the
 * tables name for the rider's motion, or else with its usual attack.
 */
#include "combat/mount_strike.h"

#include "actors/actor.h"
#include "actors/actor_tables.h"
#include "actors/attack_rules.h"
#include "game/game.h"
#include "models/original_model.h"

bool PlayMountStrike(const QzMorvGame& game, const Actor& view, int motion, float rate, float age) {
  if (!view.mount || view.state.dead || view.state.mountVnum == 0 || !QzMorvMotionClock::ValidAge(age) ||
      !QzMountCombatClock::RateValid(rate))
    return false;
  QzMorvOriginalModel& mount = *view.mount;
  // Attack is given only the age, so the rate has to be on the model before.
  mount.AttackRate = rate;
  const std::string* clip =
      game.actorTables->MountStrike(static_cast<int32_t>(view.state.mountVnum), motion, mount.BasePath());
  return clip ? mount.Melee(*clip, rate, age) : mount.Attack(age);
}
