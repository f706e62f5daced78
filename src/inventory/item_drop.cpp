#include "inventory/item_drop.h"

#include "engine/engine.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "session/inventory_slots.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "ui/hasty.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Tárgy kidobása", inventoryPanel = "Leltár";
constexpr int64_t greatestNumber = 4'294'967'295;
constexpr double patience = 5, longestWait = 14;             // s
enum State { Prepared = 1, Confirmed, Uncertain, Changed };  // of a mutation

int Packed(const QzItemState& item) { return item.cell | item.window << 16; }

}  // namespace

void ItemDrop::BeginDrop(const QzItemState& item, int64_t amount) {
  if (game.offline || !game.inventory || item.vnum < 1 || item.vnum > greatestNumber ||
      item.window != ItemWindow::carried || QzInventorySlots::BagOf(item.cell) < 0 || amount < 1 ||
      amount > item.count || amount > greatestNumber)
    return SetMessage(
        LL("Csak a friss leltárban lévő, nem felszerelt tárgyból dobható ki érvényes mennyiség.",
           "Only a valid quantity of an unequipped item in the current inventory can be dropped."));
  const QzItemState* there = game.items->ItemAt(item.cell);
  if (!there || *there != item)
    return SetMessage(LL("A tárgyhely nem egyértelmű. Válaszd ki újra a friss leltárból.",
                         "It isn't certain what lies there. Select it again from the current inventory."));
  const int revision = game.inventory->revision;
  if (!game.session->SystemAction("item_drop_prepare",
                                  {revision, Packed(item), LowBits(item.vnum), LowBits(amount)}))
    return SetMessage(
        LL("A tárgy kidobása nem készíthető elő. Lehetséges, hogy nem kidobható, zárolt vagy megváltozott.",
           "The drop can't be prepared. The item may be locked, changed, or not meant to be dropped."));
  dropPreview = item;
  dropPreview->count = amount;
  dropPreviewRevision = revision;
  former = game.systems ? game.systems->mutation.token : 0;
  confirmed = 0;
  askedAt = game.GetEngine().clock.Now();
  OpenPanel(panel);
}

PanelRow ItemDrop::Row() {
  return {.names = {panel}, .draw = [this] { DropGUI(); }};
}

// Of the server, which may not have told yet what has become of the player's last word.
QzMutation ItemDrop::Newest() const {
  QzMutation mutation = game.systems ? game.systems->mutation : QzMutation();
  const bool waits = mutation.state == State::Prepared || mutation.state == Confirmed;
  if (waits && mutation.token == confirmed)
    mutation.state = game.GetEngine().clock.Now() < confirmedAt + longestWait ? Confirmed : Uncertain;
  if (mutation.state == Changed && mutation.token == former) mutation.state = 0;  // that was another drop
  return mutation;
}

// The player may have left the window meanwhile.
void ItemDrop::ReadDocuments() {
  const QzMutation mutation = Newest();
  if (!awaited || mutation.state == Confirmed) return;
  awaited = false;
  if (mutation.token == confirmed) SetMessage(Outcome(mutation));
}

void ItemDrop::ForgetWorld() {
  dropPreview.reset();
  awaited = false;
}

// Exactly what the player wants to drop.
bool ItemDrop::Prepared(const QzMutation& mutation) const {
  return dropPreview && game.inventory && game.inventory->revision == dropPreviewRevision &&
         mutation.state == State::Prepared && mutation.inventoryRevision == dropPreviewRevision &&
         mutation.packedPosition == Packed(*dropPreview) && mutation.vnum == dropPreview->vnum &&
         mutation.count == dropPreview->count;
}

std::string_view ItemDrop::Outcome(const QzMutation& mutation) const {
  if (dropPreview && mutation.token == former && game.GetEngine().clock.Now() < askedAt + patience)
    return LL("A szerver előkészíti a kidobást…", "The server is preparing the drop…");
  switch (mutation.state) {
    case Confirmed:
      return LL("A kérés elküldve. A szerver leltárváltozására várunk.",
                "Request sent. Waiting for the server to change the inventory.");
    case Uncertain:
      return LL(
          "Nincs biztos szerveres visszajelzés. Ne ismételd meg a kidobást; ellenőrizd a leltárat és a "
          "földet.",
          "The server's answer isn't certain. Don't repeat the drop; check your inventory and the ground.");
    case Changed:
      return LL(
          "Leltárváltozást észleltünk a kérés után. A kidobott tárgyat és a darabszámot a játékvilágban is "
          "ellenőrizd.",
          "The inventory changed after the request. Check the dropped item and its quantity in the world, "
          "too.");
    default:
      return LL(
          "Az előkészítés vagy a leltár megváltozott. A biztonságos kidobáshoz válaszd ki újra a tárgyat.",
          "The preparation or the inventory has changed. To drop it safely, select the item again.");
  }
}

void ItemDrop::DropGUI() {
  Text({282, 150, 742, 44}, LL("Tárgy kidobása · nem végleges törlés", "Drop an item · this is no deletion"),
       22);
  const QzMutation mutation = Newest();
  if (Prepared(mutation)) return Review(LowBits(mutation.token));
  Text({282, 210, 742, 120}, Outcome(mutation), 19, Anchor::UpperLeft);
  if (mutation.state != Confirmed && mutation.state != Uncertain &&
      UiButtonV158({282, 350, 742, 48}, LL("Vissza a leltárba", "Back to inventory"), Theme().button))
    OpenPanel(inventoryPanel);
}

void ItemDrop::Review(int32_t token) {
  game.items->ItemIcon(dropPreview->vnum, {282, 204, 76, 76});
  Text({376, 204, 648, 76}, Phrase("{} ×{}", game.items->ItemName(dropPreview->vnum), dropPreview->count),
       22);
  Text({282, 296, 742, 110},
       LL("A tárgy a földre kerülhet, ahol a szerver szabályai szerint elveszhet vagy más is felveheti. Ez "
          "nem végleges tárgytörlési művelet. Biztosan kidobod?",
          "The item may land on the ground, where it can get lost or others can take it, by the server's "
          "rules. This doesn't delete the item. Do you really want to drop it?"),
       18, Anchor::UpperLeft);
  const bool meant = game.GetEngine().clock.Now() >= askedAt + hasty;
  if (PagedButton({282, 424, 742, 52},
                  LL("Igen · kidobom a kijelölt mennyiséget", "Yes · drop the selected quantity"), meant)) {
    const bool sent = game.session->SystemAction("item_drop_confirm", {token});
    awaited = sent;
    if (sent) {
      confirmed = game.systems->mutation.token;
      confirmedAt = game.GetEngine().clock.Now();
    }
    SetMessage(sent ? LL("Kidobási kérés elküldve. Nem módosítom helyben a leltárat.",
                         "Drop requested. The inventory changes when the server answers.")
                    : LL("A jóváhagyás elévült vagy a tárgy megváltozott.",
                         "The confirmation has expired, or the item has changed."));
  }
  if (!UiButtonV158({282, 492, 742, 48}, LL("Mégsem", "Cancel"), Theme().button)) return;
  game.session->SystemAction("item_drop_cancel", {token});
  dropPreview.reset();
  OpenPanel(inventoryPanel);
}
