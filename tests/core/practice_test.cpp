/*
 * Plays the client against the practice companions instead of a real server. Two tests add a
 * PracticeSession as the phone's session module and log in to it, one with success and one
 * without. The last keeps the scripted session and watches what a PracticePlayer asks of it.
 */
#include <gtest/gtest.h>

#include "companions/practice_player.h"
#include "companions/practice_session.h"
#include "engine/base/log.h"
#include "engine/modules/modules.h"
#include "engine/scene/node.h"
#include "session/session.h"
#include "session/world_document.h"
#include "tests/support/client.h"
#include "tests/support/content.h"
#include "tests/support/log_in.h"

// From the login into the practice village and out again, as a player without a phone does.
TEST(Practice, IsPlayedLikeTheGame) {
  Client client({{{.state = "bundled"}}}, {.resourceFolder = PracticeFolder() + "/../resources"});
  // Gets the engine's own clock, so that the session and the client go by the same time.
  client.engine.modules.Add("hu.skelna.mobile.ClientNative",
                            std::make_shared<PracticeSession>(client.engine.clock));
  client.Seconds(1);
  // Begins after the start-up, so only lines from the login onwards are judged. At the end, a
  // single one above or below Info fails the test.
  const LogCapture log;
  QzMorvSessionBridge& session = *client.game.session;
  ASSERT_TRUE(LogIn(session));
  client.Seconds(1);
  ASSERT_EQ(client.game.Stage(), "select");
  ASSERT_TRUE(session.SelectCharacter(0));
  client.Seconds(4);
  EXPECT_EQ(client.game.Stage(), "playing");
  EXPECT_TRUE(client.game.WorldShows());
  EXPECT_TRUE(client.game.inventory && client.game.skills && client.game.shop && client.game.emotions);

  ASSERT_TRUE(session.SystemAction("character_select"));
  client.Seconds(1);
  EXPECT_EQ(client.game.Stage(), "select");
  EXPECT_FALSE(client.game.WorldShows());
  for (const LogLine& line : log.Lines()) EXPECT_EQ(line.level, LogLevel::Info) << line.text;
}

TEST(Practice, ARefusalIsToldInThePlayersLanguage) {
  for (const auto& [language, text] : {std::pair("hu", "Hibás felhasználónév vagy jelszó."),
                                       std::pair("en", "Wrong account name or password.")}) {
    Client client({{{.state = "bundled"}}}, {.language = language});
    client.engine.modules.Add("hu.skelna.mobile.ClientNative",
                              std::make_shared<PracticeSession>(client.engine.clock));
    client.Seconds(1);
    for (const char* attempt : {"pw", "other"}) {
      // The bytes are made anew for each attempt, so whatever the first login does to them can't
      // change the second.
      uint8_t name[] = {'Q', 'z'}, token[] = {'t'};
      std::string password = attempt;
      client.game.session->LoginRaw(
          name, std::span(reinterpret_cast<uint8_t*>(password.data()), password.size()), token);
      client.Seconds(1);
    }
    // Looked at after the second refusal, so the client must also get through an attempt that
    // follows a failed one.
    EXPECT_EQ(client.game.Stage(), "error");
    EXPECT_TRUE(client.Shows(text));
  }
}

TEST(Practice, WhoeverWantsToPlayAtOnceNeedsNoCharacterYet) {
  Client client;
  QzWorldSnapshot state{.stage = "select", .selection233 = {.schema = 233, .ready = true}};
  client.session->Says("tick", state);
  client.game.GetNode().Add<PracticePlayer>(client.game);
  client.Seconds(1);
  // The list is ready but empty, which calls for a starter. The same document stands for a whole
  // second, yet the request is made once.
  EXPECT_EQ(client.session->Calls("createStarter"), 1);
  EXPECT_EQ(client.session->Calls("select"), 0);

  state.characters = {{.slot = 2, .id = 7}};
  client.session->Says("tick", state);
  client.Seconds(1);
  // Now there is a character, so it is selected, again only once, and the count of starters stays
  // at 1.
  EXPECT_EQ(client.session->Calls("createStarter"), 1);
  EXPECT_EQ(client.session->Calls("select"), 1);
}
