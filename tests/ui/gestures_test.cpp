/*
 * Checks how swipes turn the pages of a panel, first in the bare gesture policy with given times
 * and points, then through a screen with real touches. A panel row offers a SwipeSurface, and the
 * screen calls its turn function with 1 or -1. Most of the later tests put another control on that
 * surface, such as a list, button or slider, and check which of them gets the finger. One-finger
 * scrolling of a plain layout is covered at the end.
 */
#include <gtest/gtest.h>

#include <climits>

#include "tests/ui/screen.h"
#include "ui/panel_gesture.h"

namespace {

TEST(PanelGesture, TurnsAPageForASidewaysSwipeAndKeepsClicksOffAfterADrag) {
  struct Case {
    Vec2 moved;
    bool cancelled;
    int step;
    bool blocks;
  };
  // A step needs 44 units sideways, and clearly more sideways than up or down: 60 against 50 is
  // too little, 65 is enough. Leftwards is the next page, 1. From 12 units on the move counts as a
  // drag and blocks clicks, even if it turns nothing, is cancelled or has no valid position.
  const Case cases[] = {
      {{-44, 0}, false, 1, true},  {{44, 0}, false, -1, true},  {{-43, 0}, false, 0, true},
      {{-60, 50}, false, 0, true}, {{-65, 50}, false, 1, true}, {{0, -100}, false, 0, true},
      {{11, 0}, false, 0, false},  {{12, 0}, false, 0, true},   {{-80, 0}, true, 0, true},
      {{NAN, 0}, false, 0, true},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(testing::Message() << c.moved.x << ", " << c.moved.y);
    QzPanelGesturePolicy gesture;
    ASSERT_TRUE(gesture.Begin(3, 500, 300, true));
    EXPECT_FALSE(gesture.Begin(4, 500, 300, true)) << "one finger at a time";
    EXPECT_EQ(gesture.End(4, 0, 0, 10, false), 0) << "another finger doesn't count";
    EXPECT_EQ(gesture.End(3, 500 + c.moved.x, 300 + c.moved.y, 10, c.cancelled), c.step);
    // The finger is lifted at 10, so clicks are still blocked 0.3 s later and free again after
    // 0.36 s.
    EXPECT_EQ(gesture.BlocksClick(10.3), c.blocks);
    EXPECT_FALSE(gesture.BlocksClick(10.36));
    EXPECT_FALSE(gesture.Captured());
  }
}

TEST(PanelGesture, CountsPages) {
  struct Case {
    int count, size, pages;
  };
  // There is at least one page, even for a count of 0 or -3, and a size of 0 counts as 1. INT_MAX
  // must pass through both functions without overflow.
  for (Case c : {Case{0, 4, 1}, {4, 4, 1}, {5, 4, 2}, {7, 0, 7}, {-3, 4, 1}, {INT_MAX, 1, INT_MAX}})
    EXPECT_EQ(QzPanelGesturePolicy::Pages(c.count, c.size), c.pages) << c.count << " by " << c.size;
  EXPECT_EQ(QzPanelGesturePolicy::Page(0, -1, 3), 0);
  EXPECT_EQ(QzPanelGesturePolicy::Page(2, 1, 3), 2);
  EXPECT_EQ(QzPanelGesturePolicy::Page(INT_MAX, 1, 3), 2);
}

// A panel with three pages and a button on the upper part of its swipe surface, so that a touch at
// {500, 290} hits both. The surface refers to this object's page, which turn keeps from 0 to 2.
class SwipedPanel : public testing::Test {
 protected:
  SwipedPanel() {
    screen.ui.panels.rows.push_back(
        {.names = {"Küldetések"}, .swipe = [this](Vec2) {
           return SwipeSurface{.rect = {282, 266, 310, 296}, .pages = 3, .turn = [this](int step) {
                                 page = QzPanelGesturePolicy::Page(page, step, 3);
                               }};
         }});
    OpenPanel("Küldetések");
    screen.Show([this] { rowPressed += BrowseButton245({282, 266, 310, 53}, "Levél", Theme().button); });
  }
  Screen screen;
  int page = 0, rowPressed = 0;
};

TEST_F(SwipedPanel, ASwipeTurnsThePageAndPressesNothing) {
  screen.probe.Drag({500, 290}, {400, 290});
  EXPECT_EQ(page, 1);
  EXPECT_EQ(rowPressed, 0);
  screen.probe.Tap({400, 290});
  EXPECT_EQ(rowPressed, 0) << "too soon after the swipe";
  // Longer than the time for which a swipe blocks clicks.
  screen.Seconds(0.4);
  screen.probe.Tap({400, 290});
  EXPECT_EQ(rowPressed, 1);
  EXPECT_EQ(page, 1);
}

// Once for each finger, and only in a quick move.
TEST(PanelGesture, MayTurnThePageUnderTheFinger) {
  struct Case {
    const char* what;
    Vec2 way;
    double seconds;
    int turned;
  };
  // With underFinger the page turns during the move, from about 40 units on. "far" passes that
  // mark in both of its steps and must still turn once. "slowly" goes far enough, but 1.6 s after
  // the finger came down.
  const Case cases[] = {{"far", {-300, 0}, 0.2, 1},     {"as far as needed", {-41, 0}, 0.2, 1},
                        {"back", {60, 40}, 0.2, -1},    {"hardly", {-38, 0}, 0.2, 0},
                        {"slanting", {50, 45}, 0.2, 0}, {"slowly", {-60, 0}, 1.6, 0}};
  for (const Case& c : cases) {
    Screen screen;
    int turned = 0;
    screen.ui.panels.rows.push_back({.names = {"Leltár"}, .swipe = [&](Vec2) {
                                       return SwipeSurface{.rect = {300, 100, 500, 400},
                                                           .underFinger = true,
                                                           .turn = [&](int step) { turned += step; }};
                                     }});
    OpenPanel("Leltár");
    screen.Show([] {});
    screen.engine.input.TouchDown(0, screen.At(500, 300));
    screen.Seconds(c.seconds);
    for (const float part : {0.5f, 1.0f}) {
      screen.engine.input.TouchMove(0, screen.At(500 + part * c.way.x, 300 + part * c.way.y));
      screen.engine.Frame();
    }
    EXPECT_EQ(turned, c.turned) << c.what;
    // Lifting the finger must not count the same swipe a second time.
    screen.engine.input.TouchUp(0);
    screen.engine.Frame();
    EXPECT_EQ(turned, c.turned) << c.what;
  }
}

TEST_F(SwipedPanel, AListOnItScrollsDownAndLeavesItsPagesToSwipes) {
  screen.Show([this] {
    screen.ui.panels.list.Draw({282, 266, 310, 296}, {.count = 50}, [this](size_t, const Rect& row) {
      rowPressed += BrowseButton245(row, "Levél", Theme().button);
    });
  });
  // Mostly upwards, 100 against 10, so the list takes the finger; the second drag has the same
  // numbers the other way round and goes to the pages.
  screen.probe.Drag({500, 500}, {490, 400});
  EXPECT_EQ(screen.ui.panels.list.scroll.y, 100);
  // Lets the list glide to rest, so that the later comparison sees the swipe alone.
  screen.Seconds(3);
  const float scrolled = screen.ui.panels.list.scroll.y;
  EXPECT_EQ(page, 0);
  screen.probe.Drag({500, 500}, {400, 490});
  EXPECT_EQ(page, 1);
  EXPECT_EQ(screen.ui.panels.list.scroll.y, scrolled);
  EXPECT_EQ(rowPressed, 0);
}

TEST_F(SwipedPanel, AnOrdinaryButtonOnItIsPressedOrSwipedAway) {
  int pressed = 0;
  screen.Show([&] { pressed += MallButtonV155({282, 266, 310, 53}, "Vétel"); });
  // Two presses in a row must both count: a tap that doesn't move blocks no click after it.
  screen.probe.Press("Vétel");
  screen.probe.Press("Vétel");
  EXPECT_EQ(pressed, 2);
  screen.probe.Drag({500, 290}, {400, 290});
  EXPECT_EQ(pressed, 2);
  EXPECT_EQ(page, 1);
}

TEST_F(SwipedPanel, ASliderOnItKeepsTheFinger) {
  float volume = 1;
  screen.Show([&] { volume = TouchSlider({282, 266, 310, 53}, volume, 0, 1); });
  // Starts where a full slider has its knob, 18 before the right end at 592. The move is long
  // enough for a swipe, yet the page stays.
  screen.probe.Drag({574, 290}, {400, 290});
  EXPECT_LT(volume, 0.6f);
  EXPECT_EQ(page, 0);
}

TEST_F(SwipedPanel, AfterASecondFingerNothingStartsUntilAllAreUp) {
  Input& input = screen.engine.input;
  input.TouchDown(0, screen.At(500, 290));
  screen.engine.Frame();
  input.TouchDown(1, screen.At(520, 290));
  screen.engine.Frame();
  input.TouchUp(1);
  screen.engine.Frame();
  // Finger 0 is alone again and moves as far as a swipe, but it was down together with another
  // one, so it stays without effect until it is lifted.
  input.TouchMove(0, screen.At(400, 290));
  screen.engine.Frame();
  input.TouchUp(0);
  screen.engine.Frame();
  EXPECT_EQ(page, 0);
  screen.Seconds(0.4);
  screen.probe.Drag({500, 290}, {400, 290});
  EXPECT_EQ(page, 1);
}

TEST(TouchScrolling, OneFingerMovesAListThatIsTallerThanItsWindow) {
  for (int rows : {3, 30}) {
    SCOPED_TRACE(rows);
    Screen screen;
    screen.Show([&] {
      TouchLayout list({300, 200, 400, 300});
      for (int i = 0; i < rows; ++i) gui::Label("Sor " + std::to_string(i), Theme().label, {0, 30});
    });
    screen.probe.Drag({400, 450}, {400, 250});
    // Three rows fit into the 300 units of the window and leave nothing to scroll. Thirty don't,
    // and follow the finger by its full 200.
    EXPECT_EQ(screen.ui.panels.list.scroll.y, rows == 3 ? 0 : 200);
    if (rows == 30) {
      // More than enough to reach the end, where scrolling has to stop with the last row in sight.
      for (int i = 0; i < 12; ++i) screen.probe.Drag({400, 450}, {400, 210});
      EXPECT_TRUE(screen.probe.Shows("Sor 29"));
      EXPECT_FALSE(screen.probe.Shows("Sor 0"));
    }
  }
}

}  // namespace
