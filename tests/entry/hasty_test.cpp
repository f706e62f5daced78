/*
 * Checks that fast or repeated taps do what the first button says and nothing that later appears
 * in the same place. Hurried runs the client frame by frame and plays the server: it collects the
 * session's calls, changes its list accordingly and sends it after a set delay. The tests then
 * compare the requests made, the screen reached and the channel, which a stray tap could have
 * changed. The last test does the same for signing out of the world.
 */
#include <gtest/gtest.h>

#include "engine/device/preferences.h"
#include "entry/creation_layout.h"
#include "entry/selection_layout.h"
#include "platform/platform.h"
#include "platform/settings_desk.h"
#include "session/world_document.h"
#include "tests/support/at_the_harbour.h"
#include "tests/support/in_the_village.h"
#include "ui/panels.h"

namespace {

// A player who taps on, and a server that grants whatever it is asked for.
struct Hurried : Harbour {
  explicit Hurried(double lateness) : lateness(lateness) {
    // Stored before the sign-in screen comes up, so a stray tap on another channel shows as a
    // number other than 3.
    engine.preferences.SetInt("Qz.Login.Channel", 3);
    AcceptRules();
    FillIn("Vándor", "titok");
    Pass(1);
  }

  const double lateness;  // s
  QzWorldSnapshot list{.stage = "select",
                       .characters = {{.slot = 1, .level = 30, .race = 1, .id = 7, .name = "Lili"}},
                       .selection233 = {.schema = 233, .ready = true}};
  // The requests granted so far, in order and each with a space after it, as in "login select ".
  std::string asked;

  // Goes frame by frame through NextFrame, because the requests have to be collected and answered
  // in between; letting the time pass in one go would leave them unanswered.
  void Pass(double seconds) {
    for (const double end = engine.clock.Now() + seconds; engine.clock.Now() < end;) NextFrame();
  }
  void Choose(std::string_view button) {
    Press(button);
    // The delay of the server is added, so its answer has come and a second has passed before the
    // next step.
    Pass(1 + lateness);
  }
  void TapOnAt(std::string_view button) {
    // Looked up once, before the first tap, so all later taps hit the same spot whatever has come
    // there.
    const Vec2 place = screen.FindControl(button)->seen.Center();
    // Each pause counts twice, for holding and for letting go, so 10 makes a tap of 20 frames. The
    // mix of short and long ones lets taps fall at different moments of a change of screen.
    for (int pause : {2, 2, 10, 3, 7, 5, 10, 2, 4, 8, 10, 2, 6, 9}) {  // frames
      // Touches count from the bottom and the screen from the top of 720 units, so 411 becomes
      // 309.
      engine.input.TouchDown(0, {place.x, 720 - place.y});
      for (int i = 0; i < pause; ++i) NextFrame();
      engine.input.TouchUp(0);
      for (int i = 0; i < pause; ++i) NextFrame();
    }
    Pass(1);
  }

 private:
  // With no delay the answer goes out in the same round as the request and is read in the next
  // frame. There is one time for answering, so a further request puts off an answer that is still
  // due.
  void NextFrame() {
    Frames(1);
    for (const std::string& call : session->TakeCalls()) Grant(call);
    if (engine.clock.Now() < answerAt) return;
    session->Says("tick", list);
    answerAt = never;
  }
  // The name is what stands before the bracket. The list changes at once but is told later.
  // Entering is answered with a full channel, which keeps the player at the list. Other calls are
  // neither answered nor noted.
  void Grant(const std::string& call) {
    const std::string request = call.substr(0, call.find('('));
    if (request == "createStarter")
      list.characters.push_back({.slot = 0, .level = 1, .id = 8, .name = "Zsófi"});
    else if (request == "deleteCharacter")
      list.characters.clear();
    else if (request == "select")
      list.message = "A csatorna megtelt.";
    else if (request != "login")
      return;
    asked += request + ' ';
    answerAt = engine.clock.Now() + lateness;
  }

  // Later than any moment that a test reaches, so no answer is due.
  static constexpr double never = 1e9;
  double answerAt = never;
};

// The ways to each screen build on one another, and each step waits for its answer.
void ToTheList(Hurried& player) { player.Choose("Belépés a játékba"); }
void ToAnEmptyList(Hurried& player) {
  player.list.characters.clear();
  ToTheList(player);
}
void ToACreation(Hurried& player) {
  ToTheList(player);
  player.Choose("Üres hely");
  player.screen.Tap(QzPcEntryLayout::CreateName.Center());
  player.screen.Type("Zsófi");
  player.Choose("Kész");
}
void ToItsReview(Hurried& player) {
  ToACreation(player);
  player.Choose("ELLENŐRZÉS");
}
void ToADeletion(Hurried& player) {
  ToTheList(player);
  player.Choose("Karakter törlése…");
  player.screen.Tap({640, 411});
  player.screen.Type("1234567");
  player.Choose("Kész");
}

// Whoever taps on at a button does what it says, and nothing that has come to the same place since.
TEST(HastyTaps, PressNothingThatComesUnderTheFinger) {
  constexpr const char *harbour = "Belépés a játékba", *list = "KARAKTERVÁLASZTÁS",
                       *creation = "1 / 2   ·   Név és felszerelés",
                       *review = "2 / 2   ·   Áttekintés és létrehozás",
                       *deletion = "KARAKTER VÉGLEGES TÖRLÉSE";
  // What is pressed on which screen, which requests that may cause altogether, and where the
  // player must end up.
  struct Case {
    void (*go)(Hurried&);
    const char *button, *asked, *screen;
  };
  const Case cases[] = {
      {[](Hurried&) {}, "Belépés a játékba", "login ", list},
      {ToTheList, "‹ Vissza", "", harbour},
      {ToTheList, "Belépés a világba", "select ", list},
      {ToTheList, "Karakter törlése…", "", deletion},
      {ToAnEmptyList, "+  Új karakter", "", creation},
      {ToACreation, "ELLENŐRZÉS", "", review},
      {ToACreation, "Vissza a karakterválasztáshoz", "", list},
      {ToItsReview, "LÉTREHOZÁS", "createStarter ", list},
      {ToItsReview, "Választás módosítása", "", creation},
      {ToADeletion, "VÉGLEG TÖRLÖM: Lili", "deleteCharacter ", list},
      {ToADeletion, "Mégse · a karakter marad", "", list},
  };
  for (const Case& c : cases)
    for (const double lateness : {0.0, 1.0}) {
      Hurried player(lateness);
      c.go(player);
      // Getting to the screen has already made requests, such as the login, which must not count.
      player.asked.clear();
      player.TapOnAt(c.button);
      const std::string what = std::string(c.button) + ", answered after " + std::to_string(lateness) + " s";
      EXPECT_EQ(player.asked, c.asked) << what;
      for (const char* screen : {harbour, list, creation, review, deletion}) {
        // The deletion is a dialog over the list, whose title stays visible beneath it.
        const bool below = screen == list && c.screen == deletion;
        EXPECT_EQ(player.Shows(screen), screen == c.screen || below) << what << ": " << screen;
      }
      EXPECT_EQ(player.engine.preferences.GetInt("Qz.Login.Channel", 0), 3) << what;
    }
}

TEST(HastyTaps, WhoeverWaitsImpatientlyOpensNothing) {
  Hurried player(1);
  const Vec2 place = player.screen.FindControl("Belépés a játékba")->seen.Center();
  // The taps begin 0.55 s apart and the answer takes 1 s, so the later ones fall on the list that
  // has just opened and must not choose anything there.
  for (int tap = 0; tap < 4; ++tap) {
    player.engine.input.TouchDown(0, {place.x, 720 - place.y});
    player.Pass(0.1);
    player.engine.input.TouchUp(0);
    player.Pass(0.45);
  }
  EXPECT_TRUE(player.Shows("KARAKTERVÁLASZTÁS"));
}

// The list is not ready for the first four taps, 1.6 s in all, and then becomes so. Guarding
// against hasty taps must not lock out a player who keeps tapping: one of the next eight has to
// enter, and just once.
TEST(HastyTaps, WhoeverWaitsForTheListEntersOnceItIsThere) {
  Hurried player(0);
  player.list.selection233.ready = false;
  player.Choose("Belépés a játékba");
  const Vec2 place = QzSelectionLayout225(SafeCanvas()).Enter().Center();
  for (int tap = 0; tap < 12 && player.asked != "login select "; ++tap) {
    if (tap == 4) {
      player.list.selection233.ready = true;
      player.session->Says("tick", player.list);
    }
    player.engine.input.TouchDown(0, {place.x, 720 - place.y});
    player.Pass(0.1);
    player.engine.input.TouchUp(0);
    player.Pass(0.3);
  }
  EXPECT_EQ(player.asked, "login select ");
}

TEST(HastyTaps, SigningOutKeepsTheChannel) {
  InTheVillage player;
  player.engine.preferences.SetInt("Qz.Login.Channel", 5);
  // The village is where this player starts, so the session is left first and the world entered
  // again by way of the sign-in.
  player.game.LeaveLoginSession();
  player.Seconds(1);
  player.Press("Elfogadom a játékszabályzatot");
  LogIn(*player.game.session);
  player.Seconds(1);
  player.Press("Belépés a világba");
  ASSERT_TRUE(player.Until([&] { return player.game.WorldShows(); }));
  // The button for signing out is on this page of the settings.
  player.game.platform->settings->Page246(SettingsDesk::gameplay, 2);
  OpenPanel("Beállítások");
  player.Seconds(0.4);
  player.Press("Kijelentkezés");
  player.Seconds(1);
  // The place of the confirming button is kept, and the fifteen taps go on there for 90 frames
  // while the sign-in screen comes up beneath. They may neither sign in nor change channel 5.
  const Vec2 place = player.screen.FindControl("Folytatás")->seen.Center();
  for (int i = 0; i < 15; ++i) {
    player.engine.input.TouchDown(0, {place.x, 720 - place.y});
    player.Frames(3);
    player.engine.input.TouchUp(0);
    player.Frames(3);
  }
  EXPECT_TRUE(player.Shows("Belépés a játékba"));
  EXPECT_EQ(player.engine.preferences.GetInt("Qz.Login.Channel", 0), 5);
}

}  // namespace
