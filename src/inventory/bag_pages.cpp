#include "inventory/bag_pages.h"

#include <algorithm>

#include "core/game.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "ui/language_pick.h"

namespace {
constexpr std::string_view specialPanel = "Leltártípus";
}

std::string_view BagPages::InventoryBagName(int bag) const {
  return QzMorvInventoryLayout::BagName(bag, InEnglish());
}

void BagPages::SetInventoryPage(int page) {
  inventoryPage = std::clamp(page, 0, Pages() - 1);
  if (game.panel == specialPanel && inventorySection > 0)
    specialPagesV194[size_t(inventorySection - 1)] = inventoryPage;
  game.items->chosen->Forget();
}

void BagPages::TurnInventoryPage(int step) {
  const bool single = inventoryLarge207 || game.panel == specialPanel;
  SetInventoryPage(single ? inventoryPage + step : QzPcInventoryLayout::Turn(inventoryPage, step, Pages()));
}

void BagPages::ShowMainBag() {
  inventorySection = 0;
  SetInventoryPage(0);
}

void BagPages::SelectSpecialBagV194(int category) {
  if (category < 0 || category >= QzSpecialInventoryV194::categories) return;
  inventorySection = lastSpecialBagV194 = category + 1;
  SetInventoryPage(specialPagesV194[size_t(category)]);
}

bool BagPages::PrepareSpecialBagV194() {
  if (inventorySection == 0) SelectSpecialBagV194(lastSpecialBagV194 - 1);
  return inventorySection > 0;
}
