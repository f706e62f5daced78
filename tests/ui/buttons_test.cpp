#include "ui/buttons.h"

#include <gtest/gtest.h>

#include "tests/ui/screen.h"

namespace {

constexpr Rect leaveRect{500, 300, 200, 44};

TEST(Buttons, WhatHoldsThePlayerKeepsOtherButtonsFromBeingPressed) {
  struct Case {
    const char* holder;
    std::function<void(KitQuestions&)> hold;
    bool drawn, pressed, pale = false;
  };
  const Case cases[] = {
      {"nobody", [](KitQuestions&) {}, true, true},
      {"the tour", [](KitQuestions& ask) { ask.PlayerTourVisibleV165 = [] { return true; }; }, true, false,
       true},
      {"the tour, for its own button",
       [](KitQuestions& ask) {
         ask.PlayerTourVisibleV165 = [] { return true; };
         ask.playerTourDrawingV165 = true;
       },
       true, true},
      {"a social dialog", [](KitQuestions& ask) { ask.SocialModal224 = [] { return true; }; }, false, false},
      {"the whisper window under the pointer",
       [](KitQuestions& ask) { ask.WhisperUiHitV166 = [](Vec2 point) { return leaveRect.Contains(point); }; },
       true, false},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.holder);
    Screen screen;
    int pressed = 0;
    c.hold(screen.ui.questions);
    screen.Show([&] { pressed += UiButtonV158(leaveRect, "Kilépés"); });
    const GuiItem* button = screen.probe.FindControl("Kilépés");
    ASSERT_EQ(button != nullptr, c.drawn);
    EXPECT_EQ(button && !button->enabled, c.pale);
    screen.probe.Tap(leaveRect.Center());
    EXPECT_EQ(pressed, c.pressed);
    EXPECT_EQ(screen.probe.FindControl("Kilépés") != nullptr, c.drawn) << "with the pointer on it";
  }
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
    pressed += 10 * UiButtonV158({0, 200, 100, 50}, "Bezárás");
  });
  for (const char* text : {"Vétel", "Tovább", "Bezárás"}) screen.probe.Press(text);
  EXPECT_EQ(pressed, 10);
}

TEST(BrowseButton, IsPaleUnderTheTour) {
  Screen screen;
  screen.ui.questions.PlayerTourVisibleV165 = [] { return true; };
  screen.Show([] { SystemTab(leaveRect, "Térkép", false); });
  EXPECT_FALSE(screen.probe.FindControl("Térkép")->enabled);
}

TEST(BrowseButton, OnlyATapThatStaysWhereItBeganCounts) {
  struct Case {
    const char* touch;
    std::function<void(Screen&)> act;
    int pressed;
  };
  const Vec2 on(600, 400);  // from the bottom left
  const Case cases[] = {
      {"a tap", [](Screen&) {}, 1},
      {"moved by 11", [&](Screen& s) { s.engine.input.TouchMove(0, on + Vec2(11, 0)); }, 1},
      {"moved by 12", [&](Screen& s) { s.engine.input.TouchMove(0, on + Vec2(12, 0)); }, 0},
      {"moved there and back",
       [&](Screen& s) {
         s.engine.input.TouchMove(0, on + Vec2(30, 0));
         s.engine.Frame();
         s.engine.input.TouchMove(0, on);
       },
       0},
      {"a second finger",
       [](Screen& s) {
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
    screen.engine.input.TouchDown(0, on);
    screen.engine.Frame();
    c.act(screen);
    screen.engine.Frame();
    screen.engine.input.TouchUp(0);
    screen.engine.Frame();
    screen.engine.Frame();
    EXPECT_EQ(pressed, c.pressed);
  }
}

}  // namespace
