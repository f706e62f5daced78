/*
 * Checks the order in which a frame calls the phone and the session, and which layer of the
 * interface is drawn, or gets a press, before another. The order of calls is read from one list on
 * the session. The order of drawing is read from the texts on the screen, after a test has opened
 * a panel and set a message.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/preferences.h"
#include "engine/input/input.h"
#include "engine/modules/local_module.h"
#include "tests/support/in_the_village.h"
#include "tests/support/logged_in.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

using Calls = std::vector<std::string>;

constexpr const char* playing =
    R"({"stage": "playing", "worldEpoch": 7, "main": {"id": 3, "x": 969600, "y": 274800}})";

// The phone's modules write down each call in one list, and every frame is long enough for all polls.
struct Recorded : LoggedIn {
  // At "connecting" the frame polls only the phone and the tick. The polls of the world join in
  // once a test says "playing".
  Recorded() : LoggedIn(R"({"stage": "connecting"})") {
    // Writes into the list that also holds the session's own calls, so that one comparison covers
    // the order among both.
    const auto note = [this](std::string call) { session->calls.push_back(std::move(call)); };
    auto edges = std::make_shared<LocalModule>(), display = std::make_shared<LocalModule>(),
         memory = std::make_shared<LocalModule>();
    edges->On("snapshot", [note](PhoneObject) { return note("edges"), std::string("{}"); });
    display->On("refresh", [note](PhoneObject) { note("refresh"); });
    display->On("snapshot", [note] { return note("insets"), std::string("{}"); });
    // Stands in the expected list for the start of a world load, between "quest()" and
    // "systems()".
    memory->On("getPss", [note] { return note("a world load begins"), int64_t{1}; });
    engine.modules.Add("hu.skelna.mobile.QzEdges249", edges);
    engine.modules.Add("hu.skelna.mobile.QzAndroidScreen", display);
    engine.modules.Add("android.os.Debug", memory);
    engine.clock.SetFrameLength(2);
  }
};

TEST(Order, OfAFrame) {
  Recorded client;
  client.Frames(1);
  EXPECT_EQ(client.session->TakeCalls(), (Calls{"edges", "refresh", "insets", "tick()"}));
  client.session->Says("tick", playing);
  client.Frames(1);
  // Drops the frame that first hears of the world. As tick() comes last in a frame, the polls of
  // the world can't all be expected before the next one.
  client.session->TakeCalls();
  client.Frames(1);
  EXPECT_EQ(client.session->TakeCalls(),
            (Calls{"edges", "refresh", "insets", "chat()", "quest()", "a world load begins", "systems()",
                   "inventory()", "skills()", "shop()", "letters()", "emotions()", "tick()"}));
}

TEST(Order, OfAnInterfacePass) {
  InTheVillage client;
  OpenPanel("Próba");
  SetMessage("Elfogyott a hely.");
  client.Frames(2);
  Calls texts = client.screen.Texts();
  const auto panel = std::ranges::find(texts, "Próba");
  // The search ends at the panel and returns that end if "TP" isn't found, so being unequal means
  // that the HUD was drawn earlier.
  EXPECT_NE(std::find(texts.begin(), panel, "TP"), panel) << "the HUD";
  texts.erase(texts.begin(), panel);
  // Compares the whole rest, so anything drawn between the panel and the message, or after its
  // "×", fails too.
  EXPECT_EQ(texts, (Calls{"Próba", "RENDSZERÜZENET · később a Beállításokban visszaolvasható",
                          "Elfogyott a hely.", "×"}))
      << "the panel, and what the player is told above it";
}

TEST(Order, WithoutAWorldNothingLiesOverTheEntryScreen) {
  LoggedIn client(playing);
  client.Frames(4);
  OpenPanel("Próba");
  SetMessage("Elfogyott a hely.");
  client.Frames(2);
  // The session says "playing" already, but the loading screen still stands. The exact list proves
  // that neither the panel nor the message was drawn with it.
  EXPECT_EQ(client.screen.Texts(), (Calls{"Betöltés...", "Betöltés..."}));
}

TEST(Order, TheDeadSeeNoPanels) {
  LoggedIn client(R"({"stage": "playing", "worldEpoch": 7,
                      "main": {"id": 3, "x": 969600, "y": 274800, "dead": true}})");
  ASSERT_TRUE(client.Until([&] { return client.game.WorldShows(); }));
  client.Press(Key::I);
  EXPECT_EQ(client.game.panel, "");
  // Goes past the key that was refused above, to check that the drawing holds the panel back as
  // well.
  OpenPanel("Próba");
  SetMessage("Elfogyott a hely.");
  client.Frames(2);
  EXPECT_FALSE(client.Shows("Próba"));
  EXPECT_FALSE(client.Shows("Elfogyott a hely."));
}

TEST(Order, AFailureStaysInItsRoom) {
  InTheVillage client;
  // Throws whenever the panel is drawn. Only the panel itself may be lost by that: the message
  // still shows, and Escape still closes the panel.
  client.game.ui->panels.rows.push_back({.names = {"Próba"}, .draw = [] { throw FormatError("party"); }});
  OpenPanel("Próba");
  SetMessage("Elfogyott a hely.");
  LogCapture log;
  client.Frames(2);
  EXPECT_GT(log.Count("ENGINE_CALL_FAILED"), 0);
  EXPECT_TRUE(client.Shows("Elfogyott a hely."));
  client.Press(Key::Escape);
  EXPECT_EQ(client.game.panel, "");
}

TEST(Order, TheToastGetsThePressesThatLieOnIt) {
  InTheVillage client;
  client.engine.input.mobile = true;
  constexpr Rect under{280, 0, 700, 90};
  int pressed = 0;
  const std::function<void()> buttons[] = {
      [&] { pressed += UiButtonV158(under, "Megveszem"); },
      [&] { pressed += BrowseButton245(under, "Megveszem", Theme().button); },
  };
  for (const auto& draw : buttons) {
    client.game.ui->panels.rows = {{.names = {"Bolt"}, .draw = draw, .ownWindow = true}};
    OpenPanel("Bolt");
    SetMessage("Elfogyott a hely.");
    client.Frames(1);
    // The "×" lies over the button, so a press that went through to it would be counted in
    // pressed.
    client.Press("×");
    client.Seconds(0.5);
    EXPECT_FALSE(client.Shows("Elfogyott a hely."));
    // Reads the count and sets it back to 0, so that the next press is counted by itself.
    EXPECT_EQ(std::exchange(pressed, 0), 0);
    client.Press("Megveszem");
    EXPECT_EQ(std::exchange(pressed, 0), 1);
    SetMessage("");
  }
}

TEST(Order, APanelCanLeadOutOfTheWorld) {
  InTheVillage client;
  client.game.ui->panels.rows = {{.names = {"Beállítások"}, .draw = [&] {
                                    // Ends the session in the middle of the panel's own drawing,
                                    // so the rest of that pass already runs without it.
                                    if (UiButtonV158({400, 300, 300, 60}, "Kijelentkezés"))
                                      client.game.LeaveLoginSession();
                                  }}};
  OpenPanel("Beállítások");
  client.Frames(1);
  client.Press("Kijelentkezés");
  client.Frames(2);
  EXPECT_EQ(client.game.Stage(), "idle");
}

TEST(Order, SettingsAreSavedBeforeThePhoneMayEndTheGame) {
  LoggedIn client;
  client.engine.preferences.SetText("QzLoginAccount", "Vándor");
  // No frame runs between the change and the pause, so the pause itself has to do the saving.
  client.engine.SetPaused(true);
  EXPECT_FALSE(client.engine.preferences.Unsaved());
}

}  // namespace
