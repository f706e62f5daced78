#pragma once
#include <string>
#include <string_view>

#include "engine/base/math.h"
#include "session/shop_document.h"
#include "ui/confirmation.h"

class Deal;
class QzMorvGame;

// What a merchant offers, and how it is bought: the player says how many, reviews the price and confirms it.
class ShopPurchase {
 public:
  ShopPurchase(QzMorvGame& game, Deal& deal) : game(game), deal(deal) {}

  void Reset();
  void Select(const QzShopItem& offer);
  bool Selects(const QzShopItem& offer) const { return offer.position == selectedOffer; }
  void OfferGUI(const QzShopTab& tab);

 private:
  struct Purchase {
    QzShopItem offer;
    int coin, quantity;
    bool operator==(const Purchase&) const = default;
  };

  const QzShopItem* Selected(const QzShopTab& tab) const;
  void DrawOffer(const QzShopItem& offer);
  void ChooseQuantity(const QzShopItem& offer);
  std::string_view Note(bool affordable) const;
  void Buy(const Purchase& purchase);

  QzMorvGame& game;
  Deal& deal;
  int selectedOffer = -1;  // its position
  std::string shopQuantity = "1";
  Vec2 shopDescription207{0};
  Confirmation<Purchase> confirmation;
};

inline constexpr std::string_view moneySound = "audio/system-v158/money.wav";

// A thing in a merchant's grids.
void ShopGridIcon(const QzMorvGame& game, const Rect& cell, int64_t vnum, int64_t count);
