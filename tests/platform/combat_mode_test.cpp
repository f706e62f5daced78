/*
 * Switches between the peaceful and the free combat mode in the settings panel. Free mode takes
 * two presses, the choice and a confirmation that is neither too early nor too late, and then the
 * server's word; peace takes one press. Mode() reads the state that came from the server, so it
 * lags behind the buttons.
 */
#include <gtest/gtest.h>

#include "platform/platform.h"
#include "platform/settings_desk.h"
#include "tests/support/in_the_village.h"
#include "ui/panels.h"

namespace {

struct InTheAccount : InTheVillage {
  InTheAccount() {
    game.platform->settings->Page246(SettingsDesk::gameplay, 2);
    OpenPanel("Beállítások");
    Seconds(0.4);
  }
  // In these tests 0 is the peaceful mode and 2 the free one.
  int Mode() const { return game.state->main->pkMode257; }
};

TEST(CombatMode, IsFreeOnceThePlayerHasConfirmedIt) {
  InTheAccount client;
  client.Press("Szabad mód");
  // After 6.5 seconds the first question has lapsed, so the next press asks again instead of
  // confirming.
  client.Seconds(6.5);
  client.Press("Szabad mód");  // too late to confirm; it is asked again
  client.Press("Megerősítem");
  EXPECT_FALSE(client.Shows("Kérés elküldve")) << "nobody has read that yet";
  client.Seconds(1);
  client.Press("Megerősítem");
  EXPECT_EQ(client.Mode(), 0) << "that is for the server to say";
  EXPECT_TRUE(client.Shows("Kérés elküldve"));
  client.Seconds(1.2);
  EXPECT_EQ(client.Mode(), 2);
  client.Press("Békés mód");
  client.Seconds(1.2);
  EXPECT_EQ(client.Mode(), 0) << "peace needs no confirmation";
}

TEST(CombatMode, StaysWhereTheServerRefuses) {
  InTheAccount client;
  // A false answer stands for a refusal, which must bring a message and offer the choice again.
  client.server->OnAction("pkmode257", [](auto) { return false; });
  client.Press("Szabad mód");
  client.Seconds(1);
  client.Press("Megerősítem");
  EXPECT_EQ(client.game.ui->messageText, "A módváltás most nem küldhető el.");
  EXPECT_TRUE(client.Shows("Szabad mód"));
}

}  // namespace
