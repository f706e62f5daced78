/*
 * Types into a field near the bottom of a panel and checks that the panel moves up from under the
 * keyboard, takes taps and swipes where it is drawn then, and comes down again. Both tests
 * register their own panel rows, let PanelGUI draw them and look the controls up anew after each
 * move.
 */
#include "ui/above_keyboard.h"

#include <gtest/gtest.h>

#include "tests/ui/screen.h"

TEST(AboveKeyboard, PlayersSeeWhatTheyTypeAndPressBesideItWithOneTap) {
  for (const float covered : {0, 300, 430}) {  // pixels; 0: the phone doesn't tell
    SCOPED_TRACE(covered);
    Screen screen;
    std::string price;
    int reviewed = 0;
    screen.ui.panels.rows = {{.names = {"Bolt"}, .draw = [&] {
                                price = gui::TextField({282, 463, 352, 44}, price, 9);
                                reviewed += UiButtonV158({646, 463, 378, 44}, "Ellenőrzés");
                              }}};
    OpenPanel("Bolt");
    screen.Show(PanelGUI);
    screen.engine.input.SetKeyboardHeight(covered);
    const auto lowerEdge = [&] { return screen.probe.FindControl("Ellenőrzés")->rect.Bottom(); };
    // Both taps go to where the field was laid out; the second must not close the keyboard again.
    for (int tap = 0; tap < 2; ++tap) screen.probe.Tap({400, 485});
    EXPECT_TRUE(KeyboardOpen()) << "the second tap was meant for the field, too";
    screen.probe.Type("7");
    screen.Seconds(0.5);
    // The button is laid out down to 463 + 44 = 507 and has to end higher than 720 - 430 = 290 for
    // the tallest keyboard. A height of 0 is taken for 300, which makes 420.
    EXPECT_LT(lowerEdge(), 720 - (covered > 0 ? covered : 300));
    const Vec2 button = screen.probe.FindControl("Ellenőrzés")->rect.Center();
    // The first of these taps has to count already; if it only closed the keyboard, there would be
    // one press instead of two.
    for (int tap = 0; tap < 2; ++tap) screen.probe.Tap(button);
    EXPECT_EQ(price, "7");
    EXPECT_EQ(reviewed, 2);
    screen.Seconds(0.5);
    EXPECT_EQ(lowerEdge(), 507);
  }
}

TEST(AboveKeyboard, PagesTurnWhereOneSeesThem) {
  Screen screen;
  std::string price;
  int turned = 0;
  const SwipeSurface list{{282, 300, 742, 100}, 2, false, [&](int step) { turned += step; }};
  screen.ui.panels.rows = {{.names = {"Bolt"},
                            .draw =
                                [&] {
                                  price = gui::TextField({282, 463, 352, 44}, price, 9);
                                },
                            .swipe = [&](Vec2) { return list; }},
                           {.names = {"Széf"}, .draw = [] {
                              UiButtonV158({282, 463, 352, 44}, "Kivétel");
                            }}};
  OpenPanel("Bolt");
  screen.Show(PanelGUI);
  screen.probe.Tap({400, 485});
  screen.Seconds(0.5);
  EXPECT_TRUE(PanelCovers({600, 1})) << "nobody taps through it";
  // The list is laid out between y 300 and 400, so a drag at 220 turns its page only if the swipe
  // area moves up with the picture.
  screen.probe.Drag({800, 220}, {600, 220});
  EXPECT_EQ(turned, 1);
  OpenPanel("Széf");
  screen.engine.Frame();
  EXPECT_EQ(screen.probe.FindControl("Kivétel")->rect.y, 463) << "nobody types there";
}
