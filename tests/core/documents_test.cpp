/*
 * Feeds a logged-in client documents as JSON text and checks what it makes of them: its stage, the
 * message on the screen and the documents kept for the panels. World documents go in through
 * Adopt, while Says sets what the session answers when a panel document is read. A world document
 * can change the stage and the message, and once the stage is "playing" the panels' documents are
 * read in a fixed order. Several tests run a few frames before they set a message, so that
 * start-up can't overwrite it.
 */
#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "session/emotions_document.h"
#include "session/inventory_document.h"
#include "session/letters_document.h"
#include "session/session.h"
#include "session/shop_document.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "tests/support/logged_in.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

// The main id has to be other than 0: the same stage with id 0 is turned down as invalid in the
// cases below.
constexpr const char* playing =
    R"({"stage": "playing", "worldEpoch": 7, "main": {"id": 3, "x": 100, "y": 200}})";

TEST(Documents, WhatBecomesOfEach) {
  struct Case {
    const char* what;
    std::string document;
    std::string_view stage;
    std::string message;  // that the player had before: "earlier"
  };
  const std::string broken = "Állapotfeldolgozási hiba: FormatError";
  const std::string invalid = "Érvénytelen Halvanor-állapot. A kapcsolat biztonságosan leállt.";
  // An empty document changes neither stage nor message. Text that can't be parsed and a document
  // that makes no sense both end in "error", but with different messages. An "error" without a
  // text of its own clears the earlier message.
  const Case cases[] = {
      {"nothing new", "", "connecting", "earlier"},
      {"another stage", R"({"stage": "select"})", "select", ""},
      {"playing", playing, "playing", "Az eredeti pálya betöltése…"},
      {"an error with its text", R"({"stage": "error", "message": "A szerver megtelt."})", "error",
       "A szerver megtelt."},
      {"an error without one", R"({"stage": "error"})", "error", ""},
      {"damaged", R"({"stage": "pl)", "error", broken},
      {"an unknown stage", R"({"stage": "dreaming"})", "error", invalid},
      {"nowhere in the world", R"({"stage": "playing", "main": {"id": 0}})", "error", invalid},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    LoggedIn client(R"({"stage": "connecting"})");
    client.Frames(3);
    SetMessage("earlier");
    client.Adopt(c.document);
    EXPECT_EQ(client.game.Stage(), c.stage);
    EXPECT_EQ(client.game.ui->messageText, c.message);
  }
}

// A message goes when the stage changes, not whenever a document comes. The gold of 5 proves that
// the second document was taken over although the text stayed.
TEST(Documents, TheSameStageKeepsTheMessage) {
  LoggedIn client(R"({"stage": "select"})");
  client.Frames(3);
  SetMessage("Válassz karaktert.");
  client.Adopt(R"({"stage": "select", "gold": 5})");
  EXPECT_EQ(client.game.state->gold, 5);
  EXPECT_EQ(client.game.ui->messageText, "Válassz karaktert.");
}

// An error counts as new when its text differs. The repeated "Hibás jelszó." leaves the later
// message alone, while "Karbantartás van." replaces it under the same stage.
TEST(Documents, AnErrorIsToldOnce) {
  LoggedIn client(R"({"stage": "error", "message": "Hibás jelszó."})");
  client.Frames(3);
  SetMessage("Fióknév elmentve.");
  client.Seconds(0.2);  // the server says it again and again
  EXPECT_EQ(client.game.ui->messageText, "Fióknév elmentve.");
  client.Adopt(R"({"stage": "error", "message": "Karbantartás van."})");
  EXPECT_EQ(client.game.ui->messageText, "Karbantartás van.");
}

TEST(Documents, PanelsAreReadInOrderAndThreeTimesASecond) {
  LoggedIn client(playing);
  client.Frames(2);        // one for the document, and the first one in the world
  const auto read = [&] {  // besides what has a rhythm of its own
    std::vector<std::string> calls = client.session->TakeCalls();
    std::erase_if(calls, [](const std::string& call) {
      return call == "tick()" || call == "chat()" || call == "quest()";
    });
    return calls;
  };
  using Calls = std::vector<std::string>;
  EXPECT_EQ(read(), (Calls{"systems()", "inventory()", "skills()", "shop()", "letters()", "emotions()"}));
  // The wait runs from the read in the second frame. Ten frames aren't past it, the eleventh is.
  client.Frames(10);  // a third of a second
  EXPECT_EQ(read(), Calls());
  client.Frames(1);
  EXPECT_EQ(read(), (Calls{"systems()", "inventory()", "skills()", "shop()", "letters()"}))
      << "the emotions stay the same";
}

TEST(Documents, AFailedReadKeepsTheRestForTheNextTime) {
  LoggedIn client;
  client.session->Says("inventory", R"({"revision": 4})");
  // A text where a number belongs makes reading the shop fail with FormatError. Inventory and
  // skills come before it in the order and are kept; letters come after it and aren't reached in
  // this round.
  client.session->Says("shop", R"({"revision": "no number"})");
  LogCapture log;
  client.Adopt(playing);
  EXPECT_EQ(client.game.inventory->revision, 4);
  EXPECT_TRUE(client.game.skills);
  EXPECT_FALSE(client.game.shop);
  EXPECT_FALSE(client.game.letters);
  EXPECT_EQ(log.Count("QZ_MORV_PANEL_READ_FAILED FormatError"), 1);

  client.session->Says("shop", "{}");
  // Longer than the third of a second between two rounds, so the shop is tried again and the
  // letters get their turn.
  client.Seconds(0.4);
  EXPECT_TRUE(client.game.shop);
  EXPECT_TRUE(client.game.letters);
}

// Leaving "playing" for "loading" drops the letters but keeps the inventory, so the panel
// documents don't share one lifetime.
TEST(Documents, LettersStayInTheWorld) {
  LoggedIn client(playing);
  client.Frames(3);
  EXPECT_TRUE(client.game.letters);
  client.Adopt(R"({"stage": "loading"})");
  EXPECT_FALSE(client.game.letters);
  EXPECT_TRUE(client.game.inventory);
}

TEST(WorldReset, ForgetsTheWorldButNotTheSession) {
  LoggedIn client(playing);
  client.Frames(3);
  SetMessage("Elfogyott a hely.");
  OpenPanel("Csoport");
  // The message and the panel were set just before, so finding them empty shows that the reset
  // cleared them. The emotions survive it, which fits their being read once rather than in each
  // round.
  client.game.ResetWorldUI();
  EXPECT_FALSE(client.game.inventory || client.game.skills || client.game.shop || client.game.letters);
  EXPECT_EQ(client.game.panel, "");
  EXPECT_EQ(client.game.ui->messageText, "");
  EXPECT_TRUE(client.game.ui->notices.History().empty());
  EXPECT_TRUE(client.game.emotions);
  EXPECT_EQ(client.game.Stage(), "playing");
}

}  // namespace
