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
    screen.probe.Tap({400, 485});
    screen.probe.Type("7");
    EXPECT_LT(lowerEdge(), 720 - (covered > 0 ? covered : 300));
    screen.probe.Press("Ellenőrzés");
    EXPECT_EQ(price, "7");
    EXPECT_EQ(reviewed, 1);
    screen.engine.Frame();
    EXPECT_EQ(lowerEdge(), 507);
  }
}
