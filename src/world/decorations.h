#pragma once
#include <deque>
#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "assets/original_world.h"
#include "assets/placements.h"
#include "engine/base/backoff.h"
#include "world/bridge_heights.h"
#include "world/decoration_plan.h"
#include "world/world_materials.h"
#include "world/world_models.h"

class Clock;

// The buildings and trees of a map. Only those near the player exist; they are made a few at a time.
class MapDecorations {
 public:
  struct Decoration {
    std::string path;  // of an object's model
    Vec3 position;
    Quat rotation = noRotation;
    float scale = 1;
    const QzTreeSpecies* tree = nullptr;  // none: an object
  };

  // `changed` is called whenever colliders come or go.
  MapDecorations(QzMorvNativeAssets& assets, Node& node, std::string map, std::function<void()> changed);

  // What is known about the models; each before the decorations that need it.
  void SetMaterials(std::string_view table);
  void SetBounds(std::string_view table) { bounds.emplace(table); }
  void SetGeometry(std::string_view table);
  void SetFloors(const QzBridgeHeightField& heights) { floors = &heights; }

  void LoadObjects(std::string_view file);
  void LoadForest(std::string_view file);  // keeps the trees before a fault
  const std::vector<Decoration>& All() const { return decorations; }

  void PlanDecorations(Vec3 centre);  // m
  Vec3 Centre() const { return decorationCentre; }
  // Makes the next ones: at least one, then until so many rounds or so much time are used up.
  void StreamDecorations(int budget, double seconds);
  void RetryDecorations();  // those that failed, when it is time

  Node& MeshModel(const std::string& path, bool floorSurface) { return models.MeshModel(path, floorSurface); }

  // The entry makes the `wanted` ones first. Returns how many those are.
  size_t PutFirst(const std::function<bool(const Decoration&, const QzDecorationStreamPlan::Entry&)>& wanted);
  size_t Pending() const { return pendingDecorations.size(); }
  size_t Live() const { return liveDecorations.size(); }
  size_t Unavailable() const { return unavailableDecorations.size(); }

 private:
  void AddDecoration(Decoration decoration);
  void Create(int id);
  void SetAside(int id, const std::exception& failure);
  bool HasFloor(const Decoration& decoration) const { return floors && floors->Contains(decoration.path); }

  Node& node;
  const Clock& clock;
  const std::string map;
  const std::function<void()> changed;

  std::optional<QzWorldMaterialCatalogue> materials;
  std::optional<QzOriginalMapBounds> bounds;
  std::optional<QzOriginalWorldGeometry> geometry;
  const QzBridgeHeightField* floors = nullptr;
  QzMapForest forest;
  WorldModels models;

  std::vector<Decoration> decorations;                 // a decoration's number is its place here
  std::vector<QzDecorationStreamPlan::Entry> entries;  // the same for the plan
  std::unordered_map<int, Handle<Node>> liveDecorations;
  QzDecorationStreamPlan::Ids unavailableDecorations;
  std::unordered_map<int, Backoff> retries;  // until one succeeds
  std::deque<int> pendingDecorations;
  Vec3 decorationCentre{0};
};
