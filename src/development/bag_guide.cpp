#include "development/bag_guide.h"

#include <algorithm>

#include "engine/base/find.h"
#include "game/game.h"
#include "inventory/bag_pages.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/inventory_slots.h"
#include "ui/panels.h"

const QzItemState* FindOwned(const QzMorvGame& game, int64_t vnum) {
  if (!game.inventory) return nullptr;
  return FindIf(game.inventory->items, [vnum](const QzItemState& item) {
    return item.vnum == vnum && (item.window == ItemWindow::carried || item.window == ItemWindow::worn);
  });
}

bool ShowInBags(QzMorvGame& game, const QzItemState& item) {
  if (!game.items->chosen->InventorySelectionCanAct()) return false;
  BagPages& pages = *game.items->pages;
  const int bag = QzInventorySlots::BagOf(item.cell);
  if (bag > 0) {
    pages.SelectSpecialBagV194(bag - 1);
    OpenPanel("Leltártípus");
  } else {
    pages.ShowMainBag();
    pages.wearSection = BagPages::Equipment;
    OpenPanel("Leltár");
  }
  pages.SetInventoryPage(std::max(0, QzInventorySlots::Page(item.cell)));
  game.items->chosen->CaptureItem(item);
  return true;
}
