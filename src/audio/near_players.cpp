/*
 * Lists the loaded figures that count for hearing, most important first, so that a caller with a
 * limit can simply stop early.
 */
#include "audio/near_players.h"

#include <algorithm>
#include <tuple>

#include "actors/actors.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "models/original_model.h"
#include "session/world_document.h"

std::vector<const Actor*> NearPlayers(QzMorvGame& game, float farthest) {
  std::vector<const Actor*> players;
  const Actor* own = game.actors->Own();
  const auto away = [&](const Actor* actor) { return glm::distance(actor->node->Position(), game.local); };
  // The own figure needs no distance or type check, but it must have a loaded model like the
  // others.
  for (const auto& [id, actor] : game.actors->All())
    if (actor.node && actor.model && actor.model->Loaded() &&
        (&actor == own || (actor.state.type == ActorType::player && away(&actor) <= farthest)))
      players.push_back(&actor);
  std::ranges::sort(players, {}, [&](const Actor* actor) {
    // False sorts before true, hence the negated tests. The id settles equal distances, which
    // keeps the order steady between frames.
    return std::tuple(actor != own, actor->state.id != game.state->targetVid, away(actor), actor->state.id);
  });
  return players;
}
