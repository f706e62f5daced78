/*
 * Opens, toggles and closes panels in a small game and compares the name in `panels.panel` with
 * what is on show. Several tests put their own rows in `panels.rows`, whose callbacks let a
 * feature draw its panel, answer a step back or refuse a change. `PanelGUI` has to be what the
 * screen draws, for it turns the open panel's name into a window. One test goes through the lists
 * of the real game instead.
 */
#include "ui/panels.h"

#include <gtest/gtest.h>

#include <set>

#include "tests/support/client.h"
#include "tests/ui/screen.h"
#include "ui/game_systems.h"
#include "ui/panel_names.h"
#include "ui/phone_layout.h"

namespace {

TEST(Panels, AnUnknownOneIsAnEmptyWindowThatCloses) {
  Screen screen;
  screen.Show(PanelGUI);
  OpenPanel("Rejtély");
  screen.engine.Frame();
  EXPECT_TRUE(screen.probe.Shows("Rejtély"));
  EXPECT_TRUE(Modal());
  screen.probe.Press("×");
  EXPECT_FALSE(screen.probe.Shows("Rejtély"));
  EXPECT_FALSE(Modal());
}

TEST(Panels, AreKnownByOtherNamesAndToggleInFamilies) {
  struct Case {
    const char *open, *requested, *opened;
  };
  // Another name for the open panel closes it, as its own name does, and so does Érzelmek over
  // Képességek. Céh leaves Barátok open, while Térkép takes the place of Leltár.
  const Case cases[] = {
      {"Képességek", "Képességfejlesztés", ""},
      {"Barátok", "Céh", "Barátok"},
      {"", "Képességfejlesztés", "Képességek"},
      {"", "Céh", "Barátok"},
      {"Leltár", "Tárgy", ""},
      {"Képességek", "Érzelmek", ""},
      {"Leltár", "Térkép", "Térkép"},
      {"Térkép", "Térkép", ""},
  };
  for (const Case& c : cases) {
    Screen screen;
    // Set directly, so that each case starts from exactly this name, without the rules of
    // `OpenPanel`.
    screen.ui.panels.panel = c.open;
    screen.Show(PanelGUI);
    TogglePanel(c.requested);
    EXPECT_EQ(screen.ui.panels.panel, c.opened) << c.open << " and " << c.requested;
  }
}

TEST(Panels, APressThatBeganOnOneDoesNotEndOnTheNext) {
  for (const bool inOneFrame : {false, true}) {
    Screen screen;
    int bought = 0;
    // Both buttons have the same place, so a press that begins on the first is let go over the
    // second.
    const Rect place{400, 300, 200, 60};
    screen.ui.panels.rows = {
        {.names = {"Tárgy"}, .draw = [&] { UiButtonV158(place, "Mégsem"); }},
        {.names = {"Bolt"}, .draw = [&] { bought += UiButtonV158(place, "Megveszem"); }}};
    OpenPanel("Tárgy");
    screen.Show(PanelGUI);
    screen.engine.input.TouchDown(0, screen.At(500, 330));
    screen.engine.Frame();
    if (inOneFrame) screen.engine.input.TouchUp(0);
    // The panel changes before `PanelGUI` draws. With `inOneFrame` the lifted finger is already
    // waiting for this very frame; otherwise it comes one frame later, after Bolt has been drawn.
    screen.Show([] {
      if (UiKit::Now().panels.panel == "Tárgy") OpenPanel("Bolt");
      PanelGUI();
    });
    if (!inOneFrame) screen.engine.input.TouchUp(0);
    screen.engine.Frame();
    EXPECT_EQ(bought, 0);
    screen.Seconds(1);
    screen.probe.Press("Megveszem");
    EXPECT_EQ(bought, 1);
  }
}

TEST(Panels, EveryListMeansPanelsThatThereAre) {
  std::set<std::string_view> names;
  std::set<Key> keys;
  for (const PanelName& known : PanelNames()) {
    SCOPED_TRACE(known.name);
    EXPECT_TRUE(names.insert(known.name).second);
    EXPECT_FALSE(known.english.empty());
    // `Key::Count` means no key here, so it may repeat; a real key belongs to one name.
    EXPECT_TRUE(known.key == Key::Count || keys.insert(known.key).second);
    // A name must lead straight to an entry that has no page of its own.
    const PanelName* opened = FindPanelName(known.Opens());
    EXPECT_TRUE(opened && opened->page.empty());
    EXPECT_TRUE(known.family.empty() || FindPanelName(known.family));
  }
  for (const QzPcSystemEntryV156& card : QzPcSystemsV156::Entries())
    EXPECT_TRUE(FindPanelName(card.route)) << card.route;
  // A whole client is built for the rows that its features register; each of their names must be
  // listed.
  const Client client;
  for (const PanelRow& row : client.game.ui->panels.rows)
    for (std::string_view name : row.names) EXPECT_TRUE(FindPanelName(name)) << name;
}

TEST(Panels, AFeatureDecidesWhatBackDoesAndWhetherItsPanelMayGo) {
  Screen screen;
  bool bagJump = true, shopCloses = false, switches = false;
  std::string openedAs;
  // `back` gives true once and then false: the first step back is used up inside the bag, the
  // second closes it. `closed` and `left` refuse with false.
  screen.ui.panels.rows = {
      {.names = {"Leltár"}, .back = [&] { return std::exchange(bagJump, false); }},
      {.names = {"Bolt"}, .closed = [&] { return shopCloses; }},
      {.names = {"Cube · átváltás"}, .left = [&] { return switches; }},
      {.names = {"Barátok"}, .opened = [&](std::string_view requested) { openedAs = requested; }},
  };
  const std::string& panel = screen.ui.panels.panel;
  screen.Show(PanelGUI);
  OpenPanel("Leltár");
  EXPECT_TRUE(TryCloseJourneyPanel());
  EXPECT_EQ(panel, "Leltár");
  EXPECT_TRUE(TryCloseJourneyPanel());
  EXPECT_EQ(panel, "");

  OpenPanel("Bolt");
  EXPECT_FALSE(TryCloseJourneyPanel());
  EXPECT_EQ(panel, "Bolt");

  // Bolt still refuses to be closed, yet opening another panel replaces it. For that step it is
  // `left` that can refuse, so Guild opens only once `switches` is true.
  OpenPanel("Átváltó");
  OpenPanel("Guild");
  EXPECT_EQ(panel, "Cube · átváltás");
  switches = true;
  OpenPanel("Guild");
  EXPECT_EQ(panel, "Barátok");
  // `opened` gets the name that was asked for, not the Barátok it led to.
  EXPECT_EQ(openedAs, "Guild");
}

TEST(Panels, AFrameFollowsThePanelThatItIsFor) {
  Screen screen;
  const Rect wide{100, 50, 1000, 600};
  screen.ui.panels.rows = {{.names = {"Bolt"}, .bounds = [&] { return wide; }}};
  screen.ui.panels.panel = "Bolt";
  auto captionLeft = [&](const char* caption) {
    screen.Show([&] { Frame({260, 85, 790, 615}, caption); });
    return screen.probe.FindText(caption)->rect.x;
  };
  // A caption begins 22 to the right of its frame: 100 + 22 for the open panel, which takes the
  // bounds of its row, and 260 + 22 for a caption that isn't the open panel's.
  EXPECT_EQ(captionLeft("Bolt"), 122);
  EXPECT_EQ(captionLeft("Térkép"), 282);
}

TEST(Panels, APagerStopsAtBothEnds) {
  Screen screen;
  int page = 7;
  screen.ui.language = "en";
  // Twelve items, five to a page, make pages 0 to 2, so drawing pulls 7 back to 2.
  screen.Show([&] { SystemPager({282, 580, 400, 44}, page, 12, 5); });
  EXPECT_EQ(page, 2);
  EXPECT_FALSE(screen.probe.FindControl("Next ›")->enabled);
  screen.probe.Press("‹ Previous");
  EXPECT_EQ(page, 1);
  // No items still make one page, with nowhere to turn.
  screen.Show([&] { SystemPager({282, 580, 400, 44}, page, 0, 5); });
  EXPECT_TRUE(screen.probe.Shows("1 / 1"));
  EXPECT_FALSE(screen.probe.FindControl("‹ Previous")->enabled);
  EXPECT_FALSE(screen.probe.FindControl("Next ›")->enabled);
}

TEST(PhoneLayout, ShortcutsStayInUseOverSomePanels) {
  for (const char* panel : {"", "Tárgy", "Érzelmek", "Térkép"})
    EXPECT_TRUE(QzMobileOverhaulPolicy::ShortcutPanel(panel)) << panel;
  EXPECT_FALSE(QzMobileOverhaulPolicy::ShortcutPanel("Bolt"));
}

}  // namespace
