/*
 * Checks which touches count as a press: not those that something else covers, that come before
 * the button could be read, or that move, change their meaning or are given up on the way. Each
 * test lets a Screen draw the buttons anew in every frame and adds up what they return. A finger's
 * way down and its way up need a frame each, since the buttons see the input only while they are
 * drawn.
 */
#include "ui/buttons.h"

#include <gtest/gtest.h>

#include "tests/ui/screen.h"

namespace {

constexpr Rect leaveRect{500, 300, 200, 44};

TEST(Buttons, WhatLiesOverAButtonTakesItsPresses) {
  const auto there = [] { return true; };
  const auto onIt = [](Vec2 point) { return leaveRect.Contains(point); };
  const auto beside = [](Vec2 point) { return point.y > 600; };
  struct Case {
    const char* what;
    OverlayRow over;
    bool pressed, pale = false;
  };
  // A row without an area covers everything and makes the button pale as well. One with an area
  // takes only the presses inside it and leaves the button looking alive. Envelopes lie below an
  // ordinary button, so even one right on it takes nothing.
  const Case cases[] = {
      {"nothing", {Overlay::Tour, [] { return false; }}, true},
      {"something that covers all", {Overlay::Tour, there}, false, true},
      {"a window on it", {Overlay::Dialog, there, onIt}, false},
      {"a window beside it", {Overlay::Dialog, there, beside}, true},
      {"a window below it", {Overlay::Envelopes, there, onIt}, true},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    Screen screen;
    screen.ui.overlays.Add(c.over);
    int pressed = 0;
    screen.Show([&] { pressed += UiButtonV158(leaveRect, "Kilépés"); });
    EXPECT_EQ(screen.probe.FindControl("Kilépés")->enabled, !c.pale);
    screen.probe.Tap(leaveRect.Center());
    EXPECT_EQ(pressed, c.pressed);
  }
}

TEST(Buttons, AFingerMeansWhatWasThereWhenItWentDown) {
  struct Case {
    const char* what;
    double seen;  // s, before the finger goes down
    bool changesUnderIt;
    int pressed;
  };
  const Case cases[] = {{"a button that has just appeared", 0.1, false, 0},
                        {"one that was read", 0.3, false, 1},
                        {"one that says something else by the time the finger goes up", 0.3, true, 0}};
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    Screen screen;
    int pressed = 0;
    const char* caption = "Megveszem";
    screen.Show([&] { pressed += UiButtonV158(leaveRect, caption); });
    screen.Seconds(c.seen);
    screen.engine.input.TouchDown(0, screen.At(600, 320));
    screen.engine.Frame();
    // One frame has already drawn the old caption with the finger down, and the next one draws the
    // new caption before the finger goes up.
    if (c.changesUnderIt) caption = "Eladom";
    screen.engine.Frame();
    screen.engine.input.TouchUp(0);
    screen.engine.Frame();
    EXPECT_EQ(pressed, c.pressed);
  }
}

// The second button appears at the same place as the first. A tap 0.25 s later is too early for
// it, but doesn't spoil the next one, which comes after another 0.25 s.
TEST(Buttons, ADoubleTapDoesntPressWhatTheFirstOneHasBrought) {
  Screen screen;
  int confirmed = 0;
  bool asked = false;
  screen.Show([&] {
    if (!asked)
      asked = UiButtonV158(leaveRect, "Vásárlás ellenőrzése");
    else
      confirmed += UiButtonV158(leaveRect, "Vásárlás jóváhagyása");
  });
  const auto tap = [&] {
    screen.engine.input.TouchDown(0, screen.At(600, 320));
    screen.engine.Frame();
    screen.engine.input.TouchUp(0);
    screen.engine.Frame();
  };
  screen.Seconds(0.3);
  tap();
  ASSERT_TRUE(asked);
  screen.Seconds(0.25);
  tap();
  EXPECT_EQ(confirmed, 0);
  screen.Seconds(0.25);
  tap();
  EXPECT_EQ(confirmed, 1);
}

TEST(Buttons, TwoPressesInAFrameClickOnce) {
  Screen screen;
  int clicks = 0;
  screen.ui.questions.PlaySystemSoundV158 = [&](std::string_view) { ++clicks; };
  screen.Show([] {
    UiAcceptedV158(true);
    UiAcceptedV158(true);
    UiAcceptedV158(false);
  });
  // Show has drawn one frame by now, in which two accepted presses made one sound. The next frame
  // may sound again, hence 2 below.
  EXPECT_EQ(clicks, 1);
  screen.engine.Frame();
  EXPECT_EQ(clicks, 2);
}

TEST(Buttons, AButtonThatIsOffLeavesTheOthersAsTheyAre) {
  Screen screen;
  int pressed = 0;
  screen.Show([&] {
    pressed += MallButtonV155({0, 0, 100, 50}, "Vétel", false);
    pressed += PagedButton({0, 100, 100, 50}, "Tovább", false);
    // The factor tells the buttons apart: 10 is one press of this one alone, while a press of
    // either button that is off would add 1. It also has to work right after them, so their being
    // off must not last.
    pressed += 10 * UiButtonV158({0, 200, 100, 50}, "Bezárás");
  });
  for (const char* text : {"Vétel", "Tovább", "Bezárás"}) screen.probe.Press(text);
  EXPECT_EQ(pressed, 10);
}

TEST(BrowseButton, IsPaleUnderTheTour) {
  Screen screen;
  screen.ui.overlays.Add({Overlay::Tour, [] { return true; }});
  screen.Show([] { SystemTab(leaveRect, "Térkép", false); });
  EXPECT_FALSE(screen.probe.FindControl("Térkép")->enabled);
}

TEST(BrowseButton, OnlyATapThatStaysWhereItBeganCounts) {
  struct Case {
    const char* touch;
    std::function<void(Screen&)> act;
    int pressed;
  };
  // On a screen 720 high this is 320 from the top, inside leaveRect, which reaches from 300 to
  // 344.
  const Vec2 on(600, 400);  // from the bottom left
  const Case cases[] = {
      {"a tap", [](Screen&) {}, 1},
      {"moved by 11", [&](Screen& s) { s.engine.input.TouchMove(0, on + Vec2(11, 0)); }, 1},
      {"moved by 12", [&](Screen& s) { s.engine.input.TouchMove(0, on + Vec2(12, 0)); }, 0},
      {"moved there and back",
       [&](Screen& s) {
         // The frame between the two moves draws the button while the finger is 30 away. Coming
         // back doesn't make it a tap again.
         s.engine.input.TouchMove(0, on + Vec2(30, 0));
         s.engine.Frame();
         s.engine.input.TouchMove(0, on);
       },
       0},
      {"a second finger",
       [](Screen& s) {
         // This finger is far from the button, and still ends the tap of the first one.
         s.engine.input.TouchDown(1, {50, 50});
       },
       0},
      {"cancelled", [](Screen& s) { s.engine.input.TouchCancel(0); }, 0},
      {"another panel came", [](Screen& s) { s.ui.panels.panel = "Térkép"; }, 0},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.touch);
    Screen screen;
    int pressed = 0;
    screen.Show([&] { pressed += BrowseButton245(leaveRect, "Kilépés", Theme().button); });
    screen.Seconds(0.3);
    screen.engine.input.TouchDown(0, on);
    screen.engine.Frame();
    c.act(screen);
    screen.engine.Frame();
    screen.engine.input.TouchUp(0);
    screen.engine.Frame();
    // One more frame, so that a press reported late is counted too.
    screen.engine.Frame();
    EXPECT_EQ(pressed, c.pressed);
  }
}

}  // namespace
