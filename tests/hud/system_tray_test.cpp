#include <gtest/gtest.h>

#include "hud/hud.h"
#include "tests/support/in_the_village.h"

namespace {

struct Tray : InTheVillage {
  Tray() {
    Seconds(0.5);
    game.ui->panels.rows.clear();  // nothing is built but what the test says
  }
  void Build(std::string_view panel) {
    game.ui->panels.rows.push_back({.names = {panel}, .draw = [] {}});
  }
};

TEST(SystemTray, ListsOnlyWhatIsBuilt) {
  Tray client;
  client.Press("›");
  EXPECT_TRUE(client.Shows("Tárgyfelszedő: KI"));
  EXPECT_FALSE(client.Shows("Biológus"));
  EXPECT_FALSE(client.Shows("1/1 ›"));

  client.Build("Biológus");
  client.Build("Küldetések");
  client.Frames(1);
  EXPECT_FALSE(client.Shows("Tárgyfelszedő: KI"));
  client.Press("1/2 ›");
  EXPECT_TRUE(client.Shows("Tárgyfelszedő: KI"));
  client.screen.Tap({50, 404});
  client.Press("Küldetések");
  EXPECT_EQ(client.game.panel, "Küldetések");
  EXPECT_FALSE(client.Shows("1/2 ›")) << "it has closed";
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
  client.Press("‹");
  client.Frames(1);
  EXPECT_FALSE(client.game.hud->PcHudReserved({182, 190}));
}

}  // namespace
