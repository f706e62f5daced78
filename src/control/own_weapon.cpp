#include "control/own_weapon.h"

#include <algorithm>

#include "actors/actors.h"
#include "combat/attack_rules.h"
#include "combat/combat.h"
#include "core/game.h"
#include "models/model_kit.h"
#include "session/skills_document.h"
#include "session/world_document.h"

int OwnWeapon::Subtype() const {
  const QzActorSnapshot& own = *game.state->main;
  return QzPolymorph245::Active(own) ? unknownWeapon
                                     : game.models->weaponTypes.WeaponSubtype(own.equippedWeapon);
}

bool OwnWeapon::ManualBow244() const { return Subtype() == bow; }

// As far as the server allows, and as the blade really meets that body.
float OwnWeapon::AttackReachFor231(int64_t target) const {
  const QzActorSnapshot& own = *game.state->main;
  const int race = own.baseRaceKnown ? own.baseRace : own.race;
  const float range = QzCombatEquipment231::Range(game.skills ? game.skills->attackRangeCm : 0, !game.offline,
                                                  Subtype(), race);
  const Actor* actor = game.actors->Find(target);
  if (!actor || !game.skills || game.skills->meleeRanged) return range;
  return std::min(range, game.combat->ForwardReach(*actor).value_or(range));
}
