/*
 * Answers which item lies in a cell, what is known of it, how high it is and where there is room.
 * ItemAt rebuilds its table of cells when the inventory document is another one.
 * ResolveInventoryFacts fills the facts from the cache or the asset module, and FreeCell gives no
 * cell until they are complete for the document's revision. ForgetWorld resets both.
 */
#include "inventory/belongings.h"

#include <algorithm>

#include "assets/catalogues.h"
#include "assets/native_assets.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "engine/modules/modules.h"
#include "game/game.h"
#include "inventory/bag_layout.h"
#include "session/inventory_document.h"

namespace {

constexpr int tallest = 3;
constexpr double askPause = 0.2;  // s

// The window takes the upper 32 bits and the cell the lower: window 1, cell 5 gives 4294967301.
// The cast keeps the sign bits of a negative cell out of the window's half.
int64_t PlaceOf(int window, int cell) { return int64_t{window} << 32 | static_cast<uint32_t>(cell); }

// A carried item may stand in a bag cell or a worn one, an item of the worn window only in a worn
// one. Others get no entry in the table.
bool LiesInCell(const QzItemState& item) {
  const bool worn = QzMorvInventoryLayout::Worn(item.cell);
  return item.window == ItemWindow::carried ? worn || QzInventorySlots::BagOf(item.cell) >= 0
                                            : worn && item.window == ItemWindow::worn;
}

}  // namespace

Belongings::Belongings(QzMorvGame& game)
    : game(game), pcItemSizes("QZ_PC_ITEM_SIZES_PENDING", [&game] {
        return ItemSizes(game.assets->Text("items/details.tsv"));
      }) {}

const QzItemState* Belongings::ItemAt(int cell) {
  // Holding the shared document keeps the pointers in the table valid until the next rebuild.
  if (placed != game.inventory) {
    placed = game.inventory;
    cells.assign(QzMorvInventoryLayout::firstWorn + QzMorvInventoryLayout::wornCells, nullptr);
    std::vector<bool> told(cells.size());
    if (placed)
      for (const QzItemState& item : placed->items) {
        if (!LiesInCell(item)) continue;
        const auto place = static_cast<size_t>(item.cell);
        // A second claim empties the cell, and since it stays marked as told, a third can't fill
        // it again.
        cells[place] = told[place] ? nullptr : &item;
        told[place] = true;
      }
  }
  return cell >= 0 && cell < int(cells.size()) ? cells[size_t(cell)] : nullptr;
}

const QzItemFact* Belongings::Fact(const QzItemState& item) const {
  const auto fact = itemFacts.find(PlaceOf(item.window, item.cell));
  // The facts may stem from an earlier document, so another kind of item in the same place must
  // not inherit them.
  return fact != itemFacts.end() && fact->second.vnum == item.vnum ? &fact->second : nullptr;
}

bool Belongings::FactsSettled() const { return game.inventory && factsRevision == game.inventory->revision; }

void Belongings::ResolveInventoryFacts(bool atOnce) {
  if (!game.inventory || FactsSettled()) return;
  // A cached answer is taken without regard to the pause, which only limits calls to the module.
  if (const auto facts = cache.Bind(*game.inventory)) return Take(*facts);
  const double now = game.GetEngine().clock.Now();
  if (!atOnce && now < nextFacts) return;
  // Set before the call, so that a failed one also waits 0.2 s before the next.
  nextFacts = now + askPause;
  try {
    const auto module = game.GetEngine().modules.Find("hu.skelna.mobile.MorvAssetsNative");
    const auto answer = module->Call<std::string>("inventoryFacts", PhoneObject::AssetManager,
                                                  std::string_view(WriteRecord(*game.inventory)));
    Take(ReadRecord<QzItemFacts>(answer).value());
  } catch (const std::exception& failure) {
    LogWarning("QZ_MORV_ITEM_FACTS_PENDING " + KindOf(failure));
  }
}

void Belongings::Take(const QzItemFacts& facts) {
  cache.Observe(facts);
  itemFacts.clear();
  // If two facts name the same place, the first stays.
  for (const QzItemFact& fact : facts.items) itemFacts.try_emplace(PlaceOf(fact.window, fact.cell), fact);
  // Incomplete facts can be used already, but the revision stays unsettled, so they are asked for
  // again.
  if (facts.ready) factsRevision = game.inventory->revision;
}

int64_t Belongings::OwnedCount(int64_t item) const {
  int64_t count = 0;
  if (!game.inventory) return count;
  // Worn items don't count, and a negative count adds nothing: 5 and -2 make 5.
  for (const QzItemState& each : game.inventory->items)
    if (each.vnum == item && each.window == ItemWindow::carried && QzInventorySlots::BagOf(each.cell) >= 0)
      count += std::max<int64_t>(0, each.count);
  return count;
}

int Belongings::HeightOf(const QzItemState& item) {
  const QzItemFact* fact = Fact(item);
  return std::clamp(fact ? fact->size : PcItemHeight(item.vnum), 1, tallest);
}

int Belongings::PcItemHeight(int64_t item) {
  const auto known = game.catalogues->itemHeights.find(item);
  if (known != game.catalogues->itemHeights.end()) return known->second;
  const ItemSizes* sizes = pcItemSizes.Get(game.GetEngine().clock.Now());
  // Until the tables can be read, an item passes for one cell high.
  return sizes ? sizes->Height(item) : 1;
}

int Belongings::FreeCell(int height) const {
  using Layout = QzMorvInventoryLayout;
  if (!FactsSettled()) return -1;
  height = std::clamp(height, 1, tallest);
  // The spare rows at the end take the lower parts of a tall item told to be in the last row,
  // which would otherwise be written past the vector.
  std::vector<bool> taken(size_t(Layout::Pages(0) * QzInventorySlots::pageCells + tallest * Layout::columns));
  const auto below = [](int cell, int row) { return size_t(cell + row * Layout::columns); };
  for (const QzItemState& item : game.inventory->items) {
    if (item.window != ItemWindow::carried || QzInventorySlots::BagOf(item.cell) != 0) continue;
    const QzItemFact* fact = Fact(item);
    // An item without a fact blocks three cells, the most it could need.
    for (int row = 0; row < (fact ? std::clamp(fact->size, 1, tallest) : tallest); ++row)
      taken[below(item.cell, row)] = true;
  }
  const auto fits = [&](int cell) {
    // Keeps an item from running over the end of its page into the next: a height of 3 fits no
    // lower than the third row from the bottom.
    if (cell % QzInventorySlots::pageCells / Layout::columns + height > Layout::rows) return false;
    for (int row = 0; row < height; ++row)
      if (taken[below(cell, row)]) return false;
    return true;
  };
  for (int cell = 0; QzInventorySlots::BagOf(cell) == 0; ++cell)
    if (fits(cell)) return cell;
  return -1;
}

void Belongings::ForgetWorld() {
  placed = nullptr;
  cells.clear();
  cache.Clear();
  itemFacts.clear();
  // No longer matches a real revision, so the next world's facts are resolved even if its
  // numbering starts over.
  factsRevision = -1;
  nextFacts = 0;
}
