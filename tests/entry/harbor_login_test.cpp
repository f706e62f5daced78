/*
 * Uses the sign-in screen as a player would: saving account names, choosing a channel and changing
 * the language. The results are read from the screen, the preferences, the calls to the session
 * and the addresses opened on the device.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "companions/practice_channels.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/modules/local_module.h"
#include "tests/support/at_the_harbour.h"

namespace {

TEST(HarborLogin, KeepsNamesForTheNextTime) {
  AtTheHarbour client;
  client.Press("Felhasználónév…");
  client.screen.Type("Vándor");
  client.Press("Fiókjaim");
  client.Frames(1);
  client.Press("+");
  client.Frames(1);
  EXPECT_TRUE(client.Shows("Fióknév elmentve. Jelszót nem tárolunk."));
  // The first saved name has index 0. What is stored is the name as typed, with its accent and
  // capital letter.
  EXPECT_EQ(client.engine.preferences.GetText("QzEntryAccountName0"), "Vándor");
  client.Press("×");
  client.Frames(1);
  EXPECT_TRUE(client.Shows("A mentett fióknevet eltávolítottuk."));
}

TEST(HarborLogin, SaysThatANameCouldNotBeSaved) {
  AtTheHarbour client;
  client.FillIn("Vándor", "titok");
  client.Press("Fiókjaim");
  client.Frames(1);
  // An empty module takes the place of the real one after the list of accounts has opened, so the
  // saving itself fails and not the way to it.
  client.engine.modules.Add("hu.skelna.mobile.MorvAssetsNative", std::make_shared<LocalModule>());
  client.Press("+");
  client.Frames(1);
  EXPECT_TRUE(client.Shows("A fióknév mentése nem sikerült. A korábbi nevek megmaradtak."));
}

TEST(HarborLogin, LeadsToTheChosenChannel) {
  // Channel 2 is the silent one, which gives both kinds of answer on one screen.
  const PracticeChannels channels("127.0.0.4", 2);
  Harbour client;
  // The address has to be set before the rules are accepted, so that the probe asks the practice
  // channels.
  client.engine.preferences.SetText("QzGameServer", "127.0.0.4");
  client.AcceptRules();
  while (client.Shows("Ellenőrzés…")) client.Frames(1);
  EXPECT_TRUE(client.Shows("Elérhető"));
  EXPECT_TRUE(client.Shows("Nem válaszol"));
  client.Press("CH 02");
  client.Frames(1);
  EXPECT_TRUE(
      client.Shows("Ez a csatorna most nem válaszol. Válassz másikat, vagy futtass kapcsolatpróbát."));
  client.Press("CH 03");
  client.Frames(1);
  EXPECT_FALSE(
      client.Shows("Ez a csatorna most nem válaszol. Válassz másikat, vagy futtass kapcsolatpróbát."));
  // A silent channel brings a warning but can still be chosen, and signing in must use it.
  client.Press("CH 02");
  client.SignIn();
  // The chosen number must reach the session exactly once.
  EXPECT_EQ(std::ranges::count(client.session->calls, "systemAction(\"login_channel239\", [2])"), 1);
}

TEST(HarborLogin, SpeaksTheChosenLanguage) {
  AtTheHarbour client;
  client.Press("English");
  client.Frames(1);
  EXPECT_TRUE(client.Shows("Enter Halvanor"));
  client.Press("Community");
  client.Frames(1);
  client.Press("Discord");
  // The last address opened is compared, so earlier ones would not matter.
  EXPECT_EQ(client.engine.device.OpenedAddresses().back(), "https://chat.halvanor.example/invite/halvanor");
}

}  // namespace
