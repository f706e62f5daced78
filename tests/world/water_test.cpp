/*
 * Builds small water files byte by byte and checks how they are parsed, laid into a chunk and
 * found by a camera. Water supplies a sound file whose parts a test can replace one at a time, and
 * Failure turns the parser's refusal into text. A cell holds the index of a height, so cells and
 * heights must agree. The loading tests go through real content, where a file is written before
 * the content is opened.
 */
#include <gtest/gtest.h>

#include "assets/native_assets.h"
#include "engine/base/log.h"
#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "tests/support/content.h"
#include "world/water_grid.h"
#include "world/water_tile.h"

namespace {

// Two heights, and everywhere dry but for what is written into the cells.
struct Water {
  std::string cells = std::string(128 * 128, '\xFF');
  std::string heights = std::string("\x64\0\0\0\xC8\0\0\0", 8);  // 100 and 200

  // The lengths are given because the literals hold zero bytes, and without them a string would
  // end at the first.
  std::string File() const { return std::string("\x32\x15\x80\0\x80\0\2", 7) + cells + heights; }
};

// Empty if the file is accepted. The braces matter: with parentheses the statement would declare a
// variable called file instead of reading one.
std::string Failure(const std::string& file) {
  return FailureOf([&] { QzWaterGrid{file}; });
}

}  // namespace

TEST(Water, IsReadWholeOrNotAtAll) {
  EXPECT_EQ(QzWaterGrid(Water().File()).WorldHeight(1, 2), 4);
  // Heights of two bytes are read as well as those of four.
  EXPECT_EQ(QzWaterGrid(Water{.heights = std::string("\x64\0\xC8\0", 4)}.File()).Heights,
            (std::vector{100, 200}));
  EXPECT_EQ(FailureOf([] { QzWaterGrid(Water().File()).WorldHeight(2, 1); }), "Invalid water scale");

  // Header and cells take 7 + 16384 = 16391 bytes, so this cut loses the last cell.
  EXPECT_EQ(Failure(Water().File().substr(0, 16390)), "Invalid original water header");
  EXPECT_EQ(Failure('x' + Water().File()), "Invalid original water header");
  EXPECT_EQ(Failure(Water().File() + 'x'), "Invalid original water length");
  // This file and the one after next differ by one in the lowest byte of the first height: here it
  // is just past the limit, there just on it.
  EXPECT_EQ(Failure(Water{.heights = std::string("\x5F\x79\xFE\xFF\0\0\0\0", 8)}.File()),
            "Invalid water height");
  EXPECT_EQ(Failure(Water{.heights = std::string("\x60\x79\xFE\xFF\0\0\0\0", 8)}.File()), "");
  EXPECT_EQ(Failure(Water{.cells = std::string(128 * 128, '\2')}.File()), "Invalid water layer");
}

TEST(Water, LiesInItsChunkAndIsSeenFromAbove) {
  Content content;
  Water water;
  std::fill_n(water.cells.begin(), 128, '\1');      // a whole row
  std::fill_n(water.cells.begin() + 128, 3, '\0');  // and a bit of the next, lower
  content.Write("chunk/water.wtr", water.File());
  content.Open();
  Node& chunk = content.engine.scene.AddNode("chunk");
  chunk.SetPosition({0, 5, 0});
  LoadWater(content.assets, "map", "chunk/", chunk, 2, 1);

  const auto surfaces = chunk.FindBelow<MeshRenderer>();
  ASSERT_EQ(surfaces.size(), 1u);
  EXPECT_EQ(surfaces[0]->mesh->positions.size(), 8u);
  // The chunk stands at 5 m, yet the water stays at its own 2 m, so heights don't follow the
  // chunk. Across, 128 cells of 2 m make 256 m, and two rows make 4 m.
  EXPECT_EQ(surfaces[0]->WorldBounds().High(), Vec3(256, 2, 4));

  auto& camera = content.engine.scene.AddNode("eye").Add<Camera>();
  const auto plane = [&](Vec3 from, Vec3 to) {
    camera.GetNode().SetPosition(from);
    camera.GetNode().LookAt(to);
    return QzMorvWaterTile::ReflectionPlane(from, camera.FrustumPlanes(), 100);
  };
  EXPECT_EQ(plane({100, 3, -10}, {100, 2, 0}), 2);
  EXPECT_EQ(plane({3, 1.5f, -10}, {3, 1, 3}), 1);                // below the higher water
  EXPECT_EQ(plane({100, 3, -10}, {100, 2, -20}), std::nullopt);  // it lies behind the camera
  EXPECT_EQ(plane({100, 0.5f, -10}, {100, 0, 0}), std::nullopt);
  chunk.SetActive(false);
  EXPECT_EQ(plane({100, 3, -10}, {100, 2, 0}), std::nullopt);
}

TEST(Water, NeverKeepsAChunkFromLoading) {
  Content content;
  content.Write("damaged/water.wtr", "x");
  content.Open();
  Node& chunk = content.engine.scene.AddNode("chunk");
  LogCapture log;
  LoadWater(content.assets, "a1", "dry/", chunk, 2, 1);
  EXPECT_TRUE(log.Lines().empty());
  LoadWater(content.assets, "a1", "damaged/", chunk, 2, 1);
  EXPECT_TRUE(log.Has("QZ_WATER_REJECTED map=a1 type=InvalidDataError"));
  content.engine.Frame();
  EXPECT_TRUE(chunk.Children().empty());
}
