/*
 * Shows one item of a player's shop in a panel of its own, with the actions that its shelf allows.
 * Open keeps a copy of the item and its shelf; Draw then looks that copy up in the newest snapshot
 * in each frame, so the buttons work on what the server still tells. A button changes nothing by
 * itself: it hands an action, a description and numeric arguments to a review, which is the
 * commerce one for purchases and ShopReview for the own shop and its safebox. Closing the panel
 * leaves the visited shop.
 */
#include "commerce/player_shop_item.h"

#include <algorithm>

#include "commerce/commerce.h"
#include "commerce/player_shop_rules.h"
#include "commerce/player_shops.h"
#include "commerce/shop_review.h"
#include "commerce/system_review.h"
#include "engine/base/find.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

// shopPanel has to match the name in PlayerShopWindow::Row, as the back button and the purchase
// review return to it.
constexpr std::string_view panel = "Bolti tárgy", shopPanel = "Játékosboltok";
// The highest int64_t, 9223372036854775807, has 19 digits.
constexpr int longestPrice = 19;  // digits

}  // namespace

// Gives a reference into the snapshot, so it must not outlive it. Sold is what remains when no
// other shelf matches.
const std::vector<QzOfflineItem>& ItemsOn(ShopShelf shelf, const QzOfflineSnapshot& told) {
  const QzOfflineManagement& own = told.management;
  return shelf == ShopShelf::Others ? told.open.items
         : shelf == ShopShelf::Own  ? own.ownItems
         : shelf == ShopShelf::Safe ? own.safeItems
                                    : own.sold;
}

// The fields that aren't set here keep their defaults, so the result says nothing true of a cell
// or of anti-flags; it serves descriptions, not SaleCell.
QzItemState StateOf(const QzOfflineItem& item) {
  return {
      .vnum = item.vnum, .count = item.count, .sockets = item.sockets, .attributes = item.attributeValues};
}

// The item is copied because the next reading can replace the snapshot that it lies in. The price
// field starts with the current price, so the player edits that instead of typing it anew.
void PlayerShopItem::Open(const QzOfflineItem& item, ShopShelf on) {
  offlineInspect = item;
  shelf = on;
  shopPrice = std::to_string(item.yang);
  scroll = {};
  OpenPanel(panel);
}

PanelRow PlayerShopItem::Row() {
  return {.names = {panel},
          .draw = [this] { Draw(); },
          .closed =
              [this] {
                // Leave asks the server to close the visited shop and hides it at once, without
                // waiting for the answer.
                shops.Leave();
                return true;
              }};
}

// The whole remembered item is searched for, not just its id: if its price or count has changed,
// there is no match and the player has to open it again. The result points into the snapshot and
// is good for this frame only.
const QzOfflineItem* PlayerShopItem::Found() const {
  const QzOfflineSnapshot* told = shops.Told().get();
  // What another's shop offers counts only while that shop is ready; otherwise its items may be
  // those of a shop that is gone.
  if (!told || !offlineInspect || (shelf == ShopShelf::Others && !told->open.ready)) return nullptr;
  return FindIn(ItemsOn(shelf, *told), *offlineInspect);
}

std::string PlayerShopItem::Stack(const QzOfflineItem& item) const {
  return Phrase("{} ×{}", game.items->ItemName(item.vnum), item.count);
}

void PlayerShopItem::Draw() {
  // Null is a normal case here, after a sale for example: then a text stands in place of the
  // details and buttons.
  const QzOfflineItem* item = Found();
  if (shelf == ShopShelf::Others)
    item ? DrawOthers(*item)
         : Text({282, 152, 742, 55},
                LL("A bolti tárgy már nem érhető el. Nyisd meg újra a listát.",
                   "This item isn't there any more. Open the list again."),
                18, Anchor::UpperLeft);
  else
    item ? DrawOwn(*item)
         : Text({282, 153, 742, 45},
                LL("A szerveres tárgyadat megváltozott.", "The item has changed on the server."), 18,
                Anchor::UpperLeft);
  // Drawn whether the item was found or not, so there is a way back in both cases.
  if (UiButtonV158({282, 581, 742, 43}, LL("Vissza a játékosboltokhoz", "Back to players' shops")))
    OpenPanel(shopPanel);
}

// ---- In another player's shop

void PlayerShopItem::DrawOthers(const QzOfflineItem& item) {
  Text({282, 152, 742, 55}, Stack(item), 18, Anchor::UpperLeft);
  Description207({282, 216, 742, 246}, game.items->ItemDescription(StateOf(item)), scroll, 18);
  BuyButton(item);
}

void PlayerShopItem::BuyButton(const QzOfflineItem& item) {
  const int64_t gold = game.state->gold;
  Text({282, 467, 742, 48},
       Phrase(LL("Teljes csomag: {} Yang · Nálad: {}", "Whole stack: {} Yang · You have: {}"), item.yang,
              gold),
       14, Anchor::UpperLeft);
  // The price is that of the whole stack: 10 pieces at 5000 Yang need 5000, not 50000. A price of
  // 0 or below can't be bought at.
  const bool allowed = shops.MayChange() && item.yang > 0 && gold >= item.yang && game.items->Icon(item.vnum);
  if (PagedButton({282, 523, 742, 43}, LL("Vásárlás ellenőrzése", "Review purchase"), allowed))
    ReviewPurchase(item);
}

// Takes the item into its callbacks by value, since the review goes on after this frame and the
// snapshot may be replaced by then.
void PlayerShopItem::ReviewPurchase(const QzOfflineItem& item) {
  // Runs once now and is handed over again as `newest`, which gives the revisions of that later
  // moment with the same owner and item. Told() and the inventory must be there whenever it runs;
  // for the first run MayChange has seen to that.
  const auto arguments = [this, item] {
    return std::vector{shops.Told()->revision, game.inventory->revision, LowBits(item.ownerId),
                       LowBits(item.itemId)};
  };
  // The key changes with the character, the world, the gold and each new version of the shop data,
  // and there is none while nothing may be changed. HasBought belongs in `sent`, because it notes
  // the purchase serial from before the answer.
  game.commerce->review->ReviewSystem(
      {.action = "offline_buy",
       .arguments = arguments(),
       .description =
           Phrase(LL("{}\nTeljes ár: {} Yang. A teljes csomagot vásárolod meg egyszer, nem darabonként. A "
                     "szerver ellenőrzi az elérhetőséget és az árat; a lista 30 másodperc után frissítést "
                     "igényel.\n"
                     "A teljesítést csak a pontos tárgy- és Yang-változás után jelezzük. Bizonytalan "
                     "eredménynél nem ismétlünk.",
                     "{}\nFull price: {} Yang. You buy the whole stack once, not each piece. The server "
                     "checks that it is there, and its price; after 30 seconds the list needs a refresh.\n"
                     "You are told once the item and the Yang have changed hands. Nothing is repeated when "
                     "that isn't certain."),
                  Stack(item), item.yang),
       .key = [this] { return shops.Key(); },
       .back = shopPanel,
       .sent = [this, item] { shops.HasBought(item); },
       .newest = arguments});
}

// ---- In the own one

void PlayerShopItem::DrawOwn(const QzOfflineItem& item) {
  Text({282, 153, 742, 45}, Stack(item), 18, Anchor::UpperLeft);
  game.items->ItemIcon(item.vnum, {282, 212, 84, 84});
  Description207({380, 212, 644, 233}, game.items->ItemDescription(StateOf(item)), scroll, 18);
  // What was sold is shown without buttons, as neither condition holds for it.
  if (shelf == ShopShelf::Own) OwnButtons(item);
  if (shelf == ShopShelf::Safe) TakeButton(item);
}

void PlayerShopItem::OwnButtons(const QzOfflineItem& item) {
  const bool allowed = shops.MayChange() && game.items->Icon(item.vnum);
  shopPrice = gui::TextField({282, 463, 352, 44}, shopPrice, longestPrice, Theme().input);
  // Read anew in each frame from the typed text. Without a valid amount above 0 the review button
  // stays off, but taking the item off sale remains possible.
  const auto price = QzMobileShopPolicy::Amount(shopPrice);
  if (PagedButton({646, 463, 378, 44}, LL("Új teljes ár ellenőrzése", "Review the new price"),
                  allowed && price)) {
    // The order matters: the item's id, then the low and the high half of the price.
    std::vector arguments{LowBits(item.itemId)};
    QzMobileShopPolicy::AddYang(arguments, *price);
    // Returning here keeps the second button from opening another review in the same frame.
    return review.Open(
        {.action = "price",
         .description = Phrase(LL("{}\nRégi teljes ár: {} Yang\nÚj teljes ár: {} Yang",
                                  "{}\nFormer price of the stack: {} Yang\nNew price: {} Yang"),
                               Stack(item), item.yang, *price),
         .arguments = std::move(arguments)});
  }
  if (PagedButton({282, 523, 742, 44}, LL("Leveszem az eladó tárgyak közül", "Take it off sale"), allowed))
    review.Open({.action = "remove",
                 .description = Phrase(LL("{} levétele a boltból. A visszavett tárgyat a bolti széfben "
                                          "keresd, nem közvetlenül a leltárban.",
                                          "Take {} off sale. You will find it in your shop's safebox, not in "
                                          "your inventory."),
                                       Stack(item)),
                 .arguments = {LowBits(item.itemId)}});
}

// The id is the only argument, without a count, so a stack leaves the safebox as a whole.
void PlayerShopItem::TakeButton(const QzOfflineItem& item) {
  if (PagedButton({282, 468, 742, 48}, LL("Teljes csomag kivételének ellenőrzése", "Review taking the stack"),
                  shops.MayChange() && game.items->Icon(item.vnum)))
    review.Open(
        {.action = "take_item",
         .description = Phrase(
             LL("{} kivétele a bolti széfből. A leltárba érkezést a szerver igazolja.",
                "Take {} out of the shop's safebox. The server confirms once it is in your inventory."),
             Stack(item)),
         .arguments = {LowBits(item.itemId)}});
}
