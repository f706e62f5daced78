/*
 * Shows the account's mall storage and asks the server to open it, unlock it and hand out whole
 * stacks. What is drawn comes from the storage document; the panel itself never moves an item.
 * Each request is remembered with the revision or phase it was sent in, and ReadDocuments compares
 * later documents with that to decide whether it was answered. A withdrawal blocks the next one
 * until its outcome is known. Changes of phase also decide whether the panel opens by itself.
 */
#include "commerce/mall_storage.h"

#include <algorithm>
#include <bitset>

#include "commerce/storage_policy.h"
#include "engine/base/find.h"
#include "game/game.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"
#include "session/inventory_slots.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Tárgypiac-raktár";
constexpr int columns = 5, rows = 9, pageCells = columns * rows, tallest = 3;
constexpr double patience = 10;  // s

// These are compared directly with the phase number in the storage document, so their order and
// values can't be changed here alone.
enum Phase { Closed, Opening, WantsPassword, Opened, TakingOut, Uncertain, TakenOut };

}  // namespace

PanelRow MallStorage::Row() {
  return {.names = {panel},
          .draw = [this] { StoragePanelGUIV163(); },
          .opened =
              [this](std::string_view) {
                // A document still at closedAt describes the storage the player has just left, so
                // it counts as closed and is asked for anew.
                if (Storage().phase == Closed || Storage().revision == closedAt) Open();
              },
          .gone = [this] { Close(); }};
}

const QzMallStorageV163& MallStorage::Storage() const { return game.Told(&QzSystems::storage); }

void MallStorage::Open() {
  // While an opening is awaited, another call does nothing, so repeated presses send one request.
  if (game.offline || opening.Waiting()) return;
  if (!game.session->SystemAction("mall_open_v163"))
    return SetMessage(LL("A raktár most nem nyitható meg. Várj egy pillanatot, majd próbáld újra.",
                         "The storage can't be opened now. Wait a moment, then try again."));
  opening.Begin(game, {.uncertain = std::string(LL("A szerver nem nyitotta meg a raktárat. Próbáld újra.",
                                                   "The server didn't open the storage. Try again."))});
}

void MallStorage::Close() {
  password.Forget();
  chosen.reset();
  opening.Forget();
  // With WantsPassword noted as the last phase, a WantsPassword that follows looks unchanged and
  // an Opened that follows doesn't come from Opening, so OpenWhenAsked leaves the panel shut in
  // both cases.
  if (Storage().phase == Opening) phase = WantsPassword;  // whoever leaves meanwhile isn't called back
  // The storage isn't closed under a withdrawal that still waits. closedAt is noted only when the
  // request went out, so otherwise the storage still counts as open.
  if (!game.offline && Storage().open && !QzMallPolicyV163::Waiting(Storage()))
    if (game.session->SystemAction("mall_close_v163")) closedAt = Storage().revision;
}

void MallStorage::ForgetWorld() {
  password.Forget();
  chosen.reset();
  opening.Forget();
  refusedPassword = closedAt = -1;
  taking.ForgetWorld();
  page = 0;
}

// ---- What the server tells

void MallStorage::ReadDocuments() {
  const QzMallStorageV163& storage = Storage();
  // The revision that was left doesn't confirm a new opening, even if its phase still says that it
  // is open.
  const bool opens = storage.phase != Closed && storage.revision != closedAt;
  opening.Observe(game, opens ? ServerRequest::Answer::Confirmed : ServerRequest::Answer::None);
  if (storage.phase != WantsPassword) password.Forget();
  // An error clears the password once per revision. If revision 7 brings one, the first reading
  // stores 7 and clears; the next finds 7 already stored and leaves alone what the player has
  // typed since.
  if (storage.error != 0 && std::exchange(refusedPassword, storage.revision) != storage.revision)
    password.Forget();
  OpenWhenAsked();
  if (storage.phase == TakingOut) {
    taking.Heard(game);
    taking.ForgetWorld();  // whatever comes next is the answer
    // Marks that the server has taken up the request. Told needs this to tell a refusal from an
    // Opened that simply hasn't changed since sending.
    takenIn = TakingOut;
  }
  taking.Observe(game, Told());
  // A wrong password leaves the phase at WantsPassword, so a new revision has to count as an
  // answer too.
  const bool answered = storage.phase != WantsPassword || storage.revision != lockedAt;
  unlocking.Observe(game, answered ? ServerRequest::Answer::Confirmed : ServerRequest::Answer::None);
}

// The server has begun with it, such as after a talk with whoever keeps it.
void MallStorage::OpenWhenAsked() {
  const int now = Storage().phase;
  // With the panel already in view there is nothing to open; the phase is still noted, or the same
  // change would open the panel after the player leaves it.
  if (now == phase || game.panel == panel) {
    phase = now;
    return;
  }
  // Opened alone isn't enough: it must follow Opening directly. Coming from WantsPassword or a
  // withdrawal, the storage was already known to the player.
  const bool begins = now == WantsPassword || (now == Opened && phase == Opening);
  // The phase is deliberately not noted here, so the next reading sees the same change again and
  // can open the panel once the player is free.
  if (begins && !HandsFree()) return;  // later
  phase = now;
  if (begins) OpenPanel(panel);
}

// Both numbers go in, so a phase that changes within one revision still gives another state: "12
// 3" becomes "12 4".
ServerRequest::Revision MallStorage::State() const {
  return std::to_string(Storage().revision) + ' ' + std::to_string(Storage().phase);
}

ServerRequest::Answer MallStorage::Told() const {
  using Answer = ServerRequest::Answer;
  const auto& items = Storage().items;
  // The whole item is compared, not just its cell, so another thing in the same cell doesn't pass
  // for the one taken out.
  const bool gone = std::ranges::find(items, taken) == items.end();
  switch (Storage().phase) {
    case Uncertain:
      return Answer::Uncertain;
    case TakenOut:  // which may still tell of the one before
      // If the request was sent during TakenOut, that phase may be left from the previous
      // withdrawal, and only the item's absence confirms this one. If it was sent during Opened,
      // or TakingOut was seen since, TakenOut is enough.
      return gone || takenIn != TakenOut ? Answer::Confirmed : Answer::None;
    case Opened:
      // Back at Opened with the item still there, after the server was at work on it, means that
      // it was refused. Without TakingOut in between it says nothing yet.
      return !gone && takenIn == TakingOut ? Answer::Refused : Answer::None;
    default:
      return Answer::None;
  }
}

// ---- What is taken out

MallStorage::Chosen MallStorage::Choice(const QzItemState& item) const {
  return {game.state->main->id, game.state->worldEpoch, item};
}

const QzItemState* MallStorage::StorageChosenV163() const {
  if (!chosen) return nullptr;
  const auto& items = Storage().items;
  const auto* item = FindIn(items, chosen->item.cell, &QzItemState::cell);
  // The cell only finds the candidate. If its count or any other compared part differs from what
  // was chosen, the selection counts as gone.
  return item && *chosen == Choice(*item) ? item : nullptr;
}

bool MallStorage::Busy() const { return QzMallPolicyV163::Waiting(Storage()) || !taking.MayAsk(State()); }

int MallStorage::StorageEmptyCellV163(const QzItemState& item) const {
  return game.items->belongings->FreeCell(game.items->belongings->PcItemHeight(item.vnum));
}

void MallStorage::Take(const QzItemState& item, int cell) {
  const QzMallStorageV163& storage = Storage();
  // The request names what the player was looking at: the world's epoch, the revisions of bags and
  // storage, and the item by cell, kind, count and fingerprint. If it can't be sent, nothing is
  // noted and no wait begins.
  if (!game.session->SystemAction(
          "mall_take_v163",
          {LowBits(game.state->worldEpoch), game.inventory->revision, storage.revision, item.cell,
           LowBits(item.vnum), LowBits(item.count), cell, QzMallPolicyV163::Fingerprint(item)}))
    return SetMessage(
        LL("A tárgylista megváltozott. Válaszd ki újra.", "The item list changed. Select the item again."));
  // Told judges the answer by these two, so they must describe this request before the next
  // document is read. The item is copied, as the list may no longer hold it by then.
  taken = item;
  takenIn = storage.phase;
  taking.Begin(game,
               {.patience = patience,
                .confirmed = Phrase(LL("Átvetted: {} ×{}", "You took out: {} ×{}"),
                                    game.items->ItemName(item.vnum), item.count)},
               State());
  SetMessage(LL("Átvétel elküldve. A szerver leltár- és raktárválaszára várunk.",
                "Withdrawal sent. Waiting for both server inventory and storage replies."));
}

void MallStorage::Unlock() {
  if (!password.Send()) return SetMessage(LL("A kérés nem küldhető el.", "The request could not be sent."));
  // ReadDocuments takes any other revision as the answer to this password.
  lockedAt = Storage().revision;
  unlocking.Begin(game,
                  {.uncertain = std::string(LL("A szerver nem válaszolt a raktárjelszóra. Add meg újra.",
                                               "The server didn't answer. Enter the password again."))});
  SetMessage(LL("Raktár megnyitása…", "Opening storage…"));
}

// ---- The panel

void MallStorage::StoragePanelGUIV163() {
  SystemHeading(
      LL("TÁRGYPIAC-RAKTÁR", "ITEMSHOP STORAGE"),
      LL("Fiókhoz tartozó tárgyak · a PC-vel azonos raktár", "Account items · the same storage as PC"),
      "inventory");
  // Asking for the password comes before the check for an open storage, so a locked one shows its
  // keyboard and not the closed screen.
  if (Storage().phase == WantsPassword) return DrawPassword();
  if (!Storage().open) return DrawClosed();
  DrawCells();
  DrawChosen();
  DrawFooter();
}

void MallStorage::DrawPassword() {
  Text({322, 235, 650, 80},
       Storage().error == 1
           ? LL("Hibás raktárjelszó. Add meg újra a tárgypiac-raktár jelszavát. A kapcsolat és a tárgyaid "
                "megmaradtak.",
                "Incorrect storage password. Enter it again. You are still connected and your items are "
                "unchanged.")
           : LL("Add meg a tárgypiac-raktár jelszavát, ugyanúgy, mint PC-n. Ezt nem mentjük el.",
                "Enter the storage password, just like on PC. It is not saved."),
       18);
  Text({322, 340, 240, 40}, LL("Raktárjelszó", "Storage password"), 18);
  password.StorageKeyboardGUI();
  if (PagedButton({322, 425, 603, 52}, LL("Raktár megnyitása", "Open storage"),
                  !game.offline && password.Complete()))
    Unlock();
  SystemFooter(LL("A jelszót csak a szerver ellenőrzi. Nem kérünk be játékfiók-jelszót.",
                  "Only the server checks this password. This is not your account password."));
}

void MallStorage::DrawCells() {
  const QzMallStorageV163& storage = Storage();
  SystemPager({292, 598, 290, 36}, page, storage.capacity, pageCells);
  std::bitset<pageCells> covered;  // by higher things above
  // Both limits matter: with a capacity of 60, the second page starts at cell 45 and draws only 15
  // cells.
  for (int i = 0; i < pageCells && i + pageCells * page < storage.capacity; ++i) {
    // A cell under a taller item is neither drawn nor pressable, or it would lie over that item's
    // lower part.
    if (covered[size_t(i)]) continue;
    const auto* item = FindIn(storage.items, i + pageCells * page, &QzItemState::cell);
    // The height is kept within the page: the row with index 7 leaves room for 2 cells and the
    // last for 1, so covered is never set beyond its end. An empty cell counts as 1.
    const int height = item ? std::clamp(game.items->belongings->PcItemHeight(item->vnum), 1,
                                         std::min(tallest, rows - i / columns))
                            : 1;
    // An item 3 cells high at index 7 covers 12 and 17, one row of five further each time.
    for (int row = 1; row < height; ++row) covered.set(size_t(i + row * columns));
    // Cells repeat every 59 across and 42 down with small gaps; an item 2 cells high is 81 tall,
    // as it also spans the gap between them.
    DrawCell(item, {292 + 59 * static_cast<float>(i % columns), 218 + 42 * static_cast<float>(i / columns),
                    55, 42 * static_cast<float>(height) - 3});
  }
}

void MallStorage::DrawCell(const QzItemState* item, const Rect& r) {
  // Comparing addresses works because both pointers lead into the same list of the storage
  // document.
  SystemSection(r, item && item == StorageChosenV163());
  if (!item) return;
  game.items->ItemIcon(item->vnum, {r.x + 3, r.y + 2, 49, r.height - 4});
  if (item->count > 1 && gui::Repainting())
    ReadableVitalText({r.x + 3, r.Bottom() - 18, r.width - 7, 16}, std::to_string(item->count), 10,
                      Anchor::MiddleRight);
  // The hit area comes first in the condition, so it is set up even while busy; only the choice is
  // then ignored.
  if (!UiHitAreaV158(r, game.items->ItemName(item->vnum)) || Busy()) return;
  chosen = Choice(*item);
  // Another item's description starts at its top, not where the last one was scrolled to.
  scroll = {};
}

void MallStorage::DrawChosen() {
  const QzItemState* item = StorageChosenV163();
  if (!item)
    return Text(
        {620, 240, 380, 150},
        LL("Koppints egy tárgyra a nevéhez és bónuszaihoz. Átvételkor a teljes kijelölt halom a leltárba "
           "kerül.",
           "Tap an item for its name and bonuses. Withdrawal transfers the entire selected stack into "
           "inventory."),
        17, Anchor::UpperLeft);
  Text({620, 220, 380, 62}, Phrase("{} ×{}", game.items->ItemName(item->vnum), item->count), 18,
       Anchor::UpperLeft);
  Description207({620, 290, 380, 235}, game.items->ItemDescription(*item), scroll, 14);
  // Looked up on each drawing, so the button follows the bags as they fill or empty. The same cell
  // is then sent as the target.
  const int cell = StorageEmptyCellV163(*item);
  if (PagedButton({620, 545, 380, 50}, LL("Teljes halom átvétele", "Withdraw entire stack"),
                  !game.offline && !Busy() && cell >= 0))
    return Take(*item, cell);
  if (cell < 0)
    Text({620, 603, 380, 40},
         LL("Nincs megfelelő szabad hely, vagy a leltár még frissül.",
            "No suitable free space, or inventory is still updating."),
         13, Anchor::MiddleCenter);
}

void MallStorage::DrawFooter() const {
  const int now = Storage().phase;
  // Still blocked although no answer is awaited and the server isn't at work: the outcome is
  // unknown, so the player is warned against repeating it.
  if (now == Uncertain || (Busy() && !taking.Waiting() && now != TakingOut))
    return SystemFooter(LL("A válasz bizonytalan. Ne ismételd meg az átvételt; ellenőrizd a leltárt, szükség "
                           "esetén lépj be újra.",
                           "Reply uncertain. Do not repeat withdrawal; inspect inventory or reconnect."),
                        true);
  SystemFooter(
      Busy()
          ? LL("Átvétel folyamatban · nincs automatikus ismétlés", "Withdrawal pending · no automatic repeat")
      : now == TakenOut ? LL("A szerver visszaigazolta a tárgy leltárba kerülését.",
                             "The server confirmed delivery into inventory.")
                        : LL("A kijelölés nem vesz ki tárgyat. Csak a szerver igazolhatja az átadást.",
                             "Selecting does not withdraw an item. Only the server confirms delivery."));
}

void MallStorage::DrawClosed() {
  // Covers both the time before the server reacts and its Opening phase, so the button stays off
  // without a gap between them.
  const bool loading = Storage().phase == Opening || opening.Waiting();
  SystemEmpty(loading ? LL("Raktár betöltése…", "Loading storage…")
                      : LL("A raktár nincs megnyitva", "Storage is closed"),
              LL("A megnyitást és a tárgylistát a szerver küldi. A fiók tárgyai ettől nem változnak meg.",
                 "The server opens storage and sends its items. Opening does not change your items."));
  if (PagedButton({322, 475, 650, 48}, LL("Megnyitás / újrapróbálás", "Open / retry"),
                  !game.offline && !loading && !Busy()))
    Open();
}
