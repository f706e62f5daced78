/*
 * Drops part or all of a stack in two steps. BeginDrop checks the request against the current
 * inventory and asks the server to prepare it. DropGUI offers the confirmation once the server's
 * mutation matches dropPreview in every detail, and Confirm sends its token back. ReadDocuments
 * follows both requests, even while the panel is closed, and keeps the result in `last` for the
 * panel to show. The inventory is never changed here; that is left to the server.
 */
#include "inventory/item_drop.h"

#include "game/game.h"
#include "inventory/batch_action.h"
#include "inventory/inventory.h"
#include "inventory/item_texts.h"
#include "session/inventory_slots.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Tárgy kidobása", inventoryPanel = "Leltár";
constexpr Rect body{282, 150, 742, 475};
// The largest unsigned 32-bit number. The vnum and the amount are sent through LowBits, and this
// bound keeps them from losing higher bits there.
constexpr int64_t greatestNumber = 4'294'967'295;
// Changed follows Uncertain and so is 4. Inside ItemDrop the first one must be written
// State::Prepared, because the method of the same name hides it.
enum State { Prepared = 1, Uncertain = 3, Changed };  // of a mutation

// The cell takes the low 16 bits and the window those above: window 1 with cell 5 gives 65541. The
// server's packedPosition is compared with this, so both must use the same layout.
int Packed(const QzItemState& item) { return item.cell | item.window << 16; }

}  // namespace

void ItemDrop::BeginDrop(const QzItemState& item, int64_t amount) {
  // While a confirmed drop has no answer yet, a second one is refused, since `confirmed` and
  // `last` can follow only one.
  if (dropping.Waiting()) return SetMessage(Outcome(Result::Waiting));
  // Rules out a missing inventory before it is read below. The whole stack may be dropped, but not
  // more, and a cell that belongs to no bag is refused.
  if (game.offline || !game.inventory || item.vnum < 1 || item.vnum > greatestNumber ||
      item.window != ItemWindow::carried || QzInventorySlots::BagOf(item.cell) < 0 || amount < 1 ||
      amount > item.count || amount > greatestNumber)
    return SetMessage(
        LL("Csak a friss leltárban lévő, nem felszerelt tárgyból dobható ki érvényes mennyiség.",
           "Only a valid quantity of an unequipped item in the current inventory can be dropped."));
  // The caller's copy may be out of date, so it must equal what lies in the cell now.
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
  // Stored only after the request went out, so a failed attempt leaves the earlier preview alone.
  // The count becomes the amount to drop: for 10 out of 50 the preview says 10, and that is what
  // the server's count must match.
  dropPreview = item;
  dropPreview->count = amount;
  dropPreviewRevision = revision;
  // Clears the result of an earlier drop, which the panel would otherwise show for this one.
  last = Result::Nothing;
  preparing.Begin(game, {.patience = 5, .uncertain = std::string(Outcome(Result::Nothing))});
  OpenPanel(panel);
}

PanelRow ItemDrop::Row() {
  // The row's callback keeps `this`, so the ItemDrop must outlive the row.
  return {.names = {panel}, .draw = [this] { DropGUI(); }};
}

const QzMutation& ItemDrop::Mutation() const { return game.Told(&QzSystems::mutation); }

// Exactly what the player wants to drop.
bool ItemDrop::Prepared(const QzMutation& mutation) const {
  // Compares the revision twice: the inventory must still be the one the request was made for, and
  // the answer must refer to it as well. Once the inventory moves on, the confirmation disappears
  // from the panel.
  return dropPreview && game.inventory && game.inventory->revision == dropPreviewRevision &&
         mutation.state == State::Prepared &&
         QzBatchAction244::IsFor(mutation, QzBatchAction244::Operation::Drop) &&
         mutation.inventoryRevision == dropPreviewRevision &&
         mutation.packedPosition == Packed(*dropPreview) && mutation.vnum == dropPreview->vnum &&
         mutation.count == dropPreview->count;
}

// What became of the last drop is still told in the next world.
void ItemDrop::ForgetWorld() {
  dropPreview.reset();
  preparing.Forget();
}

// The player may have left the window meanwhile.
void ItemDrop::ReadDocuments() {
  using Answer = ServerRequest::Answer;
  const QzMutation mutation = Mutation();
  preparing.Observe(game, Prepared(mutation) ? Answer::Confirmed : Answer::None);
  // Tested before Changed, so a change reported under another token doesn't count as the success
  // of this drop.
  const bool lost = mutation.token != confirmed || mutation.state == Uncertain;
  const Result result = dropping.Observe(game, lost                        ? Answer::Uncertain
                                               : mutation.state == Changed ? Answer::Confirmed
                                                                           : Answer::None);
  // An Observe without news returns Nothing and must not erase the result already shown.
  if (result != Result::Nothing) last = result;
}

std::string_view ItemDrop::Outcome(Result result) {
  switch (result) {
    case Result::Waiting:
      return LL("A kérés elküldve. A szerver leltárváltozására várunk.",
                "Request sent. Waiting for the server to change the inventory.");
    case Result::Confirmed:
      return LL(
          "Leltárváltozást észleltünk a kérés után. A kidobott tárgyat és a darabszámot a játékvilágban is "
          "ellenőrizd.",
          "The inventory changed after the request. Check the dropped item and its quantity in the world, "
          "too.");
    case Result::Nothing:
      return LL(
          "Az előkészítés vagy a leltár megváltozott. A biztonságos kidobáshoz válaszd ki újra a tárgyat.",
          "The preparation or the inventory has changed. To drop it safely, select the item again.");
    default:
      return LL(
          "Nincs biztos szerveres visszajelzés. Ne ismételd meg a kidobást; ellenőrizd a leltárat és a "
          "földet.",
          "The server's answer isn't certain. Don't repeat the drop; check your inventory and the ground.");
  }
}

void ItemDrop::DropGUI() {
  const TouchLayout layout(body);
  gui::Label(LL("Tárgy kidobása · nem végleges törlés", "Drop an item · this is no deletion"), Theme().title);
  const QzMutation mutation = Mutation();
  if (Prepared(mutation)) return Review(mutation.token);
  gui::Label(preparing.Waiting() ? LL("A szerver előkészíti a kidobást…", "The server is preparing the drop…")
                                 : Outcome(last),
             Theme().label);
  if (!preparing.Waiting() && last == Result::Nothing) gui::Label(LL(switchbotHinders), Theme().label);
  // There is no way back from here while a confirmed drop is waiting or its result is uncertain,
  // so the notice stays in view. During the preparation `last` is still Nothing, and the button is
  // there.
  const bool settled = last == Result::Confirmed || last == Result::Nothing;
  if (settled && UiLayoutButtonV158(LL("Vissza a leltárba", "Back to inventory"), 46))
    OpenPanel(inventoryPanel);
}

// Reads dropPreview without a test, so it may be called only after Prepared has returned true, as
// DropGUI does.
void ItemDrop::Review(int64_t token) {
  if (Texture* icon = game.items->Icon(dropPreview->vnum)) gui::Picture(icon, {76, 76});
  gui::Label(Phrase("{} ×{}", game.items->ItemName(dropPreview->vnum), dropPreview->count), Theme().label);
  gui::Label(
      LL("A tárgy a földre kerülhet, ahol a szerver szabályai szerint elveszhet vagy más is felveheti. "
         "Ez nem végleges tárgytörlési művelet. Biztosan kidobod?",
         "The item may land on the ground, where it can get lost or others can take it, by the "
         "server's rules. This doesn't delete the item. Do you really want to drop it?"),
      Theme().label);
  if (confirmation.Button(gui::Place({0, 48}),
                          LL("Igen · kidobom a kijelölt mennyiséget", "Yes · drop the selected quantity"),
                          *dropPreview))
    return Confirm(token);
  if (!UiLayoutButtonV158(LL("Mégsem", "Cancel"), 44)) return;
  game.session->SystemAction("item_drop_cancel", {LowBits(token)});
  // Without the preview Prepared is false, so the panel can't offer this preparation again, even
  // if the server's document still shows it.
  dropPreview.reset();
  OpenPanel(inventoryPanel);
}

void ItemDrop::Confirm(int64_t token) {
  // Cleared before sending, so one preparation can be confirmed only once, whether or not the
  // request goes out. After a failure the player has to select the item again.
  dropPreview.reset();
  if (!game.session->SystemAction("item_drop_confirm", {LowBits(token)}))
    return SetMessage(LL("A jóváhagyás elévült vagy a tárgy megváltozott.",
                         "The confirmation has expired, or the item has changed."));
  // ReadDocuments recognises the answer by this token, so it is kept only for a request that was
  // really sent.
  confirmed = token;
  last = Result::Waiting;
  dropping.Begin(game, {.patience = 14,
                        .confirmed = std::string(Outcome(Result::Confirmed)),
                        .uncertain = std::string(Outcome(Result::Uncertain))});
  SetMessage(LL("Kidobási kérés elküldve. Nem módosítom helyben a leltárat.",
                "Drop requested. The inventory changes when the server answers."));
}
