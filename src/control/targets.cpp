/*
 * Chooses whom a strike goes to from the actors around the player, and changes nothing.
 * CombatTarget241 looks first at a selected player, then at how the attack was started, and falls
 * back to Nearest, which takes its reach rule from the caller. Whoever is out of reach or not
 * eligible counts as nobody.
 */
#include "control/targets.h"

#include <tuple>

#include "actors/actors.h"
#include "control/automation_policy.h"
#include "control/control.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "session/world_document.h"

int64_t Targets::Wanted() const {
  const QzWorldSnapshot& state = *game.state;
  return state.pendingTargetVid > 0 ? state.pendingTargetVid : state.targetVid;
}

// An actor without a node is infinitely far, so no finite reach includes it.
float Targets::Away(const Actor& actor) const {
  return actor.node ? QzAutomationPolicy::Planar(game.local, actor.node->Position())
                    : std::numeric_limits<float>::infinity();
}

bool Targets::InReach(const Actor& actor, float reach) const {
  return QzAutomationPolicy::Eligible(game.state->main->id, actor.state) && Away(actor) <= reach;
}

bool Targets::MeleeTarget241(int64_t id, float reach) const {
  const Actor* actor = game.actors->Find(id);
  return actor && InReach(*actor, reach);
}

template <class ReachTo>
int64_t Targets::Nearest(ReachTo reachTo) const {
  // Tuples compare by distance first and then by id: of 7 and 9, both 2 m away, 7 wins, so the
  // choice doesn't depend on the order of the actors.
  std::tuple<float, int64_t> nearest{std::numeric_limits<float>::infinity(), 0};
  for (const auto& [id, actor] : game.actors->All())
    if (const std::tuple candidate(Away(actor), id); candidate < nearest && InReach(actor, reachTo(id)))
      nearest = candidate;
  return std::get<int64_t>(nearest);
}

int64_t Targets::NearbyManual244() const {
  return Nearest([this](int64_t id) { return game.control->weapon.AttackReachFor231(id); });
}

// A selected player is never replaced by a monster.
int64_t Targets::CombatTarget241() const {
  const Selection& selection = game.control->selection;
  const OwnWeapon& weapon = game.control->weapon;
  const bool pressed = game.control->ManualAttackPressed();
  if (const Actor* peer = selection.SocialActorV166()) {
    const int64_t id = peer->state.id;
    const bool strikes = pressed && selection.LegalPeer257(id) && Away(*peer) <= weapon.AttackReachFor231(id);
    return strikes ? id : 0;
  }
  // A press without the bow takes the nearest and ignores the wanted target.
  if (pressed && !weapon.ManualBow244()) return NearbyManual244();
  const float reach = weapon.AttackReachFor231(Wanted());
  return MeleeTarget241(Wanted(), reach) ? Wanted() : Nearest([&](int64_t) { return reach; });
}
