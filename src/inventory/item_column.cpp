#include "inventory/item_column.h"

#include "core/game.h"
#include "inventory/bag_layout.h"
#include "inventory/chosen_item.h"
#include "inventory/inspection_panel.h"
#include "inventory/inventory.h"
#include "ui/ui.h"

void ItemColumn::Wide() {
  if (const QzItemState* item = game.items->chosen->Chosen())
    InventorySelection207(*item);
  else
    EmptyBag247();
}

void ItemColumn::Narrow() {
  if (const QzItemState* item = game.items->chosen->Chosen())
    PcInventorySelectionGUIV150(*item);
  else
    PcInventoryHelpV150();
}

std::string ItemColumn::Amount(const QzItemState& item) const {
  if (QzMorvInventoryLayout::Worn(item.cell)) return std::string(LL("Felszerelve", "Equipped"));
  return Phrase(LL("{} db", "{} items"), item.count);
}

// The description often begins with the name, which already stands above it.
std::string ItemColumn::Properties(const QzItemState& item) const {
  std::string text = game.items->ItemDescription(item);
  const std::string name = game.items->ItemName(item.vnum) + '\n';
  return text.starts_with(name) ? text.substr(name.size()) : text;
}

// ---- Beside one large page

void ItemColumn::InventorySelection207(const QzItemState& item) {
  ChosenItem& chosen = *game.items->chosen;
  Text({848, 90, 370, 54}, game.items->ItemName(item.vnum), 20);
  game.items->ItemIcon(item.vnum, {848, 150, 64, 64});
  Text({926, 156, 290, 50}, Amount(item), 17);
  Description207({848, 226, 370, 241}, Properties(item), chosen.inventoryDetailScroll, 16);
  if (Action247({1038, 644, 180, 48}, LL("Kijelölés vége", "Deselect"), 16)) chosen.Forget();
}

void ItemColumn::EmptyBag247() const {
  if (!gui::Repainting()) return;
  Surface247({846, 98, 373, 224});
  MeterLabel236({861, 110, 343, 24}, LL("LELTÁR", "INVENTORY"), 15, Anchor::MiddleLeft, amber247);
  MeterLabel236({861, 138, 343, 38}, LL("Válassz egy tárgyat", "Select an item"), 23, Anchor::MiddleLeft);
  Text({861, 181, 343, 118},
       LL("Koppints a tárgyra a tulajdonságaiért. A használat, felvétel vagy kőbehelyezés gombja itt jelenik "
          "meg.",
          "Tap an item to see its properties. Its Use, Equip or Insert stone action appears here."),
       17, Anchor::UpperLeft);
}

// ---- Beside two pages

void ItemColumn::PcInventorySelectionGUIV150(const QzItemState& item) {
  ChosenItem& chosen = *game.items->chosen;
  Text({998, 88, 222, 50}, game.items->ItemName(item.vnum), 17, Anchor::MiddleCenter);
  game.items->ItemIcon(item.vnum, {1080, 145, 64, 60});
  Text({998, 207, 222, 25}, Amount(item), 15, Anchor::MiddleCenter);
  Description207({998, 238, 222, 156}, Properties(item), chosen.inventoryDetailScroll, 15);
  if (UiButtonV158({998, 588, 108, 48}, LL("Részletek", "Details"), Theme().button))
    return game.items->inspection->InspectItem(QzItemInspection::Inventory(game, item));
  if (UiButtonV158({1112, 588, 108, 48}, LL("Kijelölés vége", "Deselect"), Theme().button)) chosen.Forget();
}

void ItemColumn::PcInventoryHelpV150() const {
  Text({998, 94, 222, 44}, LL("TÁRGYMŰVELETEK", "ITEM ACTIONS"), 17, Anchor::MiddleCenter);
  Text(
      {998, 156, 222, 160},
      LL("Koppints egy tárgyra: itt látszik a neve, bónusza és használata.\n\nMozgatáskor tartsd rajta "
         "röviden "
         "az ujjad, és húzd a célhelyre. A lapozás külön, alul van.",
         "Tap an item for its name, bonuses and actions.\n\nHold briefly and drag to move. Page controls are "
         "separate below."),
      15, Anchor::UpperLeft);
}
