/*
 * Opens the tray of systems with "›" and checks that a pressed caption leads to its panel and
 * closes the tray, and that the open tray keeps touches from the controls below it. Both tests
 * start from a client that has already run for half a second.
 */
#include <gtest/gtest.h>

#include "hud/hud.h"
#include "tests/support/in_the_village.h"

namespace {

struct Tray : InTheVillage {
  Tray() { Seconds(0.5); }
};

TEST(SystemTray, LeadsToEachSystem) {
  // Pairs a caption with the panel it should open. An empty panel means that only the caption's
  // presence is checked.
  constexpr std::pair<std::string_view, std::string_view> pages[][3] = {
      {{"Teleport", "Teleport"}, {"Dungeonok", "Dungeonok"}, {"Készségek", "Képességek"}},
      {{"Biológus", "Biológus"}, {"Switchbot", "Switchbot"}, {"Küldetések", "Küldetések"}},
      {{"Tárgyfelszedő: KI", ""},
       {"Kalóz pontok · Kincstár", "Kalóz pontok · Kincstár"},
       {"Ajándéknapló · Napi feladataim", "Kalóz krónika"}}};
  Tray client;
  client.Press("›");
  for (int page = 0; const auto& systems : pages) {
    // Here page still counts the pages already done, so the second round presses "1/3 ›" and the
    // third "2/3 ›".
    if (page > 0) client.Press(std::to_string(page) + "/3 ›");
    ++page;
    for (const auto& [caption, panel] : systems) {
      EXPECT_TRUE(client.Shows(caption));
      if (panel.empty()) continue;
      client.Press(caption);
      EXPECT_EQ(client.game.panel, panel);
      EXPECT_FALSE(client.Shows(std::to_string(page) + "/3 ›")) << "it has closed";
      TryCloseJourneyPanel();
      client.Seconds(0.5);
      client.Press("›");  // on the same page
    }
  }
}

TEST(SystemTray, KeepsTapsFromWhatLiesUnderIt) {
  Tray client;
  client.game.hud->layout.EditEntry("joystick").y = 230;
  client.Press("›");
  EXPECT_TRUE(client.game.hud->PcHudReserved({182, 190}));
  client.engine.input.TouchDown(0, {100, 390});
  client.Frames(3);
  EXPECT_FALSE(client.game.control->Walking()) << "nor does it reach the stick that the player put there";
  client.engine.input.TouchUp(0);
  client.Frames(2);
  // Closing the tray must free the same point again.
  client.screen.Tap(client.game.hud->HudRect("systemsToggle").Center());
  client.Frames(1);
  EXPECT_FALSE(client.game.hud->PcHudReserved({182, 190}));
}

}  // namespace
