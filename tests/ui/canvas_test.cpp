/*
 * Checks how a canvas of 1280 x 720 units lies on screens of other shapes: its scale and place,
 * the way back from a touch to units, the shift of HUD elements to the real edges, and the height
 * that is kept while a keyboard is open. The last test shows what this means for a finger that is
 * down while the screen changes.
 */
#include "ui/canvas.h"

#include <gtest/gtest.h>

#include <cmath>

#include "tests/ui/screen.h"
#include "ui/canvas_state.h"

namespace {

TEST(Canvas, FillsTheSafeAreaAndStandsInItsMiddle) {
  struct Case {
    const char* screen;
    Vec2 size;
    Rect safe;          // pixels
    Rect safeInCanvas;  // units
    float scale, x, y;
  };
  // The scale is the smaller of width / 1280 and height / 720 of the safe area, and the rest is
  // halved. On the wide screen that is 1080 / 720 = 1.5 and (2400 - 1920) / 2 = 240 pixels, or 160
  // units, at each side. What lies outside the screen is cut off first: from -50 to 640 leaves
  // 640, so the scale is 0.5. If only half a pixel is left, the whole screen is used.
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
  // Touches count from the bottom, drawing from the top. Unit (100, 50) is drawn at 300 + 150 =
  // 450 and 75, so the touch is at 1080 - 75 = 1005.
  EXPECT_EQ(frame.ToUI({drawn.x, 1080 - drawn.y}), Vec2(100, 50));
}

TEST(Canvas, ElementsOfTheHudKeepToTheirEdges) {
  // The wide one has 160 units more at the left and right, the tall one 100 more above and 860 -
  // 720 = 140 below.
  const Rect wide{-160, 0, 1600, 720}, tall{0, -100, 1280, 960};
  struct Case {
    const char* element;
    Vec2 onWide, onTall;
  };
  const Case cases[] = {
      {"skillPlus", {-160, 0}, {0, 140}}, {"skill3", {160, 0}, {0, 140}},    {"chat", {0, 0}, {0, 140}},
      {"minimap", {160, 0}, {0, -100}},   {"system4", {-160, 0}, {0, -100}}, {"quick1", {0, 0}, {0, 140}},
      {"banner", {0, 0}, {0, 0}},
  };
  for (const Case& c : cases) {
    EXPECT_EQ(QzAndroidCanvas::Offset(c.element, wide), c.onWide) << c.element;
    EXPECT_EQ(QzAndroidCanvas::Offset(c.element, tall), c.onTall) << c.element;
  }
  // Moved by 160 it would reach from 1360 to 1560, past the edge at 1440, so it is pulled back to
  // 1240; y goes from -30 to 0.
  EXPECT_EQ(QzAndroidCanvas::Place("minimap", {1200, -30, 200, 200}, wide), Rect(1240, 0, 200, 200));
}

TEST(Canvas, StaysWhileTheKeyboardTakesHeightAway) {
  struct Case {
    const char* change;
    Vec2 screen;
    double now;
    float height;
  };
  // Each case follows a keyboard seen at 10 s. The old height outlasts it by 0.3 s but not by 0.4
  // s; a taller screen or another width counts at once.
  const Case cases[] = {{"keyboard", {2400, 600}, 10.3, 1080},
                        {"keyboard gone for long", {2400, 600}, 10.4, 600},
                        {"taller", {2400, 1200}, 10.1, 1200},
                        {"turned", {1080, 1000}, 10.1, 1000},
                        {"no screen", {0, 0}, 10.1, 720}};
  for (const Case& c : cases) {
    QzDisplayPolicyV139 policy;
    policy.Observe({2400, 1080}, {0, 0, 2400, 1080}, false, 5);
    EXPECT_EQ(policy.Observe({2400, 600}, {0, 0, 2400, 600}, true, 10).screenHeight, 1080);
    EXPECT_EQ(policy.Observe(c.screen, {0, 0, c.screen.x, c.screen.y}, false, c.now).screenHeight, c.height)
        << c.change;
  }
}

TEST(Canvas, AFingerThatWasDownWhenTheScreenChangedPressesNothing) {
  Screen screen;
  int pressed = 0;
  screen.Show([&] { pressed += UiButtonV158({400, 200, 400, 300}, "Kilépés"); });
  screen.engine.input.TouchDown(0, {640, 360});
  screen.engine.Frame();
  screen.engine.input.SetScreen({1600, 900});
  screen.Seconds(1);
  // The block lasts as long as that finger is down, even a whole second after the change.
  EXPECT_TRUE(CanvasInputBlocked());
  screen.engine.input.TouchUp(0);
  screen.engine.Frame();
  EXPECT_EQ(pressed, 0);
  screen.Seconds(0.5);
  screen.probe.Press("Kilépés");
  EXPECT_EQ(pressed, 1);
}

}  // namespace
