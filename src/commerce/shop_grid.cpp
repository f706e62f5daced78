/*
 * Works out where an offer lies among tabs of 40 places, what a quantity costs, and whether a deal
 * is possible by the data at hand. The result of TryCost goes into CanBuy, which refuses when
 * there is none.
 */
#include "commerce/shop_grid.h"

#include <algorithm>

#include "session/item_facts.h"
#include "session/shop_document.h"

namespace {

constexpr int mostAtOnce = 200'000;
constexpr int64_t greatestNumber = 4'294'967'295;

// The bags must be of the very revision that the shop's data was made for.
bool Knows(const QzShop& shop, const QzInventory* bags) {
  return shop.ready && bags && bags->revision == shop.inventoryRevision;
}

}  // namespace

int QzPcShopGrid::Local(int position, int tab) {
  // Position 47 is place 7 of tab 1; for tab 0 the result is -1.
  return position >= 0 && position / tabPositions == tab ? position % tabPositions : -1;
}

bool QzPcShopGrid::Fits(int slot, int height, int rows) {
  return slot >= 0 && height >= 1 && height <= 3 && slot / columns + height <= rows;
}

std::optional<int64_t> QzPcShopGrid::TryCost(const QzShopItem& offer, int requested) {
  const auto& [price, bundle] = std::pair(offer.price, offer.count);
  if (requested < 1 || requested > (offer.bulkAllowed ? mostAtOnce : 1) || price < 0 || bundle < 1) return {};
  if (!offer.bulkAllowed) return price;
  // Keeps the sum below from overflowing: the product plus the bundle stays within 64 bits.
  if (price == 0 || price > (INT64_MAX - bundle) / requested) return {};
  // 4 pieces at 100 for a bundle of 3: (400 + 2) / 3 = 134.
  return (requested * price + bundle - 1) / bundle;  // a part of a coin is a whole one
}

bool CanBuy(const QzShop& shop, const QzInventory* bags, const QzShopTab& tab, std::optional<int64_t> cost) {
  return Knows(shop, bags) && tab.currencyKnown && cost && tab.balance >= *cost;
}

bool CanSell(const QzShop& shop, const QzInventory* bags, const QzItemState& item, int64_t quantity) {
  return Knows(shop, bags) && !(item.antiFlags & noSaleFlag) && quantity >= 1 &&
         quantity <= std::min(greatestNumber, item.count);
}
