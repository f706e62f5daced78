// Where bodies can be hit, and from how far.
#include <algorithm>

#include "actors/actor.h"
#include "actors/actor_tables.h"
#include "combat/combat.h"
#include "combat/combat_kernel.h"
#include "combat/melee_catalogue.h"
#include "game/game.h"
#include "models/original_model.h"
#include "session/skills_document.h"

// Looks from the particular to the general: a player's body by race, then the table for race and
// model folder, then the swept bodies by folder alone. A player without a body of their own race
// falls through to the others.
const QzDefendingBody* Combat::TryDefendingBody(const Actor& view) const {
  if (!view.model) return nullptr;
  if (view.state.type == ActorType::player)
    if (const QzDefendingBody* body = melee->incoming.TryBody(view.state.race)) return body;
  const std::string& root = view.model->BasePath();
  if (const QzDefendingBody* body = game.actorTables->TryDefending(view.state.race, root)) return body;
  const auto known = melee->sweptBodies.find(root);
  return known != melee->sweptBodies.end() ? &known->second : nullptr;
}

// How far the player's first strike reaches forward against this target, with the weapon type and
// mount of the moment. Nothing without a document, a clip or a body.
std::optional<float> Combat::ForwardReach(const Actor& target) const {
  const QzActorSnapshot& main = *game.state->main;
  const QzDefendingBody* body = TryDefendingBody(target);
  const QzSweepClip* clip =
      game.skills ? melee->FirstStrike(main.race, game.skills->meleeSubtype, main.mountVnum != 0) : nullptr;
  if (!body || !clip) return {};
  // The key is a pair of addresses, so clips and bodies must stay in place as long as the results
  // are kept.
  const auto [known, isNew] = sweptReach.try_emplace({clip, body});
  if (isNew) {  // it takes long to work out
    // The largest sphere stands for the whole body; its radius goes from cm to m. The body needs
    // at least one sphere.
    const float radius = std::ranges::max(body->spheres, {}, &QzDefendingSphere::radius).radius / 100;
    known->second = QzSweptCombat::ForwardReach(
        *clip, radius, QzOmbrelCombat::MountedExtraRange(clip->subtype, clip->mounted));
  }
  return known->second;
}
