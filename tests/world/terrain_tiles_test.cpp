#include "world/terrain_tiles.h"

#include <gtest/gtest.h>

#include "engine/base/errors.h"

namespace {

struct Files {
  size_t heights = 34322, attributes = 65542;
  int reads = 0;

  // The reader points back to this object, which therefore has to outlive the cache that uses it.
  QzTerrainTileCache::ReadFile Reader() {
    return [this](int column, int, const char* file) {
      ++reads;
      if (std::string_view(file) == "attr.atr") return std::string(attributes - 1, '\0') + '\1';
      return std::string(heights, static_cast<char>(column));
    };
  }
};

}  // namespace

TEST(TerrainTiles, KeepThoseUsedLast) {
  Files files;
  std::vector<bool> present(70, true);
  present[69] = false;
  QzTerrainTileCache cache(70, 1, present, files.Reader());
  const auto* tile = cache.Get(5, 0);
  // Every byte is the column, 5, and a height takes two bytes.
  EXPECT_EQ(tile->Heights[0], 0x0505);
  EXPECT_EQ(tile->Attributes.back(), 1);
  // Columns 5 to 68 are 64 tiles, which fills the cache. Asking for 5 again makes 6 the one unused
  // for longest.
  for (int column = 6; column < 69; ++column) cache.Get(column, 0);
  EXPECT_EQ(cache.Count(), 64);
  EXPECT_EQ(cache.Get(5, 0), tile);
  cache.Get(0, 0);  // in place of 6
  files.reads = 0;
  EXPECT_EQ(cache.Get(5, 0), tile);
  EXPECT_EQ(files.reads, 0);
  cache.Get(6, 0);
  // One read for each of the tile's two files.
  EXPECT_EQ(files.reads, 2);

  EXPECT_EQ(cache.Get(69, 0), nullptr);
  EXPECT_EQ(cache.Get(-1, 0), nullptr);
  EXPECT_EQ(cache.Get(0, 1), nullptr);
}

TEST(TerrainTiles, RefuseFilesOfAnotherSize) {
  for (Files files : {Files{.heights = 34321}, Files{.heights = 34323}, Files{.attributes = 65536}}) {
    QzTerrainTileCache cache(1, 1, {true}, files.Reader());
    EXPECT_THROW(cache.Get(0, 0), InvalidDataError);
    // A tile that failed must not stay behind as a loaded one.
    EXPECT_EQ(cache.Count(), 0);
  }
  // Two columns need two flags.
  EXPECT_THROW(QzTerrainTileCache(2, 1, {true}, Files().Reader()), ArgumentError);
}

TEST(TerrainTiles, AreFinestRoundThePlayer) {
  // A neighbouring chunk, even a diagonal one, gets detail 3 and one two chunks away keeps 8. A
  // wish that is finer already, 2, stays.
  EXPECT_EQ(QzTerrainVisualLod::Detail(8, 5, 5, 4, 4), 3);
  EXPECT_EQ(QzTerrainVisualLod::Detail(8, 6, 4, 4, 4), 8);
  EXPECT_EQ(QzTerrainVisualLod::Detail(2, 4, 4, 4, 4), 2);
  // The distance to INT32_MIN doesn't fit into 32 bits and must not wrap round to something near.
  EXPECT_EQ(QzTerrainVisualLod::Detail(8, 4, 4, INT32_MIN, 4), 8);
  EXPECT_TRUE(QzTerrainWindow::Keep(-2, 2, 0, 0));
  EXPECT_FALSE(QzTerrainWindow::Keep(3, 0, 0, 0));
}
