#pragma once
#include <string>

#include "session/inventory_document.h"

// The shop of an NPC.

struct QzShopItem {
  int position = 0;
  int64_t vnum = 0;
  int64_t count = 0;
  int64_t price = 0;
  bool bulkAllowed = false;
  std::vector<int> sockets;
  std::vector<QzAttribute> attributes;
  bool operator==(const QzShopItem&) const = default;
};

struct QzShopTab {
  std::string name;
  int coin = 0;  // 0 yang, 1 the secondary coin
  bool currencyKnown = false;
  int64_t balance = 0;
  std::vector<QzShopItem> items;
};

struct QzShop {
  int revision = 0;
  int inventoryRevision = 0;  // of the inventory that the shop's state was made for
  bool open = false, ready = false;
  std::string message;
  std::vector<QzShopTab> tabs;
};
