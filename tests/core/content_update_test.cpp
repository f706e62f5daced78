/*
 * Gives the phone's update module scripted answers and checks how the game behaves around an
 * update. Ready serves the background check: a test changes the phase or the outcome midway and
 * lets time pass. ComeBack asks for a check, which waits while a world or a login would be
 * disturbed, and found content leads through applying and committed to a relaunch. The UpdateCheck
 * tests use the plain Client and drive the check that is started with Begin and has a screen of
 * its own.
 */
#include "core/content_update.h"

#include <gtest/gtest.h>

#include "core/update_check.h"
#include "entry/entry.h"
#include "entry/login_fields.h"
#include "entry/sign_in.h"
#include "session/world_document.h"
#include "tests/support/client.h"
#include "tests/support/log_in.h"
#include "ui/kit.h"

namespace {

// The game is ready, and its update module is in the phase that the test says.
struct Ready : Client {
  std::string phase = "idle";
  std::string outcome = "looking";  // of a check

  explicit Ready(const Options& options = {}) : Client({{{.state = "bundled"}}}, options) {
    // Reads the field at the time of the call, so a later change of phase is what the module
    // reports from then on.
    updates->On("phase250", [this] { return phase; });
    updates->On("probe250", [this](PhoneObject) {
      phase = outcome;
      return true;
    });
    updates->On("apply250", [](PhoneObject) { return true; });
    updates->On("relaunch250", [](PhoneObject, bool) { return true; });
    Seconds(1);
  }
  void ComeBack() {  // from the background, which asks for a check
    engine.SetPaused(true);
    engine.SetPaused(false);
    Frames(1);
  }
  int Checks() const { return updates->Calls("probe250"); }
};

TEST(ContentUpdate, NewContentRestartsTheGame) {
  Ready client({.language = "en"});
  client.ComeBack();
  EXPECT_EQ(client.Checks(), 1);
  client.phase = "found";
  client.Seconds(0.3);
  EXPECT_GE(client.updates->Calls("apply250"), 1);
  EXPECT_TRUE(client.game.contentUpdate->block250);

  client.updates->Play({{{.state = "download", .total = 100, .transferStarted223 = true}}});
  client.phase = "applying";
  client.Seconds(0.3);
  EXPECT_TRUE(client.Shows("Downloading updates…"));

  client.phase = "committed";
  client.Seconds(0.3);
  EXPECT_TRUE(client.Shows("Update applied · restarting the game"));
  // The message has to be seen: 5 s without focus don't count, and the relaunch follows within 2.7
  // s of the focus coming back.
  client.engine.SetFocused(false);
  client.Seconds(5);
  EXPECT_EQ(client.updates->Calls("relaunch250"), 0) << "the player hasn't seen it";
  client.engine.SetFocused(true);
  client.Seconds(2.7);
  EXPECT_EQ(client.updates->Calls("relaunch250"), 1);
}

TEST(ContentUpdate, WaitsUntilThePlayerHasNothingToLose) {
  Ready client;
  client.game.state = std::make_shared<QzWorldSnapshot>(QzWorldSnapshot{.stage = "playing"});
  client.ComeBack();
  client.Seconds(1);
  EXPECT_EQ(client.Checks(), 0);
  // The request from ComeBack was kept, so the next frame without a world checks without being
  // asked again.
  client.game.state = nullptr;
  client.Frames(1);
  EXPECT_EQ(client.Checks(), 1);
}

TEST(ContentUpdate, WaitsForALoginThatIsOnItsWay) {
  Ready client;
  client.game.entry->fields->account = "Vándor";
  client.game.entry->fields->password = Secret("titok");
  // The login is begun but not finished, which must hold back the check just as a running game
  // does.
  client.game.entry->signIn->Login();
  client.ComeBack();
  client.Seconds(1);
  EXPECT_EQ(client.Checks(), 0);
}

TEST(ContentUpdate, FailuresAreTriedAgainLessAndLess) {
  Ready client;
  client.outcome = "failed";
  client.ComeBack();
  // The pause doubles from 30 s and stays at 480. For 240, nothing may happen by 238 s, but one
  // check must have come by 240.1 s. The extra 0.1 s adds up to 0.6 s over the six rounds, still
  // inside the margin of 2 s.
  for (const int pause : {30, 60, 120, 240, 480, 480}) {
    SCOPED_TRACE(pause);
    const int before = client.Checks();
    client.Seconds(pause - 2);
    EXPECT_EQ(client.Checks(), before);
    client.Seconds(2.1);
    EXPECT_EQ(client.Checks(), before + 1);
  }
}

TEST(ContentUpdate, ContentOfAnotherRangeHoldsTheGame) {
  Ready client;
  client.outcome = "incompatible";
  client.ComeBack();
  client.Seconds(0.3);
  EXPECT_TRUE(
      client.Shows("Ez a programverzió jelenleg nem támogatott. A részletekhez nyisd meg újra a "
                   "Halvanort. A játékadataid megmaradtak."));
  // The second check comes after 30 s and the third after 30 more, where a failure would wait 60.
  // The third one sets the phase to idle, which lets the game go.
  client.Seconds(30);
  EXPECT_EQ(client.Checks(), 2);
  client.outcome = "idle";
  client.Seconds(30);
  EXPECT_FALSE(client.game.contentUpdate->block250);
}

TEST(ContentUpdate, GoesOnAfterTheGameWasSwitchedOff) {
  Ready client;
  client.ComeBack();
  client.phase = "found";
  client.Seconds(0.3);
  // The phase moves on while the game is switched off, so on its return the game meets committed
  // without having seen the steps between.
  client.game.SetEnabled(false);
  client.phase = "committed";
  client.Seconds(1);
  client.game.SetEnabled(true);
  client.Seconds(3);
  EXPECT_EQ(client.updates->Calls("relaunch250"), 1);
}

TEST(ContentUpdate, TheGameRestsBehindIt) {
  Ready client;
  client.ComeBack();
  client.phase = "found";
  client.Seconds(0.3);
  // The session already has a stage to show, yet the game stays idle until the phase leaves found.
  client.session->Says("tick", QzWorldSnapshot{.stage = "select"});
  LogIn(*client.game.session);
  client.Seconds(1);
  EXPECT_EQ(client.game.Stage(), "idle");
  client.phase = "idle";
  client.Seconds(0.3);
  EXPECT_EQ(client.game.Stage(), "select");
}

TEST(ContentUpdate, AReusedContentIsCheckedSoonAfterTheStart) {
  Client client;
  // Reused content is checked without any ComeBack, between 14 and 16 s after the start.
  client.updates->On("takeReused250", [] { return true; });
  client.updates->On("probe250", [](PhoneObject) { return true; });
  client.Seconds(14);
  EXPECT_EQ(client.updates->Calls("probe250"), 0);
  client.Seconds(2);
  EXPECT_EQ(client.updates->Calls("probe250"), 1);
}

TEST(UpdateCheck, EndsWhenTheModuleHandsBack) {
  struct Case {
    const char *result, *message;
  };
  const Case cases[] = {
      {"current", "Nincs újabb programfrissítés. Indulhat a játék."},
      {"later", "Most a jelenlegi verzióval játszol. A javítást később a Frissítések gombbal éred el."}};
  for (const Case& c : cases) {
    Client client;
    client.Seconds(1);
    // inspect248 isn't scripted yet, so Begin fails, and that must not spoil the second try below.
    EXPECT_FALSE(client.game.updateCheck->Begin()) << "the module refuses";
    client.updates->On("inspect248", [](PhoneObject) { return true; });
    client.updates->On("return248", [] { return true; });
    // The search lasts 1 s before the module hands back, which the 1.5 s below cover. The result
    // decides the message.
    client.updates->Play({{{.state = "checking"}, 1}, {{.state = "entry-return", .result248 = c.result}}});
    EXPECT_TRUE(client.game.updateCheck->Begin());
    client.Frames(2);
    EXPECT_TRUE(client.Shows("Frissítés keresése…"));
    client.Seconds(1.5);
    EXPECT_FALSE(client.game.updateCheck->reviewScreen248);
    EXPECT_EQ(client.game.ui->messageText, c.message);
  }
}

TEST(UpdateCheck, GoesOnAfterTheGameWasSwitchedOff) {
  Client client;
  client.Seconds(1);
  client.updates->On("inspect248", [](PhoneObject) { return true; });
  client.updates->On("return248", [] { return true; });
  client.updates->Play({{{.state = "checking"}, 1}, {{.state = "entry-return"}}});
  client.game.updateCheck->Begin();
  client.Frames(2);
  // Off for two frames in the middle of the search; the return that follows must still close the
  // screen.
  client.game.SetEnabled(false);
  client.Frames(2);
  client.game.SetEnabled(true);
  client.Seconds(1.5);
  EXPECT_FALSE(client.game.updateCheck->reviewScreen248);
}

TEST(UpdateCheck, BeginsWithoutTheLastComplaint) {
  Client client;
  client.Seconds(1);
  client.updates->On("inspect248", [](PhoneObject) { return true; });
  // The module turns the choice down, which brings up the complaint that the next Begin must not
  // show again.
  client.updates->On("choose248", [](PhoneObject) { return false; });
  client.updates->Play({{{.state = "program-optional"}}});
  client.game.updateCheck->Begin();
  client.Frames(2);
  client.Press("Android-beállítás megnyitása");
  client.Frames(1);
  constexpr const char* complaint = "Egy pillanat múlva próbáld újra.";
  EXPECT_TRUE(client.Shows(complaint));
  client.updates->On("return248", [] { return true; });
  client.game.updateCheck->Return();
  client.game.updateCheck->Begin();
  client.Frames(1);
  EXPECT_FALSE(client.Shows(complaint));
}

TEST(UpdateCheck, ThePlayerCanTurnBackFromASearchThatNeverEnds) {
  Client client({{{.state = "bundled"}}});
  client.Seconds(1);
  client.updates->On("inspect248", [](PhoneObject) { return true; });
  // The search has no next state, and return248 isn't scripted either, yet the button has to close
  // the screen.
  client.updates->Play({{{.state = "checking"}}});
  client.game.updateCheck->Begin();
  client.Seconds(60);
  client.Press("Vissza a belépéshez");
  client.Frames(1);
  EXPECT_FALSE(client.game.updateCheck->reviewScreen248);
}

TEST(UpdateCheck, ThePlayerCanTurnBackFromAFailure) {
  Client client;
  client.Seconds(1);
  client.updates->On("inspect248", [](PhoneObject) { return true; });
  client.updates->On("return248", [] { return true; });
  // An exception from the module must end in a message with a way back, not in a crash.
  client.updates->On("snapshot", []() -> std::string { throw ModuleError("gone"); });
  client.game.updateCheck->Begin();
  client.Frames(2);
  EXPECT_TRUE(client.Shows("UPDATE_BRIDGE"));
  client.Press("Vissza a belépéshez");
  client.Frames(1);
  EXPECT_FALSE(client.game.updateCheck->reviewScreen248);
}

}  // namespace
