/*
 * Answers what the own character fights with: the weapon's subtype, whether its bow lacks an
 * arrow, and how far a strike reaches. Nothing is kept between calls, so each answer follows the
 * current snapshot and documents. The subtype and the reach read the own actor without a check, so
 * the world state must be there first.
 */
#include "control/own_weapon.h"

#include <algorithm>

#include "actors/actors.h"
#include "actors/attack_rules.h"
#include "combat/combat.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "models/model_kit.h"
#include "session/inventory_document.h"
#include "session/item_facts.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {
constexpr int arrowCell = 3474;  // of what is worn
}

int OwnWeapon::Subtype() const {
  // An active polymorph hides the equipped weapon, so a transformed player with a bow isn't asked
  // for arrows.
  const QzActorSnapshot& own = *game.state->main;
  return QzPolymorph245::Active(own) ? unknownWeapon
                                     : game.models->weaponTypes.WeaponSubtype(own.equippedWeapon);
}

bool OwnWeapon::ManualBow244() const { return Subtype() == bow; }

std::string_view OwnWeapon::ArrowFault() const {
  if (game.offline || !ManualBow244()) return {};
  const QzItemState* arrow = game.items->ItemAt(arrowCell);
  // An empty slot is reported only when the inventory has arrived; before that the missing arrow
  // falls through to the loading text below.
  if (game.inventory && (!arrow || arrow->count < 1))
    return LL(
        "Az íjhoz nyílvessző is szükséges. Nyisd meg a leltárt, és szereld fel a nyílvesszőt a Nyílvessző "
        "helyre.",
        "A bow also needs an arrow. Open inventory and equip an arrow in the Arrow slot.");
  const QzItemFact* fact = arrow ? game.items->Fact(*arrow) : nullptr;
  if (!fact) return LL("A nyílvessző adatai még töltődnek…", "Loading equipped arrow details…");
  if (fact->type == ItemType::weapon && fact->sub == arrowWeapon) return {};
  return LL("A Nyílvessző helyen nincs érvényes nyílvessző. Ellenőrizd a felszerelést.",
            "The Arrow slot does not contain a valid arrow. Check your equipment.");
}

// As far as the server allows, and as the blade really meets that body.
float OwnWeapon::AttackReachFor231(int64_t target) const {
  const QzActorSnapshot& own = *game.state->main;
  const int race = own.baseRaceKnown ? own.baseRace : own.race;
  const float range = QzCombatEquipment231::Range(game.skills ? game.skills->attackRangeCm : 0, !game.offline,
                                                  Subtype(), race);
  const Actor* actor = game.actors->Find(target);
  if (!actor || !game.skills || game.skills->meleeRanged) return range;
  // The body can only shorten the range: 3 m with a forward reach of 2.2 m gives 2.2, and without
  // a reach it stays 3.
  return std::min(range, game.combat->ForwardReach(*actor).value_or(range));
}
