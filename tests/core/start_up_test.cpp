/*
 * Follows the start-up from the answers of the updates module to gameBootReady. Each client gets a
 * script of update states, some with the seconds they last, and the tests compare the screen, the
 * calls to the module and the flag at chosen moments.
 */
#include "core/start_up.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "tests/support/client.h"

namespace {

TEST(StartUp, WaitsForTheContent) {
  Client client(
      {{{.state = "checking"}, 1}, {{.state = "nobody knows this one"}, 1}, {{.state = "bundled"}}});
  // The two timed states last 2 seconds together, so at 1.9 the unknown one still holds and is
  // waited out like "checking". At 2.4 "bundled" has opened the game.
  client.Seconds(1.9);
  EXPECT_TRUE(client.Shows("Betöltés..."));
  EXPECT_FALSE(client.game.gameBootReady);
  client.Seconds(0.5);
  EXPECT_TRUE(client.game.gameBootReady);
  EXPECT_FALSE(client.Shows("Betöltés..."));
  EXPECT_EQ(client.updates->Calls("begin"), 1);
}

TEST(StartUp, EachStateHasItsScreen) {
  struct Case {
    QzUpdateSnapshot says;
    const char* shows;
    int automaticInstalls = 0;  // at least
  };
  // Before a transfer has started, "checking" and "download" show the same plain text. For the two
  // rows with a 2, installing has to be asked for repeatedly while the state lasts.
  const Case cases[] = {
      {{.state = "checking"}, "Loading..."},
      {{.state = "checking", .transferStarted223 = true}, "Checking updates…"},
      {{.state = "download"}, "Loading..."},
      {{.state = "download", .transferStarted223 = true}, "Downloading updates…"},
      {{.state = "verify", .transferStarted223 = true}, "Verifying update…"},
      {{.state = "apk-ready"}, "Update ready", 2},
      {{.state = "install-permission"}, "Allow installation", 2},
      {{.state = "waiting-approval"}, "Applying update…"},
      {{.state = "restarting"}, "Update complete · starting game…"},
      {{.state = "program-required"}, "Update needed to play"},
      {{.state = "program-optional"}, "A new version is available"},
      {{.state = "error", .transferStarted223 = true}, "Update interrupted"},
      {{.state = "cancelled"}, "Update interrupted"},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.says.state);
    Client client({{c.says}}, {.language = "en"});
    client.Seconds(0.5);
    EXPECT_TRUE(client.Shows(c.shows));
    // The rows without a number ask for at least 0 and so pass with or without a call.
    EXPECT_GE(client.updates->Calls("installAutomatic"), c.automaticInstalls);
    EXPECT_FALSE(client.game.gameBootReady);
  }
}

TEST(StartUp, NewContentIsAnnouncedBeforeTheGameOpens) {
  LogCapture log;
  Client client({{{.state = "ready", .activatedContent237 = true}}});
  // The announcement holds the game back: it still shows at 1.5 seconds, and by 2 the game is
  // open.
  client.Seconds(1.5);
  EXPECT_TRUE(client.Shows("A frissítés elkészült · a játék újraindul"));
  client.Seconds(0.5);
  EXPECT_TRUE(client.game.gameBootReady);
  EXPECT_TRUE(log.Has("QZ_CONTENT237_RELOADING_IN_PLACE"));
}

TEST(StartUp, AnyFailureCanBeTriedAgain) {
  struct Case {
    const char* operation;  // that fails once
    QzUpdateSnapshot says;
    const char* code;
  };
  const Case cases[] = {
      {"begin", {.state = "bundled"}, "UPDATE_BRIDGE"},
      {"snapshot", {.state = "bundled"}, "UPDATE_STATE"},
      {"installAutomatic", {.state = "apk-ready"}, "UPDATE_STATE"},
      {"refreshAccess248", {.state = "program-required"}, "UPDATE_STATE"},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.operation);
    Client client({{c.says}});
    auto fail = [] { throw ModuleError("gone"); };
    // The function must fit the call: snapshot takes nothing and returns text, the others take an
    // object. The comma gives the lambda a value to return, though fail() never gets that far.
    if (c.operation == std::string("snapshot"))
      client.updates->On(c.operation, [=]() -> std::string { return fail(), ""; });
    else
      client.updates->On(c.operation, [=](PhoneObject) { fail(); });
    client.Seconds(1);
    EXPECT_TRUE(client.Shows(c.code));

    // Mends only snapshot and the retry. In the first case begin goes on throwing, so the game
    // opens only if it isn't called again.
    client.updates->On("snapshot", [] { return std::string(R"({"state": "bundled"})"); });
    client.updates->On("retry248", [](PhoneObject) { return true; });
    client.Press("Újrapróbálom");
    client.Seconds(1);
    EXPECT_TRUE(client.game.gameBootReady);
    EXPECT_EQ(client.updates->Calls("begin"), 1) << "the retry has started the module already";
  }
}

TEST(StartUp, GoesOnAfterTheGameWasSwitchedOff) {
  // The more frames, the further the start-up has come. Even after 80 the game isn't open, so each
  // number interrupts it on its way.
  for (const int frames : {1, 2, 10, 40, 80}) {
    SCOPED_TRACE(frames);
    Client client({{{.state = "checking"}, 1}, {{.state = "ready", .activatedContent237 = true}}});
    client.Frames(frames);
    EXPECT_FALSE(client.game.gameBootReady);
    client.game.SetEnabled(false);
    client.Frames(3);
    client.game.SetEnabled(true);
    client.Seconds(4);
    EXPECT_TRUE(client.game.gameBootReady);
    EXPECT_EQ(client.updates->Calls("begin"), 1) << "the module went on meanwhile";
  }
}

TEST(StartUp, BrokenDocumentsStopIt) {
  // Valid JSON can be broken too: null is no object, and 7 is no text for a state.
  for (const char* text : {"", "null", "{", R"({"state": 7})"}) {
    Client client;
    client.updates->On("snapshot", [text] { return std::string(text); });
    client.Seconds(0.5);
    EXPECT_TRUE(client.Shows("UPDATE_STATE")) << text;
  }
}

}  // namespace
