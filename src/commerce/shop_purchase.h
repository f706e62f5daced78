#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/math.h"
#include "session/shop_document.h"

class QzMorvGame;

// What a merchant offers, and how it is bought: the player says how many, reviews the price and confirms it.
class ShopPurchase {
 public:
  explicit ShopPurchase(QzMorvGame& game) : game(game) {}

  void Reset();
  void Select(const QzShopItem& offer);
  bool Selects(const QzShopItem& offer) const { return offer.position == selectedOffer; }
  void OfferGUI(const QzShopTab& tab);

 private:
  // All that the player saw at the review. It is bought only while nothing of it has changed.
  struct Review {
    int shop = -1, inventory = -1;  // revisions
    QzShopItem offer;
    int quantity = 0;
    bool operator==(const Review&) const = default;
  };

  const QzShopItem* Selected(const QzShopTab& tab) const;
  void DrawOffer(const QzShopItem& offer);
  void ChooseQuantity(const QzShopItem& offer);
  void PurchaseButton(const Review& now, bool allowed);
  void Buy();

  QzMorvGame& game;
  int selectedOffer = -1;  // its position
  std::string shopQuantity = "1";
  Vec2 shopDescription207{0};
  std::optional<Review> confirmed;
  int shopSentRevision207 = -1;  // nothing more is bought until the shop has a newer one
};

inline constexpr std::string_view moneySound = "audio/system-v158/money.wav";

// A thing in a merchant's grids.
void ShopGridIcon(const QzMorvGame& game, const Rect& cell, int64_t vnum, int64_t count);
