#include "inventory/item_column.h"

#include "game/game.h"
#include "inventory/bag_pages.h"
#include "inventory/belongings.h"
#include "inventory/bonus_apply.h"
#include "inventory/chosen_item.h"
#include "inventory/inspection_panel.h"
#include "inventory/inventory.h"
#include "inventory/item_moves.h"
#include "inventory/item_rules.h"
#include "inventory/item_texts.h"
#include "inventory/item_use.h"
#include "inventory/multi_selection.h"
#include "inventory/transfer_plan.h"
#include "quests/quests.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view mountPanel = "Hátasok", inventoryPanel = "Leltár";
constexpr Rect wide{848, 96, 370, 590}, narrow{998, 94, 222, 542};

}  // namespace

void ItemColumn::Wide() {
  const ChosenItem& chosen = *game.items->chosen;
  if (game.items->apply->BonusSourceV159()) return card.BonusChoiceGUIV193(wide);
  if (game.items->multi->On()) return game.items->multi->MultiActions244(wide);
  if (chosen.ChoosesPlace()) return ChoosePlace(wide);
  if (const QzItemState* item = chosen.Chosen())
    InventorySelection207(*item);
  else
    EmptyBag247();
}

void ItemColumn::Narrow() {
  const ChosenItem& chosen = *game.items->chosen;
  if (game.items->apply->BonusSourceV159()) return card.BonusChoiceGUIV193(narrow);
  if (game.items->multi->On()) return game.items->multi->MultiActions244(narrow);
  if (chosen.ChoosesPlace()) return ChoosePlace(narrow);
  if (const QzItemState* item = chosen.Chosen())
    PcInventorySelectionGUIV150(*item);
  else
    PcInventoryHelpV150();
}

void ItemColumn::ChoosePlace(const Rect& r) const {
  Text({r.x, r.y, r.width, 58},
       game.items->chosen->Splits() ? LL("HALOM SZÉTVÁLASZTÁSA", "SPLIT STACK") : LL("MOZGATÁS", "MOVE ITEM"),
       20, Anchor::MiddleCenter);
  Text({r.x, r.y + 74, r.width, 170},
       LL("Érints meg egy üres helyet vagy azonos, összevonható halmot. A tárgy a szerver visszaigazolása "
          "után kerül át.",
          "Tap an empty slot or a compatible stack. The server confirms the move."),
       17, Anchor::UpperLeft);
  if (Button({r.x, r.y + 256, r.width, 50}, LL("Mégsem", "Cancel"), true)) game.items->chosen->CancelMove();
}

// ---- What can be done with an item

bool ItemColumn::Button(const Rect& rect, std::string_view text, bool allowed, bool primary) const {
  const gui::Keep keep;
  gui::enabled = gui::enabled && allowed;
  return Action247(rect, text, FittingSize(text, rect.width - 10, 16), primary);
}

bool ItemColumn::CanMove(const QzItemState& item) const {
  return item.window == ItemWindow::carried && game.items->chosen->InventorySelectionCanAct() &&
         game.items->belongings->FactsSettled();
}

void ItemColumn::MoveButtons(const QzItemState& item, const Rect& move, const Rect& split) const {
  ChosenItem& chosen = *game.items->chosen;
  const bool can = CanMove(item);
  if (Button(move, LL("Mozgatás", "Move"), can)) chosen.ChooseMoveV150(item.count);
  const std::string_view splits =
      split.width < 150 ? LL("Bontás", "Split") : LL("Halom bontása", "Split stack");
  if (Button(split, splits, can && item.count > 1 && Stackable(item))) chosen.ChooseMoveV150(item.count / 2);
}

std::string_view ItemColumn::UseName(const QzItemState& item) const {
  const KnownItem known = game.items->Known(&item);
  if (QzMorvInventoryLayout::Worn(item.cell)) return LL("Leveszem", "Unequip");
  if (Quests::IsJournalDragonSeal(item.vnum)) return LL("Nevelde", "Nursery");
  if (known && known.fact->mountRace > 0)
    return game.state->main->mountVnum ? LL("Leszállás", "Dismount") : LL("Felülök", "Ride");
  if (QzItemActionPolicyV149::Read(item.vnum)) return LL("Képességfejlesztő megnyitása", "Open skill reader");
  if (QzItemActionPolicyV149::Applicable(known)) return LL("Alkalmazás felszerelésre", "Apply to equipment");
  return QzItemActionPolicyV149::Equipment(known) ? LL("Felveszem", "Equip") : LL("Használat", "Use");
}

void ItemColumn::ChooseQuickSlot(const QzItemState& item, const Rect& r) const {
  ChosenItem& chosen = *game.items->chosen;
  Text({r.x, r.y + 190, r.width, 36}, LL("Gyorshely kiválasztása", "Choose quick slot"), 17,
       Anchor::MiddleCenter);
  if (const auto place =
          quickChoice.DrawNames({r.x, r.y + 236, r.width, 210}, chosen.InventorySelectionCanAct())) {
    game.items->quickSlots.BindQuickItem(item, *place);
    chosen.inventoryQuickChoice = false;
  }
  if (Button({r.x, r.y + 462, r.width, 48}, LL("Mégsem", "Cancel"), true))
    chosen.inventoryQuickChoice = false;
}

std::string ItemColumn::Amount(const QzItemState& item) const {
  if (QzMorvInventoryLayout::Worn(item.cell)) return std::string(LL("Felszerelve", "Equipped"));
  return Pieces(item.count);
}

// ---- Beside one large page

void ItemColumn::InventorySelection207(const QzItemState& item) {
  ChosenItem& chosen = *game.items->chosen;
  const bool can = chosen.InventorySelectionCanAct();
  Text({848, 88, 370, 56}, game.items->ItemName(item.vnum), 24);
  game.items->ItemIcon(item.vnum, {848, 150, 64, 64});
  Text({926, 156, 158, 50}, Amount(item), 20);
  if (chosen.inventoryQuickChoice) return ChooseQuickSlot(item, wide);
  if (Button({1090, 158, 128, 48}, LL("Részletek", "Details"), true))
    return game.items->inspection->InspectItem(QzItemInspection::Inventory(game, item));
  Description207({848, 226, 370, 241}, game.items->texts->Properties(item), chosen.inventoryDetailScroll, 19);
  if (Button(useWide, UseName(item), can, true)) return game.items->use->UseChosen();
  MoveButtons(item, {848, 527, 178, 48}, {1038, 527, 180, 48});
  if (Button({848, 580, 370, 48}, LL("Kő behelyezése…", "Insert a stone…"),
             can && QzStoneApplyV193::Empty(game.items->Known(&item))))
    return game.items->apply->BeginStoneFor207(item);
  const bool bulk = QzItemActionPolicyV149::CanBulk(game.items->Known(&item));
  if (bulk && Button({848, 633, 178, 48}, LL("Tömeges használat", "Bulk use"), can))
    return game.items->use->BeginBulkUseV149(item);
  if (!bulk &&
      Button({848, 633, 178, 48}, LL("Gyorshelyre", "Quick slot"), can && item.window == ItemWindow::carried))
    chosen.inventoryQuickChoice = true;
  if (Button({1038, 633, 180, 48}, LL("Kijelölés vége", "Deselect"), true)) chosen.Forget();
}

void ItemColumn::OtherThings(const Rect& mounts, const Rect& select) const {
  if (Button(mounts, LL("Hátasok", "Mounts"), true)) return OpenPanel(mountPanel);
  if (Button(select, LL("Több tárgy kijelölése", "Select multiple items"), !game.items->moves->MoveWaits()))
    game.items->multi->Begin();
}

void ItemColumn::EmptyBag247() const {
  if (gui::Repainting()) {
    Surface247({846, 98, 373, 224});
    MeterLabel236({861, 110, 343, 24}, LL("LELTÁR", "INVENTORY"), 15, Anchor::MiddleLeft, amber247);
    MeterLabel236({861, 138, 343, 38}, LL("Válassz egy tárgyat", "Select an item"), 23, Anchor::MiddleLeft);
    Text({861, 181, 343, 118},
         LL("Koppints a tárgyra a tulajdonságaiért. A használat, felvétel vagy kőbehelyezés gombja itt "
            "jelenik meg.",
            "Tap an item to see its properties. Its Use, Equip or Insert stone action appears here."),
         17, Anchor::UpperLeft);
  }
  OtherThings({846, 410, 373, 52}, {846, 348, 373, 52});
}

// ---- Beside two pages

void ItemColumn::PcInventorySelectionGUIV150(const QzItemState& item) {
  ChosenItem& chosen = *game.items->chosen;
  const bool can = chosen.InventorySelectionCanAct();
  Text({998, 88, 222, 50}, game.items->ItemName(item.vnum), 19, Anchor::MiddleCenter);
  game.items->ItemIcon(item.vnum, {1080, 145, 64, 60});
  Text({998, 207, 222, 25}, Amount(item), 17, Anchor::MiddleCenter);
  if (chosen.inventoryQuickChoice) return ChooseQuickSlot(item, narrow);
  Description207({998, 238, 222, 156}, game.items->texts->Properties(item), chosen.inventoryDetailScroll, 17);
  if (Button(useNarrow, UseName(item), can, true)) return game.items->use->UseInBags();
  MoveButtons(item, {998, 468, 108, 48}, {1112, 468, 108, 48});
  const bool bulk = QzItemActionPolicyV149::CanBulk(game.items->Known(&item)),
             carried = item.window == ItemWindow::carried;
  if (bulk && Button({998, 528, 222, 48}, LL("Tömeges használat…", "Bulk use…"), can))
    return game.items->use->BeginBulkUseV149(item);
  if (Button(bulk ? Rect{1112, 588, 108, 48} : Rect{998, 528, 222, 48}, LL("Gyorshely", "Quick slot"),
             can && carried))
    chosen.inventoryQuickChoice = true;
  if (Button({998, 588, 108, 48}, LL("Részletek", "Details"), true))
    return game.items->inspection->InspectItem(QzItemInspection::Inventory(game, item));
  if (!bulk && Button({1112, 588, 108, 48}, LL("Kijelölés vége", "Deselect"), true)) chosen.Forget();
}

void ItemColumn::PcInventoryHelpV150() const {
  Text({998, 94, 222, 44}, LL("TÁRGYMŰVELETEK", "ITEM ACTIONS"), 17, Anchor::MiddleCenter);
  Text(
      {998, 156, 222, 224},
      LL("Koppints egy tárgyra: itt látszik a neve, bónusza és használata.\n\nMozgatáskor tartsd rajta "
         "röviden az ujjad, és húzd a célhelyre. A lapozás külön, alul van.",
         "Tap an item for its name, bonuses and actions.\n\nHold briefly and drag to move. Page controls are "
         "separate below."),
      16, Anchor::UpperLeft);
  OtherThings({998, 388, 222, 48}, {998, 504, 222, 48});
  if (!Button({998, 446, 222, 48}, LL("Viseletek", "Costumes"), true)) return;
  game.items->pages->wearSection = BagPages::Costumes;
  if (game.panel == inventoryPanel) return;
  game.items->pages->ShowMainBag();
  OpenPanel(inventoryPanel);  // what is worn shows only there
}
