/*
 * Keeps which bag and page are shown, and changes them together with what depends on them. Most
 * ways to another page end in SetInventoryPage, which clamps it, forgets the fingers' state and
 * clears the choice. It reads the current bag for that, so the bag has to be set first. Each
 * special bag's page is remembered for the next visit.
 */
#include "inventory/bag_pages.h"

#include <algorithm>

#include "game/game.h"
#include "inventory/bag_fingers.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_moves.h"
#include "inventory/multi_selection.h"
#include "ui/language_pick.h"
#include "ui/panels.h"

namespace {
constexpr std::string_view mainPanel = "Leltár", specialPanel = "Leltártípus";
}

std::string_view BagPages::InventoryBagName(int bag) const {
  return QzMorvInventoryLayout::BagName(bag, InEnglish());
}

void BagPages::ForgetPlayer() {
  inventorySection = inventoryPage = 0;
  specialPagesV194 = {};
  lastSpecialBagV194 = 1;
  wearSection = Equipment;
}

void BagPages::OpenMainInventoryV182() {
  // The button closes the panel only when the main bag is showing; from another bag it goes to the
  // main one.
  if (game.panel == mainPanel && inventorySection == 0) {
    TryCloseJourneyPanel();
    return;
  }
  ShowMainBag();
  OpenPanel(mainPanel);
}

void BagPages::SetInventoryPage(int page) {
  inventoryPage = std::clamp(page, 0, Pages() - 1);
  game.items->fingers->Forget();
  // The section is at least 1 here, so the index into the remembered pages can't be negative.
  if (game.panel == specialPanel && inventorySection > 0)
    specialPagesV194[size_t(inventorySection - 1)] = inventoryPage;
  // While a place is being chosen, the choice stays, so the target can be on another page.
  if (!game.items->chosen->ChoosesPlace()) game.items->chosen->Forget();
}

void BagPages::TurnInventoryPage(int step) {
  const bool single = inventoryLarge207 || game.panel == specialPanel;
  SetInventoryPage(single ? inventoryPage + step : QzPcInventoryLayout::Turn(inventoryPage, step, Pages()));
}

void BagPages::ShowMainBag() {
  inventorySection = 0;
  SetInventoryPage(0);
}

void BagPages::ShowCell(int cell) {
  // Sets both directly, without SetInventoryPage, so the choice and the fingers' state stay. A
  // negative bag or page becomes 0.
  inventorySection = std::max(0, QzInventorySlots::BagOf(cell));
  inventoryPage = std::max(0, QzInventorySlots::Page(cell));
}

void BagPages::SelectSpecialBagV194(int category) {
  if (category < 0 || category >= QzSpecialInventoryV194::categories || game.items->moves->MoveWaits())
    return;
  lastSpecialBagV194 = category + 1;
  // `exchange` sets the new bag and gives back the old one. Choosing the same bag again therefore
  // keeps the marked items and the move.
  if (std::exchange(inventorySection, lastSpecialBagV194) != lastSpecialBagV194) {
    if (game.items->multi->On()) game.items->multi->End();
    game.items->chosen->CancelMove();
  }
  SetInventoryPage(specialPagesV194[size_t(category)]);
}

bool BagPages::PrepareSpecialBagV194() {
  // Selecting does nothing while a move waits; the section then stays 0 and the result is false.
  if (inventorySection == 0) SelectSpecialBagV194(lastSpecialBagV194 - 1);
  return inventorySection > 0;
}
