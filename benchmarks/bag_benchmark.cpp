// The fullest bag there can be, with two pages in view and all that can be done with the chosen thing.
#include "companions/item_list.h"
#include "inventory/bag_pages.h"
#include "inventory/belongings.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "ui/panels.h"
#include "village_interface.h"

namespace {

// Fills each cell of each bag and each worn cell, so that the panel has as much to show as the
// layout holds. The items are put in place first, because the later steps resolve, show and choose
// from them.
void OpenFullBag(QzMorvGame& game) {
  QzInventory bags{.revision = 1'000'000};
  for (int bag = 0; bag < QzInventorySlots::bags; ++bag)
    for (int i = 0; i < QzMorvInventoryLayout::Pages(bag) * QzInventorySlots::pageCells; ++i) {
      const PracticeItem& item = practice_items::all[size_t(i) % std::size(practice_items::all)];
      // An item taller than one cell would reach into the next, which is filled as well, so ore
      // takes its place. Counts run on from 100, so no two cells of a bag have the same number.
      bags.items.push_back({.window = ItemWindow::carried,
                            .cell = QzInventorySlots::Start(bag) + i,
                            .vnum = item.height == 1 ? item.vnum : practice_items::ore,
                            .count = 100 + i,
                            .flags = stacksFlag});
    }
  for (int i = 0; i < QzMorvInventoryLayout::wornCells; ++i)
    bags.items.push_back({.window = ItemWindow::worn,
                          .cell = QzMorvInventoryLayout::firstWorn + i,
                          .vnum = 12200,
                          .count = 1});
  game.StandInDocuments().inventory = std::make_shared<const QzInventory>(std::move(bags));
  game.items->belongings->ResolveInventoryFacts(true);
  OpenPanel("Leltár");
  game.items->pages->inventoryLarge207 = false;
  // The result of ItemAt(0) is dereferenced, so an item has to be there by now.
  game.items->chosen->CaptureItem(*game.items->ItemAt(0));
}

void Ours(benchmark::State& state) { MeasureOurs(state, OpenFullBag); }
BENCHMARK(Ours)->Unit(benchmark::kMicrosecond);

void Peer(benchmark::State& state) { MeasurePeer(state, OpenFullBag); }
BENCHMARK(Peer)->Unit(benchmark::kMicrosecond);

}  // namespace
