#pragma once
#include <unordered_map>
#include <unordered_set>

#include "engine/base/handle.h"
#include "engine/scene/component.h"
#include "world/world_effects.h"

class QzMorvNativeAssets;

// The small things that live on a map: smoke over its chimneys, sparks, butterflies. Only those near the
// player exist.
class QzMorvWorldObjects : public Component {
 public:
  explicit QzMorvWorldObjects(QzMorvNativeAssets& assets) : assets(assets) {}

  static bool HasMap(QzMorvNativeAssets& assets, std::string_view map);
  void Load(Vec3 focus, const std::string& map);  // throws what is wrong with the map's file

  // Every frame: the graphics tier, how much of its work the phone can do (1: all), and the player's place.
  void Configure(int tier, float workload, Vec3 focus);
  void Update() override;
  int Live() const { return static_cast<int>(live.size()); }

 private:
  bool RemoveUnwanted(const std::unordered_set<int>& wanted);
  void CreateMissing(const std::vector<int>& wanted, double now);
  Node& Create(const QzWorldEffectDefinition& definition, const QzWorldEffectPlacement& placement);
  void Fill(Node& root, const QzWorldEffectDefinition& definition, const QzWorldEffectPlacement& placement);

  QzMorvNativeAssets& assets;
  QzWorldEffectCatalogue catalogue;
  std::unordered_map<int, Handle<Node>> live;  // by their place in the catalogue
  std::unordered_map<int, double> retry;       // when one that failed may be tried again, s
  Vec3 focus{0};                               // m
  int quality = 0;
  float workload = 1;
  double next = 0;  // when to look again at what is near, s
};
