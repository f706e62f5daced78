/*
 * Presses buttons of the HUD in a running client and reads from the game which panel is open
 * afterwards. The bag tests also follow the way from the special bags to the main one and out
 * again.
 */
#include <gtest/gtest.h>

#include "hud/hud.h"
#include "inventory/bag_pages.h"
#include "inventory/inventory.h"
#include "tests/hud/playing.h"
#include "tests/support/in_the_village.h"

namespace {

TEST(HudButtons, LeadToTheShop) {
  Playing client;
  client.Press("Bolt");
  EXPECT_EQ(client.game.panel, "Itemshop");
}

TEST(HudButtons, TheSpecialBagsCanBeOpenedBesideAWindow) {
  InTheVillage client;
  for (const char* open : {"Karakter", "Csevegés"}) {
    OpenPanel(open);
    client.Seconds(0.5);
    client.Press("Spec.");
    // The chooser of special bags has to replace the panel that was opened before, whichever of
    // the two it was.
    EXPECT_EQ(client.game.panel, "Leltártípus") << open;
  }
}

TEST(HudButtons, TheKeyOfTheBagsLeadsToTheMainOne) {
  InTheVillage client;
  client.Seconds(0.5);
  client.Press("Spec.");
  ASSERT_EQ(client.game.panel, "Leltártípus");
  client.Seconds(0.5);
  client.screen.Tap(client.game.hud->HudRect("inventory").Center());
  EXPECT_EQ(client.game.panel, "Leltár");
  EXPECT_EQ(client.game.items->pages->Bag(), 0);
  // With the main bag already showing, the same call closes it, so it works as a toggle.
  client.game.items->pages->OpenMainInventoryV182();
  EXPECT_EQ(client.game.panel, "");
}

}  // namespace
