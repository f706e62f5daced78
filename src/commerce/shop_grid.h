#pragma once
#include <cstdint>
#include <optional>

struct QzShopItem;

// How a merchant's offers lie in their tabs, and what they cost.
struct QzPcShopGrid {
  static constexpr int columns = 5, offerRows = 8, bagRows = 9, tabPositions = columns * offerRows;

  static int Local(int position, int tab);  // its place in the tab; -1: it is in another one
  static bool Fits(int slot, int height, int rows);

  // Of so many single things, or of one bundle where they aren't sold singly. None: so many can't be bought.
  static std::optional<int64_t> TryCost(const QzShopItem& offer, int requested);
};
