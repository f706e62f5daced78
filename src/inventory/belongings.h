#pragma once
#include <memory>
#include <unordered_map>
#include <vector>

#include "assets/item_sizes.h"
#include "assets/lazy_catalogue.h"
#include "inventory/facts_cache.h"

class QzMorvGame;
struct QzInventory;
struct QzItemState;

// What lies in the bags' cells and what is worn, by the newest document, and what the phone's asset module
// knows of it.
class Belongings {
 public:
  explicit Belongings(QzMorvGame& game);

  const QzItemState* ItemAt(int cell);                    // none: it is empty, or two are told to be there
  const QzItemFact* Fact(const QzItemState& item) const;  // none: it isn't known, or not yet
  bool FactsSettled() const;                              // all items of the document are known
  void ResolveInventoryFacts(bool atOnce = false);
  int64_t OwnedCount(int64_t item) const;  // that is carried
  int HeightOf(const QzItemState& item);   // in cells
  int PcItemHeight(int64_t item);          // the same of any item, by the content's tables
  // Where a thing so high finds room, in the main bag; -1: nowhere, or not all is known that lies there.
  int FreeCell(int height) const;
  void ForgetWorld();

 private:
  void Take(const QzItemFacts& facts);

  QzMorvGame& game;
  std::shared_ptr<const QzInventory> placed;  // whose items stand in `cells`
  std::vector<const QzItemState*> cells;

  QzInventoryFactsCacheV150 cache;
  std::unordered_map<int64_t, QzItemFact> itemFacts;  // by place
  int factsRevision = -1;                             // of the bags that they are complete for
  double nextFacts = 0;                               // s; when to ask again
  LazyCatalogue<ItemSizes> pcItemSizes;
};
