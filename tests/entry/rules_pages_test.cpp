/*
 * Walks through the rules pages before the first login, with content that can't be used, and once
 * more from the community menu. Acceptance is kept by a receipt module on the phone. The first
 * test puts its own module there, which starts with an empty receipt and can refuse to store one.
 */
#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/modules/local_module.h"
#include "tests/support/at_the_harbour.h"
#include "tests/support/content.h"

namespace {

constexpr const char* accept = "Elfogadom a játékszabályzatot";

// The module's operations hold this, so a client must not be copied. They are all set before the
// second of running, in which the pages come up.
struct BeforeTheRules : Harbour {
  BeforeTheRules() {
    engine.modules.Add("hu.skelna.mobile.QzRulesReceipt237", phone);
    phone->On("read", [this](PhoneObject, bool) { return receipt; });
    phone->On("accept", [this](PhoneObject, bool, std::string_view fingerprint) {
      // A refusal leaves the old receipt as it was, so the next read still finds nothing accepted.
      if (stores) receipt = fingerprint;
      return stores;
    });
    Seconds(1);
  }

  std::shared_ptr<LocalModule> phone = std::make_shared<LocalModule>();
  std::string receipt;
  bool stores = true;
};

TEST(RulesPages, AreAcceptedBeforeTheFirstLogin) {
  BeforeTheRules client;
  EXPECT_TRUE(client.Shows("1 / 6   ·   A fiókod"));
  client.Press("›");
  client.Frames(1);
  EXPECT_TRUE(client.Shows("2 / 6   ·   Egymás között"));
  client.Press("Weboldal ↗");
  EXPECT_EQ(client.engine.device.OpenedAddresses().back(),
            "https://halvanor.example/?p=register&server=halvanor");

  // Putting the rules off leads to the login screen, but signing in there brings them back instead
  // of calling the session.
  client.Press("Most nem");
  client.Frames(1);
  client.SignIn();
  EXPECT_EQ(client.session->Calls("login"), 0);
  EXPECT_TRUE(client.Shows(accept));

  client.stores = false;
  client.Press(accept);
  client.Frames(1);
  EXPECT_TRUE(client.Shows("Az elfogadás mentése nem sikerült. Próbáld újra."));
  client.stores = true;
  client.Press(accept);
  client.Frames(1);
  client.TypePassword("titok");
  client.Press("Belépés a játékba");
  client.Frames(1);
  EXPECT_EQ(client.session->Calls("login"), 1);
}

TEST(RulesPages, NobodyLogsInWithoutThem) {
  const ScratchFolder downloaded;
  const std::string file = downloaded / "ui/entry237/registration.json";
  std::filesystem::create_directories(downloaded / "ui/entry237");
  // This is whole JSON without any pages in it. The retry below must read the file anew, since
  // only its bytes change.
  WriteFile(file, "{}");
  Harbour client;
  client.Frames(1);
  client.Download(downloaded / "");
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("A szabályzat nem tölthető be. A fiókod és a beállításaid megmaradtak."));
  WriteFile(file, PracticeFile("ui/entry237/registration.json"));
  client.Press("Újrapróbálom");
  client.Frames(1);
  EXPECT_TRUE(client.Shows(accept));
}

TEST(RulesPages, CanBeReadAgain) {
  AtTheHarbour client;
  client.Press("Közösség");
  for (const bool byKey : {false, true}) {
    // The community menu has to survive both ways back, as it is opened once, before the loop.
    client.Press("Játékszabályzat");
    client.Frames(1);
    EXPECT_TRUE(client.Shows("A szabályzatot ezen a készüléken már elfogadtad."));
    byKey ? client.Press(Key::Escape) : client.Press("Vissza a belépéshez");
    client.Frames(1);
    EXPECT_TRUE(client.Shows("Belépés a játékba"));
  }
}

}  // namespace
