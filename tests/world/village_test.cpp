/*
 * Checks the content itself rather than the code that shows it: every file that the two practice
 * maps refer to has to be there and readable. The files go through the same readers that the other
 * parts of the client use, from tiles and models to trees, bridges and effects. An unreadable file
 * shows itself as an exception or as an empty result. Nothing is drawn.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "assets/map_metadata.h"
#include "assets/native_assets.h"
#include "assets/original_world.h"
#include "assets/placements.h"
#include "assets/world_files.h"
#include "companions/practice_phone.h"
#include "companions/practice_world.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "world/bridge_heights.h"
#include "world/static_barriers.h"
#include "world/terrain_tiles.h"
#include "world/world_materials.h"
#include "world/world_models.h"
#include "world/world_objects.h"

namespace {

const std::string map = "kelvor2_map_a1";

// The content that the build made, as the client reads it.
struct Village : testing::Test {
  Engine engine{EngineOptions{.draw = false, .time = Clock::Mode::Steady}};
  QzMorvNativeAssets assets{engine};
  QzWorldScenePatch files{assets};

  Village() { PracticePhone().AddTo(engine); }
};

}  // namespace

TEST_F(Village, HasEverythingThatMapsAreMadeOf) {
  const QzWorldMaterialCatalogue materials(assets.Text("world/materials-v073.tsv"));
  const QzOriginalMapBounds bounds(assets.Text("world/bounds-v077.tsv"));
  const struct {
    std::string map;
    int x, y;
  } maps[] = {{"kelvor2_map_a1", villageX, villageY}, {"kelvor2_map_a3", coveX, coveY}};
  // Inside the loop this name hides the constant above, so the paths are those of the map in turn.
  for (const auto& [map, x, y] : maps) {
    const auto found = QzMapSearch(assets, "summer").Metadata(map, x, y);
    ASSERT_TRUE(found) << map;
    const int columns = found->place.Columns, chunks = columns * found->place.Rows;
    // Columns and rows are put after two zeros, so column 1 and row 0 give "001000". That holds as
    // long as both have a single digit.
    QzTerrainTileCache tiles(
        columns, found->place.Rows, found->present, [&](int column, int row, const char* file) {
          return assets.Read("world/maps/" + map + "/chunks/00" + std::to_string(column) + "00" +
                             std::to_string(row) + "/" + file);
        });
    // Chunks are counted row by row: with three columns, chunk 5 is column 2 of row 1. A null tile
    // would mean that the map lists it as absent.
    for (int chunk = 0; chunk < chunks; ++chunk)
      EXPECT_TRUE(tiles.Get(chunk % columns, chunk / columns)) << map << chunk;

    WorldModels models(assets, engine.scene.AddNode(map));
    // Only a pointer is handed over, so the catalogue has to outlive the models. It does, being
    // declared before them.
    models.worldMaterials = &materials;
    const QzMapObjects objects = ReadMapObjects(assets.Read(files.Objects(map)));
    EXPECT_FALSE(objects.placements.empty()) << map;
    for (const std::string& model : objects.models) {
      // The result isn't looked at; the call is here because a model with missing parts would
      // throw.
      models.MeshModel(model, true);
      EXPECT_GT(bounds.Radius(model, 1), 0);
    }
    QzMapForest forest;
    ReadMapForest(assets.Read(files.Forest(map)), forest);
    EXPECT_FALSE(forest.trees.empty()) << map;
    // Each species is built once, however many trees of it stand in the forest.
    for (const QzTreeSpecies& species : forest.species) models.TreeModel(species);
  }
}

TEST_F(Village, HasABridgeToWalkOn) {
  QzBridgeHeightField floors(assets.Text(files.Heights(map)));
  QzStaticBarrierField barriers(assets.Text(QzWorldBridgeSurfaces(assets).Catalogue(map).value()));
  const QzMapObjects objects = ReadMapObjects(assets.Read(files.Objects(map)));
  std::optional<Vec3> bridge;
  // Every object goes into both fields, as the client would place it. Only models with a floor of
  // their own make floors.Add return true, and the last of them is taken as the bridge.
  for (const QzObjectPlacement& object : objects.placements) {
    const std::string& model = objects.models[object.model];
    barriers.Add(model, object.position, object.rotation, 1);
    if (floors.Add(model, object.position, object.rotation, 1)) bridge = object.position;
  }
  ASSERT_TRUE(bridge);
  // The floor lies above the origin of the model, so the height can't merely be that of its
  // position.
  EXPECT_GT(floors.Height(bridge->x, bridge->z, 0), bridge->y);
  // The bridge runs along z: 5 ahead the way is free, but 3 to the side its barrier stops the
  // walker. The feet are put 0.9 above the origin for both moves.
  const Vec3 ahead = *bridge + Vec3(0, 0.9f, 5), aside = *bridge + Vec3(3, 0.9f, 0);
  EXPECT_FALSE(barriers.Blocked(*bridge + Vec3(0, 0.9f, 0), ahead, 0.65f, 2.2f));
  EXPECT_TRUE(barriers.Blocked(*bridge + Vec3(0, 0.9f, 0), aside, 0.65f, 2.2f));
}

TEST_F(Village, ShowsAllThatLivesThere) {
  const auto catalogue =
      ParseWorldEffects(assets.Text("skills/effects/world-v118/maps/" + map + ".json"), map);
  auto& objects = engine.scene.AddNode("map").Add<QzMorvWorldObjects>(assets);
  objects.Load(Vec3(0), map);
  // Begun after loading, so it holds only what the visits below log.
  LogCapture log;
  for (const QzWorldEffectDefinition& definition : catalogue.definitions) {
    // The first placement with the same checksum field is enough. A definition that is placed
    // nowhere fails the test, since it could never be seen.
    const auto placement =
        std::ranges::find(*catalogue.placements, definition.crc, &QzWorldEffectPlacement::crc);
    ASSERT_NE(placement, catalogue.placements->end()) << definition.source;
    // Moves the point of view to the effect, as one far away need not be live. The 20 frames give
    // it time to appear.
    objects.Configure(3, 1, placement->Point());
    for (int frame = 0; frame < 20; ++frame) engine.Frame();
    EXPECT_GT(objects.Live(), 0) << definition.source;
  }
  EXPECT_FALSE(log.Has("QZ_V118_WORLD_EFFECT_PENDING"));
}
