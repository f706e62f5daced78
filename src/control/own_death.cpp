/*
 * Notices the frame in which the own character dies, lets go of all input then, and sends the
 * request to rise again after a short wait.
 */
#include "control/own_death.h"

#include "engine/base/log.h"
#include "engine/engine.h"
#include "game/game.h"
#include "platform/platform.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/panels.h"

namespace {
constexpr double shock = 0.4;  // s; what is pressed meanwhile was meant for the fight
}

void OwnDeath::ObserveOwnDeathV171() {
  if (!game.InWorld()) return;
  const QzWorldSnapshot& state = *game.state;
  // What was remembered counts only for the same character in the same world. Whoever enters a
  // world already dead is therefore treated as having just died.
  const bool known = state.main->id == deathOwnerV171 && state.worldEpoch == deathEpochV171;
  const bool wasDead = known && ownDeadV171;
  deathOwnerV171 = state.main->id;
  deathEpochV171 = state.worldEpoch;
  ownDeadV171 = state.main->dead;
  if (!ownDeadV171 || wasDead) return;
  diedAt = game.GetEngine().clock.Now();
  game.LetGo();
  DropPanel();
  LogInfo("QZ_PLAYER_DEATH_IN_WORLD epoch=" + std::to_string(state.worldEpoch));
}

bool OwnDeath::RestartEnabled() const {
  // After a death at 10.0 s this holds from 10.4 s on.
  return game.InWorld() && game.state->main->dead && !game.offline &&
         game.GetEngine().clock.Now() >= diedAt + shock && !game.platform->HoldsThePlayer();
}

void OwnDeath::RequestPlayerRestartV171() {
  if (RestartEnabled() && game.session->Restart())
    LogInfo("QZ_PLAYER_RESTART_REQUESTED epoch=" + std::to_string(game.state->worldEpoch));
}
