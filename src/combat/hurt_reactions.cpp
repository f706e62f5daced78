/*
 * Lets a body shake and play a clip when it is hit. PresentHitReactions feeds the server's damage
 * events through a queue and drops those that the contacts suppress; PresentOriginalReaction can
 * also be called directly, with the attacker known. ClipOf then picks the clip by kind of actor,
 * weapon and side.
 */
#include "combat/hurt_reactions.h"

#include "actors/actor_tables.h"
#include "actors/actors.h"
#include "combat/combat.h"
#include "combat/contacts.h"
#include "combat/melee_catalogue.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "models/model_kit.h"
#include "models/original_model.h"
#include "session/character_policy.h"

bool HurtReactions::PresentOriginalReaction(const Actor& victim, float age, const Actor* attacker) {
  if (!victim.model || victim.state.dead) return false;
  victim.model->BattleShake();
  if (victim.model->ActionPlaying()) return true;
  if (const std::string clip = ClipOf(victim, attacker); !clip.empty()) victim.model->HitReaction(clip, age);
  return true;
}

std::string HurtReactions::ClipOf(const Actor& victim, const Actor* attacker) const {
  const QzActorSnapshot& actor = victim.state;
  // The player's own id goes before its type, so it skips the monster branch whatever type the
  // snapshot has.
  const bool own = actor.id == game.state->main->id;
  if (!own && actor.type == ActorType::monster)
    return game.actorTables->TryReaction(victim.model->BasePath());
  const bool transformed = actor.race >= characterRaces;
  if ((!own && actor.type != ActorType::player) || actor.mountVnum != 0 || transformed) return {};
  const int weapon = Part(actor.parts, weaponPart);
  const int subtype = weapon ? game.models->weaponTypes.WeaponSubtype(weapon) : noWeapon;
  // Facing the same way means struck from behind. Without a known attacker the hit counts as one
  // from the front.
  const bool back = attacker && glm::dot(attacker->node->Forward(), victim.node->Forward()) >= 0;
  const std::string clip =
      game.combat->melee->incoming.TryHurt(actor.race, subtype, back, game.GetEngine().random.Whole(0, 99));
  // A race without a catalogued clip still gets a path, built from its number.
  return clip.empty() ? "combat/v069/hurt/" + std::to_string(actor.race) + ".gr2" : clip;
}

void HurtReactions::PresentHitReactions() {
  const double now = game.GetEngine().clock.Now();
  hitReactionQueue.Observe(game.state->damageEvents, game.state->main->id, now);
  hitReactionQueue.Present([&](const QzDamageEvent& hit) {
    const Actor* victim = game.actors->Find(hit.victim);
    // False leaves the hit in the queue, so it can still be felt if the body or its model turns up
    // while the hit is fresh.
    if (!victim || !victim->model) return false;
    if (game.combat->contacts->Suppress(hit)) return true;
    PresentOriginalReaction(*victim, static_cast<float>(hit.ageMs) / 1000);
    return true;
  });
}
