#include "ui/display_language.h"

#include <gtest/gtest.h>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/modules/local_module.h"
#include "ui/english.h"

namespace {

using std::string;

struct Phone {
  Phone() {
    texts->On("setDisplayLanguage222", [this](bool english) {
      if (broken) throw ModuleError("not yet");
      told += english ? "en " : "hu ";
    });
    texts->On("displayText", [this](PhoneObject, std::string_view) {
      if (broken) throw ModuleError("not yet");
      return string("Kaptál 5 almát");
    });
    engine.modules.Add("hu.skelna.mobile.MorvAssetsNative", texts);
  }

  Engine engine{{.draw = false, .time = Clock::Mode::Steady}};
  std::shared_ptr<LocalModule> texts = std::make_shared<LocalModule>();
  bool broken = false;
  string told;
  string catalogue = R"({"schema":222,"rows":[{"hu":"Kaptál %d almát","en":"You got %d apples"}]})";
  int reads = 0;
  DisplayLanguage language{engine, [this](const string& path) {
                             EXPECT_EQ(path, "locale/display-en-v222.json");
                             ++reads;
                             return catalogue;
                           }};
};

TEST(DisplayLanguage, LoadsTheCatalogueOnceAndTellsThePhoneOfEachSwitch) {
  Phone phone;
  for (const char* language : {"hu", "hu", "en", "en", "hu"}) phone.language.SyncLanguage222(language);
  EXPECT_EQ(phone.told, "hu en hu ");
  EXPECT_EQ(phone.reads, 1);
}

TEST(DisplayLanguage, TriesAgainWhatFailed) {
  Phone phone;
  LogCapture log;
  std::swap(phone.catalogue, phone.told);
  phone.language.SyncLanguage222("en");
  EXPECT_TRUE(log.Has("QZ_LOCALE222_PENDING FormatError"));
  std::swap(phone.catalogue, phone.told);

  phone.broken = true;
  phone.language.SyncLanguage222("en");
  EXPECT_TRUE(log.Has("QZ_LOCALE222_BRIDGE_PENDING ModuleError"));
  EXPECT_EQ(phone.language.ServerText("Kaptál 3 almát"), "You got 3 apples");

  phone.broken = false;
  phone.language.SyncLanguage222("en");
  EXPECT_EQ(phone.told, "en ");
}

TEST(DisplayLanguage, LabelsOfTheServerAreReadByThePhoneAndThenTranslated) {
  Phone phone;
  phone.broken = true;
  EXPECT_EQ(phone.language.ServerText("[LC;1]"), "A szöveg betöltése folyamatban…");
  phone.broken = false;
  phone.language.SyncLanguage222("en");
  EXPECT_EQ(phone.language.ServerText("[LC;1]"), "You got 5 apples");
  EXPECT_EQ(phone.texts->Calls("displayText"), 2);
}

}  // namespace
