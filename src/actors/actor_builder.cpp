#include "actors/actor_builder.h"

#include "core/game.h"
#include "core/layers.h"
#include "engine/physics/collider.h"
#include "engine/scene/scene.h"

namespace {
constexpr float tapRadius = 0.65f, tapHeight = 2.2f;  // m
}

Actor ActorBuilder::CreateActor(const QzActorSnapshot& actor, bool /*own*/) {
  Actor view;
  view.node = game.GetScene().AddNode("Qz " + actor.name);
  view.state = actor;
  view.visualReady = true;
  view.node->Add<CapsuleCollider>(Vec3(0, tapHeight / 2, 0), tapRadius, tapHeight);
  view.node->SetLayerBelow(actorLayer);
  view.signature = view.visualIdentity.Get(actor);
  return view;
}
