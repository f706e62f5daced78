/*
 * Searches the actors of a snapshot for the closest living NPC of one race, measured in x and y
 * only.
 */
#include "commerce/service_reach.h"

#include "engine/base/math.h"
#include "session/world_document.h"

bool IsNpc(const QzActorSnapshot& actor, int race) {
  return actor.type == ActorType::npc && actor.race == race && !actor.dead;
}

int64_t NearestNpc(const QzWorldSnapshot& state, int race) {
  constexpr float reach = 2000;  // cm
  if (!state.main) return 0;
  const Vec2 own(state.main->x, state.main->y);
  int64_t nearest = 0;
  float least = reach;
  for (const QzActorSnapshot& actor : state.actors) {
    const float away = glm::distance(Vec2(actor.x, actor.y), own);
    // At equal distance the first one in the list stays. One at exactly 2000 still counts, since
    // nothing is found yet.
    if (!IsNpc(actor, race) || away > least || (nearest != 0 && away == least)) continue;
    nearest = actor.id;
    least = away;
  }
  return nearest;
}
