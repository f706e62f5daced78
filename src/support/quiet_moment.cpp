/*
 * Tells whether the player can be disturbed now. Poll has to run regularly in a world, as it notes
 * damage, the last fight and monsters nearby; the other methods join these notes with the present
 * state. They ask different things: whether there is a living character in the world, whether
 * their hands are free, and whether the surroundings are calm.
 */
#include "support/quiet_moment.h"

#include <algorithm>

#include "control/control.h"
#include "engine/engine.h"
#include "game/game.h"
#include "inventory/bonus_apply.h"
#include "inventory/inventory.h"
#include "inventory/item_moves.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "support/tour_rules.h"
#include "ui/kit.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

constexpr double calm = 15, between = 0.5;  // s after a fight, and between two looks around
constexpr float enemiesNear = 12;           // m
enum StoragePhase { TakingOut = 4, Uncertain = 5 };

}  // namespace

// Zero stands for no character, also while there is no state yet.
int64_t QuietMoment::Owner() const { return game.state && game.state->main ? game.state->main->playerId : 0; }

void QuietMoment::Poll() {
  const double now = game.GetEngine().clock.Now();
  const int64_t before = std::exchange(life, game.state->main->hp);
  // Holds for this one poll: going from 500 to 480 counts as hurt, healing or an unchanged value
  // doesn't.
  hurt = life < before;
  if (game.control->Fighting()) lastFight = now;
  // The actors are searched at most twice a second, but at once in a new world, so that the former
  // world's monsters don't count there.
  if (now < tourScanAt245 && tourEpoch245 == game.state->worldEpoch) return;
  tourEpoch245 = game.state->worldEpoch;
  tourScanAt245 = now + between;
  tourEnemy245 = std::ranges::any_of(game.state->actors, [this](const QzActorSnapshot& actor) {
    return actor.type == ActorType::monster && game.control->targets.MeleeTarget241(actor.id, enemiesNear);
  });
}

bool QuietMoment::PlayerTourOwnReadyV165() const {
  // Owner is asked before main is used: a result above 0 proves that state and main exist.
  return !game.offline && game.WorldShows() && Owner() > 0 && !game.state->main->dead;
}

bool QuietMoment::Attacks() const {
  return game.control->autoAttack.Running() || game.control->farm.Requested();
}

bool QuietMoment::Unfinished() const {
  const bool trades = game.systems && game.systems->exchange.open;
  const int storage = game.Told(&QzSystems::storage).phase;
  // Moves, bonuses, trades and two storage phases count as unfinished, even with no panel open.
  return Attacks() || game.items->moves->MoveWaits() || game.items->apply->Pending() || trades ||
         storage == TakingOut || storage == Uncertain;
}

bool QuietMoment::PlayerTourIdleV165() const {
  return game.panel.empty() && !Modal() && HandsFree() && !game.control->Walking() &&
         !game.control->ManualMoveDemandV135() && !game.control->HoldsButton() && !Unfinished() &&
         game.state->targetVid == 0;
}

bool QuietMoment::SafeTourOffer245() const {
  // Without a map the answer is no. After a fight at 100 s, the last argument stays true until 115
  // s.
  return game.map && QzCombatTour245::MayOffer(game.map->MapName, game.state->main->mountVnum, tourEnemy245,
                                               game.GetEngine().clock.Now() < lastFight + calm);
}
