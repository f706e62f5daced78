/*
 * Plays logins and connection tests on the entry screen. A test scripts what the session's calls
 * answer, "tick" above all, presses buttons, lets time pass, and then reads the texts on the
 * screen or the calls that were recorded. A scripted answer stays until the next Says for the same
 * call, so it has to be set before the step that should meet it. The first test puts a practice
 * session in place of the script and goes all the way into the world.
 */
#include <gtest/gtest.h>

#include "companions/practice_session.h"
#include "engine/base/log.h"
#include "engine/modules/modules.h"
#include "entry/entry.h"
#include "entry/login_fields.h"
#include "session/world_document.h"
#include "tests/support/at_the_harbour.h"
#include "ui/notices.h"

namespace {

using Calls = std::vector<std::string>;

TEST(SignIn, LeadsANewPlayerIntoTheVillage) {
  AtTheHarbour client;
  client.engine.modules.Add("hu.skelna.mobile.ClientNative",
                            std::make_shared<PracticeSession>(client.engine.clock));
  client.SignIn();
  ASSERT_TRUE(client.Until([&] { return client.Shows("Készen áll a belépésre"); }));
  client.Press("Belépés a világba");
  EXPECT_TRUE(client.Until([&] { return client.game.WorldShows(); }));
}

TEST(SignIn, SendsWhatIsTypedAndKeepsNoPassword) {
  AtTheHarbour client;
  const LogCapture log;
  // The spaces around the name are dropped, but those of the password belong to it: "tit ok "
  // shows seven dots and is sent with its last space.
  client.FillIn(" Őrző ", "tit ok ");
  EXPECT_TRUE(client.Shows("•••••••"));
  EXPECT_FALSE(client.Shows("tit ok "));
  client.session->calls.clear();
  client.Press("Belépés a játékba");
  // Cuts off the calls that follow the first four. Were there fewer, empty entries would fill up
  // the list and the comparison would fail.
  client.session->calls.resize(4);
  // The language and the channel have to be told before the login. The name goes out in
  // Windows-1250, where Ő is D5 and ő is F5.
  EXPECT_EQ(client.session->calls, (Calls{"language(1)", "systemAction(\"login_channel239\", [1])",
                                          "login(<\xD5rz\xF5>, <tit ok >, <practice phone>)",
                                          "systemAction(\"pc_skill_rules\", [122])"}));
  EXPECT_TRUE(client.game.entry->fields->password.Empty());
  for (const LogLine& line : log.Lines()) EXPECT_EQ(line.text.find("tit ok"), line.text.npos) << line.text;
}

TEST(SignIn, SendsNothingThatTheServerWouldReadAsSomethingElse) {
  // Windows-1250 has ő and ß, so the first name passes and the Cyrillic password is refused. It
  // has no ñ, and the second name must be refused rather than sent with another letter in its
  // place.
  constexpr const char* cases[][3] = {
      {"Hőß", "титок", "A jelszó érvénytelen karaktert tartalmaz."},
      {"Hñs", "titok?", "A felhasználónév érvénytelen karaktert tartalmaz."},
  };
  for (const auto& [name, password, told] : cases) {
    AtTheHarbour client;
    client.FillIn(name, password);
    client.session->calls.clear();
    client.Press("Belépés a játékba");
    client.Frames(1);
    EXPECT_TRUE(client.Shows(told)) << name;
    EXPECT_EQ(client.session->Calls("login") + client.session->Calls("systemAction"), 0) << name;
  }
}

// What the player reads after a login that leads nowhere.
TEST(SignIn, SaysWhyThereIsNoWayIn) {
  struct Case {
    const char* name;
    void (*prepare)(SessionScript&);
    double seconds;
    const char* text;
  };
  // The seconds let the answer arrive, mostly 1. The silent server needs 41, just beyond the 40
  // that a login waits.
  const Case cases[] = {
      {"wrong password",
       [](auto& s) { s.Says("tick", QzWorldSnapshot{.stage = "error", .message = "Hibás jelszó."}); }, 1,
       "Hibás jelszó."},
      {"full channel",
       [](auto& s) { s.Says("tick", QzWorldSnapshot{.stage = "error", .message = "A csatorna megtelt."}); },
       1, "A csatorna megtelt."},
      {"unknown channel", [](auto& s) { s.Says("systemAction", false); }, 1,
       "Nem sikerült elindítani a Halvanor-kapcsolatot. Ellenőrizd az internetkapcsolatot."},
      {"silent server", [](auto& s) { s.Says("tick", QzWorldSnapshot{.stage = "connecting"}); }, 41,
       "A Halvanor nem válaszolt időben. Ellenőrizd az internetkapcsolatot és próbáld újra."},
      {"no module", [](auto& s) { s.Fails("login", "TimeoutError"); }, 1, "Android-híd hiba: TimeoutError"},
      {"damaged answer", [](auto& s) { s.Says("tick", "{"); }, 1, "Állapotfeldolgozási hiba: FormatError"},
  };
  for (const Case& c : cases) {
    AtTheHarbour client;
    // Scripted before SignIn, as some of the cases fail in the very calls that it makes.
    c.prepare(*client.session);
    client.SignIn();
    client.Seconds(c.seconds);
    EXPECT_TRUE(client.Shows(c.text)) << c.name;
    EXPECT_TRUE(client.Shows("Vándor")) << c.name;  // one needn't type it again
    EXPECT_TRUE(client.Shows("Jelszó megadása…")) << c.name;
  }
}

TEST(SignIn, ASecondTryKnowsNothingOfTheFirst) {
  AtTheHarbour client;
  client.session->Says("tick", QzWorldSnapshot{.stage = "error", .message = "Hibás jelszó."});
  client.SignIn();
  client.Seconds(1);
  // Takes the place of the scripted error, which would otherwise answer the second try too. The
  // old message must then be gone, and after 1 + 40 seconds the time-out is told instead.
  client.session->Says("tick", "");  // the server is slow
  client.TypePassword("titok");
  client.Press("Belépés a játékba");
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("Betöltés..."));
  EXPECT_FALSE(client.Shows("Hibás jelszó."));
  client.Seconds(40);
  EXPECT_TRUE(
      client.Shows("A Halvanor nem válaszolt időben. Ellenőrizd az internetkapcsolatot és próbáld újra."));
}

TEST(SignIn, WaitsOnForWhoComesBack) {
  AtTheHarbour client;
  client.session->Says("tick", QzWorldSnapshot{.stage = "connecting"});
  client.SignIn();
  client.engine.SetPaused(true);
  // A minute passes while the game is paused, more than the 40 seconds of the whole wait. It must
  // not count: 39 seconds after the return the login still waits, and 2 later it is over.
  client.engine.clock.Advance(60);
  client.engine.SetPaused(false);
  client.Frames(1);
  client.Seconds(39);
  EXPECT_TRUE(client.Shows("Betöltés..."));
  client.Seconds(2);
  EXPECT_TRUE(client.Shows("Belépés a játékba"));
}

TEST(SignIn, TellsWhatBecameOfAConnectionTest) {
  AtTheHarbour client;
  const auto test = [&](const char* stage) {
    // The button shows the last good result as its label, so the next test has to look for either
    // text.
    client.Press(client.Shows("Kapcsolat rendben") ? "Kapcsolat rendben" : "Kapcsolatpróba");
    client.session->Says("tick", QzWorldSnapshot{.stage = stage});
    client.Seconds(1);
  };
  test("checked");
  EXPECT_TRUE(client.Shows("Kapcsolat rendben"));
  test("error");
  EXPECT_TRUE(client.Shows("Az éles Halvanor most nem érhető el."));
  EXPECT_TRUE(client.Shows("Kapcsolatpróba"));
  test("connecting");
  EXPECT_TRUE(client.Shows("Betöltés..."));
  // With the second inside the helper this makes 21, beyond the 20 that a connection test waits.
  client.Seconds(20);
  EXPECT_TRUE(
      client.Shows("A Halvanor nem válaszolt időben. Ellenőrizd az internetkapcsolatot és próbáld újra."));
  EXPECT_EQ(client.session->Calls("login"), 0);
}

TEST(SignIn, AConnectionTestDoesNotSwallowALogin) {
  AtTheHarbour client;
  client.FillIn("Vándor", "titok");
  client.session->Says("tick", "");  // nothing is known yet
  client.Press("Kapcsolatpróba");
  client.TypePassword("titok");
  client.Press("Belépés a játékba");
  client.Frames(1);
  // The press is turned away while the test still waits, yet the password stays: after "checked"
  // the same button signs in without typing it again.
  EXPECT_EQ(client.session->Calls("login"), 0);
  client.session->Says("tick", QzWorldSnapshot{.stage = "checked"});
  client.Seconds(1);
  client.Press("Belépés a játékba");
  client.Frames(1);
  EXPECT_EQ(client.session->Calls("login"), 1);
}

TEST(SignIn, ALongReasonCanBeReadToItsEnd) {
  AtTheHarbour client;
  std::string reason;
  // 60 times 14 characters make 840, too many to be seen at once.
  for (int i = 0; i < 60; ++i) reason += "Karbantartás. ";
  SetMessage(reason);
  client.Frames(1);
  int pressed = 0;
  // Ends only when the arrow is gone, so getting past the loop shows that the end of the text can
  // be reached.
  for (; client.Shows("↓"); ++pressed) client.Press("↓");
  EXPECT_GT(pressed, 0);
  client.Press("↑");
  client.Frames(1);
  EXPECT_TRUE(client.Shows("↓"));
}

TEST(SignIn, ALostConnectionLeadsBackToTheHarbour) {
  AtTheHarbour client;
  QzWorldSnapshot world{.stage = "world-loading", .worldEpoch = 1};
  world.main = QzActorSnapshot{.id = 3, .x = 921600 + 25600, .y = 230400 + 25600};
  // Set before SignIn, so the login leads straight to loading a world. The error then comes as a
  // lost connection and not as a refused login.
  client.session->Says("tick", world);
  client.SignIn();
  client.session->Says("tick", QzWorldSnapshot{.stage = "error", .message = "A kapcsolat megszakadt."});
  client.Seconds(3);
  EXPECT_TRUE(client.Shows("A kapcsolat megszakadt."));
  EXPECT_TRUE(client.Shows("Belépés a játékba"));
}

}  // namespace
