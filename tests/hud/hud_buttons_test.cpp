#include <gtest/gtest.h>

#include "tests/hud/playing.h"

namespace {

TEST(HudButtons, LeadToTheShop) {
  Playing client;
  client.Press("Bolt");
  EXPECT_EQ(client.game.panel, "Itemshop");
}

}  // namespace
