/*
 * Checks the rules for heights on the ground and for the progress of loading a world. Terrain
 * samples are computed from a grid of raw heights, dungeon floors are accepted or refused against
 * the ground, and a cache keeps samples until the ground changes. The progress takes reports by
 * phase and turns them into one value that only rises.
 */
#include "world/height_rules.h"

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

#include "world/load_progress.h"

TEST(TerrainHeight, FollowsTheTwoTrianglesOfACell) {
  std::vector<uint16_t> heights(131 * 131);
  // The grid has a border of one row and column around the chunk, hence the + 1. A reference is
  // returned so that corners can be set through it.
  const auto corner = [&](int column, int row) -> uint16_t& { return heights[(row + 1) * 131 + column + 1]; };
  corner(6, 5) = 100;
  corner(5, 6) = 200;
  corner(6, 6) = 300;
  corner(128, 128) = 1000;
  const auto sample = [&](float x, float y) { return QzPcTerrainHeight::Sample(heights, x, y, 200, 1); };
  // A quarter along x and three quarters along y: 0.25 * 100 + 0.75 * 200 = 175, in hundredths, is
  // 1.75.
  EXPECT_FLOAT_EQ(sample(5.25f * 200, 5.75f * 200), 1.75f);
  EXPECT_FLOAT_EQ(sample(5.75f * 200, 5.25f * 200), 1.25f);
  EXPECT_FLOAT_EQ(sample(25600, 25600), 10);  // the chunk's last corner still belongs to it
  for (float outside : {-0.1f, 25600.1f, NAN, INFINITY}) EXPECT_EQ(sample(outside, 25600), 0);
}

TEST(DungeonFloors, CountOnlyNearTheGround) {
  const auto accept = QzDungeonFloorPolicy227::Accept;
  // Floors may lie well above the ground but only 0.05 below it, and a third number of 0.7 is too
  // small even at a good height.
  EXPECT_TRUE(accept(10, 11.5f, 0.9f));
  EXPECT_TRUE(accept(10, 9.96f, 0.9f));
  EXPECT_FALSE(accept(10, 9.94f, 0.9f));
  EXPECT_FALSE(accept(10, 12.5f, 0.9f));
  EXPECT_FALSE(accept(10, 11, 0.7f));
  EXPECT_FALSE(accept(10, NAN, 0.9f));
}

TEST(HeightSamples, AreForgottenWhileTheGroundChanges) {
  QzHeightSampleCacheV132 samples;
  samples.Store(1, 2, 3, 10);
  EXPECT_EQ(samples.TryGet(1, 2, 11), 3);
  EXPECT_EQ(samples.TryGet(2, 1, 11), std::nullopt);
  samples.Invalidate(20);
  // Samples stored in the frame of the change or the next one may still come from the old ground,
  // so they are not kept.
  for (uint32_t frame : {20, 21}) {
    samples.Store(1, 2, 4, frame);
    EXPECT_EQ(samples.TryGet(1, 2, frame), std::nullopt);
  }
  EXPECT_EQ(samples.TryGet(1, 2, 22), std::nullopt);
  samples.Store(1, 2, 5, 22);
  EXPECT_EQ(samples.TryGet(1, 2, 22), 5);
}

TEST(LoadProgress, NeverGoesBack) {
  QzWorldLoadProgress progress;
  progress.Report("terrain", 9, 9);
  EXPECT_FLOAT_EQ(progress.Value, 0.7f);
  progress.Report("metadata", 1, 1);
  progress.Report("unknown", 1, 1);
  // Zero of zero must not divide; the phase changes and the value stays.
  progress.Report("decorations", 0, 0);
  EXPECT_EQ(progress.Phase, "decorations");
  EXPECT_FLOAT_EQ(progress.Value, 0.7f);
  progress.Report("decorations", 50, 10);
  // 50 of 10 counts as done, and done here means 0.98, as the rest is left to Complete.
  EXPECT_FLOAT_EQ(progress.Value, 0.98f);

  progress.Fail();
  // A failure is final: neither this nor a later report changes the phase.
  progress.Complete();
  progress.Report("decorations", 1, 1);
  EXPECT_EQ(progress.Phase, "failed");
}
