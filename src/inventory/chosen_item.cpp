#include "inventory/chosen_item.h"

#include "core/game.h"
#include "session/shop_document.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/kit.h"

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
  const KitQuestions& ask = game.ui->questions;
  return !game.offline && game.Stage() == "playing" && game.state->main && !game.state->main->dead &&
         !ask.Loading() && !ask.QuestOverlayOpen() && !(game.shop && game.shop->open) &&
         !(game.systems && game.systems->exchange.open);
}
