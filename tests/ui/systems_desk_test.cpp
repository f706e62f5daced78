/*
 * Works the desk of all systems as a player does, by searching, filtering and turning pages. The
 * fixture registers the desk's row before it opens the panel, then draws it once so that the probe
 * has controls to press.
 */
#include "ui/systems_desk.h"

#include <gtest/gtest.h>

#include "tests/ui/screen.h"
#include "ui/phrase.h"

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
  static std::string PageOfAll(int page) {
    // Six cards to a page, rounded up: 13 systems would make (13 + 5) / 6 = 3 pages. The count
    // comes from the real list, so a new system needs no change here.
    const size_t all = QzPcSystemsV156::Entries().size();
    return Phrase("{} / {}   ·   {} systems", page, (all + 5) / 6, all);
  }
  // Declared before the screen and so destroyed after it, as the screen holds the desk's row.
  SystemsDesk desk;
  Screen screen;
};

TEST_F(Desk, FindsASystemByWhatItIsForAndOpensIt) {
  EXPECT_TRUE(screen.probe.Shows(PageOfAll(1)));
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
  // This clears the search and the Settings filter alike, or the count would stay below that of
  // all.
  screen.probe.Press("Show all systems");
  EXPECT_TRUE(screen.probe.Shows(PageOfAll(1)));
}

TEST_F(Desk, TurnsItsPagesByButtonAndBySwipe) {
  screen.probe.Press("Next  ›");
  EXPECT_TRUE(screen.probe.Shows(PageOfAll(2)));
  // The swipe passes over the cards, so its end must turn the page and not press one.
  screen.probe.Drag({900, 300}, {700, 300});
  EXPECT_TRUE(screen.probe.Shows(PageOfAll(3)));
  EXPECT_EQ(screen.ui.panels.panel, "Rendszerek") << "a swipe opens no card";
}

}  // namespace
