/*
 * Draws the selling side of a merchant's window: the bag's pages, the chosen item and the
 * quantity. A click in the bag stores an identity of the item instead of a pointer, and the item
 * is looked up from it at each drawing. A confirmed sale goes to Sell, which sends it and begins
 * the deal. Whether or not it could be sent, the choice is then cleared.
 */
#include "commerce/shop_sale.h"

#include "commerce/deal.h"
#include "commerce/shop_grid.h"
#include "commerce/shop_purchase.h"
#include "engine/text/numbers.h"
#include "game/game.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"
#include "inventory/item_texts.h"
#include "session/inventory_slots.h"
#include "session/session.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr int longestQuantity = 10, pages = 5;

// Cells are 48 by 44 apart with a gap of 2. Index 7 is column 2 of row 1, at x = 1078 and y = 238;
// an item two cells high is 86 high.
Rect BagCell(int index, int height) {
  return {982 + 48 * static_cast<float>(index % QzPcShopGrid::columns),
          194 + 44 * static_cast<float>(index / QzPcShopGrid::columns), 46,
          44 * static_cast<float>(height) - 2};
}

}  // namespace

void ShopSale::Reset() {
  npcSellIdentity.reset();
  confirmation.Forget();
  shopQuantity = '1';
  shopDescription207 = {};
}

const QzItemState* ShopSale::NpcSellItem() const {
  return npcSellIdentity ? npcSellIdentity->Find(game) : nullptr;
}

void ShopSale::ShopSale207() {
  // Comes before the lookup, so that a click in the bag already counts for what is drawn below.
  DrawBag();
  const QzItemState* item = NpcSellItem();
  if (!item)
    return Text({530, 164, 404, 150},
                LL("Válassz eladandó tárgyat a jobb oldali saját leltáradból.",
                   "Choose an item to sell from your inventory on the right."),
                18, Anchor::UpperLeft);
  Text({530, 158, 404, 62}, game.items->ItemName(item->vnum), 20);
  Description207({530, 230, 404, 232}, game.items->ItemDescription(*item), shopDescription207, 16);
  const std::string before = shopQuantity;
  shopQuantity = gui::TextField({530, 480, 404, 44}, shopQuantity, longestQuantity, Theme().input);
  if (shopQuantity != before) confirmation.Forget();
  SaleButton(*item);
}

void ShopSale::DrawBag() {
  constexpr int pageCells = QzInventorySlots::pageCells;
  Text({984, 154, 234, 30}, LL("SAJÁT LELTÁR", "YOUR INVENTORY"), 16, Anchor::MiddleCenter);
  // All empty cells come first: a tall item reaches into later rows, whose cells would otherwise
  // be painted over it.
  for (int index = 0; index < pageCells; ++index) Classic("slot", BagCell(index, 1));
  for (int index = 0; index < pageCells; ++index) {
    const QzItemState* item = game.items->ItemAt(npcBagPage * pageCells + index);
    const int height = item ? game.items->belongings->HeightOf(*item) : 0;
    // An empty cell has height 0, which never fits, so `item` isn't null below. An item that would
    // reach past the last row is left out too.
    if (!QzPcShopGrid::Fits(index, height, QzPcShopGrid::bagRows)) continue;
    const Rect cell = BagCell(index, height);
    ShopGridIcon(game, cell, item->vnum, item->count);
    if (!UiHitAreaV158(cell, game.items->ItemName(item->vnum))) continue;
    // Has to come before the new identity is stored, since it clears the old one.
    Reset();
    npcSellIdentity.emplace(game, *item);
  }
  const auto turn = [this](int step) {
    // Adding `pages` keeps the remainder from being negative: back from page 0 is (0 + 5 - 1) % 5
    // = 4.
    npcBagPage = (npcBagPage + pages + step) % pages;
    confirmation.Forget();
  };
  if (UiButtonV158({984, 606, 110, 44}, "‹")) turn(-1);
  if (UiButtonV158({1104, 606, 114, 44}, "›")) turn(1);
}

void ShopSale::SaleButton(const QzItemState& item) {
  const QzShop& shop = *game.shop;
  // An unreadable number becomes 0, which CanSell refuses.
  const int64_t quantity = ParseDigits<int64_t>(shopQuantity).value_or(0);
  // The whole item is part of it, so a stack whose count has changed is no longer the one
  // reviewed.
  const Sale now{item, quantity};
  Text({530, 616, 404, 42}, Note(item), 14, Anchor::UpperLeft);
  if (confirmation.Button({530, 540, 404, 54}, LL("Eladás ellenőrzése", "Review sale"),
                          Phrase(LL("Eladom · {}", "Sell · {}"), Pieces(quantity)), now,
                          CanSell(shop, game.inventory.get(), item, quantity) && !deal.Waiting()))
    Sell(now);
}

std::string_view ShopSale::Note(const QzItemState& item) const {
  if (deal.Waiting()) return LL("A kereskedő válaszára várunk…", "Waiting for the merchant…");
  if (item.antiFlags & noSaleFlag) return LL("Ez nem adható el.", "This can't be sold.");
  return LL("Az eladási árat a szerver számítja.", "The server calculates the sale price.");
}

void ShopSale::Sell(const Sale& sale) {
  const auto& [item, quantity] = sale;
  const int bags = game.items->NewestRevision();
  // The item is looked up once more right before sending, so one that is gone isn't offered.
  if (NpcSellItem() && game.session->SellShop(game.shop->revision, bags, item.cell, item.vnum, quantity)) {
    game.ui->questions.PlaySystemSoundV158(moneySound);
    SetMessage(LL("Eladás elküldve; szerverválaszra várunk.", "Sale sent; waiting for the server."));
    // Negative, as the pieces leave the bags.
    deal.Begin(item.vnum, -quantity,
               Phrase(LL("Eladtad: {} ×{}", "Sold: {} ×{}"), game.items->ItemName(item.vnum), quantity));
  } else {
    SetMessage(LL("A tárgy megváltozott.", "The item changed."));
  }
  // Must stay last, because the lookup above needs the identity that this clears.
  Reset();
}
