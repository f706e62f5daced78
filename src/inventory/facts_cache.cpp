/*
 * Collects facts by item number and puts together from them a full set for an inventory.
 */
#include "inventory/facts_cache.h"

#include "session/inventory_document.h"

namespace {

constexpr int tallest = 3, lastType = 37, lastSub = 63;

bool IsSound(const QzItemFact& fact) {
  return fact.vnum > 0 && fact.size >= 1 && fact.size <= tallest && fact.type >= 0 && fact.type <= lastType &&
         fact.sub >= 0 && fact.sub <= lastSub && fact.mountRace >= 0;
}

}  // namespace

void QzInventoryFactsCacheV150::Observe(const QzItemFacts& facts) {
  if (!facts.ready) return;
  for (const QzItemFact& fact : facts.items)
    if (IsSound(fact)) known[fact.vnum] = fact;
}

std::optional<QzItemFacts> QzInventoryFactsCacheV150::Bind(const QzInventory& inventory) const {
  QzItemFacts facts{.ready = true};
  for (const QzItemState& item : inventory.items) {
    const auto fact = known.find(item.vnum);
    // One unknown item voids the whole answer, so the caller never gets a partial list.
    if (fact == known.end()) return {};
    facts.items.push_back(fact->second);
    // The stored fact still has the place where it was last observed; the copy gets this item's
    // own.
    facts.items.back().window = item.window;
    facts.items.back().cell = item.cell;
  }
  return facts;
}
