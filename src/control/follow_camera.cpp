/*
 * Puts the camera on a line that starts above the own character, and shortens that line when a
 * sphere cast along it meets something solid. The distance reached is kept from frame to frame,
 * since the obstruction policy works out the next one from it; Place sets it back to 0. When the
 * camera ends up too near, the own figure is hidden.
 */
#include "control/follow_camera.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "actors/actors.h"
#include "engine/engine.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "game/layers.h"
#include "world/camera_obstruction.h"
#include "world/foliage_camera_cut.h"
#include "world/pc_world_view.h"

namespace {

constexpr float eyeHeight = 1.2f;  // m over the ground; what it looks at
constexpr float size = 0.2f;       // m around the camera that stay free
constexpr float tooNear = 0.7f;    // m; one would see the own figure from within
constexpr uint32_t solid = 1u | 1u << cameraObstacleLayer | 1u << bridgeLayer | 1u << surfaceLayer;

}  // namespace

void FollowCamera::ShowOwnFigure(bool shows) {
  const Actor* own = game.actors->Own();
  // Hiding is repeated on each call, so parts added meanwhile vanish too. Showing is done only on
  // the change, so a part that something else has switched off isn't switched on again every
  // frame.
  if (own && own->node && !(shows && ownFigureShows))
    for (MeshRenderer* part : own->node->FindBelow<MeshRenderer>()) part->SetEnabled(shows);
  ownFigureShows = shows;
}

float FollowCamera::MountLift() {
  const QzActorSnapshot& main = *game.state->main;
  const Actor* own = game.actors->Own();
  return mountCameraAnchor.Sample(game.state->worldEpoch, main.id, main.mountVnum,
                                  own && own->mount ? own->cameraRideBindHeight : 0,
                                  game.GetEngine().clock.Delta());
}

void FollowCamera::Follow() {
  if (!game.view) return;
  const Engine& engine = game.GetEngine();
  const Vec3 target = game.local + Vec3(0, eyeHeight + MountLift(), 0);
  const Vec3 direction = QzPcWorldView::Offset(pitch, yaw);
  const auto hit = engine.physics.CastSphere({target, direction}, size, distance, solid);
  // Without a hit the obstacle counts as infinitely far away, which leaves the wanted distance as
  // the limit.
  clearCameraDistance = QzCameraObstructionPolicy::Resolve(
      distance, hit ? hit->distance : std::numeric_limits<float>::infinity(), clearCameraDistance,
      static_cast<float>(engine.clock.Delta()));
  Node& camera = game.view->GetNode();
  camera.SetPosition(target + direction * clearCameraDistance);
  camera.LookAt(target);
  ShowOwnFigure(clearCameraDistance >= tooNear);
  QzFoliageCameraCutV147::Bind(*game.view, target);
  camera.FindOrAdd<QzPcWorldView>().Configure(true);
}
