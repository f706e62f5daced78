/*
 * Keeps a full list of what a map holds and makes or destroys scene nodes so that only the planned
 * part of it exists. Loading fills two parallel lists; planning compares them with what is live,
 * destroys what is no longer wanted and queues the rest; streaming works that queue off within a
 * budget. What can't be made moves to a set that planning leaves out, until a retry releases it
 * and plans again around the last centre. Tables and bounds have to be set before loading, because
 * each entry's extent is worked out once, when it is added.
 */
#include "world/decorations.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "game/layers.h"
#include "world/camera_obstruction.h"

namespace {
constexpr float treeReach = 150, objectReach = 180;                  // m
constexpr float wholeMapTreeReach = 280, wholeMapObjectReach = 340;  // m, where nothing may be missing
constexpr int mostFailures = 6;                                      // that the log counts
}  // namespace

MapDecorations::MapDecorations(QzMorvNativeAssets& assets, Node& node, std::string map,
                               std::function<void()> changed)
    : node(node),
      clock(node.GetScene().GetEngine().clock),
      map(std::move(map)),
      changed(std::move(changed)),
      models(assets, node) {}

void MapDecorations::SetMaterials(std::string_view table) {
  // The models keep a pointer into this object's own optional, so the table lives as long as they
  // do.
  models.worldMaterials = &materials.emplace(table);
}
void MapDecorations::SetGeometry(std::string_view table) {
  models.originalGeometry = &geometry.emplace(table);
}

void MapDecorations::LoadObjects(std::string_view file) {
  const QzMapObjects objects = ReadMapObjects(file);
  for (const QzObjectPlacement& placement : objects.placements)
    AddDecoration({objects.models[placement.model], placement.position, placement.rotation});
}

// Each tree keeps a pointer to its species inside the forest member, so that list must stay
// unchanged while decorations use it. If reading throws, the trees read so far are added before
// the error goes on to the caller.
void MapDecorations::LoadForest(std::string_view file) {
  const auto plant = [&] {
    for (const QzTreePlacement& tree : forest.trees) {
      const QzTreeSpecies& species = forest.species[tree.species];
      AddDecoration({"world/vegetation/" + species.model, tree.position, AngleAxis(tree.yaw, {0, 1, 0}),
                     tree.scale, &species});
    }
  };
  try {
    ReadMapForest(file, forest);
  } catch (...) {
    plant();
    throw;
  }
  plant();
}

// The larger of the two known radii wins, so that a big object isn't dropped while part of it is
// still near. Trees take theirs from the bounds alone.
void MapDecorations::AddDecoration(Decoration decoration) {
  const bool whole = QzOriginalMapBounds::VerifiedMap(map);
  float extent = bounds ? bounds->Radius(decoration.path, decoration.scale) : 0;
  if (!decoration.tree && geometry)
    extent = std::max(extent, geometry->Radius(decoration.path) * decoration.scale);
  // The id is the list's size before the decoration is appended, so both lists must grow together
  // and never be reordered.
  entries.push_back({.Id = static_cast<int>(decorations.size()),
                     .Position = decoration.position,
                     .Radius = decoration.tree ? (whole ? wholeMapTreeReach : treeReach)
                                               : (whole ? wholeMapObjectReach : objectReach),
                     .Extent = extent});
  decorations.push_back(std::move(decoration));
}

void MapDecorations::PlanDecorations(Vec3 centre) {
  decorationCentre = centre;
  QzDecorationStreamPlan::Ids live;
  for (const auto& [id, instance] : liveDecorations) live.insert(id);
  std::vector<int> plan = QzDecorationStreamPlan::Select(entries, centre, live, unavailableDecorations);

  const QzDecorationStreamPlan::Ids wanted(plan.begin(), plan.end());
  // A handle may be empty if its node is already gone; then only the record is removed.
  const size_t removed = std::erase_if(liveDecorations, [&](const auto& entry) {
    if (wanted.contains(entry.first)) return false;
    if (entry.second) entry.second->Destroy();
    return true;
  });
  if (removed) changed();

  // One can stand on a bridge only once it is there. Each group keeps the nearest first.
  std::ranges::stable_partition(plan, [&](int id) { return HasFloor(decorations[id]); });
  // The set of live ids was taken before the removal, but what was removed isn't in the plan, so
  // nothing wanted is lost here.
  std::erase_if(plan, [&](int id) { return live.contains(id); });
  // The queue is replaced, not extended: what the player has left behind is no longer made, and an
  // order set by PutFirst ends here.
  pendingDecorations.assign(plan.begin(), plan.end());
  if (removed || !plan.empty())
    LogInfo("QZ_MORV_MAP_STREAM_PLAN active=" + std::to_string(Live()) +
            " queued=" + std::to_string(Pending()) + " removed=" + std::to_string(removed));
}

// Moves matches to the front without changing the order within either group. With 10 pending and 7
// in the rest, it returns 3. Nothing is made here.
size_t MapDecorations::PutFirst(
    const std::function<bool(const Decoration&, const QzDecorationStreamPlan::Entry&)>& wanted) {
  const auto rest = std::ranges::stable_partition(
      pendingDecorations, [&](int id) { return wanted(decorations[id], entries[id]); });
  return pendingDecorations.size() - rest.size();
}

void MapDecorations::StreamDecorations(int budget, double seconds) {
  const double start = clock.RealTime();
  bool made = false;
  for (int round = 0; round < budget && !pendingDecorations.empty(); ++round) {
    // The first round skips the clock, so even a time limit of zero makes progress. One slow model
    // can still exceed the limit, since time is checked only between rounds.
    if (round > 0 && clock.RealTime() - start >= seconds) break;
    const int id = pendingDecorations.front();
    pendingDecorations.pop_front();
    if (liveDecorations.contains(id) || unavailableDecorations.contains(id)) continue;
    changed();
    try {
      Create(id);
      made = true;
    } catch (const std::exception& failure) {
      SetAside(id, failure);
    }
  }
  // Failed attempts leave no new instance behind, so there is nothing to sync.
  if (!made) return;
  // Comes before the last notice, so that whoever reacts to it finds the new transforms already
  // passed to physics.
  node.GetScene().GetEngine().physics.SyncTransforms();
  changed();
}

// Clones a shared model, then places and scales the copy and sets its layers before switching it
// on. If a step fails, the half-made copy is destroyed and the error passed on to
// StreamDecorations.
void MapDecorations::Create(int id) {
  const Decoration& decoration = decorations[id];
  Node& model =
      decoration.tree ? models.TreeModel(*decoration.tree) : models.MeshModel(decoration.path, true);
  Node& instance = model.Clone(decoration.position, decoration.rotation);
  try {
    instance.SetParent(&node, false);
    instance.SetLocalScale(Vec3(decoration.scale));
    if (!decoration.tree && QzOriginalBridgeSurfaces::Contains(decoration.path))
      for (MeshCollider* collider : instance.FindBelow<MeshCollider>(true))
        if (collider->GetNode().Layer() != cameraObstacleLayer) collider->GetNode().SetLayer(bridgeLayer);
    instance.SetActive(true);
  } catch (...) {
    instance.Destroy();
    throw;
  }
  // Recorded only after every step has succeeded, so a failed id never counts as live.
  liveDecorations[id] = instance;
  retries.erase(id);
}

// The first failure creates the retry record and later ones add to it, so the wait follows from
// the whole run of failures.
void MapDecorations::SetAside(int id, const std::exception& failure) {
  Backoff& retry = retries[id];
  retry.Failed(clock.RealTime());
  unavailableDecorations.insert(id);
  LogWarning("QZ_MORV_MAP_DECORATION_MISSING map=" + map + " asset=" + decorations[id].path +
             " index=" + std::to_string(id) +
             " retry=" + std::to_string(std::min(retry.failures, mostFailures)) + " type=" + KindOf(failure));
}

// Released ids keep their retry record, so another failure goes on counting. They are queued again
// only if the plan still wants them.
void MapDecorations::RetryDecorations() {
  const double now = clock.RealTime();
  const size_t due = std::erase_if(unavailableDecorations, [&](int id) { return retries[id].Due(now); });
  if (due) PlanDecorations(decorationCentre);
}
