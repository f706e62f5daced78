/*
 * Chooses in each frame whose blades may leave a streak, and keeps their trace components in step.
 * Armed ranks the figures; WeaponTraceLate ticks the chosen ones and clears those that were live
 * in the last frame but aren't now, which outside the world means all of them. It has to run after
 * posing, since the ticks read the blades' ends from the models.
 */
#include "combat/weapon_traces.h"

#include <algorithm>
#include <tuple>

#include "actors/actors.h"
#include "combat/weapon_trace.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "session/world_document.h"

namespace {

constexpr float sight = 30;  // m
constexpr size_t most = 9;   // at once

}  // namespace

// The player first, then the target and the nearest.
std::vector<const Actor*> WeaponTraces::Armed() const {
  std::vector<std::tuple<int, float, const Actor*>> armed;
  const Actor* own = game.actors->Own();
  for (const auto& [id, actor] : game.actors->All()) {
    const bool isPlayer = &actor == own || actor.state.type == ActorType::player;
    if (!isPlayer || actor.state.dead || !actor.node || !actor.model || !actor.model->WeaponTraceSupported())
      continue;
    const float distance = &actor == own ? 0 : glm::distance(actor.node->Position(), game.local);
    const int rank = &actor == own ? 0 : id == game.state->targetVid ? 1 : 2;
    if (distance <= sight) armed.push_back({rank, distance, &actor});
  }
  // Sorts by rank, then by distance: a target 20 m away comes before another player at 3 m. Beyond
  // 30 m even the target is left out.
  std::ranges::sort(armed);
  std::vector<const Actor*> nearest;
  for (const auto& [rank, distance, actor] : armed)
    if (nearest.size() < most) nearest.push_back(actor);
  return nearest;
}

void WeaponTraces::WeaponTraceLate() {
  std::vector<Handle<QzMorvWeaponTrace>> live;
  if (game.InWorld())
    for (const Actor* actor : Armed()) {
      QzMorvWeaponTrace* trace = actor->node->Find<QzMorvWeaponTrace>();
      // The component is added at the first strike. Once there, it is ticked between strikes too,
      // so that its band can fade.
      if (!trace && actor->model->WeaponTraceActive())
        trace = &actor->node->Add<QzMorvWeaponTrace>(*game.assets);
      if (!trace) continue;
      trace->Tick(*actor->model);
      live.push_back(trace);
    }
  for (const Handle<QzMorvWeaponTrace>& trace : weaponTraceLive)
    if (trace && std::ranges::find(live, trace) == live.end()) trace->Clear();
  weaponTraceLive = std::move(live);
}
