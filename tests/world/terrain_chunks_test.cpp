/*
 * Checks how chunks of ground are loaded round the player and how their layers are blended. Around
 * is called once a frame and brings chunks in; LoadChunk loads one at once and returns the
 * sentence for the player, empty if there is nothing to tell. The fixture writes a tiny map of two
 * chunks, whose files the tests then damage and repair. BlendLayers is tested alone, on tiles made
 * in memory.
 */
#include "world/terrain_chunks.h"

#include <gtest/gtest.h>

#include "companions/practice_phone.h"
#include "companions/practice_world.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/device/image.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "tests/support/content.h"

namespace {

// 256 texels and a border of one on each side, which belongs to the neighbouring chunks.
constexpr int texels = 258;

// Two flat chunks of grass, beside each other.
struct Chunks : testing::Test {
  LogCapture log;
  Content content;
  int changes = 0;
  // Two columns and one row, with layer 3 as the only texture. That is why sound tiles are filled
  // with 3.
  QzMapMetadata metadata{.place = {"a1", 0, 0, 2, 1, 200},
                         .heightScale = 1,
                         .version = 1,
                         .present = {true, true},
                         .layers = {{3, {.file = "grass.png"}}}};

  Chunks() {
    content.Write("grass.png", WritePng({1, 1, {Color32()}}));
    for (std::string chunk : {"000000", "001000"}) {
      const std::string folder = "world/maps/a1/chunks/" + chunk;
      content.Write(folder + "/height.raw", std::string(34322, '\0'));
      content.Write(folder + "/attr.atr", std::string(65542, '\0'));
      content.Write(folder + "/tile.raw", std::string(texels * texels, '\3'));
    }
    content.Open();
  }
  // Members are initialised before the constructor's body runs, so this is made before the files
  // are written. It can need them only from Around or LoadChunk on.
  TerrainChunks chunks{content.assets, content.engine.scene.AddNode("map"), metadata, [this] { ++changes; }};
};

}  // namespace

TEST_F(Chunks, AreTriedAgainAfterAWhile) {
  const std::string second = "world/maps/a1/chunks/001000/tile.raw";
  // Zeros name layer 0, which the map doesn't have, so this chunk fails while its neighbour loads.
  content.Write(second, std::string(texels * texels, '\0'));
  for (int frame = 0; frame < 10; ++frame) chunks.Around({0, 0});
  EXPECT_TRUE(chunks.IsLoaded({0, 0}));
  EXPECT_FALSE(chunks.IsLoaded({1, 0}));
  // Ten frames but one line: as long as the clock stands still, the chunk isn't tried again. The
  // single change is the chunk that did load.
  EXPECT_EQ(log.Count("QZ_MORV_TERRAIN_PENDING chunk=1,0 type=InvalidDataError"), 1);
  EXPECT_EQ(changes, 1);

  content.Write(second, std::string(texels * texels, '\3'));
  // The file is whole again, but the wait isn't over. Only a second later is it read anew.
  chunks.Around({0, 0});
  EXPECT_FALSE(chunks.IsLoaded({1, 0}));
  content.engine.clock.Advance(1);
  for (int frame = 0; frame < 2; ++frame) chunks.Around({0, 0});
  EXPECT_TRUE(chunks.IsLoaded({1, 0}));
}

TEST_F(Chunks, NeedTheirFiles) {
  const std::string tiles = "world/maps/a1/chunks/000000/tile.raw";
  content.Write(tiles, std::string(texels * texels, '\4'));  // a layer that the map doesn't have
  EXPECT_EQ(chunks.LoadChunk({0, 0}), "A pálya talajtextúrája hiányzik.");
  // One row of texels instead of 258.
  content.Write(tiles, std::string(texels, '\3'));
  EXPECT_EQ(chunks.LoadChunk({0, 0}), "A pályarész hiányos.");

  content.Write(tiles, std::string(texels * texels, '\3'));
  content.Write("grass.png", "no picture");
  EXPECT_EQ(chunks.LoadChunk({0, 0}), "A pályarész hiányos.");
  // Outside the map there is nothing to load, which is no failure.
  EXPECT_EQ(chunks.LoadChunk({-1, 0}), "");
}

// No frame waits for them there, but for the one on which the player stands.
TEST(LiveChunks, ComeOnceTheyAreWorkedOut) {
  Engine engine({.draw = false, .time = Clock::Mode::Live});
  PracticePhone().AddTo(engine);
  QzMorvNativeAssets assets(engine);
  const auto metadata = QzMapSearch(assets, "summer").Metadata("kelvor2_map_a1", villageX, villageY);
  ASSERT_TRUE(metadata);
  TerrainChunks chunks(assets, engine.scene.AddNode("map"), *metadata, [] {});
  // The chunk under the player is there after the first call, its neighbour is not. The loop below
  // waits for that one, for at most 60 seconds of real time so that a failure can't hang the
  // tests.
  chunks.Around({0, 0});
  EXPECT_TRUE(chunks.IsLoaded({0, 0}));
  EXPECT_FALSE(chunks.IsLoaded({1, 0}));
  while (!chunks.IsLoaded({1, 0}) && engine.clock.RealTime() < 60) chunks.Around({0, 0});
  EXPECT_TRUE(chunks.IsLoaded({1, 0}));
}

TEST(GroundBlend, RunsOverIntoHigherLayers) {
  std::string tiles(texels * texels, '\3');
  tiles[100 * texels + 100] = '\7';
  // Layer 1 isn't among the layers given, so this texel has to take its ground from those around
  // it.
  tiles[100 * texels + 200] = '\1';
  const int layers[] = {3, 7};
  const TerrainBlend blend = BlendLayers(tiles, layers, false);
  const auto weight = [&](int row, int column, int layer) {
    // Rows and columns count the border, the weights don't, and the weights of a texel lie side by
    // side. For row 100, column 101 and layer 1 the index is (99 * 256 + 100) * 2 + 1 = 50889.
    return blend.weights[((row - 1) * 256 + column - 1) * 2 + layer];
  };
  EXPECT_EQ(weight(50, 50, 0), 1);
  EXPECT_NEAR(weight(100, 100, 1), 0.333f, 0.01f);  // 3 lies below it with full weight
  EXPECT_GT(weight(100, 101, 1), 0);
  EXPECT_EQ(weight(100, 200, 0), 1);  // nothing else is near
}

TEST(GroundBlend, IsTheSameOnBothSidesOfAnEdge) {
  const std::vector<int> layers{2, 5, 6};
  const auto blend = [&](int firstRow, int firstColumn) {
    std::string tiles;
    // The pattern depends on the row and column in the whole map, so the border of one tile holds
    // what its neighbour has there. At -1 both divisions give 0, so the index never becomes
    // negative.
    for (int row = firstRow - 1; row <= firstRow + 256; ++row)
      for (int column = firstColumn - 1; column <= firstColumn + 256; ++column)
        tiles += static_cast<char>(layers[(row * row / 7 + column * 3 / 5) % 3]);
    return BlendLayers(tiles, layers, false).weights;
  };
  const std::vector<float> first = blend(0, 0), ahead = blend(256, 0), beside = blend(0, 256);
  for (int along = 0; along < 256; ++along)
    for (int layer = 0; layer < 3; ++layer) {
      // Row 255 of one tile and row 0 of the next are neighbours, not the same texels. Their
      // weights must still be exactly equal, or the edge would show as a line.
      EXPECT_EQ(first[(255 * 256 + along) * 3 + layer], ahead[along * 3 + layer]) << along;
      EXPECT_EQ(first[(along * 256 + 255) * 3 + layer], beside[along * 256 * 3 + layer]) << along;
    }
}
