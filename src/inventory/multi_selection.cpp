/*
 * Keeps the stacks that the player marks and offers to sell, delete or drop them together. A mark
 * is a remembered item that is looked up in the present bags whenever it is used, so one that
 * changed or moved drops out by itself. Begin and End also forget the singly chosen item, which
 * keeps the two ways of choosing apart.
 */
#include "inventory/multi_selection.h"

#include <algorithm>

#include "game/game.h"
#include "inventory/batch_actions.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "session/inventory_slots.h"
#include "ui/ui.h"

namespace {

using Operation = QzBatchAction244::Operation;

// The limit for selling serves for all marks. The message in ToggleMulti244 writes the number out,
// so the two have to change together.
const size_t most = QzBatchAction244::MaximumItems(Operation::Sell);

}  // namespace

void MultiSelection::Begin() {
  multiSelect = true;
  selected.clear();
  game.items->chosen->Forget();
}

void MultiSelection::End() {
  multiSelect = false;
  selected.clear();
  game.items->chosen->Forget();
}

void MultiSelection::Refresh() {
  std::erase_if(selected, [this](const QzItemSelection& each) { return !each.Find(game); });
}

void MultiSelection::ToggleMulti244(const QzItemState& item) {
  // Stale marks go first, or they would count towards the limit and a new thing in an old cell
  // would be unmarked instead of marked.
  Refresh();
  game.items->chosen->Forget();  // a guide may have pointed to a thing meanwhile
  if (item.window != ItemWindow::carried || QzInventorySlots::BagOf(item.cell) < 0) return;
  // Whatever was erased was marked, so the tap is done. This stands before the limit, so that a
  // full selection can still be reduced.
  if (std::erase_if(selected, [&](const auto& each) { return each.Item().cell == item.cell; }) > 0) return;
  if (selected.size() == most)
    return SetMessage(LL("Legfeljebb 80 tárgyhalmot jelölhetsz ki.", "Select up to 80 item stacks."));
  selected.emplace_back(game, item);
}

bool MultiSelection::Selected(int cell) const {
  // Checks the item as well as the cell, since stale marks stay in the list until the next
  // Refresh.
  return std::ranges::any_of(
      selected, [&](const QzItemSelection& each) { return each.Item().cell == cell && each.Find(game); });
}

// Copies in the order of marking, so the result doesn't depend on the bags staying as they are.
std::vector<QzItemState> MultiSelection::Items() const {
  std::vector<QzItemState> items;
  for (const QzItemSelection& each : selected)
    if (const QzItemState* item = each.Find(game)) items.push_back(*item);
  return items;
}

void MultiSelection::MultiActions244(const Rect& r) {
  const std::vector<QzItemState> items = Items();
  BatchActions& actions = *game.items->batches;
  const bool possible = !items.empty() && actions.MultiAvailable244();
  // Dropping has its own limit and takes only things from the first bag. An empty selection passes
  // this test but is stopped by `possible`.
  const bool toGround = items.size() <= QzBatchAction244::MaximumItems(Operation::Drop) &&
                        std::ranges::all_of(items, [](const QzItemState& item) {
                          return QzInventorySlots::BagOf(item.cell) == 0;
                        });
  Txt238({r.x, r.y, r.width, 46}, LL("KIJELÖLT TÁRGYAK", "SELECTED ITEMS"), 20, paper238);
  Txt238({r.x, r.y + 56, r.width, 60},
         Phrase(LL("{} / {} halom kijelölve", "{} / {} stacks selected"), items.size(), most), 19, gold238);
  Txt238({r.x, r.y + 126, r.width, 104},
         LL("Koppintással jelölhetsz ki vagy vehetsz ki egy tárgyat. Eladás és végleges törlés előtt külön "
            "áttekintés és jóváhagyás következik.",
            "Tap items to select or deselect them. Selling and permanent deletion require a separate review "
            "and confirmation."),
         16, paper238, Anchor::UpperLeft);
  const auto button = [&](float y, float height, std::string_view text, bool allowed) {
    return PagedButton({r.x, r.y + y, r.width, height}, text, allowed);
  };
  if (button(246, 52, LL("Eladás…", "Sell…"), possible)) actions.BeginMulti244(Operation::Sell);
  if (button(310, 52, LL("Megsemmisítés…", "Delete permanently…"), possible))
    actions.BeginMulti244(Operation::Delete);
  if (button(374, 48, LL("Földre dobás…", "Drop on the ground…"), possible && toGround))
    actions.BeginBatchDrop();
  if (button(440, 48, LL("Kijelölés befejezése", "Finish selection"), true)) End();
}
