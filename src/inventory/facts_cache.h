#pragma once
#include <optional>
#include <unordered_map>

#include "session/item_facts.h"

struct QzInventory;

// What was once told of items, by their numbers. Only what is new to the bags has to be asked about.
class QzInventoryFactsCacheV150 {
 public:
  void Observe(const QzItemFacts& facts);
  std::optional<QzItemFacts> Bind(const QzInventory& inventory) const;  // none: some item isn't known
  void Clear() { known.clear(); }

 private:
  std::unordered_map<int64_t, QzItemFact> known;  // without a place
};
