#pragma once
#include <string>

#include "session/inventory_document.h"
#include "session/told_id.h"

// The shops that players leave open, and the own one.

struct QzOfflineRow {
  ToldId ownerId = 0;
  std::string title;
  int duration = 0;  // in minutes
  int itemCount = 0;

  bool operator==(const QzOfflineRow&) const = default;
};

struct QzOfflineItem {
  ToldId ownerId = 0, itemId = 0;
  int64_t vnum = 0, count = 0;
  int64_t yang = 0;  // for all of them
  int64_t expiration = 0;
  std::vector<int> sockets;
  std::vector<QzAttribute> attributeValues;

  bool operator==(const QzOfflineItem&) const = default;
};

struct QzOfflineOpen {
  bool ready = false;
  ToldId ownerId = 0;
  std::string title;
  std::vector<QzOfflineItem> items;

  bool operator==(const QzOfflineOpen&) const = default;
};

// Until the outcome of the last request is certain, no other one starts.
inline bool BlocksRequests(const std::string& state) { return state == "pending" || state == "uncertain"; }

struct QzOfflinePurchase {
  std::string state;
  int serial = 0;
  bool inventoryObserved = false, goldObserved = false;
  ToldId ownerId = 0, itemId = 0;
  int64_t yang = 0;

  bool Blocked() const { return BlocksRequests(state); }
  bool operator==(const QzOfflinePurchase&) const = default;
};

struct QzOfflineManagement {
  std::string state, action, title;
  int serial = 0;
  int duration = 0;  // in minutes
  int offerCount = 0;
  bool ownReady = false, ownExists = false, ownPending = false;
  bool safeReady = false, safePending = false;
  int64_t yang = 0;  // in the shop's safebox
  std::vector<QzOfflineItem> ownItems, sold, safeItems;

  bool Blocked() const { return BlocksRequests(state); }
  bool operator==(const QzOfflineManagement&) const = default;
};

struct QzOfflineSnapshot {
  int revision = 0;
  bool connected = false, listReady = false, listPending = false, openPending = false;
  std::vector<QzOfflineRow> shops;
  QzOfflineOpen open;
  QzOfflinePurchase purchase;
  QzOfflineManagement management;

  bool operator==(const QzOfflineSnapshot&) const = default;
};

// The same document also tells which player shops stand in the city.

struct QzShopEntity197 {
  ToldId vid = 0;
  int type = 0;             // of the stall, 0..7
  int banner = 0;           // 0..5; 0 has no picture
  int x = 0, y = 0, z = 0;  // in centimetres
  std::string title;
};

struct QzShopWorld197 {
  ToldId actor = 0;  // the own one, for whom this was made
  ToldId worldEpoch = 0;
  int entityRevision = 0;
  int cityTab = 0;  // 1: show the own shop after a city shop was opened
  bool connected = false;
  std::vector<QzShopEntity197> entities;
};
