/*
 * Draws the column beside the bags and acts on taps in the same pass: each button call paints the
 * button and tells whether it was pressed. Wide and Narrow are the entry points and choose one
 * view by the state under game.items. The views hand the work to the objects there, such as
 * chosen, use, apply and refining. The flag inventoryQuickChoice in ChosenItem outlives a pass and
 * switches an item's view to its quick slots. Most actions return at once, so that the rest of the
 * view isn't drawn from an item that the action may have changed.
 */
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
#include "inventory/refining.h"
#include "inventory/transfer_plan.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view mountPanel = "Hátasok", inventoryPanel = "Leltár", specialPanel = "Leltártípus";

}  // namespace

// The order of the tests is the precedence of the modes: choosing a bonus comes before choosing a
// destination, that before the chosen item, and the item before the multiple selection. Only when
// none of them applies does the general help appear.
void ItemColumn::Wide() {
  const ChosenItem& chosen = *game.items->chosen;
  if (game.items->apply->BonusSourceV159()) return card.BonusChoiceGUIV193(848, 370);
  if (chosen.ChoosesPlace()) {
    Text({848, 96, 370, 58}, LL("VÁLASSZ CÉLHELYET", "CHOOSE DESTINATION"), 20, Anchor::MiddleCenter);
    Text({848, 170, 370, 150},
         LL("Érints meg egy üres helyet vagy azonos halmot. Az áthelyezést a szerver igazolja vissza.",
            "Tap an empty slot or compatible stack. The server confirms the move."),
         18, Anchor::UpperLeft);
    if (UiButtonV158({848, 350, 370, 50}, LL("Mégsem", "Cancel"))) game.items->chosen->CancelMove();
    return;
  }
  if (const QzItemState* item = chosen.Chosen())
    InventorySelection207(*item);
  else if (game.items->multi->On())
    game.items->multi->MultiActions244({848, 96, 370, 590});
  else
    EmptyBag247();
}

// Keeps the precedence of Wide in a column 222 wide instead of 370. A new mode has to be added to
// both methods, at the same rank.
void ItemColumn::Narrow() {
  const ChosenItem& chosen = *game.items->chosen;
  if (game.items->apply->BonusSourceV159()) return card.BonusChoiceGUIV193(998, 222);
  if (chosen.ChoosesPlace()) return ChoosePlace();
  if (const QzItemState* item = chosen.Chosen())
    PcInventorySelectionGUIV150(*item);
  else if (game.items->multi->On())
    game.items->multi->MultiActions244({998, 104, 222, 554});
  else
    PcInventoryHelpV150();
}

// ---- What can be done with an item

void ItemColumn::MoveButtons(const QzItemState& item, const Rect& move, const Rect& split,
                             std::string_view splits) const {
  ChosenItem& chosen = *game.items->chosen;
  // Moving and splitting share this condition, and refining gets it as its `allowed`. An item
  // outside the carried window still shows the buttons, but disabled.
  const bool can = item.window == ItemWindow::carried && chosen.InventorySelectionCanAct() &&
                   game.items->belongings->FactsSettled();
  if (PagedButton(move, LL("Mozgatás", "Move"), can)) chosen.ChooseMoveV150(item.count);
  // The refine button takes over the rectangle meant for splitting, so an item that can be refined
  // never gets both.
  if (game.items->refining->RefineEligible(item)) return RefineButton(item, split, can);  // it's only one
  // Splitting starts with half the stack, rounded down: 7 pieces propose 3, and 2 propose 1.
  // Requiring more than one piece keeps the half from becoming 0.
  if (PagedButton(split, splits, can && item.count > 1 && Stackable(item)))
    chosen.ChooseMoveV150(item.count / 2);
}

void ItemColumn::RefineButton(const QzItemState& item, const Rect& rect, bool allowed) const {
  Style small = Theme().button;
  small.size = 14;
  const gui::Keep keep;
  // The condition is joined to the present state instead of replacing it, so a button that the
  // caller has already disabled stays disabled.
  gui::enabled = gui::enabled && allowed && !PanelGestureBlocksClick();
  if (UiButtonV158(rect, LL("Fejlesztés a\nkovácsnál", "Refine at the\nblacksmith"), small))
    game.items->refining->BeginRefine(item);
}

std::string_view ItemColumn::UseName(const QzItemState& item) const {
  return QzItemActionPolicyV149::Equipment(game.items->Known(&item)) ? LL("Felveszem", "Equip")
                                                                     : LL("Használat", "Use");
}

std::string ItemColumn::Amount(const QzItemState& item) const {
  if (QzMorvInventoryLayout::Worn(item.cell)) return std::string(LL("Felszerelve", "Equipped"));
  return Pieces(item.count);
}

// Closes the slot choice along with the binding, so the next pass shows the item's ordinary
// buttons again.
void ItemColumn::Bind(const QzItemState& item, int place) const {
  game.items->quickSlots.BindQuickItem(item, place);
  game.items->chosen->inventoryQuickChoice = false;
}

// ---- Beside one large page

std::string_view ItemColumn::WideUse(const QzItemState& item) const {
  // The order matters where several tests hold: a skill reader is recognised by its vnum before
  // anything else, and a worn item offers to be taken off even if it could also be applied to
  // equipment. UseName settles what is left.
  if (QzItemActionPolicyV149::Read(item.vnum)) return LL("Képességfejlesztő megnyitása", "Open skill reader");
  if (QzMorvInventoryLayout::Worn(item.cell)) return LL("Leveszem", "Unequip");
  if (QzItemActionPolicyV149::Applicable(game.items->Known(&item)))
    return LL("Alkalmazás felszerelésre", "Apply to equipment");
  return UseName(item);
}

void ItemColumn::InventorySelection207(const QzItemState& item) {
  ChosenItem& chosen = *game.items->chosen;
  const bool can = chosen.InventorySelectionCanAct(), carried = item.window == ItemWindow::carried;
  Text({848, 90, 370, 54}, game.items->ItemName(item.vnum), 20);
  game.items->ItemIcon(item.vnum, {848, 150, 64, 64});
  Text({926, 156, 290, 50}, Amount(item), 17);
  // The slots replace all that follows. Their frame spans y 374 to 696 and would cover the
  // buttons, which lie between 478 and 692.
  if (chosen.inventoryQuickChoice) return InventoryQuick207(item);
  if (UiButtonV158({1090, 158, 128, 48}, LL("Részletek", "Details")))
    return game.items->inspection->InspectItem(QzItemInspection::Inventory(game, item));
  Description207({848, 226, 370, 241}, game.items->texts->Properties(item), chosen.inventoryDetailScroll, 16);
  const gui::Keep keep;
  // InventoryQuick207 marks the same `reading` while it shows the slots. The buttons here appear
  // where the slots were, so they are held back after a tap that was meant for those.
  gui::enabled = gui::enabled && !reading.TappedOn();
  {
    // The inner scope limits `can` to the main button. The buttons below bring their own
    // conditions, and Deselect stays usable when the item itself can't act.
    const gui::Keep use;
    gui::enabled = gui::enabled && can;
    if (Action247(useWide, WideUse(item), 16, true)) return game.items->use->UseChosen();
  }
  MoveButtons(item, {848, 534, 178, 48}, {1038, 534, 180, 48}, LL("Halom bontása", "Split stack"));
  if (PagedButton({848, 590, 370, 48}, LL("Kő behelyezése…", "Insert a stone…"),
                  can && QzStoneApplyV193::Empty(game.items->Known(&item))))
    return game.items->apply->BeginStoneFor207(item);
  // One button serves two purposes. An item with bulk use gets that here, any other gets the quick
  // slots; the narrow column has room for both.
  const bool bulk = QzItemActionPolicyV149::CanBulk(game.items->Known(&item));
  if (PagedButton({848, 644, 178, 48},
                  bulk ? LL("Tömeges használat", "Bulk use") : LL("Gyorshelyre", "Quick slot"),
                  can && carried)) {
    if (bulk) return game.items->use->BeginBulkUseV149(item);
    // Only sets the flag. The slots appear in the next pass, when the test above the details
    // button finds it.
    chosen.inventoryQuickChoice = true;
  }
  if (UiButtonV158({1038, 644, 180, 48}, LL("Kijelölés vége", "Deselect"))) chosen.Forget();
}

void ItemColumn::InventoryQuick207(const QzItemState& item) {
  ChosenItem& chosen = *game.items->chosen;
  reading.Look(true);
  SkinSmallFrame({836, 374, 394, 322});
  Text({852, 384, 362, 36}, LL("Gyorshely kiválasztása", "Choose quick slot"), 17, Anchor::MiddleCenter);
  // The second pair is the step from slot to slot. A second column starts at 852 + 182 = 1034 and
  // ends at 1208, flush with the Cancel button below.
  if (const auto place =
          quickChoice.DrawNames({852, 430, 174, 42}, {182, 48}, chosen.InventorySelectionCanAct()))
    return Bind(item, *place);
  if (UiButtonV158({852, 632, 356, 44}, LL("Mégsem", "Cancel"))) chosen.inventoryQuickChoice = false;
}

void ItemColumn::EmptyBag247() const {
  // Plain drawing is needed only in the repaint pass. The two buttons stay outside this block
  // because they must see the input passes as well.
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
  const bool selects =
      Action247({846, 348, 373, 52}, LL("Több tárgy kijelölése", "Select multiple items"), 16);
  if (selects) game.items->multi->Begin();
  if (Action247({846, 410, 373, 52}, LL("Hátasok", "Mounts"), 16)) OpenPanel(mountPanel);
}

// ---- Beside two pages, and in the special bags' window

std::string_view ItemColumn::NarrowUse(const QzItemState& item) const {
  const KnownItem known = game.items->Known(&item);
  // Being worn is tested first, so a worn mount item offers to be taken off, not to be ridden.
  if (QzMorvInventoryLayout::Worn(item.cell)) return LL("Leveszem", "Unequip");
  if (known && known.fact->mountRace > 0)
    return game.state->main->mountVnum ? LL("Leszállás", "Dismount") : LL("Felülök", "Ride");
  if (QzItemActionPolicyV149::Applicable(known)) return LL("Célfelszerelés…", "Choose equipment…");
  return UseName(item);
}

void ItemColumn::PcInventorySelectionGUIV150(const QzItemState& item) {
  ChosenItem& chosen = *game.items->chosen;
  const bool can = chosen.InventorySelectionCanAct(), carried = item.window == ItemWindow::carried;
  Text({998, 88, 222, 50}, game.items->ItemName(item.vnum), 17, Anchor::MiddleCenter);
  game.items->ItemIcon(item.vnum, {1080, 145, 64, 60});
  Text({998, 207, 222, 25}, Amount(item), 13, Anchor::MiddleCenter);
  // Drawn before the test for the quick slots, so the properties stay readable while a slot is
  // chosen. They end at y 394, and the slots' heading starts at 406.
  Description207({998, 238, 222, 156}, game.items->texts->Properties(item), chosen.inventoryDetailScroll, 14);
  if (chosen.inventoryQuickChoice) return ChooseQuickSlot(item);
  const gui::Keep keep;
  gui::enabled = gui::enabled && !reading.TappedOn();
  if (PagedButton(useNarrow, NarrowUse(item), can)) return game.items->use->UseInBags();
  MoveButtons(item, {998, 468, 108, 48}, {1112, 468, 108, 48}, LL("Halom\nbontása", "Split stack"));
  const bool bulk = QzItemActionPolicyV149::CanBulk(game.items->Known(&item));
  if (PagedButton({998, 528, 222, 48},
                  bulk ? LL("Tömeges használat…", "Bulk use…") : LL("Gyorshelyre…", "Quick slot…"),
                  can && carried)) {
    if (bulk) return game.items->use->BeginBulkUseV149(item);
    chosen.inventoryQuickChoice = true;
  }
  if (UiButtonV158({998, 588, 108, 48}, LL("Részletek", "Details")))
    return game.items->inspection->InspectItem(QzItemInspection::Inventory(game, item));
  // The last button depends on `bulk`, too. For an item with bulk use it opens the quick slots,
  // under the same conditions as the button above does for others; otherwise it deselects and is
  // not tied to `can`.
  if (!PagedButton({1112, 588, 108, 48},
                   bulk ? LL("Gyorshely", "Quick slot") : LL("Kijelölés vége", "Deselect"),
                   !bulk || (can && carried)))
    return;
  if (bulk)
    chosen.inventoryQuickChoice = true;
  else
    chosen.Forget();
}

// The slots lie where the button to them was.
void ItemColumn::ChooseQuickSlot(const QzItemState& item) {
  ChosenItem& chosen = *game.items->chosen;
  reading.Look(true);
  Text({998, 406, 222, 30}, LL("Gyorshely kiválasztása", "Choose quick slot"), 14, Anchor::MiddleCenter);
  // Waits for reading.Done() because the slots come up under the finger: a third row would start
  // at 444 + 2 × 42 = 528, just where the button that opened them was. The window is tested again,
  // since the item may be another than when the choice was opened.
  if (const auto place = quickChoice.DrawNames(
          {998, 444, 108, 38}, {114, 42},
          reading.Done() && chosen.InventorySelectionCanAct() && item.window == ItemWindow::carried))
    return Bind(item, *place);
  if (UiButtonV158({998, 614, 222, 30}, LL("Vissza", "Back"))) chosen.inventoryQuickChoice = false;
}

// Only explains and offers to cancel; the tap on the destination itself isn't handled in this
// column. The special bags have a shorter text without a heading, so their Cancel button stands
// higher, at 300 instead of 378.
void ItemColumn::ChoosePlace() const {
  ChosenItem& chosen = *game.items->chosen;
  const bool special = game.panel == specialPanel;
  if (special) {
    Text({998, 104, 222, 156},
         LL("Érints meg egy üres helyet vagy összevonható halmot ugyanebben a kategóriában.",
            "Tap an empty slot or a compatible stack in the same category."),
         18, Anchor::UpperLeft);
  } else {
    Text({998, 94, 222, 52},
         chosen.Splits() ? LL("HALOM SZÉTVÁLASZTÁSA", "SPLIT STACK") : LL("MOZGATÁS", "MOVE ITEM"), 17,
         Anchor::MiddleCenter);
    Text({998, 164, 222, 190},
         LL("Érints meg egy üres helyet vagy azonos, összevonható halmot. A tárgy a szerver visszaigazolása "
            "után kerül át.",
            "Tap an empty slot or a compatible stack. The server confirms the move."),
         18, Anchor::UpperLeft);
  }
  if (UiButtonV158(special ? Rect{998, 300, 222, 48} : Rect{998, 378, 222, 50}, LL("Mégsem", "Cancel")))
    chosen.CancelMove();
}

void ItemColumn::PcInventoryHelpV150() const {
  Text({998, 94, 222, 44}, LL("TÁRGYMŰVELETEK", "ITEM ACTIONS"), 17, Anchor::MiddleCenter);
  Text(
      {998, 156, 222, 160},
      LL("Koppints egy tárgyra: itt látszik a neve, bónusza és használata.\n\nMozgatáskor tartsd rajta "
         "röviden az ujjad, és húzd a célhelyre. A lapozás külön, alul van.",
         "Tap an item for its name, bonuses and actions.\n\nHold briefly and drag to move. Page controls are "
         "separate below."),
      14, Anchor::UpperLeft);
  if (UiButtonV158({998, 330, 222, 48}, LL("Hátasok", "Mounts"))) return OpenPanel(mountPanel);
  if (UiButtonV158({998, 388, 222, 48}, LL("Viseletek", "Costumes"))) {
    // The section is set before anything is opened, so that it holds in both cases. If the
    // inventory is already the open panel, setting it is enough; from another panel the main bag
    // is selected first and the window opened after that.
    game.items->pages->wearSection = BagPages::Costumes;
    if (game.panel == inventoryPanel) return;
    game.items->pages->ShowMainBag();
    return OpenPanel(inventoryPanel);  // what is worn shows only there
  }
  if (PagedButton({998, 446, 222, 48}, LL("Több kijelölése", "Select multiple"),
                  !game.items->moves->MoveWaits()))
    game.items->multi->Begin();
}
