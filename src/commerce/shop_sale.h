#pragma once
#include <optional>
#include <string>

#include "engine/base/math.h"
#include "inventory/item_selection.h"

// What the player has in the main bag, to be sold to a merchant after a review.
class ShopSale {
 public:
  explicit ShopSale(QzMorvGame& game) : game(game) {}

  void Reset();
  void ShopSale207();

 private:
  // What the player saw at the review. The item itself is watched by its selection.
  struct Review {
    int shop, inventory;  // revisions
    int64_t quantity;
    bool operator==(const Review&) const = default;
  };

  const QzItemState* NpcSellItem() const;  // none: it isn't what it was
  void DrawBag();
  void SaleButton(const QzItemState& item);
  void Sell(const QzItemState& item);

  QzMorvGame& game;
  int npcBagPage = 0;
  std::optional<QzItemSelection> npcSellIdentity;
  std::string shopQuantity = "1";
  Vec2 shopDescription207{0};
  std::optional<Review> npcSellReview;
};
