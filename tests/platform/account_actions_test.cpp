/*
 * Follows a player who leaves the world to choose another character, against a server that
 * answers, stays on the way, keeps silent or refuses. A test sends ChangeCharacter(), lets
 * simulated seconds pass and then reads the stage, the pending state and the message shown.
 */
#include "platform/account_actions.h"

#include <gtest/gtest.h>

#include "platform/platform.h"
#include "tests/support/in_the_village.h"

namespace {

struct Leaving : InTheVillage {
  // The server takes the request or not, and does nothing.
  void ServerOnlyHears(bool accepts) {
    // The returned value tells whether the request was taken. As the stage isn't touched, an
    // accepted request stays pending until the client gives up.
    server->OnAction("character_select", [this, accepts](auto) {
      ++requests;
      return accepts;
    });
  }
  // The base is built before this member, so game and its platform already exist here.
  AccountActions& account = *game.platform->account;
  int requests = 0;
};

TEST(ChangingTheCharacter, LeadsOutOfTheWorld) {
  Leaving client;
  client.account.ChangeCharacter();
  client.Seconds(1);
  EXPECT_EQ(client.game.Stage(), "select");
  EXPECT_FALSE(client.game.InWorld());
  EXPECT_FALSE(client.account.CharacterChangePending());
  client.game.session->SelectCharacter(0);
  EXPECT_TRUE(client.Until([&] { return client.game.WorldShows(); }));
}

TEST(ChangingTheCharacter, DoesNotWaitForEverOnTheWay) {
  Leaving client;
  client.account.ChangeCharacter();
  // From here on the ticks report a stage between village and selection, so the change has begun
  // but can't finish.
  client.server->On("tick", [] { return WriteRecord(QzWorldSnapshot{.stage = "connecting"}); });
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("Betöltés..."));
  // Together with the second above, 42 seconds have passed on the way, which is beyond the
  // client's patience.
  client.Seconds(41);
  EXPECT_EQ(client.game.Stage(), "idle");
  EXPECT_TRUE(client.game.ui->messageText.starts_with("A Halvanor nem válaszolt időben."));
}

TEST(ChangingTheCharacter, IsAskedForOnceAndGivenUp) {
  Leaving client;
  client.ServerOnlyHears(true);
  client.account.ChangeCharacter();
  client.Seconds(1);
  client.account.ChangeCharacter();
  EXPECT_EQ(client.requests, 1);
  client.engine.input.KeyDown(Key::W);
  client.Seconds(1);
  EXPECT_FALSE(client.game.control->Walking()) << "until then nothing else begins";
  client.Seconds(14);
  EXPECT_TRUE(client.game.ui->messageText.starts_with("A karakterváltás nem érkezett meg."));
  // W has been held down since before, so he walks as soon as the request is dropped, without a
  // new press.
  EXPECT_TRUE(client.game.control->Walking());

  client.ServerOnlyHears(false);
  client.account.ChangeCharacter();
  EXPECT_FALSE(client.account.CharacterChangePending());
  EXPECT_TRUE(client.game.ui->messageText.starts_with("A karakterváltás most nem kérhető."));
}

}  // namespace
