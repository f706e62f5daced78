/*
 * Finds what lies under a tapped pixel and acts on it. A ray is cast from the view, the node it
 * meets is matched to an actor, and Pick then tries shops, players, NPCs, monsters and the own
 * mount in that order. Each branch must leave the selection fitting to what was tapped, since the
 * attack code reads it later.
 */
#include "control/world_picking.h"

#include <algorithm>

#include "actors/actors.h"
#include "actors/mount_requests.h"
#include "commerce/city_stalls.h"
#include "commerce/commerce.h"
#include "commerce/market.h"
#include "control/control.h"
#include "development/development.h"
#include "engine/base/find.h"
#include "engine/engine.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "game/layers.h"
#include "session/session.h"
#include "session/world_document.h"
#include "social/social.h"
#include "ui/canvas.h"
#include "world/world_projection.h"

namespace {
constexpr float reach = 150, inside = 0.01f;  // m
// Rays meet all layers except these two.
constexpr uint32_t solid = ~(1u << unpickedLayer | 1u << cameraObstacleLayer);
}  // namespace

void WorldPicking::Pick(Vec2 pixel) {
  const bool mayPick = game.panel.empty() || game.social->whispers.WhisperPanelOpen();
  if (!mayPick || !game.state || !game.state->main || !game.view) return;
  const Node* tapped = Tapped(pixel);
  const bool shopShows = !game.development->Rewards().Contains(ScreenToUI(pixel));
  if (tapped && shopShows && game.commerce->market->stalls->PickShop197(*tapped)) return;
  Selection& selection = game.control->selection;
  const Actor* actor = ActorOf(tapped);
  const bool other = actor && actor->state.id != game.state->main->id;
  if (other && actor->state.type == ActorType::player) return selection.PlayerTappedV166(actor->state);
  // Another player has returned above, so a tap on anything else, even on empty ground, gives up
  // the chosen player.
  if (selection.ExplicitPeer257()) selection.ClearPlayerTargetV166(true);
  if (other && actor->state.type == ActorType::npc) return selection.NpcTapped(actor->state);
  selection.ResetNpcSelection();
  if (!actor) return;
  const int type = actor->state.type;
  if (other && (type == ActorType::monster || type == ActorType::stone)) Fight(actor->state.id);
  if (!other && actor->state.mountVnum != 0) game.actors->riding->TapOwnMount();
}

void WorldPicking::Fight(int64_t target) {
  game.state->targetVid = target;
  // A pending request would otherwise win over the target just set, as Targets::Wanted prefers it.
  game.state->pendingTargetVid = 0;
  if (!game.offline) game.session->Target(target);
  game.control->attacks.Disarm();  // whatever keeps the player from this one is told again
  game.control->attacks.BeginTapCombatV182(target);
}

const Actor* WorldPicking::ActorAt(Vec2 pixel) const { return ActorOf(Tapped(pixel)); }

// On foot the player's own figure is in nobody's way. None: nothing is there.
const Node* WorldPicking::Tapped(Vec2 pixel) const {
  Ray ray = QzWorldProjection::Ray(*game.view, pixel);
  const Node* node = Next(ray);
  const Actor* actor = ActorOf(node);
  // Only the first hit is passed over, and only on foot: mounted, the own figure must stay
  // tappable for TapOwnMount.
  const bool passes = actor && actor->state.id == game.state->main->id && actor->state.mountVnum == 0;
  return passes ? Next(ray) : node;
}

// What the ray meets first. It goes on from inside.
const Node* WorldPicking::Next(Ray& ray) const {
  const auto hit = game.GetEngine().physics.CastRay(ray, reach, solid, Triggers::Hit);
  if (!hit) return nullptr;
  // The ray is changed for the caller. Starting 1 cm behind the hit, the next cast doesn't stop at
  // the same point again, and it has the full 150 m from there.
  ray.origin = hit->point + ray.direction * inside;
  return &hit->collider->GetNode();
}

const Actor* WorldPicking::ActorOf(const Node* node) const {
  const auto& actors = game.actors->All();
  const auto* found = FindIf(actors, [&](const auto& each) {
    // The ray may hit a part deep in a figure, so the node is sought inside each actor's own node.
    // A null node matches nobody.
    return node && each.second.node && node->IsInside(*each.second.node);
  });
  return found ? &found->second : nullptr;
}
