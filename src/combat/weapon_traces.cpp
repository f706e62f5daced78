#include "combat/weapon_traces.h"

#include <algorithm>
#include <ranges>

#include "actors/actors.h"
#include "combat/weapon_trace.h"
#include "engine/scene/node.h"
#include "game/game.h"

namespace {

constexpr float sight = 30;  // m
constexpr size_t most = 9;   // at once

}  // namespace

// The player first, then the nearest.
std::vector<const Actor*> WeaponTraces::Armed() const {
  std::vector<std::pair<float, const Actor*>> armed;
  const Actor* own = game.actors->Own();
  for (const auto& [id, actor] : game.actors->All()) {
    const bool isPlayer = &actor == own || actor.state.type == ActorType::player;
    if (!isPlayer || actor.state.dead || !actor.node || !actor.model || !actor.model->WeaponTraceSupported())
      continue;
    const float distance = &actor == own ? -1 : glm::distance(actor.node->Position(), game.local);
    if (distance <= sight) armed.push_back({distance, &actor});
  }
  std::ranges::sort(armed);
  const auto nearest = armed | std::views::values | std::views::take(most);
  return {nearest.begin(), nearest.end()};
}

void WeaponTraces::WeaponTraceLate() {
  std::vector<Handle<QzMorvWeaponTrace>> live;
  if (game.InWorld())
    for (const Actor* actor : Armed()) {
      QzMorvWeaponTrace* trace = actor->node->Find<QzMorvWeaponTrace>();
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
