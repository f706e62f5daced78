#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/math.h"
#include "inventory/item_selection.h"
#include "ui/confirmation.h"

class Deal;

// What the player has in the main bag, to be sold to a merchant after a review.
class ShopSale {
 public:
  ShopSale(QzMorvGame& game, Deal& deal) : game(game), deal(deal) {}

  void Reset();
  void ShopSale207();

 private:
  struct Sale {
    QzItemState item;
    int64_t quantity;
    bool operator==(const Sale&) const = default;
  };

  const QzItemState* NpcSellItem() const;  // none: it isn't what it was
  void DrawBag();
  void SaleButton(const QzItemState& item);
  std::string_view Note(const QzItemState& item) const;
  void Sell(const Sale& sale);

  QzMorvGame& game;
  Deal& deal;
  int npcBagPage = 0;
  std::optional<QzItemSelection> npcSellIdentity;
  std::string shopQuantity = "1";
  Vec2 shopDescription207{0};
  Confirmation<Sale> confirmation;
};
