/*
 * Drives the settings panel as a finger would and checks the game, the stored preferences and the
 * texts on screen. A change reaches the game and the preferences at once, while writing them to
 * the device waits until the player rests or leaves the panel. Apart from the layout test, each
 * test starts in the village with the graphics page open. Helpers that let time pass hide the
 * unsaved moment, so the tests of saving press with the one that doesn't.
 */
#include "platform/settings_desk.h"

#include <gtest/gtest.h>

#include "audio/audio.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "hud/hud.h"
#include "platform/mobile_power.h"
#include "platform/platform.h"
#include "platform/settings_layout.h"
#include "tests/support/in_the_village.h"
#include "ui/panels.h"
#include "ui/ui.h"
#include "world/weather.h"
#include "world/world.h"

namespace {

using Desk = SettingsDesk;

TEST(SettingsLayout, FollowsTheSafeArea) {
  // The phone's frame keeps margins of 20 and 16. The wide one stops at 1440 by 768 and is
  // centred: (2400 - 1440) / 2 = 480 and (1000 - 768) / 2 = 116.
  const QzSettingsLayout246 phone({0, 0, 1280, 720}), wide({0, 0, 2400, 1000});
  EXPECT_EQ(phone.Frame, Rect(20, 16, 1240, 688));
  // This is 21.2 % of 1240. The same share of 1440 would be about 305, but the wide rail ends at
  // 284.
  EXPECT_FLOAT_EQ(phone.Rail.width, 262.88f);
  EXPECT_EQ(phone.Body.y, 178);
  EXPECT_EQ(wide.Frame, Rect(480, 116, 1440, 768));
  EXPECT_EQ(wide.Rail.width, 284);
  // Three cells of 100 and two gaps of 10 fill the 320, so the third cell starts at 2 * 110 = 220.
  EXPECT_EQ(QzSettingsLayout246::Cell(2, 3, {0, 0, 320, 50}), Rect(220, 0, 100, 50));
}

struct AtTheDesk : InTheVillage {
  AtTheDesk() { Open(Desk::graphics, 0); }

  void Open(int category, int page) {
    game.platform->settings->Page246(category, page);
    OpenPanel("Beállítások");
    Seconds(0.4);
  }
  // This hides the Client's own Press for texts; the using declaration below brings back the
  // overloads for keys.
  void Press(std::string_view text) {
    Client::Press(text);
    Seconds(0.4);  // a double tap on a tab presses nothing of the next page
  }
  using Client::Press;
  // On the card that says so.
  void PressBeside(std::string_view name, std::string_view button) {
    // Takes the first button with that text, in the order of the screen's items, that lies lower
    // than the name. No time passes after the tap, so a caller can still see the change unsaved.
    // The name must be on the screen, as the result of the search is used unchecked.
    const Rect card = screen.FindText(name)->rect;
    for (const GuiItem& item : screen.Items())
      if (item.text == button && item.rect.y > card.y) return screen.Tap(item.rect.Center());
    FAIL() << "There is no " << button << " below " << name;
  }
  // The -1 tells a key that was never stored from a real value.
  float Stored(const char* key) { return engine.preferences.GetFloat(key, -1); }
};

TEST(SettingsDesk, WhatIsSetCountsAtOnceAndIsSavedAMomentLater) {
  AtTheDesk client;
  const Preferences& preferences = client.engine.preferences;
  client.Open(Desk::sound, 0);
  const Rect& name = client.screen.FindText("Háttérzene")->rect;
  const float middle = name.y + 65;
  client.screen.Drag({name.x + 300, middle}, {name.x + 500, middle}, 30);
  const float volume = client.game.audio->musicVolume;
  EXPECT_GT(volume, 0.4f);
  // The preference already holds the new value; Unsaved speaks only of writing it to the device.
  EXPECT_EQ(client.Stored("QzMusicVolume"), volume);
  EXPECT_TRUE(preferences.Unsaved());
  EXPECT_TRUE(client.Shows("Módosítás mentése…"));
  client.Seconds(0.5);
  EXPECT_FALSE(preferences.Unsaved());
  EXPECT_TRUE(client.Shows("Mentés ezen a készüléken"));

  // Another panel, closing and pausing must each save by themselves: no frame runs between leaving
  // and the check.
  const std::function<void()> leave[] = {[] { OpenPanel("Leltár"); }, [] { TryCloseJourneyPanel(); },
                                         [&] { client.game.OnPause(true); }};
  for (const auto& left : leave) {
    client.Open(Desk::sound, 0);
    client.PressBeside("Hangeffektek", "+");
    EXPECT_TRUE(preferences.Unsaved());
    left();
    EXPECT_FALSE(preferences.Unsaved());
  }
}

TEST(SettingsDesk, TellsWhatTheDeviceCantDraw) {
  AtTheDesk client;
  client.engine.graphics.facts.halfFloatTargets = false;
  client.Press("Ultra");
  EXPECT_TRUE(client.Shows("HDR helyett normál színtartományú feldolgozás aktív."));
  client.Press("Normál");
  EXPECT_FALSE(client.Shows("HDR helyett normál színtartományú feldolgozás aktív."));
}

TEST(SettingsDesk, TheMinimapGrowsUnderTheFingerAndIsSavedOnceItRests) {
  AtTheDesk client;
  client.Open(Desk::interface, 1);
  const std::string before = client.engine.preferences.GetText("QzHudLayoutV062");
  client.PressBeside("Minitérkép mérete", "+");
  // The HUD follows at once, while the stored layout stays as it was until half a second has
  // passed.
  EXPECT_FLOAT_EQ(client.game.hud->layout.MinimapSize(), 1.05f);
  EXPECT_EQ(client.engine.preferences.GetText("QzHudLayoutV062"), before);
  client.Seconds(0.5);
  EXPECT_NE(client.engine.preferences.GetText("QzHudLayoutV062"), before);
}

TEST(SettingsDesk, LevelsEndAtTheirLimits) {
  AtTheDesk client;
  // From 1.58 the first press reaches 1.6 and the second must stay there.
  client.engine.preferences.SetFloat("QzCameraSensitivityV062", 1.58f);
  client.Open(Desk::controls, 0);
  for (int i = 0; i < 2; ++i) {
    client.PressBeside("Kamera érzékenysége", "+");
    EXPECT_EQ(client.Stored("QzCameraSensitivityV062"), 1.6f);
  }
  EXPECT_TRUE(client.Shows("160 %"));

  // The range from -0.25 to 1.5 is shown as 0 to 100 %, so 0.4 is 0.65 / 1.75, about 37 %.
  const std::pair<float, std::string_view> brightness[] = {{0.4f, "37 %"}, {-0.25f, "0 %"}, {1.5f, "100 %"}};
  client.Open(Desk::graphics, 0);
  for (const auto& [value, shown] : brightness) {
    client.engine.preferences.SetFloat("QzWorldBrightnessV066", value);
    client.Frames(1);
    EXPECT_TRUE(client.Shows(shown)) << shown;
  }
}

TEST(SettingsDesk, ChangesWhatTheWorldLooksLike) {
  AtTheDesk client;
  const World& world = *client.game.world;
  client.Press("Magas");
  EXPECT_EQ(world.Quality(), 2);
  client.Press("Fény és időjárás");
  client.Press("Eső");
  EXPECT_EQ(world.weather->SelectedMode246(), 2);
  client.Press("Automatikus · Budapest ideje szerint");
  EXPECT_TRUE(world.weather->Automatic());
  // -1 stands for the automatic weather, where a chosen one has its own number.
  EXPECT_EQ(client.engine.preferences.GetInt("QzLocalWeatherV246"), -1);
  client.Press("Teljesítmény");
  for (int i = 0; i < 2; ++i) {  // the second time it is chosen already
    client.Press("60 FPS · folyamatos");
    EXPECT_EQ(client.game.platform->power->PreferredFrames(), 60);
  }
}

TEST(SettingsDesk, AsksBeforeItDoesWhatIsHardToUndo) {
  AtTheDesk client;
  client.Open(Desk::controls, 1);
  const Rect before = client.game.hud->HudRect("attack");
  client.Press("Balkezes kiosztás");
  client.screen.Tap(client.screen.FindText("Hang")->rect.Center());  // the rail waits for the answer
  EXPECT_TRUE(client.Shows("Balkezes kiosztás alkalmazása?"));
  // Escape takes back the question and leaves the panel below it open, with the buttons where they
  // were.
  client.Press(Key::Escape);
  EXPECT_FALSE(client.Shows("Balkezes kiosztás alkalmazása?"));
  EXPECT_EQ(client.game.panel, "Beállítások");
  EXPECT_EQ(client.game.hud->HudRect("attack"), before);

  client.Press("Balkezes kiosztás");
  client.Press("Alkalmazás");
  EXPECT_LT(client.game.hud->HudRect("attack").x, 100);
  client.Press("Vissza");
  EXPECT_EQ(client.game.panel, "");

  client.Open(Desk::gameplay, 2);
  client.Press("Kijelentkezés");
  client.game.OnPause(true);
  client.game.OnPause(false);
  client.Seconds(0.4);
  EXPECT_FALSE(client.Shows("Kijelentkezel a játékból?")) << "who comes back has forgotten the question";
  client.Press("Kijelentkezés");
  client.Press("Folytatás");
  EXPECT_NE(client.game.Stage(), "playing");
}

TEST(SettingsDesk, OpensWhereItWasLeft) {
  AtTheDesk client;
  client.Press("Játékmenet");
  client.Press("Fiók");
  client.Press("Hang");
  TryCloseJourneyPanel();
  OpenPanel("Beállítások");
  client.Seconds(0.4);
  EXPECT_TRUE(client.Shows("Háttérzene"));
  client.Press("Játékmenet");
  EXPECT_TRUE(client.Shows("Játékmenet és fiók"));
  // There is no page 9, so the desk falls back to the last one.
  client.Open(Desk::controls, 9);
  EXPECT_TRUE(client.Shows("Saját gombkiosztás")) << "the last page";
}

}  // namespace
