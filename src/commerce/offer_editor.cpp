/*
 * Lets the player put a whole stack or an amount of Yang into a running trade. Two panels share
 * the work, and both ask Offers whether the trade can be changed at the moment. A chosen item is
 * looked up again on each drawing and once more before sending. Once a request is sent, the player
 * returns to the trade's panel, where the server's answer decides what counts.
 */
#include "commerce/offer_editor.h"

#include "commerce/commerce.h"
#include "commerce/trade.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "session/inventory_slots.h"
#include "session/session.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view itemPanel = "Csere tárgyai", goldPanel = "Csere Yang", tradePanel = "Kereskedés";
// As many digits as the largest int64_t has.
constexpr int longestAmount = 19;  // digits

void BackButton() {
  if (UiButtonV158({282, 583, 742, 42}, LL("Vissza a cseréhez", "Back to the trade"))) OpenPanel(tradePanel);
}

std::string_view Settled() {
  return LL("Az ajánlat most nem módosítható. Várd meg a szervert, vagy szakítsd meg a cserét.",
            "The offer can't be changed now. Wait for the server, or cancel the trade.");
}

}  // namespace

bool OfferEditor::Shows() const { return game.panel == itemPanel || game.panel == goldPanel; }

std::vector<PanelRow> OfferEditor::Rows() {
  return {{.names = {itemPanel}, .draw = [this] { TradeInventoryGUI(); }},
          {.names = {goldPanel}, .draw = [this] { TradeGoldGUI(); }}};
}

// None unless a trade exists, may still be edited and has no request outstanding; the panels then
// show the Settled text.
const QzExchange* OfferEditor::Offers() const {
  const QzExchange* exchange = game.commerce->trade->Exchange();
  return exchange && Editable(*exchange) && !game.commerce->trade->Waits() ? exchange : nullptr;
}

// ---- Things

void OfferEditor::ChooseItem() {
  // An earlier choice would otherwise be offered for confirmation in place of the list.
  tradeItem.reset();
  list = {};
  OpenPanel(itemPanel);
}

void OfferEditor::ProposeItem(const QzItemState& item) {
  // Skips the list: with an item set, the panel goes straight to its confirmation.
  tradeItem.emplace(game, item);
  OpenPanel(itemPanel);
}

// The list comes only when the player wants it, or it would come under a finger that means something else.
void OfferEditor::TradeInventoryGUI() {
  QzGui222::Label({282, 150, 742, 42}, LL("Teljes tárgyhalom hozzáadása", "Add a whole stack"),
                  Theme().title);
  BackButton();
  const QzExchange* offers = Offers();
  if (!offers) return Text({282, 200, 742, 80}, Settled(), 18, Anchor::UpperLeft);
  if (!tradeItem) return DrawList();
  // The stack may have moved or changed since it was chosen. Then only choosing another one is
  // possible.
  if (const QzItemState* item = tradeItem->Find(game))
    ConfirmItem(*offers, *item);
  else
    Text({282, 200, 742, 80},
         LL("A tárgy megváltozott. Válaszd ki újra.", "The item has changed. Select it again."), 18,
         Anchor::UpperLeft);
  if (UiButtonV158({282, 359, 742, 42}, LL("Másik tárgy kiválasztása", "Select another item")))
    tradeItem.reset();
}

void OfferEditor::ConfirmItem(const QzExchange& offers, const QzItemState& item) {
  Text({282, 200, 742, 40}, Phrase("{} ×{}", game.items->ItemName(item.vnum), item.count), 18,
       Anchor::UpperLeft);
  Text({282, 244, 742, 50},
       LL("A teljes halom kerül az ajánlatba. Kevesebbhez előbb válaszd szét a leltárban.",
          "The whole stack goes into the offer. For less, split it in your inventory first."),
       18, Anchor::UpperLeft);
  // Negative when the player's side of the trade is full, which disables the button below.
  const int slot = FreeSlot(offers.selfItems);
  if (!confirmation.Button({282, 305, 742, 48},
                           LL("Teljes halom hozzáadása az ajánlathoz", "Add the whole stack"), *tradeItem,
                           slot >= 0))
    return;
  // Packs the place into one number, the cell in the low 16 bits and the window above them: cell 5
  // in window 1 gives 65541.
  const int place = item.cell | item.window << 16, bags = game.items->NewestRevision();
  // Looked up once more, because the press may come after the bags have changed; if the item is
  // gone, nothing is asked.
  const bool sent = tradeItem->Find(game) && game.commerce->trade->Ask("trade_add", {bags, place, slot});
  SetMessage(sent ? LL("A tárgyajánlat elküldve; szerveres ellenőrzésre várunk.",
                       "Item offered; waiting for the server to check it.")
                  : LL("A tárgy vagy az ajánlat megváltozott. Válaszd ki újra.",
                       "The item or the offer has changed. Select it again."));
  // The choice is dropped in either case. After a failure the panel stays open and shows the list
  // again.
  tradeItem.reset();
  if (sent) OpenPanel(tradePanel);
}

// Collects the carried stacks afresh on each drawing, so the pointers into the inventory last no
// longer than this call. Without an inventory the list is empty.
void OfferEditor::DrawList() {
  std::vector<const QzItemState*> items;
  if (game.inventory)
    for (const QzItemState& item : game.inventory->items)
      if (item.window == ItemWindow::carried && QzInventorySlots::BagOf(item.cell) >= 0 && item.count > 0)
        items.push_back(&item);
  // Rows are known by their cell and not by their index, so a row keeps its identity when a stack
  // before it disappears.
  const auto id = [&](size_t i) { return items[i]->cell; };
  list.Draw({282, 195, 742, 365}, {.count = items.size(), .height = 56, .gap = 5, .idOf = id},
            [&](size_t i, const Rect& r) {
              const QzItemState& item = *items[i];
              const gui::Content content{
                  .text = Phrase("{} ×{}", game.items->ItemName(item.vnum), item.count),
                  .image = game.items->Icon(item.vnum)};
              if (UiButtonV158(r, content, Theme().button)) tradeItem.emplace(game, item);
            });
}

// ---- Yang

void OfferEditor::TypeGold(int64_t offered) {
  // The field starts with what is already offered, so the player edits that amount.
  tradeGoldText = std::to_string(offered);
  OpenPanel(goldPanel);
}

void OfferEditor::TradeGoldGUI() {
  const int64_t own = game.state->gold;
  QzGui222::Label({282, 150, 742, 42}, LL("Yang-ajánlat", "Yang offer"), Theme().title);
  Text({282, 200, 742, 30}, Phrase(LL("Saját egyenleg: {} Yang", "You have: {} Yang"), own), 18,
       Anchor::UpperLeft);
  const bool types = gui::HasKeyboard() && !gui::Typed().empty();
  if (types && tradeGoldText == "0") tradeGoldText.clear();  // or 500 would become 5000
  tradeGoldText = gui::TextField({282, 236, 742, 46}, tradeGoldText, longestAmount, Theme().input);
  const QzExchange* offers = Offers();
  // Empty when the text is no acceptable amount for this balance; the button needs both this and
  // an editable trade.
  const auto amount = OfferedGold(tradeGoldText, own);
  if (PagedButton({282, 288, 742, 48}, LL("Yang-ajánlat elküldése", "Offer this Yang"), offers && amount))
    return SendGold(*amount);
  if (!offers)
    Text({282, 344, 742, 80}, Settled(), 18, Anchor::UpperLeft);
  else if (!amount)
    Text({282, 344, 742, 80},
         LL("Adj meg pozitív egész számot a saját Yang-egyenleged határáig. Nulla Yang nem küldhető "
            "ajánlatként.",
            "Enter a positive whole number, at most as much as you have. Zero Yang can't be offered."),
         18, Anchor::UpperLeft);
  BackButton();
}

void OfferEditor::SendGold(int64_t amount) {
  // The amount goes out as two halves, the low 32 bits first: 5,000,000,000 becomes 705,032,704
  // and 1. On failure the panel stays, with the typed text kept.
  if (!game.commerce->trade->Ask("trade_gold", {LowBits(amount), LowBits(amount >> 32)}))
    return SetMessage(LL("A Yang-ajánlat most nem küldhető el.", "The Yang can't be offered now."));
  SetMessage(
      LL("Yang-ajánlat elküldve; nem történt helyi pénzlevonás.", "Yang offered; nothing was deducted yet."));
  OpenPanel(tradePanel);
}
