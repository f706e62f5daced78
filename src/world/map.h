#pragma once
#include <array>
#include <memory>
#include <optional>
#include <string>

#include "assets/world_files.h"
#include "engine/base/math.h"
#include "engine/physics/physics.h"
#include "engine/scene/component.h"
#include "world/height_rules.h"
#include "world/load_progress.h"

struct QzMapMetadata;
class MapDecorations;
class MapGrass;
class QzBridgeHeightField;
class QzMorvNativeAssets;
class QzMorvWorldObjects;
class QzStaticBarrierField;
class TerrainChunks;

// The map of the present world. The server's places are centimetres in its world; the engine's are metres
// from the map's corner, with the height up.
class QzMorvMap : public Component {
 public:
  explicit QzMorvMap(QzMorvNativeAssets& assets);
  ~QzMorvMap() override;

  // Finds the map at a place of the server's world and makes what is needed to stand there, over some frames.
  // At the end it is ready, or `Failure` says why not. With `compactEntry` trees far away come later.
  // It may outlive the map.
  Routine Prepare(float x, float y, bool compactEntry);
  void FailPreparation(const std::string& reason);

  bool Ready = false;
  std::optional<std::string> Failure;  // what the player reads
  QzWorldLoadProgress Preparation;
  std::string MapName, InstanceId;
  int BaseX = 0, BaseY = 0;          // cm
  std::string_view Warning() const;  // empty: none

  // Every frame, with the player's place.
  void Around(float x, float y);
  void Update() override;
  void OnDestroy() override;

  Vec3 Position(float x, float y);
  Vec2 Local(float x, float y) const;                // the same without its height
  Vec2 ServerPlace(Vec3 position) const;             // the other way round
  float Height(float x, float y);                    // m
  std::optional<float> TryHeight(float x, float y);  // none while the ground there can't be read
  bool Blocked(float x, float y);
  bool MovementBlocked(Vec3 from, Vec3 to);
  Node& MeshModel(const std::string& path, bool floorSurface);  // inactive, to be cloned
  std::optional<uint8_t> TrySkillAttribute(float x, float y);
  Vec2 WorldSize() const;  // m

  void SetTerrainDetail(int error);
  void ConfigureGrass(int tier);  // of the graphics
  void SetWetness(float value);
  // Every frame: the graphics tier, how much of its work the phone can do (1: all), and the player's place.
  void ConfigureWorldObjects(int quality, float workload, Vec3 focus);

 private:
  static Routine PrepareSteps(Handle<QzMorvMap> map, float x, float y, bool compactEntry);
  bool TakeMap(const std::optional<QzMapMetadata>& found);
  bool LoadBuildings();
  bool LoadForest();
  void LoadFloors();
  bool LoadBarriers();
  std::string Table(std::initializer_list<const char*> files, const char* name,
                    const std::string& overlay) const;
  size_t PlanEntry(float x, float y, bool compact);
  void StartWorldObjects(Vec3 focus);
  void Finish(Vec3 entry, bool compact, size_t essential, size_t deferred);

  float SampleHeight(float x, float y);
  float SurfaceHeight(Vec3 ground);
  void CollidersChanged();

  QzMorvNativeAssets& assets;
  QzWorldScenePatch files;
  QzHeightSampleCacheV132 heightSamplesV132;
  std::unique_ptr<TerrainChunks> terrain;
  std::unique_ptr<QzBridgeHeightField> walkingBridges;
  std::unique_ptr<QzStaticBarrierField> staticBarriers;
  std::unique_ptr<MapDecorations> decorations;
  std::unique_ptr<MapGrass> grass;          // none: there grows none on this map
  Handle<QzMorvWorldObjects> worldObjects;  // none: there are none on this map
  Vec2 size{0};                             // m
  std::array<CastHit, 32> dungeonFloorHits{};
};
