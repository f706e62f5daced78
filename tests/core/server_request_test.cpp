/*
 * Follows a ServerRequest from Begin to its result. Begin ties it to the world being played and
 * sets the patience, Observe turns the server's answer, the time and the current world into a
 * result, and MayAsk tells whether another request may follow.
 */
#include "game/server_request.h"

#include <gtest/gtest.h>

#include "tests/support/logged_in.h"
#include "ui/kit.h"

namespace {

using Answer = ServerRequest::Answer;
using Result = ServerRequest::Result;

// The epoch tells one world from another and playerId one character from another. The actor's id
// stays 3 in each.
std::string World(int epoch, int player) {
  return R"({"stage": "playing", "worldEpoch": )" + std::to_string(epoch) +
         R"(, "main": {"id": 3, "playerId": )" + std::to_string(player) + R"(, "x": 969600, "y": 274800}})";
}

TEST(ServerRequest, TellsThePlayerOnceHowItEnded) {
  struct Case {
    const char* what;
    double late;  // s
    std::string state;
    Answer answer;
    Result result;
    bool told;
  };
  // With a patience of 8 seconds, 1 is in time and 9 is too late. Being on the way to epoch 8
  // leaves the request waiting. Playing there gives Ended, even with a confirmation.
  const Case cases[] = {
      {"done", 1, World(7, 9), Answer::Confirmed, Result::Confirmed, true},
      {"refused", 1, World(7, 9), Answer::Refused, Result::Refused, true},
      {"not yet", 1, World(7, 9), Answer::None, Result::Waiting, false},
      {"never", 9, World(7, 9), Answer::None, Result::Uncertain, true},
      {"on the way to another world", 1, R"({"stage": "world-loading", "worldEpoch": 8})", Answer::None,
       Result::Waiting, false},
      {"there", 1, World(8, 9), Answer::Confirmed, Result::Ended, true},
      {"another character plays", 1, World(8, 10), Answer::None, Result::Ended, false},
  };
  LoggedIn client(World(7, 9));
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    // Goes back to the first world, since some cases leave the client in another one.
    client.Adopt(World(7, 9));
    ServerRequest request;
    request.Begin(client.game, {.patience = 8, .confirmed = "Kész."});
    client.Adopt(c.state);
    client.Seconds(c.late);
    // Emptied after the wait, so that a text found below can only come from Observe.
    client.game.ui->messageText.clear();
    EXPECT_EQ(request.Observe(client.game, c.answer), c.result);
    EXPECT_EQ(!client.game.ui->messageText.empty(), c.told) << client.game.ui->messageText;
    // A result is given out once. After that the request has nothing to tell, while a waiting one
    // goes on waiting.
    EXPECT_EQ(request.Observe(client.game, c.answer),
              c.result == Result::Waiting ? Result::Waiting : Result::Nothing);
  }
}

TEST(ServerRequest, AsksForNothingMoreUntilTheServerHasSaidSomethingNewer) {
  LoggedIn client(World(7, 9));
  client.Adopt(World(7, 9));
  ServerRequest request;
  EXPECT_TRUE(request.MayAsk(4));
  request.Begin(client.game, {.patience = 8}, 4);
  EXPECT_FALSE(request.MayAsk(5)) << "it is under way";
  client.Seconds(9);
  EXPECT_EQ(request.Observe(client.game, Answer::None), Result::Uncertain);
  // The request began at 4, so 4 is no news after the uncertain end, but 5 is.
  EXPECT_FALSE(request.MayAsk(4));
  EXPECT_TRUE(request.MayAsk(5));
  request.ForgetWorld();
  EXPECT_TRUE(request.MayAsk(4)) << "that of another world";
}

// What the server has answered meanwhile is only read after that.
TEST(ServerRequest, DoesntGiveUpWhileThePlayerWasAway) {
  LoggedIn client(World(7, 9));
  client.Frames(3);
  ServerRequest request;
  request.Begin(client.game, {.patience = 8});
  client.engine.SetPaused(true);
  // An hour is 450 times the patience. It passes during the pause and so mustn't count, and the
  // first frame afterwards still has to find the request waiting.
  client.engine.clock.Advance(3600);
  client.engine.SetPaused(false);
  client.Frames(1);
  EXPECT_EQ(request.Observe(client.game, Answer::None), Result::Waiting);
  client.Frames(1);
  EXPECT_EQ(request.Observe(client.game, Answer::Confirmed), Result::Confirmed);
}

}  // namespace
