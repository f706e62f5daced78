/*
 * Draws the buying side of a merchant's window and sends the purchase. Select remembers just the
 * position of an offer; OfferGUI looks it up in the tab each time, takes the quantity, works out
 * the cost and hands all of it to the confirmation. Its button leads to Buy, which sends the
 * request and then begins the deal that waits for the merchant. Another offer or quantity makes
 * the player review again.
 */
#include "commerce/shop_purchase.h"

#include <algorithm>

#include "commerce/deal.h"
#include "commerce/shop_grid.h"
#include "engine/text/numbers.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "inventory/item_texts.h"
#include "session/session.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

// Enough for the 200,000 that can be bought at once; TryCost refuses what is above that.
constexpr int longestQuantity = 6;  // digits

std::string_view CurrencyName(int coin) {
  if (coin == 0) return "Yang";
  return coin == 1 ? LL("Másodlagos érme", "Secondary coin") : LL("Ismeretlen pénznem", "Unknown currency");
}

}  // namespace

void ShopGridIcon(const QzMorvGame& game, const Rect& r, int64_t vnum, int64_t count) {
  game.items->ItemIcon(vnum, {r.x + 2, r.y + 2, r.width - 4, r.height - 4});
  if (count > 1 && gui::Repainting())
    ReadableVitalText({r.x, r.Bottom() - 18, r.width - 2, 18}, Number(count), 10, Anchor::MiddleRight);
}

void ShopPurchase::Reset() {
  selectedOffer = -1;
  shopQuantity = '1';
  shopDescription207 = {};
  confirmation.Forget();
}

void ShopPurchase::Select(const QzShopItem& offer) {
  Reset();
  selectedOffer = offer.position;
  // Starts with a whole bundle, so the first total of a bulk offer is the bundle price: 200 pieces
  // of a bundle of 200. A count below 1 becomes 1.
  shopQuantity = std::to_string(std::max<int64_t>(1, offer.count));
}

// None: it isn't certain which one is meant.
const QzShopItem* ShopPurchase::Selected(const QzShopTab& tab) const {
  const auto offer = std::ranges::find(tab.items, selectedOffer, &QzShopItem::position);
  // `offer` may be the end of the list, so it is dereferenced only when exactly one matches. Two
  // offers at the same position give null, as if none were selected.
  return std::ranges::count(tab.items, selectedOffer, &QzShopItem::position) == 1 ? &*offer : nullptr;
}

void ShopPurchase::OfferGUI(const QzShopTab& tab) {
  const QzShopItem* offer = Selected(tab);
  if (!offer)
    return Text({530, 164, 404, 180},
                LL("Válassz tárgyat a bal oldali kínálatból. Itt jelennek meg a tulajdonságai, a darabszámot "
                   "pedig jobb oldalt adhatod meg.",
                   "Select an offer on the left. Properties appear here; choose the quantity on the right."),
                18, Anchor::UpperLeft);
  DrawOffer(*offer);
  const std::string_view currency = CurrencyName(tab.coin);
  Text({984, 158, 234, 86},
       Phrase(LL("Egyenleg: {} {}\nCsomagár: {}", "Balance: {} {}\nBundle price: {}"), tab.balance, currency,
              offer->price),
       16, Anchor::UpperLeft);
  ChooseQuantity(*offer);
  // An empty or unreadable field counts as 0, which TryCost refuses, so there is no total and
  // CanBuy says no. Without bulk purchase it is one bundle, whatever the field holds.
  const int requested = offer->bulkAllowed ? ParseDigits<int32_t>(shopQuantity).value_or(0) : 1;
  const std::optional<int64_t> total = QzPcShopGrid::TryCost(*offer, requested);
  Text({984, 468, 234, 72},
       total ? Phrase(LL("Összesen: {} {}", "Total: {} {}"), *total, currency)
             : std::string(LL("Adj meg 1–200\u00a0000 darabot.", "Enter 1–200,000 items.")),
       18);
  const QzShop& shop = *game.shop;
  // Holds a copy of the whole offer and not just its position, so a new price or content also
  // makes it differ from the purchase that was reviewed.
  const Purchase now{*offer, tab.coin, requested};
  // CanBuy looks at the balance and the revisions of the data; the deal has its own say, by the
  // shop's revision, on whether another payment may follow.
  const bool allowed = CanBuy(shop, game.inventory.get(), tab, total) && deal.MayPay(shop.revision);
  if (confirmation.Button({984, 550, 234, 54}, LL("Vásárlás ellenőrzése", "Review purchase"),
                          LL("Vásárlás jóváhagyása", "Confirm purchase"), now, allowed))
    Buy(now);
  // A missing total counts as affordable here: the quantity is what's wrong then, and the text
  // above already says so.
  Text({984, 616, 234, 54}, Note(!total || tab.balance >= *total), 13, Anchor::UpperLeft);
}

// The first reason that applies is shown, so the order matters: while an answer is awaited,
// neither the balance nor the review is mentioned.
std::string_view ShopPurchase::Note(bool affordable) const {
  if (deal.Waiting()) return LL("A kereskedő válaszára várunk…", "Waiting for the merchant…");
  if (!deal.MayPay(game.shop->revision))
    return LL("Szólítsd meg újra a kereskedőt.", "Talk to the merchant again.");
  if (!affordable) return LL("Ehhez nincs elég pénzed.", "You can't afford this.");
  if (confirmation.Reviewed())
    return LL("A gomb megnyomása elküldi a fizetős vásárlást.", "Confirming sends the paid purchase.");
  return LL("A kijelölés nem vásárol és nem von le pénzt.", "Selection does not purchase or charge money.");
}

void ShopPurchase::DrawOffer(const QzShopItem& offer) {
  Text({530, 158, 404, 62}, game.items->ItemName(offer.vnum), 20);
  game.items->ItemIcon(offer.vnum, {530, 232, 72, 72});
  Text({620, 236, 310, 64}, Phrase(LL("{} / eredeti csomag", "{} / original bundle"), Pieces(offer.count)),
       18);
  Description207({530, 324, 404, 330},
                 game.items->ItemDescription({.vnum = offer.vnum,
                                              .count = offer.count,
                                              .sockets = offer.sockets,
                                              .attributes = offer.attributes}),
                 shopDescription207, 16);
}

void ShopPurchase::ChooseQuantity(const QzShopItem& offer) {
  Text({984, 256, 234, 32},
       offer.bulkAllowed ? LL("Vásárolt tárgyak száma", "Number of items")
                         : LL("Egy csomag vásárlása", "Buy one bundle"),
       16, Anchor::MiddleCenter);
  if (!offer.bulkAllowed)
    return Text({984, 300, 234, 100},
                Phrase(LL("{}\nEnnél a tárgynál nincs tömeges vásárlás.",
                          "{}\nBulk purchase is not available for this item."),
                       Pieces(offer.count)),
                18, Anchor::UpperLeft);
  const std::string before = shopQuantity;
  shopQuantity = gui::TextField({984, 298, 234, 48}, shopQuantity, longestQuantity, Theme().input);
  constexpr int presets[] = {1, 10, 100, 1000};
  for (int i = 0; i < int(std::size(presets)); ++i)
    if (UiButtonV158({984 + 122 * static_cast<float>(i % 2), 358 + 48 * static_cast<float>(i / 2), 112, 42},
                     Number(presets[i])))
      shopQuantity = std::to_string(presets[i]);
  // Comparing with the text from before covers typing and the preset buttons alike. A reviewed
  // total no longer holds for another quantity.
  if (shopQuantity != before) confirmation.Forget();
}

void ShopPurchase::Buy(const Purchase& purchase) {
  const auto& [offer, coin, quantity] = purchase;
  const QzShop& shop = *game.shop;
  // The bulk request also carries the revision of the bags and the quantity; the other one needs
  // just the shop's revision and the position, as it is for one bundle.
  const bool sent = offer.bulkAllowed ? game.session->BuyShopBulk(shop.revision, game.items->NewestRevision(),
                                                                  offer.position, quantity)
                                      : game.session->BuyShop(shop.revision, offer.position);
  // Leaves before the deal begins, or it would wait for an answer to something that was never
  // sent.
  if (!sent)
    return SetMessage(
        LL("A bolt megváltozott. Válaszd ki újra a tárgyat.", "The shop changed. Select the item again."));
  game.ui->questions.PlaySystemSoundV158(moneySound);
  SetMessage(LL("Vásárlás elküldve; a szerver igazolja a tárgyat és a levonást.",
                "Purchase sent; the server confirms items and payment."));
  // The deal counts single things, while `quantity` is 1 for a bundle: one bundle of 50 is 50
  // pieces.
  const int64_t pieces = offer.bulkAllowed ? quantity : offer.count;
  // Pieces are positive for a purchase; a sale passes them as negative. The revision is the one
  // that this purchase was made on.
  deal.Begin(offer.vnum, pieces,
             Phrase(LL("Megvetted: {} ×{}", "Bought: {} ×{}"), game.items->ItemName(offer.vnum), pieces),
             shop.revision);
}
