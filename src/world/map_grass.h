#pragma once
#include <bitset>
#include <map>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "world/grass_policy.h"

class Clock;
class Material;
class Mesh;
class Node;
class QzBridgeHeightField;
class QzMorvNativeAssets;
class TerrainChunks;

// The grass around the player, in square patches. One comes in a frame, the nearest first.
class MapGrass {
 public:
  static bool GrowsOn(std::string_view map);
  MapGrass(QzMorvNativeAssets& assets, Node& map, TerrainChunks& terrain, const QzBridgeHeightField& floors);
  ~MapGrass();

  void Configure(int tier);  // of the graphics
  void Grow(Vec2 place);     // each frame, around that place of the map

  int GrassPatchCount() const { return static_cast<int>(patches.size()); }
  int GrassClumps() const;
  int GrassTriangles() const;

 private:
  struct Cell {
    int x, z;
    bool operator==(const Cell&) const = default;
    auto operator<=>(const Cell&) const = default;
  };
  // It goes with its node.
  struct GrassPatch {
    Handle<Node> node;  // none: nothing grows there
    std::unique_ptr<Mesh> mesh;
    int plants = 0, triangles = 0;
    int blades = 0;  // of each plant; 0: it is a picture
    ~GrassPatch();
  };
  struct Plan {
    Cell middle;
    int season;  // 0: summer, 1: spring, 2: autumn
    bool operator==(const Plan&) const = default;
  };

  static Vec2 MiddleOf(Cell cell);
  static float Away(Cell cell, Vec2 place);  // m from its middle
  static Cell CellAt(Vec2 place);
  bool LoadAssets();
  void PlanPatches(const Plan& wantedPlan, Vec2 place);
  std::optional<float> TryGrassSurface(Vec2 at) const;  // its height, m; none: there grows no grass
  void BuildGrassPatch(GrassPatch& patch, Cell cell, QzWorldClimatePolicy::Local date) const;
  void Clear();

  QzMorvNativeAssets& assets;
  Node& map;
  const Clock& clock;
  TerrainChunks& terrain;
  const QzBridgeHeightField& floors;

  std::unique_ptr<Material> material;  // none: not needed yet, or there is no grass
  bool failed = false;
  std::bitset<256> grassLayers;  // of the ground's textures
  int grassTier = -1;
  std::optional<Plan> plan;
  std::vector<Cell> wanted;  // the nearest first
  std::map<Cell, GrassPatch> patches;
  double nextPlan = 0;  // s
};
