#include "inventory/chosen_item.h"

#include "core/game.h"
#include "inventory/inventory.h"
#include "inventory/item_moves.h"

void ChosenItem::CaptureItem(const QzItemState& item) {
  chosenIdentity.emplace(game, item);
  inventoryDetailScroll = {};
}

void ChosenItem::Forget() {
  chosenIdentity.reset();
  inventoryDetailScroll = {};
}

const QzItemState* ChosenItem::Chosen() const {
  return chosenIdentity ? chosenIdentity->Find(game) : nullptr;
}

bool ChosenItem::InventorySelectionCanAct() const {
  return game.items->moves->TransferAvailable() && !game.items->moves->MoveWaits();
}
