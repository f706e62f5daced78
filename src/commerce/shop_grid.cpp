#include "commerce/shop_grid.h"

#include "session/shop_document.h"

namespace {
constexpr int mostAtOnce = 200'000;
}

int QzPcShopGrid::Local(int position, int tab) {
  return position >= 0 && position / tabPositions == tab ? position % tabPositions : -1;
}

bool QzPcShopGrid::Fits(int slot, int height, int rows) {
  return slot >= 0 && height >= 1 && height <= 3 && slot / columns + height <= rows;
}

std::optional<int64_t> QzPcShopGrid::TryCost(const QzShopItem& offer, int requested) {
  const auto& [price, bundle] = std::pair(offer.price, offer.count);
  if (requested < 1 || requested > (offer.bulkAllowed ? mostAtOnce : 1) || price < 0 || bundle < 1) return {};
  if (!offer.bulkAllowed) return price;
  if (price == 0 || price > (INT64_MAX - bundle) / requested) return {};
  return (requested * price + bundle - 1) / bundle;  // a part of a coin is a whole one
}
