/*
 * Keeps one chosen stack and its taker from the choice in the bags until a trade with that player
 * is open. Give() stores both and opens the window, whose button goes through AskPartner() to the
 * trade request. InventoryTransferPoll() then watches the exchange, proposes the stack once it
 * can, and forgets the gift. The optional gift is the only state, and each step looks up the item
 * and the taker anew instead of keeping pointers.
 */
#include "commerce/handing_over.h"

#include "actors/actors.h"
#include "commerce/commerce.h"
#include "commerce/offer_editor.h"
#include "commerce/trade.h"
#include "control/control.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "inventory/item_moves.h"
#include "session/world_document.h"
#include "social/social.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Tárgy átadása", tradePanel = "Kereskedés", inventoryPanel = "Leltár";
constexpr double toConfirm = 120, toOpen = 20;  // s

const char* Truth(bool value) { return value ? "True" : "False"; }

}  // namespace

// The result points into the actor's own state, so ask again in each pass rather than store it.
const QzActorSnapshot* HandingOver::Taker(int64_t id) const {
  const Actor* actor = game.actors->Find(id);
  return actor && QzPlayerIdentityV166::ValidActor(*game.state->main, actor->state) &&
                 game.social->Near(actor->state)
             ? &actor->state
             : nullptr;
}

// Replaces an earlier gift. The deadline is absolute: confirmed at 500 s, it lapses after 620 s.
// The gift is stored before the panel opens because the window draws from it.
void HandingOver::Give(const QzItemState& item, const QzActorSnapshot& taker) {
  gift = {QzItemSelection(game, item), taker.id, taker.name, game.GetEngine().clock.Now() + toConfirm};
  OpenPanel(panel);
}

void HandingOver::InventoryTransferPoll() {
  if (!gift || !game.systems) return;
  const QzItemState* item = gift->tradeDraggedItem.Find(game);
  const bool expired = game.GetEngine().clock.Now() > gift->tradeDragDeadline;
  // A stack that can't be found, a lapsed deadline or the player's death ends the handover before
  // the exchange is looked at, so the dereference of item below is sound.
  if (!item || expired || game.state->main->dead) {
    LogInfo(std::string("QZ_MORV_TRADE_DRAG_CANCELED fresh=") + Truth(item) + " expired=" + Truth(expired));
    return Forget();
  }
  const HandOff next = NextHandOff(game.systems->exchange, gift->tradeDragPeer, gift->tradeDragName,
                                   game.panel == panel || game.panel == tradePanel);
  // Only Waits keeps the gift for the next poll. Other answers end it, and IsOffered proposes the
  // stack first, so one gift is proposed once at most.
  if (next == HandOff::Waits) return;
  if (next == HandOff::IsOffered) game.commerce->trade->editor->ProposeItem(*item);
  Forget();
}

// ---- The window

PanelRow HandingOver::Row() {
  return {.names = {panel}, .draw = [this] { HandOverGUI(); }};
}

// The name is compared as well as the id: an actor who now has the same id under another name
// doesn't count as the partner.
const QzActorSnapshot* HandingOver::Partner() const {
  const QzActorSnapshot* taker = gift ? Taker(gift->tradeDragPeer) : nullptr;
  return taker && taker->name == gift->tradeDragName && gift->tradeDraggedItem.Find(game) &&
                 game.items->moves->TransferAvailable()
             ? taker
             : nullptr;
}

void HandingOver::HandOverGUI() {
  const QzActorSnapshot* partner = Partner();
  QzGui222::Label({282, 150, 742, 44}, LL("Kereskedés ellenőrzése", "Check the trade"), Theme().title);
  std::string what(LL("A tárgy vagy a partner megváltozott. Válaszd ki újra a leltárból.",
                      "The item or the partner has changed. Select it again from the inventory."));
  if (partner) {
    // Item() is read only here, after Partner() has found the stack in this same pass.
    const QzItemState& item = gift->tradeDraggedItem.Item();
    what = Phrase("{} ×{}\nPartner: {}", game.items->ItemName(item.vnum), item.count, partner->name);
  }
  Text({282, 204, 742, 80}, what, 18, Anchor::UpperLeft);
  Text({282, 295, 742, 110},
       LL("Ez csak felkérést küld. A tárgy ajánlatba helyezését külön kell jóváhagynod, majd mindkét "
          "játékosnak el kell fogadnia a cserét.",
          "This only sends a request. You confirm the item's offer separately, and then both players have to "
          "accept the trade."),
       18, Anchor::UpperLeft);
  // The partner also serves as the button's condition. The dereference below relies on no press
  // being reported while it is null.
  if (PagedButton({282, 431, 742, 52}, LL("Kereskedési felkérés küldése", "Send the trade request"), partner))
    return AskPartner(*partner);
  if (!UiButtonV158({282, 554, 742, 46}, LL("Mégsem · vissza a leltárba", "Cancel · back to inventory")))
    return;
  Forget();
  OpenPanel(inventoryPanel);
}

void HandingOver::AskPartner(const QzActorSnapshot& partner) {
  game.commerce->trade->StartTrade(partner);
  // An open trade panel is the sign that the request got under way. The deadline then starts anew
  // with 20 s in place of what was left of the 120: asked at 100 s, the gift lasts until 120 s.
  // Without the panel there is nothing to wait for.
  if (game.panel == tradePanel)
    gift->tradeDragDeadline = game.GetEngine().clock.Now() + toOpen;
  else
    Forget();
}
