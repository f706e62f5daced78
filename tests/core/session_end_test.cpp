/*
 * Ends a session in several ways and checks that nothing half done in it reaches the next one.
 * Guest signs in as it is built, Hear gives the client a new document and time to take it in, and
 * SignInAgain follows each of the ends.
 */
#include <gtest/gtest.h>

#include "companions/practice_world.h"
#include "session/world_document.h"
#include "tests/support/at_the_harbour.h"
#include "ui/ui.h"

namespace {

// Who has signed in to a server that says what the test writes.
struct Guest : AtTheHarbour {
  QzWorldSnapshot list{.stage = "select",
                       .characters = {{.slot = 1, .level = 30, .race = 1, .id = 7, .name = "Lili"}},
                       .selection233 = {.schema = 233, .ready = true}};
  QzWorldSnapshot world{.stage = "playing", .worldEpoch = 1};

  Guest() {
    // The playerId is the id of Lili in the list, so this is her world.
    world.main = QzActorSnapshot{.id = 3, .playerId = 7, .x = villageX, .y = villageY};
    FillIn("Vándor", "titok");
    Enter();
  }
  // Takes snapshots as well as plain text, so a damaged document travels the same way as a good
  // one.
  template <class Document>
  void Hear(const Document& document) {
    session->Says("tick", document);
    Seconds(0.3);
  }
  void Enter() {
    Press("Belépés a játékba");
    Hear(list);
  }
  void SignInAgain() {
    // Replaces the document that ended the session before the new login begins.
    Hear("");
    TypePassword("titok");
    Enter();
  }
};

constexpr struct {
  const char* how;
  // A plain function pointer is enough, as none of the lambdas captures anything.
  void (*happens)(Guest& guest);
} ends[] = {
    {"the server ends it", [](Guest& guest) { guest.Hear(QzWorldSnapshot{.stage = "error"}); }},
    {"a damaged document", [](Guest& guest) { guest.Hear("{"); }},
    {"the player leaves", [](Guest& guest) { guest.game.LeaveLoginSession(); }},
};

TEST(SessionEnd, NobodyFindsTheDeletionOfTheLastPlayer) {
  for (const auto& end : ends) {
    SCOPED_TRACE(end.how);
    Guest guest;
    guest.Press("Karakter törlése…");
    guest.screen.Tap({640, 411});
    guest.screen.Type("1234567");
    end.happens(guest);
    guest.SignInAgain();
    EXPECT_TRUE(guest.Shows("Belépés a világba"));
    // Lili is in the list again, so the question could come back if the client still remembered
    // it.
    EXPECT_FALSE(guest.Shows("VÉGLEG TÖRLÖM: Lili"));
  }
}

// Whatever is typed on the entry screens isn't for other players.
TEST(SessionEnd, ClosesTheChatAndItsKeyboard) {
  Guest guest;
  const auto open = [&] {
    guest.Hear(guest.world);
    ASSERT_TRUE(guest.Until([&] { return guest.game.WorldShows(); }));
    // The chat was open when the last session ended, and it mustn't open by itself in the new one.
    EXPECT_EQ(guest.game.panel, "");
    OpenPanel("Csevegés");
    guest.Frames(1);
  };
  const auto chat = [&] {
    open();
    guest.Press("Írj üzenetet…");  // which nobody has done yet
    guest.screen.Type("Halló");
  };
  for (const auto& end : ends) {
    SCOPED_TRACE(end.how);
    chat();
    end.happens(guest);
    // Typed with the chat's keyboard just gone. If the text still reached the chat, the next round
    // wouldn't find the empty field's hint to press.
    guest.screen.Type("titok");
    guest.SignInAgain();
  }
  chat();
  guest.Hear(guest.list);  // the way back to the characters
  guest.screen.Type("Lili");
  open();
  // Going back to the characters doesn't end the session, so the unsent text stays, without the
  // "Lili" typed meanwhile.
  EXPECT_TRUE(guest.Shows("Halló"));
}

}  // namespace
