/*
 * Checks the arithmetic and the rules of trading with a merchant on plain values, without a server
 * or a window. Costs and grid places come from the shop grid's own functions, while buying and
 * selling are judged from the shop, the bags and the tab or item together.
 */
#include "commerce/shop_grid.h"

#include <gtest/gtest.h>

#include "session/item_facts.h"
#include "session/shop_document.h"

namespace {

TEST(ShopGrid, KnowsWhatThingsCost) {
  struct Case {
    int64_t price, bundle;
    bool bulk;
    int requested;
    int64_t cost;  // 0: so many can't be bought
  };
  // Bulk prices are per bundle and rounded up: 3 pieces at 25 for 10 make 7.5, so 8. The largest
  // amount is 200'000. Without bulk only a single purchase of the whole bundle goes through, at
  // its full price. Three times INT64_MAX / 2 would overflow and is refused.
  const Case cases[] = {
      {25, 10, true, 3, 8},
      {25, 10, true, 10, 25},
      {25, 10, true, 200'000, 500'000},
      {25, 10, true, 200'001, 0},
      {25, 10, true, 0, 0},
      {0, 10, true, 5, 0},
      {25, 0, true, 1, 0},
      {900, 1, false, 1, 900},
      {900, 5, false, 1, 900},
      {900, 5, false, 2, 0},
      {-1, 1, false, 1, 0},
      {INT64_MAX, 1, true, 1, 0},
      {INT64_MAX / 2, 1, true, 3, 0},
      {INT64_MAX, 1, false, 1, INT64_MAX},
  };
  for (const Case& c : cases)
    EXPECT_EQ(QzPcShopGrid::TryCost({.count = c.bundle, .price = c.price, .bulkAllowed = c.bulk}, c.requested)
                  .value_or(0),
              c.cost)
        << c.requested << " for " << c.price << " each " << c.bundle;
}

// A tab has 40 cells, 5 across and 8 down, so cell 45 is the sixth of tab 1. An item 3 high at
// cell 29 takes rows 5 to 7; from cell 30 it would need row 8. A height of 4 is refused even at
// the top.
TEST(ShopGrid, ShowsOnlyWhatHasRoomInItsTab) {
  EXPECT_EQ(QzPcShopGrid::Local(45, 1), 5);
  EXPECT_EQ(QzPcShopGrid::Local(45, 0), -1);
  EXPECT_EQ(QzPcShopGrid::Local(39, 1), -1);
  EXPECT_TRUE(QzPcShopGrid::Fits(29, 3, 8));
  EXPECT_FALSE(QzPcShopGrid::Fits(30, 3, 8)) << "it would reach below the last row";
  EXPECT_FALSE(QzPcShopGrid::Fits(0, 4, 8));
}

TEST(ShopGrid, MerchantsAgreeToWhatBothHave) {
  const QzShop shop{.inventoryRevision = 7, .ready = true};
  QzShop busy = shop;
  busy.ready = false;
  // Trade needs the shop's inventoryRevision to equal that of the bags, so revision 8 against 7
  // blocks buying and selling alike.
  const QzInventory bags{.revision = 7}, newer{.revision = 8};
  const QzShopTab tab{.currencyKnown = true, .balance = 100}, foreign{.balance = 100};
  EXPECT_TRUE(CanBuy(shop, &bags, tab, 100));
  EXPECT_FALSE(CanBuy(shop, &bags, tab, 101));
  EXPECT_FALSE(CanBuy(shop, &bags, tab, std::nullopt)) << "so many can't be bought";
  EXPECT_FALSE(CanBuy(shop, &bags, foreign, 100));
  EXPECT_FALSE(CanBuy(busy, &bags, tab, 100));
  EXPECT_FALSE(CanBuy(shop, &newer, tab, 100)) << "the merchant hasn't seen these bags yet";

  const QzItemState potions{.count = 5}, wings{.count = 1, .antiFlags = noSaleFlag};
  EXPECT_TRUE(CanSell(shop, &bags, potions, 5));
  EXPECT_FALSE(CanSell(shop, &bags, potions, 999));
  EXPECT_FALSE(CanSell(shop, &bags, potions, 0));
  EXPECT_FALSE(CanSell(shop, &bags, wings, 1));
  EXPECT_FALSE(CanSell(busy, &bags, potions, 1));
  EXPECT_FALSE(CanSell(shop, &newer, potions, 1));
  EXPECT_FALSE(CanSell(shop, nullptr, potions, 1));
}

}  // namespace
