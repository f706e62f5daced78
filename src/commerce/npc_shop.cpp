/*
 * Runs the merchant's shop panel, which follows the server's shop document. After each reading,
 * ObserveShopHandoff first lets HearMerchant settle a running deal, then decides whether the panel
 * should open or close. Drawing splits into tabs, the grid of offers, and either the purchase or
 * the sale, which share one deal. Revisions record which shop the player has left and which
 * message was already shown.
 */
#include "commerce/npc_shop.h"

#include <algorithm>

#include "commerce/shop_grid.h"
#include "engine/base/log.h"
#include "game/game.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"
#include "session/session.h"
#include "session/shop_document.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Bolt";
constexpr Rect offers{44, 140, 454, 542}, details{510, 140, 444, 542}, till{968, 140, 266, 542};
constexpr LinearColor chosen{0.8f, 0.6f, 0.2f, 0.34f};

// Slots repeat every 86 across and 58 down; a thing 2 slots high gets 2 × 58 − 2 = 114, covering
// the gap between them.
Rect OfferCell(int slot, int height) {
  return {56 + 86 * static_cast<float>(slot % QzPcShopGrid::columns),
          182 + 58 * static_cast<float>(slot / QzPcShopGrid::columns), 84,
          58 * static_cast<float>(height) - 2};
}

}  // namespace

PanelRow NpcShop::Row() {
  return {.names = {panel},
          .draw = [this] { ShopGUI207(); },
          .bounds = WideWindow,
          .closed = [this] { return Close(); }};
}

// The server's shop appears as soon as it opens, and again once nothing else is in its way.
void NpcShop::ObserveShopHandoff() {
  // What comes after the own purchase answers that, and isn't another shop.
  const bool answers = closedShopRevisionV157 >= 0 && !deal.MayPay(closedShopRevisionV157);
  // This may settle the deal, so whether the document answers a purchase had to be determined
  // before it.
  HearMerchant();
  const bool open = game.shop && game.shop->open, before = std::exchange(observedShopOpen, open);
  // The answer to a purchase brings a new revision. It takes the place of the one that was left,
  // or the shop would open again by itself.
  if (open && answers) closedShopRevisionV157 = game.shop->revision;
  if (!open) {
    // Once the server has closed the shop, the mark is dropped, so the next opening counts as new
    // whatever its revision.
    closedShopRevisionV157 = -1;
    if (before && game.panel == panel) TryCloseJourneyPanel();
    return;
  }
  const bool free = game.panel.empty() && !game.ui->overlays.HoldPlayer();
  // If the player left at revision 12, 12 stays shut and 13 may open. A shop that has just opened
  // shows at once, while one that was already open waits until no panel or overlay is in the way.
  if (game.shop->revision == closedShopRevisionV157 || (before && !free)) return;
  ResetNpcShop();
  OpenPanel(panel);
  LogInfo("QZ_V066_SHOP_HANDOFF server_open=1 quest_answer_sent=0");
}

// What came of the last purchase or sale, and what else the merchant says.
void NpcShop::HearMerchant() {
  const QzShop* shop = game.shop.get();
  const bool news = shop && shop->revision != toldRevision;
  if (deal.Waiting()) {
    // The deal isn't settled until the bags have caught up: if the shop names inventory revision 8
    // and the bags are at 7, it goes on waiting.
    const bool settled =
        news && shop->ready && game.inventory && game.inventory->revision >= shop->inventoryRevision;
    deal.Observe(settled, settled ? shop->message : std::string_view());
    // Leaves toldRevision as it was, so the same document is examined again on the next call.
    if (deal.Waiting()) return;
  } else if (news && shop->open && !shop->message.empty()) {
    SetMessage(shop->message);
  }
  if (shop && shop->open) toldRevision = shop->revision;
}

void NpcShop::ForgetWorld() {
  ResetNpcShop();
  shopTab = 0;
  deal.ForgetWorld();
  observedShopOpen = false;
  closedShopRevisionV157 = toldRevision = -1;
}

void NpcShop::ResetNpcShop() {
  npcSellMode = false;
  purchase.Reset();
  sale.Reset();
}

// True lets the panel close. If the request can't be sent, the panel stays, as the server would
// still have the shop open.
bool NpcShop::Close() {
  if (!game.shop || !game.shop->open) return true;
  if (!game.offline && !game.session->CloseShop()) {
    SetMessage(LL("A bolt lezárása most nem sikerült. Próbáld újra; vásárlást nem ismétlünk.",
                  "The shop could not be closed. Try again; no purchase will be repeated."));
    return false;
  }
  // Until the server's document follows, the shop still reads as open; this keeps
  // ObserveShopHandoff from bringing it back.
  closedShopRevisionV157 = game.shop->revision;
  return true;
}

void NpcShop::ShopGUI207() {
  if (!game.shop || !game.shop->open || game.shop->tabs.empty())
    return Text({44, 100, 1150, 80}, LL("A kereskedő adataira várunk…", "Waiting for merchant data…"), 18,
                Anchor::UpperLeft);
  // A new document may have fewer tabs than the one in which the tab was chosen.
  shopTab = std::clamp(shopTab, 0, int(game.shop->tabs.size()) - 1);
  // A press has changed the tab or mode, so the rest of this pass is skipped.
  if (DrawTabs()) return;
  for (const Rect& column : {offers, details, till}) SkinSmallFrame(column);
  const QzShopTab& tab = game.shop->tabs[size_t(shopTab)];
  DrawOffers(tab);
  if (npcSellMode)
    sale.ShopSale207();
  else
    purchase.OfferGUI(tab);
}

bool NpcShop::DrawTabs() {
  const auto& tabs = game.shop->tabs;
  const float width = 742 / static_cast<float>(tabs.size());
  // Each switch drops what was selected for buying or selling. ResetNpcShop also clears the mode,
  // so the mode must be set after it.
  const auto open = [this](int tab, bool sells) {
    ResetNpcShop();
    shopTab = tab;
    npcSellMode = sells;
    return true;
  };
  for (int i = 0; i < int(tabs.size()); ++i)
    if (SystemTab({44 + width * static_cast<float>(i), 78, width - 5, 46}, ServerText(tabs[size_t(i)].name),
                  i == shopTab))
      return open(i, false);
  if (SystemTab({804, 78, 202, 46}, LL("Vásárlás", "Buy"), !npcSellMode)) return open(shopTab, false);
  return SystemTab({1016, 78, 218, 46}, LL("Eladás", "Sell"), npcSellMode) && open(shopTab, true);
}

void NpcShop::DrawOffers(const QzShopTab& tab) {
  Text({58, 146, 424, 28}, LL("KÍNÁLAT · koppints egy tárgyra", "OFFERS · tap an item"), 16,
       Anchor::MiddleCenter);
  for (int slot = 0; slot < QzPcShopGrid::columns * QzPcShopGrid::offerRows; ++slot)
    Classic("slot", OfferCell(slot, 1));
  for (const QzShopItem& offer : tab.items) {
    const int slot = QzPcShopGrid::Local(offer.position, shopTab),
              height = game.items->belongings->PcItemHeight(offer.vnum);
    // An offer that would reach beyond the grid is left out, as its cell would lie outside the
    // column.
    if (!QzPcShopGrid::Fits(slot, height, QzPcShopGrid::offerRows)) continue;
    const Rect cell = OfferCell(slot, height);
    if (!npcSellMode && purchase.Selects(offer)) Fill(cell, chosen);
    ShopGridIcon(game, cell, offer.vnum, offer.count);
    if (!UiHitAreaV158(cell, game.items->ItemName(offer.vnum))) continue;
    // Choosing an offer also leaves selling. The reset has to come first, or it would clear the
    // new selection.
    ResetNpcShop();
    purchase.Select(offer);
  }
}
