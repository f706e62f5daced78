// A player who shops in the practice village.
#include <gtest/gtest.h>

#include "companions/item_list.h"
#include "engine/json/record.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/shop_document.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"

namespace {

using namespace practice_items;

// Who has tapped on the merchant, near whom players arrive.
struct Customer : InTheVillage {
  Customer() {
    Seconds(0.5);
    Talk();
  }
  void Talk() {
    const auto merchant = std::ranges::find(game.state->actors, "Kalmár", &QzActorSnapshot::name);
    TapOn(*this, merchant->id);
    Until([this] { return game.panel == "Bolt"; });
    Frames(2);
  }

  int64_t Gold() const { return game.state->gold; }
  int64_t Count(int64_t vnum) const {
    const auto& items = game.inventory->items;
    const auto item = std::ranges::find(items, vnum, &QzItemState::vnum);
    return item == items.end() ? 0 : item->count;
  }
  void TapOffer(int slot) {
    screen.Tap({98 + 86 * static_cast<float>(slot % 5), 210 + 58 * static_cast<float>(slot / 5)});
  }
};

TEST(NpcShop, SellsPotionsToWhoeverConfirmsTheirPrice) {
  Customer client;
  const int64_t gold = client.Gold(), potions = client.Count(smallPotion);
  client.TapOffer(0);
  EXPECT_TRUE(client.Shows("Kis gyógyital"));
  client.Press("100");
  EXPECT_TRUE(client.Shows("Összesen: 2\u00a0000 Yang"));
  client.Press("Vásárlás ellenőrzése");
  client.Press("10");
  EXPECT_FALSE(client.Shows("Vásárlás jóváhagyása")) << "that wasn't reviewed";
  client.Press("Vásárlás ellenőrzése");
  client.Press("Vásárlás jóváhagyása");
  client.engine.input.TouchDown(0, {1101, 146});  // a hasty player
  client.Frames(1);
  client.engine.input.TouchUp(0);
  client.Frames(1);
  EXPECT_FALSE(client.Shows("Vásárlás jóváhagyása")) << "the first purchase isn't done yet";
  client.Seconds(2);
  EXPECT_TRUE(client.Shows("Megvetted 200 Yangért."));
  EXPECT_EQ(client.Count(smallPotion), potions + 10);
  EXPECT_EQ(client.Gold(), gold - 200);
}

TEST(NpcShop, TellsWhoCantPay) {
  Customer client;
  client.Press("Felszerelés");
  client.TapOffer(16);
  EXPECT_TRUE(client.Shows("Smaragdvért+6"));
  EXPECT_TRUE(client.Shows("Ehhez nincs elég pénzed."));
  client.Press("Vásárlás ellenőrzése");
  EXPECT_FALSE(client.Shows("Vásárlás jóváhagyása"));
}

TEST(NpcShop, TellsWhyNothingWasBought) {
  Customer client;
  QzShop shop = *client.game.shop;
  ++shop.revision;
  shop.message = "[LC;A leltárad megtelt.;Your inventory is full.]";
  client.server->On("shop", [&] { return WriteRecord(shop); });
  client.Seconds(0.5);
  EXPECT_TRUE(client.Shows("A leltárad megtelt."));
}

TEST(NpcShop, BuysWhatPlayersHave) {
  Customer client;
  const int64_t gold = client.Gold(), fruit = client.Count(lifeFruit);
  client.Press("Eladás");
  const auto item = std::ranges::find(client.game.inventory->items, lifeFruit, &QzItemState::vnum);
  ASSERT_LT(item->cell, 45);
  client.screen.Tap(
      {1005 + 48 * static_cast<float>(item->cell % 5), 215 + 44 * static_cast<float>(item->cell / 5)});
  client.Press("Eladás ellenőrzése");
  client.Press("Eladom · 1 db");
  client.Seconds(1);
  EXPECT_EQ(client.Count(lifeFruit), fruit - 1);
  EXPECT_EQ(client.Gold(), gold + 30);
}

TEST(NpcShop, StaysClosedUntilOneTalksAgain) {
  Customer client;
  client.Press(Key::Escape);
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "");
  client.Talk();
  EXPECT_EQ(client.game.panel, "Bolt");
}

}  // namespace
