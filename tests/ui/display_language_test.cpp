/*
 * Checks how the game follows the player's language: it loads the catalogue, tells the phone of a
 * switch, and translates server texts. Phone plays both the native module and the content file;
 * tests break one or the other, let time pass through Read, then look at told, reads and the log.
 * The last test runs a whole client instead.
 */
#include "ui/display_language.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/modules/local_module.h"
#include "tests/support/client.h"
#include "tests/ui/screen.h"

namespace {

using std::string;

// A game on a phone that can read one label of the server, or nothing yet.
struct Phone : Screen {
  Phone() {
    // A call that throws adds nothing, so told lists just the switches that got through.
    texts->On("setDisplayLanguage222", [this](bool english) {
      if (broken) throw ModuleError("not yet");
      told += english ? "en " : "hu ";
    });
    texts->On("displayText", [this](PhoneObject, std::string_view) {
      if (broken) throw ModuleError("not yet");
      return string("Kaptál 5 almát");
    });
    engine.modules.Add("hu.skelna.mobile.MorvAssetsNative", texts);
    ui.questions.ContentText = [this](const string& path) {
      EXPECT_EQ(path, "locale/display-en-v222.json");
      ++reads;
      return catalogue;
    };
  }
  void Read(const string& language) {
    ui.language = language;
    // The switch is carried out while frames run, not by the assignment, so time must pass before
    // a result is checked.
    Seconds(1.1);
  }

  std::shared_ptr<LocalModule> texts = std::make_shared<LocalModule>();
  bool broken = false;
  string told;
  string catalogue = R"({"schema":222,"rows":[{"hu":"Kaptál %d almát","en":"You got %d apples"}]})";
  int reads = 0;
};

TEST(DisplayLanguage, LoadsTheCatalogueOnceAndTellsThePhoneOfEachSwitch) {
  Phone phone;
  phone.Read("hu");
  phone.Read("en");
  phone.Read("hu");
  EXPECT_EQ(phone.told, "hu en hu ");
  EXPECT_EQ(phone.reads, 1);
}

TEST(DisplayLanguage, TriesAgainWhatFailed) {
  Phone phone;
  const LogCapture log;
  // An empty object is refused, and the phone isn't told in that round either: at the end told has
  // no "hu ".
  const string good = std::exchange(phone.catalogue, "{}");
  phone.Read("hu");
  EXPECT_TRUE(log.Has("QZ_LOCALE222_PENDING FormatError"));

  phone.catalogue = good;
  phone.broken = true;
  phone.Read("en");
  EXPECT_TRUE(log.Has("QZ_LOCALE222_BRIDGE_PENDING ModuleError"));
  // The catalogue is in use although the phone still refuses its call.
  EXPECT_EQ(ServerText("Kaptál 3 almát"), "You got 3 apples");

  phone.broken = false;
  phone.Read("en");
  EXPECT_EQ(phone.told, "en ");
}

TEST(DisplayLanguage, ThePhoneReadsTheServersLabelsBeforeTheyAreTranslated) {
  Phone phone;
  phone.Read("hu");
  phone.broken = true;
  EXPECT_EQ(ServerText("[LC;1]"), "A szöveg betöltése folyamatban…");
  phone.broken = false;
  // The phone makes "Kaptál 5 almát" of the label, which fits the row with %d. The label itself
  // has no row.
  phone.Read("en");
  SetMessage("[LC;1]");
  phone.Show(NoticeGUI);
  EXPECT_TRUE(phone.probe.Shows("You got 5 apples"));
}

TEST(DisplayLanguage, TheContentHasTheTextsOfTheClient) {
  const LogCapture log;
  Client client({{{.state = "bundled"}}}, {.language = "en"});
  client.Seconds(1);
  SetMessage("Android-híd hiba: ModuleError");
  client.Frames(1);
  EXPECT_TRUE(client.Shows("Android bridge error: ModuleError"));
  // Loading keeps the rows before a bad one, so the last row shows that all were read.
  EXPECT_EQ(ServerText("Kelvorkő"), "Kelvor stone");  // the last row
  EXPECT_FALSE(log.Has("QZ_LOCALE222"));
}

}  // namespace
