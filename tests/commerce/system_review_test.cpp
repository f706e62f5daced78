/*
 * Drives the approval step between a player's choice and the request to the server, through the
 * interface and in simulated time. A fixture stages one request and counts those that reach the
 * server's handler; the tests then vary when the button is pressed, how old the approval is, what
 * it depends on and whether the application was paused.
 */
#include "commerce/system_review.h"

#include <gtest/gtest.h>

#include "commerce/commerce.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"

namespace {

constexpr std::string_view confirm = "Jóváhagyom · egy kérés elküldése",
                           stale =
                               "Az adatok megváltoztak, vagy lejárt a jóváhagyás. Válaszd ki újra a "
                               "műveletet.";

struct Reviewing : InTheVillage {
  Reviewing() {
    // Counts a request only with two arguments of which the second is 7. The increment comes last
    // in the chain, so a wrong request gets false and leaves the count alone.
    server->OnAction("pet_buy", [this](auto a) { return a.size() == 2 && a[1] == 7 && ++asked > 0; });
    game.commerce->review->ReviewSystem({.action = "pet_buy",
                                         .arguments = {3, 7},
                                         .description = "Parázs, a rókakölyök",
                                         .key = [this] { return std::optional(key); },
                                         .back = "Leltár"});
    Frames(2);
  }
  std::string key = "1";
  int asked = 0;
};

TEST(SystemReview, SendsWhatWasReadOnce) {
  Reviewing client;
  TapHastily(client, confirm);
  EXPECT_EQ(client.asked, 0);
  client.Seconds(1);
  client.Press(confirm);
  client.Seconds(1);
  client.Press(confirm);
  EXPECT_EQ(client.asked, 1);
  EXPECT_TRUE(
      client.Shows("A kérés elküldve. A készletet, pontokat és az eredményt kizárólag a szerver "
                   "frissíti."));
  client.Press("Vissza");
  EXPECT_EQ(client.game.panel, "Leltár");
}

TEST(SystemReview, ExpiresWithTimeAndWithWhatItDependsOn) {
  for (const bool late : {false, true}) {
    Reviewing client;
    client.Seconds(late ? 31 : 1);
    // One condition fails per pass: 31 seconds with the same key, or another key after 1 second.
    if (!late) client.key = "2";
    client.Frames(1);
    EXPECT_TRUE(client.Shows(stale));
    client.Press(confirm);
    EXPECT_EQ(client.asked, 0);
  }
}

TEST(SystemReview, IsForgottenWhenThePlayerLeavesTheApplication) {
  Reviewing client;
  client.Seconds(1);
  client.game.OnPause(true);
  client.game.OnPause(false);
  client.Seconds(1);
  EXPECT_TRUE(client.Shows(stale));
  client.Press(confirm);
  EXPECT_EQ(client.asked, 0);
  client.Press("Vissza");
  EXPECT_EQ(client.game.panel, "Leltár") << "where the player came from";
}

}  // namespace
