/*
 * Draws the sheet of the chosen item, with its picture, description and buttons. SelectItem()
 * captures the item, and each draw looks it up again, so after a change of the inventory only the
 * request to select it anew remains. The buttons pass the work on to use, refining, trade, drop
 * and quick slots. Some of them switch the panel, which is why it is tested again between the
 * groups. Moving and dropping share the one typed quantity.
 */
#include "inventory/item_sheet.h"

#include "commerce/commerce.h"
#include "control/control.h"
#include "development/development.h"
#include "engine/text/numbers.h"
#include "game/game.h"
#include "inventory/bag_layout.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_drop.h"
#include "inventory/item_texts.h"
#include "inventory/item_use.h"
#include "inventory/refining.h"
#include "session/inventory_document.h"
#include "session/inventory_slots.h"
#include "session/item_facts.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Tárgy", inventoryPanel = "Leltár", petPanel = "Kispetek";
constexpr Rect body{282, 150, 742, 475};
constexpr int longestAmount = 10;  // digits
constexpr float high = 48;         // most buttons

}  // namespace

void ItemSheet::SelectItem(const QzItemState& item) {
  game.items->chosen->CaptureItem(item);
  // The quantity starts as the whole stack and replaces whatever was typed for the item before.
  moveAmount = std::to_string(item.count);
  OpenPanel(panel);
}

PanelRow ItemSheet::Row() {
  return {.names = {panel}, .draw = [this] { ItemGUI(); }};
}

void ItemSheet::ItemGUI() {
  const std::string_view back = LL("Vissza a leltárba", "Back to inventory");
  const QzItemState* item = game.items->chosen->Chosen();
  if (!item) {
    Text({290, 160, 720, 100},
         LL("A leltár megváltozott. A biztonságos használathoz válaszd ki újra a tárgyat.",
            "The inventory has changed. To use the item safely, select it again."),
         18, Anchor::UpperLeft);
    if (UiButtonV158({290, 280, 250, 46}, back)) OpenPanel(inventoryPanel);
    return;
  }
  // Never read again, but it has to live until the end of the function, as the rows and buttons
  // below are laid out within it.
  const TouchLayout layout(body);
  DrawHead(*item);
  reading.Look(true);
  UseButtons(*item);
  // The panel is tested before the item is touched: using it may have opened another panel and
  // read the bags again, after which `item` no longer points to anything. Only the first bag
  // offers moving by quantity.
  if (game.panel == panel && item->window == ItemWindow::carried) {
    if (QzInventorySlots::BagOf(item->cell) == 0) AmountButtons(*item);
    HandOverButton(*item);
    QuickButtons(*item);
    DropButton(*item);
  }
  if (game.panel == panel && UiLayoutButtonV158(back, high)) OpenPanel(inventoryPanel);
}

void ItemSheet::DrawHead(const QzItemState& item) const {
  {
    // The row and the column end with the inner braces, so the description below takes the full
    // width and doesn't continue beside the picture.
    const gui::Row row;
    if (Texture* icon = game.items->Icon(item.vnum)) gui::Picture(icon, {90, 95});
    const gui::Column column;
    gui::Label(game.items->ItemName(item.vnum), Theme().title);
    // Negative for an item in a bag; from 0 on it is the index of the worn slot, which gives the
    // slot its name.
    const int worn = item.cell - QzMorvInventoryLayout::firstWorn;
    gui::Label(worn >= 0 ? std::string(LL("Felszerelve · ", "Equipped · ")) +
                               std::string(QzEnglish222::Ui(QzMorvInventoryLayout::WearName(worn)))
                         : std::string(LL("Leltárban · ", "In the inventory · ")) + Pieces(item.count),
               Theme().small);
  }
  gui::Label(game.items->ItemDescription(item), Theme().label);
  gui::Space(14);
}

// For what is done at once: the finger may have been meant for whatever was there before the sheet.
bool ItemSheet::ButtonOnceRead(std::string_view text, float height) {
  return reading.Button(gui::Place({0, height}), text, reading.Done());
}

void ItemSheet::UseButtons(const QzItemState& item) {
  if (game.items->texts->IsPetSeal(item.vnum) &&
      UiLayoutButtonV158(
          LL("Saját kispetek · szerveres lista és petszint", "My pets · server list and levels"), high))
    return OpenPanel(petPanel);
  const QzItemFact* fact = game.items->Fact(item);
  // Only the label differs; each of the three calls UseChosen(). Being worn comes first, so a worn
  // item with a mount race still reads as one to take off.
  if (ButtonOnceRead(QzMorvInventoryLayout::Worn(item.cell) ? LL("Leveszem", "Unequip")
                     : fact && fact->mountRace > 0 ? LL("Felszállás / leszállás", "Mount / dismount")
                                                   : LL("Felvétel / használat", "Equip / use"),
                     43)) {
    game.items->use->UseChosen();  // a mount's seal reads the bags again, and `item` is gone
    // Returns to the inventory only if using the item hasn't already led to another panel.
    if (game.panel == panel) OpenPanel(inventoryPanel);
    return;
  }
  // Both buttons below depend on this, the exchange recipe as well as the blacksmith.
  if (!game.items->refining->RefineEligible(item)) return;
  if (UiLayoutButtonV158(
          LL("Fejlesztés a kovácsnál · ajánlatkérés", "Refine at the blacksmith · request an offer"), high))
    return game.items->refining->BeginRefine(item);
  if (UiLayoutButtonV158(LL("Sel-Vorong · átváltási recept", "Sel-Vorong · exchange recipe"), high))
    game.development->GiveToSel(item);
}

// None: so many can't be taken of it.
std::optional<int64_t> ItemSheet::Amount(const QzItemState& item) const {
  // Of a stack of 20, "1" to "20" are accepted; "0", "21" and an empty field give none.
  const auto amount = ParseDigits<int64_t>(moveAmount);
  return amount && *amount > 0 && *amount <= item.count ? amount : std::nullopt;
}

// Offline the button isn't even drawn, as the first test ends the condition. The quantity is
// checked only on a press, so a wrong one gets a message here instead of a disabled button.
void ItemSheet::DropButton(const QzItemState& item) {
  if (game.offline ||
      !UiLayoutButtonV158(LL("Kidobás a földre · jóváhagyással", "Drop on the ground · with confirmation"),
                          44))
    return;
  if (const auto amount = Amount(item))
    game.items->drop->BeginDrop(item, *amount);
  else
    SetMessage(LL("Adj meg érvényes darabszámot a kidobáshoz.", "Enter a valid quantity to drop."));
}

// To the player who is selected.
void ItemSheet::HandOverButton(const QzItemState& item) const {
  // Without a selected player who can take the item, there is no button.
  const QzActorSnapshot* taker = game.commerce->Taker(game.control->selection.ExplicitPeer257());
  if (taker && UiLayoutButtonV158(
                   Phrase(LL("Átadás kereskedéssel · {}", "Hand over by trade · {}"), taker->name), high))
    game.commerce->HandOver(item, *taker);
}

void ItemSheet::AmountButtons(const QzItemState& item) {
  // The press is kept and acted on after the row has closed, so the panel isn't switched in the
  // middle of laying it out.
  bool moves = false;
  {
    const gui::Row row;
    gui::Label(LL("Darabszám", "Quantity"), Theme().label, {130, high});
    moveAmount = gui::TextField(moveAmount, longestAmount, Theme().input, {180, high});
    moves = UiLayoutButtonV158(LL("Áthelyezés", "Move"), high);
  }
  if (!moves) return;
  const auto amount = Amount(item);
  if (!amount) return SetMessage(LL("Adj meg érvényes darabszámot.", "Enter a valid quantity."));
  OpenPanel(inventoryPanel);
  // Only the quantity is handed on; the target cell is still open, which is why the inventory is
  // opened for it.
  game.items->chosen->ChooseMoveV150(*amount);
}

void ItemSheet::QuickButtons(const QzItemState& item) {
  QuickSlots& slots = game.items->quickSlots;
  // Hungarian puts "az" before a vowel and "a" before a consonant, so the first page needs a
  // phrase of its own. Whoever renames the pages has to check this too.
  const std::string_view hungarian =
      slots.quickPage == 0 ? "Hozzáadás az {} gyorslaphoz" : "Hozzáadás a {} gyorslaphoz";
  gui::Label(Phrase(LL(hungarian, "Add to quick page {}"), QzQuickSlotPolicy::pageNames[slots.quickPage]),
             Theme().small);
  // Two rows of four: places 0 to 3 and 4 to 7, labelled 1 to 8 but bound by the number from 0.
  for (const int first : {0, 4}) {
    const gui::Row row;
    for (int place = first; place < first + 4; ++place)
      if (ButtonOnceRead(Phrase(LL("{}. hely", "Slot {}"), place + 1), high))
        slots.BindQuickItem(item, place);
  }
}
