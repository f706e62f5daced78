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
constexpr int longestAmount = 19;  // digits

void BackButton() {
  if (UiButtonV158({282, 590, 742, 48}, LL("Vissza a cseréhez", "Back to the trade"))) OpenPanel(tradePanel);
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

const QzExchange* OfferEditor::Offers() const {
  const QzExchange* exchange = game.commerce->trade->Exchange();
  return exchange && Editable(*exchange) && !game.commerce->trade->Waits() ? exchange : nullptr;
}

// ---- Things

void OfferEditor::ChooseItem() {
  tradeItem.reset();
  list = {};
  OpenPanel(itemPanel);
}

void OfferEditor::ProposeItem(const QzItemState& item) {
  tradeItem.emplace(game, item);
  OpenPanel(itemPanel);
}

// The list comes only when the player wants it, or it would come under a finger that means something else.
void OfferEditor::TradeInventoryGUI() {
  Text({282, 150, 742, 36}, LL("Teljes tárgyhalom hozzáadása", "Add a whole stack"), 22);
  BackButton();
  const QzExchange* offers = Offers();
  if (!offers) return Text({282, 200, 742, 80}, Settled(), 19);
  if (!tradeItem) return DrawList();
  if (const QzItemState* item = tradeItem->Find(game))
    ConfirmItem(*offers, *item);
  else
    Text({282, 204, 742, 76},
         LL("A tárgy megváltozott. Válaszd ki újra.", "The item has changed. Select it again."), 19);
  if (UiButtonV158({282, 492, 742, 48}, LL("Másik tárgy kiválasztása", "Select another item")))
    tradeItem.reset();
}

void OfferEditor::ConfirmItem(const QzExchange& offers, const QzItemState& item) {
  game.items->ItemIcon(item.vnum, {282, 204, 76, 76});
  Text({376, 204, 648, 76}, Phrase("{} ×{}", game.items->ItemName(item.vnum), item.count), 22);
  Text({282, 296, 742, 80},
       LL("A teljes halom kerül az ajánlatba. Kevesebbhez előbb válaszd szét a leltárban.",
          "The whole stack goes into the offer. For less, split it in your inventory first."),
       18);
  const int slot = FreeSlot(offers.selfItems);
  if (!confirmation.Button({282, 424, 742, 52},
                           LL("Teljes halom hozzáadása az ajánlathoz", "Add the whole stack"), *tradeItem,
                           slot >= 0))
    return;
  const bool sent =
      game.commerce->trade->Ask("trade_add", {game.inventory->revision, item.cell | item.window << 16, slot});
  SetMessage(sent ? LL("A tárgyajánlat elküldve; szerveres ellenőrzésre várunk.",
                       "Item offered; waiting for the server to check it.")
                  : LL("A tárgy vagy az ajánlat megváltozott. Válaszd ki újra.",
                       "The item or the offer has changed. Select it again."));
  tradeItem.reset();
  if (sent) OpenPanel(tradePanel);
}

void OfferEditor::DrawList() {
  std::vector<const QzItemState*> items;
  if (game.inventory)
    for (const QzItemState& item : game.inventory->items)
      if (item.window == ItemWindow::carried && QzInventorySlots::BagOf(item.cell) >= 0 && item.count > 0)
        items.push_back(&item);
  const auto id = [&](size_t i) { return items[i]->cell; };
  list.Draw({282, 195, 742, 383}, {.count = items.size(), .height = 58, .gap = 4, .idOf = id},
            [&](size_t i, const Rect& r) {
              const QzItemState& item = *items[i];
              PremiumCardV194(r, false);
              game.items->ItemIcon(item.vnum, {r.x + 8, r.y + 4, 48, r.height - 8});
              Text({r.x + 68, r.y, r.width - 80, r.height},
                   Phrase("{} ×{}", game.items->ItemName(item.vnum), item.count), 19);
              if (UiHitAreaV158(r, game.items->ItemName(item.vnum))) tradeItem.emplace(game, item);
            });
}

// ---- Yang

void OfferEditor::TypeGold(int64_t offered) {
  tradeGoldText = offered > 0 ? std::to_string(offered) : "";
  OpenPanel(goldPanel);
}

void OfferEditor::TradeGoldGUI() {
  const int64_t own = game.state->gold;
  Text({282, 150, 742, 36}, LL("Yang-ajánlat", "Yang offer"), 22);
  Text({282, 194, 742, 36}, Phrase(LL("Saját egyenleg: {} Yang", "You have: {} Yang"), own), 19);
  tradeGoldText = gui::TextField({282, 242, 742, 50}, tradeGoldText, longestAmount, Theme().input);
  const QzExchange* offers = Offers();
  const auto amount = OfferedGold(tradeGoldText, own);
  if (PagedButton({282, 304, 742, 52}, LL("Yang-ajánlat elküldése", "Offer this Yang"), offers && amount))
    return SendGold(*amount);
  if (!offers)
    Text({282, 372, 742, 80}, Settled(), 18);
  else if (!amount)
    Text({282, 372, 742, 80},
         LL("Adj meg pozitív egész számot a saját Yang-egyenleged határáig. Nulla Yang nem küldhető "
            "ajánlatként.",
            "Enter a positive whole number, at most as much as you have. Zero Yang can't be offered."),
         18);
  BackButton();
}

void OfferEditor::SendGold(int64_t amount) {
  if (!game.commerce->trade->Ask("trade_gold", {LowBits(amount), LowBits(amount >> 32)}))
    return SetMessage(LL("A Yang-ajánlat most nem küldhető el.", "The Yang can't be offered now."));
  SetMessage(
      LL("Yang-ajánlat elküldve; nem történt helyi pénzlevonás.", "Yang offered; nothing was deducted yet."));
  OpenPanel(tradePanel);
}
