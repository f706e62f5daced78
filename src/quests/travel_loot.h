#pragma once
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

// What can be won in the places that one travels to, by the player's level. It is only shown: the server
// decides.

struct QzTravelLootRow240 {
  int vnum = 0;
  int category = 0;  // materials, equipment, others
  std::optional<std::string> hu, en;
};

struct QzTravelLootLevel240 {
  int min = 0, max = 0;
  std::optional<std::vector<QzTravelLootRow240>> rows;
};

struct QzTravelLootEntry240 {
  std::string key;  // a map's, or a dungeon's id
  bool dungeon = false;
  std::optional<std::vector<QzTravelLootLevel240>> levels;  // from the lowest
};

struct TravelLootDocument {
  static constexpr int current = 240;
  int version = 0;
  bool pcDisplayOnly = false;
  std::optional<std::vector<QzTravelLootEntry240>> entries;
};

class QzTravelLoot240 {
 public:
  static constexpr int categories = 3;

  explicit QzTravelLoot240(std::string_view document);  // throws what is wrong with it
  std::span<const QzTravelLootRow240> Rows(std::string_view key, bool dungeon, int level) const;
  bool Has(std::string_view key, bool dungeon) const { return Find(key, dungeon) != nullptr; }

 private:
  const QzTravelLootEntry240* Find(std::string_view key, bool dungeon) const;

  std::vector<QzTravelLootEntry240> entries;
};

// Its panel fills the safe area: the list at the left, what is chosen at the right.
struct TravelLootLayout {
  explicit TravelLootLayout(const Rect& safe);
  Rect Row(int index) const { return {list.x, list.y + 61.0f * static_cast<float>(index), list.width, 57}; }

  Rect frame, list, detail;
  int onPage;
};
