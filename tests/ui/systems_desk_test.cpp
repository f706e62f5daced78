#include "ui/systems_desk.h"

#include <gtest/gtest.h>

#include "tests/ui/screen.h"

namespace {

class Desk : public testing::Test {
 protected:
  Desk() {
    screen.ui.panels.rows = {desk.Row()};
    screen.ui.language = "en";
    OpenPanel("Rendszerek");
    screen.Show(PanelGUI);
  }
  void Search(std::string_view text) {
    screen.probe.Tap({500, 106});
    screen.probe.Type(text);
    screen.engine.Frame();
  }
  SystemsDesk desk;
  Screen screen;
};

TEST_F(Desk, FindsASystemByWhatItIsForAndOpensIt) {
  EXPECT_TRUE(screen.probe.Shows("1 / 6   ·   34 systems"));
  Search("REROLLING");
  EXPECT_TRUE(screen.probe.Shows("1 / 1   ·   1 systems"));
  screen.probe.Press("Switchbot");
  EXPECT_EQ(screen.ui.panels.panel, "Switchbot");
}

TEST_F(Desk, ShowsAllAgainWhenNothingIsFound) {
  screen.probe.Press("Settings");
  EXPECT_TRUE(screen.probe.Shows("1 / 1   ·   3 systems"));
  Search("dragon");
  EXPECT_TRUE(screen.probe.Shows("No results"));
  screen.probe.Press("Show all systems");
  EXPECT_TRUE(screen.probe.Shows("1 / 6   ·   34 systems"));
}

TEST_F(Desk, TurnsItsPagesByButtonAndBySwipe) {
  screen.probe.Press("Next  ›");
  EXPECT_TRUE(screen.probe.Shows("2 / 6   ·   34 systems"));
  screen.probe.Drag({900, 300}, {700, 300});
  EXPECT_TRUE(screen.probe.Shows("3 / 6   ·   34 systems"));
  EXPECT_EQ(screen.ui.panels.panel, "Rendszerek") << "a swipe opens no card";
}

}  // namespace
