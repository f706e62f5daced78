/*
 * Checks the grass around the player, from the rules for one spot up to whole patches on a small
 * map. The Meadow fixture writes the files of one flat chunk, loads it and lets time pass: Grow is
 * told the player's place before each engine frame and builds patches bit by bit. Configure sets
 * the tier, which decides how many patches there are. The tests without the fixture check the pure
 * rules: where grass may grow, how many blades a clump gets and the shape of a blade.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/image.h"
#include "engine/render/mesh.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "tests/support/content.h"
#include "world/bridge_heights.h"
#include "world/grass_blades.h"
#include "world/map_grass.h"
#include "world/terrain_chunks.h"

using namespace std::chrono;

namespace {

constexpr int texels = 258;
constexpr Vec2 middle{100, 100};

// A flat chunk: grass, but for a strip of sand in the west.
struct Meadow : testing::Test {
  LogCapture log;
  Content content;
  QzMapMetadata metadata{
      .place = {"kelvor2_map_a1", 0, 0, 1, 1, 200},
      .heightScale = 1,
      .version = 1,
      .present = {true},
      .layers = {{3, {.file = "world/textures/grass.png"}}, {4, {.file = "world/textures/sand.png"}}}};

  // The members declared further down are built before this body runs, so the grass exists before
  // its files do and may read them only later.
  Meadow() {
    for (const char* picture : {"textures/grass.png", "textures/sand.png", "grass-v106/r29_forest_grass.dds",
                                "grass-v106/flower1.dds", "grass-v106/flower2.dds"})
      content.Write(std::string("world/") + picture, WritePng({1, 1, {Color32()}}));
    // The second row's path is not that of the sand layer, so the sand stays bare.
    content.Write("world/grass-v106/surfaces.tsv", "world/textures/grass.png\t1\r\nworld/../sand.png\t1\n");
    const std::string folder = "world/maps/kelvor2_map_a1/chunks/000000/";
    // 131 * 131 heights of two bytes, all zero, make the ground flat.
    content.Write(folder + "height.raw", std::string(34322, '\0'));
    content.Write(folder + "attr.atr", std::string(65542, '\0'));
    std::string ground;
    // The first 64 of 258 columns are layer 4, sand; the others are layer 3, grass.
    for (int i = 0; i < texels * texels; ++i) ground += i % texels < texels / 4 ? '\4' : '\3';
    content.Write(folder + "tile.raw", ground);
    content.Open();
    terrain.LoadChunk({0, 0});
  }
  // The grass is given the map, the terrain and the floors, so it is declared last and destroyed
  // first.
  Node& map = content.engine.scene.AddNode("map");
  TerrainChunks terrain{content.assets, map, metadata, [] {}};
  QzBridgeHeightField floors{R"({"schema":2,"profiles":[]})"};
  MapGrass grass{content.assets, map, terrain, floors};

  void Frames(int count, Vec2 place = middle) {
    for (int i = 0; i < count; ++i) {
      content.engine.clock.Advance(0.1);
      grass.Grow(place);
      content.engine.Frame();
    }
  }
};

}  // namespace

TEST_F(Meadow, GrowsAPatchInEachFrameAroundThePlayer) {
  grass.Configure(1);
  Frames(1);
  EXPECT_EQ(grass.GrassPatchCount(), 1);
  // One patch comes per frame, so 40 frames are more than enough for the 25 of tier 1, a square of
  // 5 by 5.
  Frames(40);
  EXPECT_EQ(grass.GrassPatchCount(), 25);
  EXPECT_GT(grass.GrassClumps(), 25 * 60);
  EXPECT_EQ(grass.GrassTriangles(), 4 * grass.GrassClumps());

  const int before = grass.GrassClumps();
  Frames(40, {0, 100});  // sand
  EXPECT_EQ(grass.GrassClumps(), 0);
  Frames(40);
  // The same place grows the same grass again, so coming back shows the player nothing new.
  EXPECT_EQ(grass.GrassClumps(), before);

  grass.Configure(3);
  Frames(100);
  EXPECT_EQ(grass.GrassPatchCount(), 81);
  EXPECT_GT(grass.GrassTriangles(), 100'000);
  EXPECT_LE(grass.GrassTriangles(), 311'040);
  grass.Configure(-1);
  Frames(1);
  EXPECT_EQ(grass.GrassPatchCount(), 0);
  // The patches have to take their nodes with them.
  EXPECT_EQ(map.Children().size(), 1u);  // the ground
}

// After a jump, the ground beyond the next border comes some frames later.
TEST_F(Meadow, WaitsForItsGround) {
  // This moves the loaded ground away from the player's chunk.
  terrain.Around({9, 9});
  grass.Configure(1);
  Frames(40);
  EXPECT_EQ(grass.GrassClumps(), 0);
  // No new Configure is needed: patches that found no ground have to try again and must not count
  // as finished.
  terrain.LoadChunk({0, 0});
  Frames(40);
  EXPECT_GT(grass.GrassClumps(), 25 * 60);
}

TEST_F(Meadow, FollowsTheSeasons) {
  grass.Configure(0);
  content.engine.clock.SetUtc(sys_days(2026y / 10 / 15));
  Frames(20);
  EXPECT_EQ(grass.GrassPatchCount(), 9);
  content.engine.clock.SetUtc(sys_days(2026y / 12 / 1));
  Frames(1);
  // One frame is enough to clear all patches, though they came one by one.
  EXPECT_EQ(grass.GrassPatchCount(), 0);
  EXPECT_EQ(grass.GrassClumps(), 0);
}

TEST_F(Meadow, StaysBareWithoutItsFiles) {
  // The row lacks its second column, which makes the table invalid. It is written after the
  // content was opened but before Configure, early enough to be read.
  content.Write("world/grass-v106/surfaces.tsv", "world/textures/grass.png\n");
  grass.Configure(2);
  Frames(5);
  EXPECT_EQ(grass.GrassPatchCount(), 0);
  // Five frames ran, but the failure is logged once.
  EXPECT_EQ(log.Count("QZ_ANDROID_GRASS_UNAVAILABLE InvalidDataError"), 1);
}

TEST(Grass, GrowsOnlyOnFreeFlatGround) {
  // An attribute of 8 needs no grass around it, but 9 = 8 + 1 is refused, so the bits 1 and 2
  // forbid grass whatever else is set. A rise of 0.3 is too steep in either direction, and a floor
  // 0.5 above the ground covers it.
  const struct {
    uint8_t attribute;
    bool around;
    float riseX, riseZ, floor;
    bool grows;
  } cases[] = {
      {0, true, 0, 0, 0, true},      {0, false, 0, 0, 0, false},   {8, false, 0, 0, 0, true},
      {9, true, 0, 0, 0, false},     {2, true, 0, 0, 0, false},    {0, true, 0.3f, 0, 0, false},
      {0, true, 0, -0.3f, 0, false}, {0, true, 0, 0, 0.5f, false}, {0, true, -0.2f, 0.2f, 0.1f, true}};
  for (const auto& c : cases)
    EXPECT_EQ(QzMobileGrassPolicy::Surface(c.attribute, c.around, c.riseX, c.riseZ, c.floor), c.grows)
        << int{c.attribute} << c.around << c.riseX << c.riseZ << c.floor;
}

TEST(Grass, HasFewerBladesFarAway) {
  // At tier 3 the previous number shifts the borders, so a clump near one doesn't flicker. With 24
  // blades it keeps them at 15 m and drops to 6 at 16 m; with 6 it is back at 24 at 12 m. From 3
  // it returns to 6 at 25 m, not yet at 26 m.
  const struct {
    int tier;
    float metres;
    int previous, blades;
  } cases[] = {{1, 3, 0, 0},   {2, 30, 4, 4}, {3, 14, 0, 24}, {3, 15, 0, 6}, {3, 15, 24, 24}, {3, 16, 24, 6},
               {3, 12, 6, 24}, {3, 28, 6, 6}, {3, 28, 0, 3},  {3, 26, 3, 3}, {3, 25, 3, 6}};
  for (const auto& c : cases)
    EXPECT_EQ(QzMobileGrassLod::Blades(c.tier, c.metres, c.previous), c.blades) << c.tier << ' ' << c.metres;
}

TEST(GrassBlades, TaperFromTheGroundToATip) {
  for (int blade : {0, 17, 63}) {
    // The last argument of Sample picks the left or right edge, so the distance between both is
    // the width at that height.
    const auto width = [&](int segment) {
      return glm::distance(QzMobileGrassBlades::Sample(blade, segment, 0).point,
                           QzMobileGrassBlades::Sample(blade, segment, 1).point);
    };
    EXPECT_EQ(QzMobileGrassBlades::Sample(blade, 0, 1).point.y, 0);
    EXPECT_GT(QzMobileGrassBlades::Sample(blade, 3, 1).point.y, 0.27f);
    EXPECT_NEAR(width(3), 0.025f * width(0), 1e-5f);
  }
  Mesh ultra, plain;
  QzUltraGrassGeometryV131::Append(24, 5, {}, 1, ultra);
  // A blade has 4 rows of 2 points and 3 sections of 2 triangles: 24 * 8 = 192 points and 24 * 18
  // = 432 indices.
  EXPECT_EQ(ultra.positions.size(), 192u);
  EXPECT_EQ(ultra.indices.size(), 432u);
  QzMobileGrassBlades::AppendCount(0, 5, {}, 1, plain);
  // No blades are allowed here and add nothing, while the ultra version refuses 0.
  EXPECT_TRUE(plain.positions.empty());
  EXPECT_THROW(QzMobileGrassBlades::AppendCount(25, 5, {}, 1, plain), ArgumentError);
  EXPECT_THROW(QzUltraGrassGeometryV131::Append(0, 5, {}, 1, ultra), ArgumentError);
}
