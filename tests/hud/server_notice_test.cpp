/*
 * Checks how long a notice of the server stays on the screen and where it stands. The notice is
 * part of the world document, so each test tells it, lets time pass and tells the world again
 * without it. A panel opened in between covers it, and the time it could not be seen is made up
 * for later.
 */
#include <gtest/gtest.h>

#include "control/control.h"
#include "hud/hud.h"
#include "session/letters_document.h"
#include "tests/hud/playing.h"
#include "ui/panels.h"

namespace {

// The server tells it for eight seconds.
struct Told : Playing {
  // Tells the notice and lets the given number of seconds pass while nothing covers it.
  explicit Told(double before) {
    world.notice = text;
    Tell();
    Seconds(before);
  }
  void TellNone() {
    world.notice.clear();
    Tell();
  }
  const std::string text = "A kereskedés megszakadt.";
};

TEST(ServerNotice, ShowsAsLongAsItIsTold) {
  Told client(8);
  EXPECT_TRUE(client.Shows(client.text));
  client.TellNone();
  EXPECT_FALSE(client.Shows(client.text));
}

TEST(ServerNotice, WaitsForWhoHasAWindowOverIt) {
  Told client(2);
  OpenPanel("Leltár");
  // Only the time in view counts. Two of the eight seconds had passed when the panel opened, so
  // about six are left once it closes: the notice still shows after five and is gone after eight.
  client.Seconds(6);
  client.TellNone();
  client.Seconds(20);
  TryCloseJourneyPanel();
  client.Seconds(5);
  EXPECT_TRUE(client.Shows(client.text));
  client.Seconds(3);
  EXPECT_FALSE(client.Shows(client.text));
}

TEST(ServerNotice, IsNoNewsAfterAMinute) {
  Told client(0);
  OpenPanel("Leltár");
  client.Seconds(8);
  client.TellNone();
  // The server stopped telling it 61 seconds ago, so closing the panel no longer brings it back.
  client.Seconds(61);
  TryCloseJourneyPanel();
  client.Seconds(1);
  EXPECT_FALSE(client.Shows(client.text));
}

TEST(ServerNotice, StandsBetweenASelectedPlayerAndANewLetter) {
  Told client(0);
  client.world.actors = {{.id = 4, .type = ActorType::player, .x = villageX, .y = villageY, .name = "Lili"}};
  client.Tell();
  client.game.control->selection.PlayerTappedV166(client.world.actors[0]);
  // An empty list is told first, so that the letter in the second one counts as newly arrived and
  // gets its button.
  client.session->Says("letters", QzLetters{.revision = 1, .letters = std::vector<QzLetter>()});
  client.Seconds(1);
  client.session->Says("letters", QzLetters{.revision = 2, .letters = {{{1, "Bori kosara"}}}});
  client.Seconds(1);
  const Rect notice = client.screen.FindText(client.text)->pixels;
  EXPECT_FALSE(notice.Overlaps(client.game.hud->targetPlate));
  EXPECT_FALSE(notice.Overlaps(client.screen.FindControl("Bori kosara")->rect));
}

}  // namespace
