/*
 * Draws the controls that ask the server to sort or stack one special bag. The first button stores
 * a Review of the bag and inventory as they are now; then each order has its own confirmation
 * button. These work while a new snapshot still equals the stored one. The request goes out as a
 * chat command, and the items are not rearranged here.
 */
#include "inventory/bag_sorting.h"

#include "engine/engine.h"
#include "game/game.h"
#include "inventory/bag_pages.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_moves.h"
#include "session/session.h"
#include "ui/ui.h"

namespace {

constexpr double sortingPause = 5;  // s
constexpr int talk = 0;             // the chat's plain lines

}  // namespace

void BagSorting::Close() {
  for (auto& each : confirmations) each.Forget();
  review.reset();
}

BagSorting::Review BagSorting::Now() const {
  const BagsNow bags = game.items->moves->Bags(true);
  // The bag is part of the comparison, so looking at another one makes the review stale just as a
  // new revision does.
  return {game.items->pages->Bag() - 1, bags.owner, bags.epoch, bags.revision};
}

void BagSorting::SpecialSortGUIV194() {
  // After a request at 100 s, the buttons stay off until 105 s.
  const bool allowed = game.items->chosen->InventorySelectionCanAct() &&
                       game.GetEngine().clock.Now() >= specialSortPendingV194;
  if (!review) {
    if (PagedButton({62, 465, 220, 52}, LL("Rendezés / halmozás…", "Sort / stack…"), allowed)) review = Now();
    Text({62, 528, 220, 44},
         LL("A tárgyhasználat és mozgatás a megszokott módon működik.", "Use or drag items as usual."), 12,
         Anchor::UpperLeft);
    return;
  }
  Text({62, 373, 220, 76},
       LL("Csak a kiválasztott kategória tárgyait kéred rendezni vagy halmozni.",
          "Sort or stack only the selected category."),
       14, Anchor::UpperLeft);
  const struct {
    Rect rect;
    std::string_view name;
  } orders[] = {{{62, 459, 106, 46}, LL("Rendezés", "Sort")}, {{176, 459, 106, 46}, LL("Halmozás", "Stack")}};
  // The order is also the index into both arrays, so Sort and Stack have to remain 0 and 1.
  for (const int order : {QzSpecialInventoryV194::Sort, QzSpecialInventoryV194::Stack})
    if (confirmations[order].Button(orders[order].rect, orders[order].name, review->category,
                                    allowed && review == Now()))
      return ConfirmSpecialSortV194(review->category, order);
  if (UiButtonV158({62, 519, 220, 44}, LL("Mégsem", "Cancel"))) Close();
}

void BagSorting::ConfirmSpecialSortV194(int category, int order) {
  const std::string command = QzSpecialInventoryV194::SortCommand(category, order);
  // If sending fails, the review stays open and no pause begins, so the player can try again.
  if (!game.session->SendChatRaw(talk, Encode1250(game.GetEngine().modules, command)))
    return SetMessage(
        LL("A kérés nem indult el. Ellenőrizd a friss leltárt.", "Not sent. Check the current inventory."));
  Close();
  specialSortPendingV194 = game.GetEngine().clock.Now() + sortingPause;
  SetMessage(LL("A kérést elküldtük. A rendezést és a halmok összevonását a szerver végzi.",
                "Request sent. The server handles sorting and stacking."));
}
