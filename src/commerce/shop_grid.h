#pragma once
#include <cstdint>
#include <optional>

struct QzInventory;
struct QzItemState;
struct QzShop;
struct QzShopItem;
struct QzShopTab;

// How a merchant's offers lie in their tabs, and what they cost.
struct QzPcShopGrid {
  static constexpr int columns = 5, offerRows = 8, bagRows = 9, tabPositions = columns * offerRows;

  static int Local(int position, int tab);  // its place in the tab; -1: it is in another one
  static bool Fits(int slot, int height, int rows);

  // Of so many single things, or of one bundle where they aren't sold singly. None: so many can't be bought.
  static std::optional<int64_t> TryCost(const QzShopItem& offer, int requested);
};

// Whether the merchant agrees, as things stand.
bool CanBuy(const QzShop& shop, const QzInventory* bags, const QzShopTab& tab, std::optional<int64_t> cost);
bool CanSell(const QzShop& shop, const QzInventory* bags, const QzItemState& item, int64_t quantity);
