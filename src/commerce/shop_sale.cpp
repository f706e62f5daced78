#include "commerce/shop_sale.h"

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
constexpr int64_t greatestNumber = 4'294'967'295;

Rect BagCell(int index, int height) {
  return {982 + 48 * static_cast<float>(index % QzPcShopGrid::columns),
          194 + 44 * static_cast<float>(index / QzPcShopGrid::columns), 46,
          44 * static_cast<float>(height) - 2};
}

}  // namespace

void ShopSale::Reset() {
  npcSellIdentity.reset();
  npcSellReview.reset();
  shopQuantity = '1';
  shopDescription207 = {};
}

const QzItemState* ShopSale::NpcSellItem() const {
  return npcSellIdentity ? npcSellIdentity->Find(game) : nullptr;
}

void ShopSale::ShopSale207() {
  DrawBag();
  const QzItemState* item = NpcSellItem();
  if (!item)
    return Text({530, 164, 404, 150},
                LL("Válassz eladandó tárgyat a jobb oldali saját leltáradból.",
                   "Choose an item to sell from your inventory on the right."),
                19, Anchor::UpperLeft);
  Text({530, 154, 404, 66}, game.items->ItemName(item->vnum), 22);
  Description207({530, 230, 404, 232}, game.items->texts->Properties(*item), shopDescription207, 18);
  shopQuantity = gui::TextField({530, 480, 404, 48}, shopQuantity, longestQuantity, Theme().input);
  SaleButton(*item);
  Text({530, 610, 404, 50},
       LL("Az eladási árat a szerver számítja.", "The server calculates the sale price."), 17);
}

void ShopSale::DrawBag() {
  constexpr int pageCells = QzInventorySlots::pageCells;
  Text({984, 150, 234, 36}, LL("SAJÁT LELTÁR", "YOUR INVENTORY"), 17, Anchor::MiddleCenter);
  for (int index = 0; index < pageCells; ++index) Classic("slot", BagCell(index, 1));
  for (int index = 0; index < pageCells; ++index) {
    const QzItemState* item = game.items->ItemAt(npcBagPage * pageCells + index);
    const int height = item ? game.items->belongings->HeightOf(*item) : 0;
    if (!QzPcShopGrid::Fits(index, height, QzPcShopGrid::bagRows)) continue;
    const Rect cell = BagCell(index, height);
    ShopGridIcon(game, cell, item->vnum, item->count);
    if (!UiHitAreaV158(cell)) continue;
    Reset();
    npcSellIdentity.emplace(game, *item);
  }
  const auto turn = [this](int step) {
    npcBagPage = (npcBagPage + pages + step) % pages;
    npcSellReview.reset();
  };
  if (UiButtonV158({984, 606, 84, 48}, "‹", Theme().button)) turn(-1);
  Text({1068, 606, 66, 48}, Phrase("{} / {}", npcBagPage + 1, pages), 17, Anchor::MiddleCenter);
  if (UiButtonV158({1134, 606, 84, 48}, "›", Theme().button)) turn(1);
}

void ShopSale::SaleButton(const QzItemState& item) {
  const QzShop& shop = *game.shop;
  const int64_t quantity = ParseDigits<int64_t>(shopQuantity).value_or(0);
  const Review now{shop.revision, game.inventory->revision, quantity};
  if (npcSellReview != now) npcSellReview.reset();
  const bool allowed = quantity >= 1 && quantity <= std::min(greatestNumber, item.count) && shop.ready &&
                       now.inventory == shop.inventoryRevision && !(item.antiFlags & noSaleFlag);
  const Rect button{530, 540, 404, 56};
  if (!npcSellReview) {
    if (PagedButton(button, LL("Eladás ellenőrzése", "Review sale"), allowed)) npcSellReview = now;
  } else if (PagedButton(button, Phrase(LL("Eladom · {}", "Sell · {}"), Pieces(quantity)), allowed)) {
    Sell(item);
  }
}

void ShopSale::Sell(const QzItemState& item) {
  const auto& [shop, inventory, quantity] = *npcSellReview;
  const bool sent = game.session->SellShop(shop, inventory, item.cell, item.vnum, quantity);
  if (sent) game.ui->questions.PlaySystemSoundV158(moneySound);
  SetMessage(sent ? LL("Eladás elküldve; szerverválaszra várunk.", "Sale sent; waiting for the server.")
                  : LL("A tárgy megváltozott.", "The item changed."));
  Reset();
}
