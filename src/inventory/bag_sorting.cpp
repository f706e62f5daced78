#include "inventory/bag_sorting.h"

#include "engine/engine.h"
#include "game/game.h"
#include "inventory/bag_pages.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr double sortingPause = 5;  // s
constexpr int talk = 0;             // the chat's plain lines

}  // namespace

BagSorting::Review BagSorting::Now() const {
  return {.category = game.items->pages->Bag() - 1,
          .revision = game.inventory->revision,
          .owner = game.state->main->id,
          .epoch = game.state->worldEpoch};
}

bool BagSorting::Allowed() const {
  return game.items->chosen->InventorySelectionCanAct() &&
         game.GetEngine().clock.Now() >= specialSortPendingV194;
}

void BagSorting::SpecialSortGUIV194() {
  const auto button = [](const Rect& rect, std::string_view text, bool allowed) {
    const gui::Keep keep;
    gui::enabled = gui::enabled && allowed;
    return UiButtonV158(rect, text, Theme().button);
  };
  if (!review) {
    if (button({62, 465, 220, 52}, LL("Rendezés / halmozás…", "Sort / stack…"), Allowed())) review = Now();
    Text({62, 524, 220, 52},
         LL("A tárgyhasználat és mozgatás a megszokott módon működik.", "Use or drag items as usual."), 14,
         Anchor::UpperLeft);
    return;
  }
  const bool fresh = Allowed() && *review == Now();
  Text({62, 373, 220, 80},
       LL("Csak a kiválasztott kategória tárgyait kéred rendezni vagy halmozni.",
          "Sort or stack only the selected category."),
       16, Anchor::UpperLeft);
  if (button({62, 459, 106, 50}, LL("Rendezés", "Sort"), fresh))
    return ConfirmSpecialSortV194(QzSpecialInventoryV194::Sort);
  if (button({176, 459, 106, 50}, LL("Halmozás", "Stack"), fresh))
    return ConfirmSpecialSortV194(QzSpecialInventoryV194::Stack);
  if (button({62, 519, 220, 50}, LL("Mégsem", "Cancel"), true)) Close();
}

void BagSorting::ConfirmSpecialSortV194(QzSpecialInventoryV194::Order order) {
  const std::string command = QzSpecialInventoryV194::SortCommand(review->category, order);
  if (!game.session->SendChatRaw(talk, Encode1250(game.GetEngine().modules, command)))
    return SetMessage(
        LL("A kérés nem indult el. Ellenőrizd a friss leltárt.", "Not sent. Check the current inventory."));
  Close();
  specialSortPendingV194 = game.GetEngine().clock.Now() + sortingPause;
  SetMessage(LL("A kérést elküldtük. A rendezést és a halmok összevonását a szerver végzi.",
                "Request sent. The server handles sorting and stacking."));
}
