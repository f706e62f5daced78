#include "ui/canvas.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

TEST(Canvas, FillsTheSafeAreaAndStandsInItsMiddle) {
  struct Case {
    const char* screen;
    Vec2 size;
    Rect safe;          // pixels
    Rect safeInCanvas;  // units
    float scale, x, y;
  };
  const Case cases[] = {
      {"wide", {2400, 1080}, {0, 0, 2400, 1080}, {-160, 0, 1600, 720}, 1.5f, 240, 0},
      {"upright", {1080, 2400}, {0, 0, 1080, 2400}, {0, -1062.2222f, 1280, 2844.4444f}, 0.84375f, 0, 896.25f},
      {"notch on the left", {2400, 1080}, {120, 0, 2280, 1080}, {-120, 0, 1520, 720}, 1.5f, 300, 0},
      {"begins outside", {1280, 720}, {-50, 0, 690, 720}, {0, -360, 1280, 1440}, 0.5f, 0, 180},
      {"no safe area", {1280, 720}, {0, 0, 0, 0}, {0, 0, 1280, 720}, 1, 0, 0},
      {"safe area elsewhere", {1280, 720}, {1279.5f, 0, 800, 720}, {0, 0, 1280, 720}, 1, 0, 0},
      {"no screen", {0, NAN}, {0, 0, 0, 0}, {0, 0, 1280, 720}, 1, 0, 0},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.screen);
    QzCanvasLayout::Frame frame(c.size, c.safe);
    EXPECT_FLOAT_EQ(frame.scale, c.scale);
    EXPECT_FLOAT_EQ(frame.x, c.x);
    EXPECT_FLOAT_EQ(frame.y, c.y);
    Rect safe = QzAndroidCanvas::Safe(frame);
    EXPECT_NEAR(safe.x, c.safeInCanvas.x, 0.001f);
    EXPECT_NEAR(safe.y, c.safeInCanvas.y, 0.001f);
    EXPECT_NEAR(safe.width, c.safeInCanvas.width, 0.001f);
    EXPECT_NEAR(safe.height, c.safeInCanvas.height, 0.001f);
  }
}

TEST(Canvas, ATouchLandsWhereItIsDrawn) {
  QzCanvasLayout::Frame frame({2400, 1080}, {120, 0, 2280, 1080});
  Vec3 drawn = TransformPoint(frame.Matrix(), {100, 50, 0});  // pixels from the top left
  EXPECT_EQ(frame.ToUI({drawn.x, 1080 - drawn.y}), Vec2(100, 50));
}

}  // namespace
