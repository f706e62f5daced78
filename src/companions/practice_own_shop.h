#pragma once
#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "session/offline_shop_document.h"

struct PracticeBelongings;
struct QzItemState;

// The shop that a character has in the practice village's market. It stays while its owner is away, and
// buyers come as time passes.
struct PracticeOwnShop {
  struct Offer {
    QzOfflineItem item;
    double sold;  // s; when a buyer comes
  };

  static constexpr int64_t owner = 500;  // by the market's numbers

  bool open = false;
  std::string title;
  int minutes = 0;    // that it stays
  int type = 0;       // of its stall
  double closes = 0;  // s
  std::vector<Offer> offers;
  std::vector<QzOfflineItem> sold, safe;
  int64_t yang = 0;  // in its safebox
  int64_t lastItem = 0;

  std::vector<QzOfflineItem> Items() const;  // on sale
  bool LetSell(double now);                  // true: something has changed
  bool Add(PracticeBelongings& bags, int cell, int64_t price, double now);
  void Close();  // all that is in it goes into the safebox
};

// What a request of the owner does with the shop and the bags. It is false when it can't be done; what it has
// changed by then doesn't count. None: there is no such request.
using OwnShopWork = std::function<bool(PracticeOwnShop& shop, PracticeBelongings& bags)>;
OwnShopWork WorkInOwnShop(const std::string& action, const std::string& title,
                          std::span<const int32_t> numbers, double now);

QzItemState InBags(const QzOfflineItem& item);
