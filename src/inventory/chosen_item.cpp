/*
 * Keeps the item that the player tapped, and the move that may be under way for it. The item is
 * stored as an identity and looked up again at each call of Chosen, so its callers have to expect
 * null once it has changed or gone. A move takes two steps: ChooseMoveV150 notes the amount, and
 * PutInto uses it up with the next cell.
 */
#include "inventory/chosen_item.h"

#include "game/game.h"
#include "inventory/bag_pages.h"
#include "inventory/inventory.h"
#include "inventory/item_moves.h"
#include "session/inventory_slots.h"
#include "ui/ui.h"

void ChosenItem::CaptureItem(const QzItemState& item) {
  // An amount left from the previous item would otherwise apply to this one at the next tap on a
  // cell.
  Forget();
  chosenIdentity.emplace(game, item);
}

void ChosenItem::Forget() {
  chosenIdentity.reset();
  moveAmount.reset();
  inventoryDetailScroll = {};
  inventoryQuickChoice = false;
}

const QzItemState* ChosenItem::Chosen() const {
  return chosenIdentity ? chosenIdentity->Find(game) : nullptr;
}

bool ChosenItem::InventorySelectionCanAct() const {
  return game.items->moves->TransferAvailable() && !game.items->moves->MoveWaits();
}

void ChosenItem::ChooseMoveV150(int64_t amount) {
  const QzItemState* item = Chosen();
  if (!item) return;
  // Has to be set before Splits below, which reads the amount without testing for one.
  moveAmount = amount;
  game.items->pages->ShowCell(item->cell);
  SetMessage(Splits() ? LL("Válassz célhelyet, utána add meg a darabszámot.",
                           "Choose a destination, then the quantity.")
                      : LL("Érintsd meg a célhelyet.", "Tap the destination slot."));
}

void ChosenItem::PutInto(int cell) {
  const QzItemState* item = Chosen();
  // The amount is taken out before anything is checked, so a tap on an unsuitable cell ends the
  // move too and the player has to start it again.
  const int64_t amount = std::exchange(moveAmount, std::nullopt).value_or(0);
  if (!item || !QzInventorySlots::SameBag(item->cell, cell) || game.items->moves->MoveWaits())
    return SetMessage(LL("Válassz célhelyet ugyanebben a táskában.", "Choose a destination in this bag."));
  // Of a stack of 200, an amount of 50 goes the way of a split, while 200 moves the stack whole
  // and needs no quantity.
  if (amount < item->count)
    game.items->moves->BeginInventoryMove(*item, cell, amount);
  else
    game.items->moves->BeginDirectInventoryMoveV150(*item, cell);
}
