/*
 * Builds the model that an actor rides as a child of the actor's node, and tells where the rider's
 * body sits on it. LoadActorMount sets view.mount as the last step of the building, so a step that
 * throws leaves the handle empty and the actor counts as lacking its mount. AddMissingMount goes
 * through the same loading for a figure that is otherwise complete, and SeatOf reads the saddle of
 * the mount that is there.
 */
#include "actors/mounts.h"

#include <algorithm>

#include "actors/actor.h"
#include "actors/actor_tables.h"
#include "actors/mount_camera_anchor.h"
#include "assets/catalogues.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/physics/collider.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "game/layers.h"
#include "models/original_model.h"

namespace {

constexpr float usualSaddle = 1.7f;            // m above the ground
constexpr Vec3 smallestBox{0.7f, 0.8f, 0.9f};  // m; that players tap on

std::optional<Mat4> Saddle(const QzMorvOriginalModel& mount) { return mount.BoneTransform("saddle"); }

QzMorvOriginalModel& Build(QzMorvGame& game, Node& node, int32_t vnum, const std::string& folder) {
  const ActorTables& tables = *game.actorTables;
  auto& model = node.Add<QzMorvOriginalModel>(*game.models);
  model.Load({.basePath = folder, .overrides = tables.RemapsOf(vnum)});
  if (const auto motions = tables.MotionOf(vnum, folder)) model.ConfigureNpc(*motions);
  model.UseOriginalBindIdle(tables.BindIdle(vnum));
  return model;
}

void AddBox(Node& node) {
  std::optional<Bounds> all;
  for (const MeshRenderer* part : node.FindBelow<MeshRenderer>())
    if (all)
      all->Include(part->mesh->bounds);
    else
      all = part->mesh->bounds;
  // glm::max takes each axis by itself: 0.5 x 1.2 x 2 m becomes 0.7 x 1.2 x 2 m. Without a mesh
  // there is no box.
  if (all) node.Add<BoxCollider>(all->center, glm::max(all->Size(), smallestBox));
}

}  // namespace

void LoadActorMount(QzMorvGame& game, Actor& view) {
  const auto vnum = static_cast<int32_t>(view.state.mountVnum);
  if (view.mount || vnum == 0) return;
  const std::string race = std::to_string(view.state.mountVnum);
  const auto folder = game.catalogues->actorPaths.find(vnum);
  if (folder == game.catalogues->actorPaths.end())
    return LogWarning("QZ_MORV_MOUNT_CATALOG_PENDING race=" + race);
  try {
    view.node->AddChild("Eredeti hátas", [&](Node& node) {
      QzMorvOriginalModel& mount = Build(game, node, vnum, folder->second);
      const auto saddle = Saddle(mount);
      AddBox(node);
      node.SetLayerBelow(actorLayer);
      // Column 3 of the matrix is its translation, so its y is the height of the saddle.
      view.cameraRideBindHeight = QzMountCameraAnchor::BindHeight(saddle ? (*saddle)[3].y : usualSaddle);
      view.mount = mount;
    });
    LogInfo("QZ_V066_MOUNT_MODEL_READY race=" + race + " direct_tap=1");
  } catch (const std::exception& failure) {
    LogWarning("QZ_MORV_MOUNT_VISUAL_PENDING race=" + race + " reason=" + failure.what());
  }
}

bool HasItsMount(const Actor& view) { return view.state.mountVnum == 0 || view.mount; }

// True means that a try was made, not that it worked: the outcome goes into visualReady and
// visualRetry. A figure whose signature differs from the snapshot's is refused, as a mount alone
// wouldn't bring it up to date.
bool AddMissingMount(QzMorvGame& game, Actor& view, const QzActorSnapshot& actor) {
  if (HasItsMount(view) || view.deadUntil > 0 || !view.model || !view.model->AppearanceComplete ||
      view.signature != view.visualIdentity.Get(actor))
    return false;
  LoadActorMount(game, view);
  view.visualReady = HasItsMount(view);
  view.visualRetry.Record(view.signature, view.visualReady, game.GetEngine().clock.Now());
  return true;
}

// The saddle is asked for anew at each call. The dead get the identity even while their mount is
// still there.
Mat4 SeatOf(const Actor& view) {
  if (!view.mount || view.state.dead) return Mat4(1);
  return Saddle(*view.mount).value_or(Transform({0, usualSaddle, 0}, noRotation, Vec3(1)));
}
