#include "control/world_picking.h"

#include <algorithm>

#include "actors/actors.h"
#include "core/game.h"
#include "core/layers.h"
#include "engine/engine.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "session/session.h"
#include "session/world_document.h"
#include "world/world_projection.h"

namespace {
constexpr float reach = 150;  // m
constexpr uint32_t solid = ~(1u << unpickedLayer | 1u << cameraObstacleLayer);
}  // namespace

void WorldPicking::Pick(Vec2 pixel) {
  if (!game.panel.empty() || !game.state || !game.state->main || !game.view) return;
  const Actor* actor = ActorAt(pixel);
  if (!actor || actor->state.id == game.state->main->id) return;
  const int type = actor->state.type;
  if (type != ActorType::monster && type != ActorType::stone) return;
  game.state->targetVid = actor->state.id;
  if (!game.offline) game.session->Target(actor->state.id);
}

// None: something else is in front, or nobody is there.
const Actor* WorldPicking::ActorAt(Vec2 pixel) const {
  const auto hit = game.GetEngine().physics.CastRay(QzWorldProjection::Ray(*game.view, pixel), reach, solid,
                                                    Triggers::Hit);
  if (!hit) return nullptr;
  const Node& node = hit->collider->GetNode();
  const auto& actors = game.actors->All();
  const auto found = std::ranges::find_if(
      actors, [&](const auto& each) { return each.second.node && node.IsInside(*each.second.node); });
  return found != actors.end() ? &found->second : nullptr;
}
