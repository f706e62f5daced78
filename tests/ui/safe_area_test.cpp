/*
 * Feeds edges as a phone reports them into `Touch` and compares the area left for touches, which
 * is the engine's own wherever the report can't be used.
 */
#include "ui/safe_area.h"

#include <gtest/gtest.h>

namespace {

TEST(SafeArea, ThePhonesEdgesCountWhereTheyFitTheScreen) {
  const Vec2 screen{2400, 1080};
  const Rect engineSafe{100, 0, 2300, 1080};
  struct Case {
    const char* phone;
    QzAndroidInsets edges;
    Rect expected;
  };
  // Twice the pixels double the edges: 61 becomes 122, and the width is 2400 - 122 - 40 = 2238.
  // The top edge takes 20 from the height while y stays 0, so y counts from the bottom. Edges of
  // 700 + 500 use up all 1200.
  const Case cases[] = {
      {"half as many pixels",
       {.left = 61, .top = 10, .right = 20, .width = 1200, .height = 540, .ready = true},
       {122, 0, 2238, 1060}},
      {"not ready", {.left = 61, .width = 1200, .height = 540}, engineSafe},
      {"upright", {.left = 61, .width = 540, .height = 1200, .ready = true}, engineSafe},
      {"another shape", {.left = 61, .width = 1200, .height = 600, .ready = true}, engineSafe},
      {"nothing is left",
       {.left = 700, .right = 500, .width = 1200, .height = 540, .ready = true},
       engineSafe},
      {"negative", {.left = -1, .width = 1200, .height = 540, .ready = true}, engineSafe},
  };
  for (const Case& c : cases)
    EXPECT_EQ(QzHudEdges249::Touch(screen, c.edges, engineSafe), c.expected) << c.phone;
}

}  // namespace
