/*
 * Checks which decorations are kept active around the viewer. Select drops invalid entries and
 * those out of reach, sorts the rest by distance and cuts the list at a limit; ids that already
 * exist get a longer reach, and others can be left out by id.
 */
#include "world/decoration_plan.h"

#include <gtest/gtest.h>

#include <cmath>

using Entry = QzDecorationStreamPlan::Entry;
using Ids = std::vector<int>;

TEST(DecorationPlan, TakesTheNearestThatAreWithinReach) {
  // The last number extends the reach: 50 + 10 takes in id 6 at 60, but not id 5 at 61. Id 4 is
  // listed twice and comes out once; 3 and 7 are equally far, so the lower id goes first. The
  // entries from -1 on are all refused.
  const Entry entries[] = {
      {7, {0, 0, 30}, 50}, {3, {30, 0, 0}, 50},     {4, {0, 20, 0}, 50},
      {4, {0, 0, 0}, 50},  {5, {61, 0, 0}, 50, 10}, {6, {60, 0, 0}, 50, 10},
      {-1, {}, 50},        {8, {}, 0.5f},           {9, {}, 501},
      {10, {}, 50, 2001},  {11, {NAN, 0, 0}, 50},
  };
  EXPECT_EQ(QzDecorationStreamPlan::Select(entries, {}), (Ids{4, 3, 7, 6}));
  // Id 5 exists already, so 61 is still near enough for it, while 3 is left out.
  EXPECT_EQ(QzDecorationStreamPlan::Select(entries, {}, {5}, {3}), (Ids{4, 7, 6, 5}));
  EXPECT_EQ(QzDecorationStreamPlan::Select(entries, {0, INFINITY, 0}), Ids{});
}

TEST(DecorationPlan, KeepsWhatExistsALittleLonger) {
  const Entry entries[] = {{1, {85, 0, 0}, 50}, {2, {86, 0, 0}, 50}};
  EXPECT_EQ(QzDecorationStreamPlan::Select(entries, {}, {1, 2}), Ids{1});
}

TEST(DecorationPlan, HasALimit) {
  std::vector<Entry> entries;
  for (int i = 0; i < 3000; ++i) entries.push_back({i, {}, 50});
  const Ids ids = QzDecorationStreamPlan::Select(entries, {});
  EXPECT_EQ(ids.size(), QzDecorationStreamPlan::MaximumActive);
  // All are equally far, so the lowest ids win.
  EXPECT_EQ(ids.back(), 2047);
}
