#include "control/own_weapon.h"

#include "core/game.h"
#include "models/model_kit.h"
#include "session/skills_document.h"
#include "session/world_document.h"

namespace {

constexpr float handReach = 2.8f;                   // m; of any weapon that the server says nothing about
constexpr int leastRange = 100, mostRange = 10000;  // cm
constexpr int playerRaces = 8;  // higher ones are monsters, whose looks the player has taken

}  // namespace

int OwnWeapon::Subtype() const {
  const QzActorSnapshot& own = *game.state->main;
  return own.race < playerRaces ? game.models->weaponTypes.WeaponSubtype(own.equippedWeapon) : unknownWeapon;
}

bool OwnWeapon::ManualBow244() const { return Subtype() == bow; }

float OwnWeapon::AttackReachFor231(int64_t) const {
  const int range = game.skills ? game.skills->attackRangeCm : 0;
  return range >= leastRange && range <= mostRange ? static_cast<float>(range) / 100 : handReach;
}
