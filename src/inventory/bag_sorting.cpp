#include "inventory/bag_sorting.h"

#include "engine/engine.h"
#include "game/game.h"
#include "inventory/bag_pages.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "session/session.h"
#include "ui/ui.h"

namespace {

constexpr double sortingPause = 5;  // s
constexpr int talk = 0;             // the chat's plain lines

}  // namespace

bool BagSorting::Close() {
  for (auto& each : confirmations) each.Forget();
  return std::exchange(open, false);
}

void BagSorting::SpecialSortGUIV194() {
  const bool allowed = game.items->chosen->InventorySelectionCanAct() &&
                       game.GetEngine().clock.Now() >= specialSortPendingV194;
  if (!open) {
    open = PagedButton({62, 465, 220, 52}, LL("Rendezés / halmozás…", "Sort / stack…"), allowed);
    Text({62, 524, 220, 52},
         LL("A tárgyhasználat és mozgatás a megszokott módon működik.", "Use or drag items as usual."), 14,
         Anchor::UpperLeft);
    return;
  }
  Text({62, 373, 220, 80},
       LL("Csak a kiválasztott kategória tárgyait kéred rendezni vagy halmozni.",
          "Sort or stack only the selected category."),
       16, Anchor::UpperLeft);
  const int category = game.items->pages->Bag() - 1;
  const std::string_view names[] = {LL("Rendezés", "Sort"), LL("Halmozás", "Stack")};
  for (const int order : {QzSpecialInventoryV194::Sort, QzSpecialInventoryV194::Stack})
    if (confirmations[size_t(order)].Button({62 + 114 * static_cast<float>(order), 459, 106, 50},
                                            names[order], category, allowed))
      return ConfirmSpecialSortV194(category, order);
  if (UiButtonV158({62, 519, 220, 50}, LL("Mégsem", "Cancel"))) Close();
}

void BagSorting::ConfirmSpecialSortV194(int category, int order) {
  const std::string command = QzSpecialInventoryV194::SortCommand(category, order);
  if (!game.session->SendChatRaw(talk, Encode1250(game.GetEngine().modules, command)))
    return SetMessage(
        LL("A kérés nem indult el. Ellenőrizd a friss leltárt.", "Not sent. Check the current inventory."));
  Close();
  specialSortPendingV194 = game.GetEngine().clock.Now() + sortingPause;
  SetMessage(LL("A kérést elküldtük. A rendezést és a halmok összevonását a szerver végzi.",
                "Request sent. The server handles sorting and stacking."));
}
