/*
 * Moves items between inventory cells, onto the player and off again, as requests that the server
 * has to answer. A move within a bag first becomes a plan, which is either sent at once or shown
 * in a panel until the quantity is confirmed; both ways end in Send(). A move that touches a worn
 * cell needs no plan and goes out as an action of its own. Both kinds share `asked`, which blocks
 * further moves until ReadDocuments() sees the result, the deadline or another situation, or until
 * Rest() or ForgetWorld() drops it. No request is repeated by itself.
 */
#include "inventory/item_moves.h"

#include "control/control.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/text/numbers.h"
#include "game/game.h"
#include "inventory/bag_layout.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"
#include "inventory/item_selection.h"
#include "inventory/item_texts.h"
#include "session/session.h"
#include "session/snapshot_policy.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

using Layout = QzMorvInventoryLayout;

// These strings identify the panels: Row() lists the first and OpenPanel() is called with either,
// so the spelling must stay the same wherever a panel is named.
constexpr std::string_view panel = "Tárgy áthelyezése", inventoryPanel = "Leltár";
constexpr std::string_view dropSound = "audio/system-v158/drop.wav";
// Ten digits are far below what the int64_t in ChooseAmount() can hold, so a typed amount can't
// overflow it.
constexpr int longestAmount = 10;  // digits

bool IsEquipment(const QzItemFact& fact) {
  return fact.type == ItemType::weapon || fact.type == ItemType::armour || fact.type == ItemType::costume;
}

}  // namespace

// Send() asks this again just before the request, because the answer may have changed while the
// panel stood open.
bool ItemMoves::TransferAvailable() const {
  return !game.offline && game.control->automation.WorldAllowed("");
}

// Without a character the owner and epoch are 0, and without an inventory the revision is -1. The
// caller decides what `available` means: Send() passes whether transfers are allowed,
// ReadDocuments() whether the character is alive, and the others simply true.
BagsNow ItemMoves::Bags(bool available) const {
  const bool there = game.state && game.state->main;
  return {.owner = there ? game.state->main->id : 0,
          .epoch = there ? game.state->worldEpoch : 0,
          .revision = game.inventory ? game.inventory->revision : -1,
          .available = available,
          .time = game.GetEngine().clock.Now()};
}

// An empty result can mean an empty bag or facts that haven't settled yet; callers can't tell the
// two apart. game.inventory is read directly, which is why Arrived() tests it before calling.
QzInventoryTransferPlan::Rows ItemMoves::TransferRows(int bag) const {
  QzInventoryTransferPlan::Rows rows;
  if (!game.items->belongings->FactsSettled()) return rows;
  for (const QzItemState& item : game.inventory->items) {
    if (item.window != ItemWindow::carried || QzInventorySlots::BagOf(item.cell) != bag) continue;
    const QzItemFact* fact = game.items->Fact(item);
    // An item without a known fact stays in the list with size 0. Leaving it out would hide that
    // its cell is taken.
    rows.push_back({item, fact ? fact->size : 0});
  }
  return rows;
}

// Passing true leaves out whether the player may move things at all; ChooseAmount() tests that
// separately with TransferAvailable().
bool ItemMoves::FreshSelection(const QzInventoryTransferPlan::Selection& selection) const {
  return selection.Fresh(Bags(true), TransferRows(selection.Bag()));
}

// The order matters: `moved` keeps its own copy of the item before the newest revision is fetched
// and the facts are resolved. Either call may replace the inventory that `item` refers into, so
// from then on only `moved` is asked.
std::optional<QzInventoryTransferPlan> ItemMoves::PlanFor(const QzItemState& item, int target,
                                                          std::string_view refusal) const {
  const QzItemSelection moved(game, item);
  game.items->NewestRevision();
  game.items->belongings->ResolveInventoryFacts(true);
  const QzItemState* there = moved.Find(game);
  // The selection is built from the item as it was found again and from the rows as they are now.
  // If the item has changed in the meantime, `there` is null and no selection is made.
  auto selected = there ? QzInventoryTransferPlan::Selection::Of(
                              Bags(true), TransferRows(QzInventorySlots::BagOf(there->cell)), there->cell)
                        : std::nullopt;
  // Moving out of `selected` leaves the optional engaged, so the test below can still tell which
  // step failed: a value means that the target was refused, none that the item couldn't be
  // selected.
  auto plan = selected ? QzInventoryTransferPlan::Make(std::move(*selected), target) : std::nullopt;
  if (!plan)
    SetMessage(selected ? refusal
                        : LL("A tárgy nem fér ide, vagy az adatai még frissülnek.",
                             "The item does not fit here or its data is updating."));
  return plan;
}

// Dropping an item on its own cell ends silently, without a message. No amount is set here, so the
// plan goes out with the one Make() gave it.
void ItemMoves::BeginDirectInventoryMoveV150(const QzItemState& item, int target) {
  if (item.cell == target || MoveWaits()) return;
  auto plan = PlanFor(item, target,
                      LL("Ide nem fér a tárgy, vagy a halmok nem vonhatók össze.",
                         "The item does not fit or these stacks cannot merge."));
  if (!plan) return;
  // Send() reads the plan from this member, and Arrived() and DrawPlan() need it after the request
  // has left, so it must be stored first.
  inventoryTransfer = std::move(plan);
  Send(LL("Áthelyezés… A szerver visszaigazolására várunk.", "Moving… Waiting for the server."));
}

void ItemMoves::BeginInventoryMove(const QzItemState& item, int target, int64_t amount) {
  if (MoveWaits()) return;
  auto plan = PlanFor(
      item, target,
      LL("Válassz ugyanebben a táskában üres célhelyet vagy azonos, összevonható halmot. A tárgy nem fér "
         "el itt, eltérő állapotú, vagy a célhalom tele van.",
         "Choose an empty slot or a stack of the same item in this bag. The item doesn't fit here, "
         "differs, or the stack is full."));
  if (!plan) return;
  inventoryTransfer = std::move(plan);
  // A reason left from the previous transfer would make DrawPlan() show that old outcome instead
  // of the quantity controls.
  reason = {};
  // The field starts with no more than the plan permits: if 200 are wanted and MaximumAmount() is
  // 50, it shows "50".
  transferAmount = std::to_string(std::min(amount, inventoryTransfer->MaximumAmount()));
  OpenPanel(panel);
}

// Asks the server, once.
void ItemMoves::Send(std::string_view sent) {
  // Needs a plan in inventoryTransfer. The references below stay valid through End(), which leaves
  // the plan in place.
  const QzInventoryTransferPlan& plan = *inventoryTransfer;
  const QzInventoryTransferPlan::Selection& selected = plan.Selected();
  const QzItemState& item = selected.source.state;
  reason = {};
  // The plan may be older than the bags, so it is held against their present state once more. On a
  // mismatch End() sets the reason, which takes the quantity controls off the panel until an item
  // is selected anew.
  if (!plan.CanSend(Bags(TransferAvailable()), TransferRows(selected.Bag())))
    return End({"A leltár vagy a játékhelyzet megváltozott. Válaszd ki újra a tárgyat.",
                "The inventory or the game has changed. Select the item again."});
  // The revision is the one the selection was made with, so the request names the state of the
  // bags that the player actually saw.
  const bool taken =
      game.session->MoveItem(selected.revision, item.cell, plan.Target(), item.vnum, plan.Amount());
  LogInfo(std::string("QZ_MORV_INVENTORY_MOVE_REQUEST sent=") + (taken ? "True" : "False") +
          " quantity=" + std::to_string(plan.Amount()));
  if (!taken)
    return End({"A kérés nem küldhető el. Nem ismétlem meg automatikusan.",
                "The request can't be sent. It isn't repeated automatically."});
  game.ui->questions.PlaySystemSoundV158(dropSound);
  // Waiting starts only once the session has taken the request. Started earlier, a failed one
  // would block all moves until the deadline.
  Await(10);
  SetMessage(sent);
}

// Remembers who asked and in which world, and sets the deadline on the engine's clock: asked at
// 100 s with a patience of 10, it runs out at 110 s.
void ItemMoves::Await(double patience) {
  const BagsNow now = Bags(true);
  asked = {now.owner, now.epoch, now.time + patience};
}

// Both wordings are chosen by whether equipmentMoveV150 is set, so it may be reset only after
// them. The reason is stored for transfers alone; otherwise a transfer panel would show the
// outcome of an equipment move. inventoryTransfer stays, because the panel goes on showing what
// was moved.
void ItemMoves::End(const Wording& ofTransfer, const Wording& ofEquipment) {
  if (!equipmentMoveV150) reason = ofTransfer;
  SetMessage(LL(equipmentMoveV150 ? ofEquipment : ofTransfer));
  equipmentMoveV150.reset();
  asked.reset();
}

void ItemMoves::EndElsewhere() {
  End({"A játékhelyzet megváltozott. Ellenőrizd a friss leltárat; a kérés nem ismétlődik meg.",
       "Your situation has changed. Check your current inventory; the request isn't repeated."},
      {"Megváltozott a játékhelyzet. Ellenőrizd a friss leltárat.",
       "Your situation has changed. Check your current inventory."});
}

// Equipment is asked first: that member is set only while its own request waits, whereas
// inventoryTransfer may be left from an earlier move and must not answer for it.
bool ItemMoves::Arrived() const {
  if (!game.inventory) return false;
  if (equipmentMoveV150) return equipmentMoveV150->Arrived(*game.inventory);
  return inventoryTransfer && inventoryTransfer->Arrived(game.inventory->revision,
                                                         TransferRows(inventoryTransfer->Selected().Bag()));
}

void ItemMoves::ReadDocuments() {
  if (!asked) return;
  // A dead character counts as unavailable, so dying ends the wait in the same way as changing the
  // character or the world.
  const BagsNow now = Bags(game.state->main && !game.state->main->dead);
  if (!now.available || now.owner != asked->owner || now.epoch != asked->epoch) return EndElsewhere();
  // Arrival is tested after the situation, since the bags of another character or world prove
  // nothing about this move, and before the deadline, so that a late confirmation still counts. If
  // equipment was moved, End() takes the last wording, whatever an older transfer says here.
  if (Arrived())
    return End(
        inventoryTransfer && inventoryTransfer->Merging()
            ? Wording{"A halmok összevonását a szerver visszaigazolta.", "The server has merged the stacks."}
            : Wording{"Az áthelyezést a szerver visszaigazolta.", "The server has confirmed the move."},
        {"A felszerelés mozgatását a szerver visszaigazolta.", "The server has moved the equipment."});
  if (now.time >= asked->until)
    End({"Nem érkezett egyértelmű visszaigazolás. Ellenőrizd a friss leltárat; nem küldtem újabb kérést.",
         "There was no clear confirmation. Check your current inventory; nothing was sent again."},
        {"Nem érkezett egyértelmű visszaigazolás. A kérést nem ismételtem meg.",
         "There was no clear confirmation. The request wasn't repeated."});
}

// Nobody watches the bags meanwhile.
void ItemMoves::Rest() {
  if (!asked) return;
  End({"Az alkalmazás háttérbe került. Ellenőrizd a leltárat; nem küldök újabb kérést.",
       "You left the application. Check your inventory; nothing is sent again."},
      {"Az alkalmazás háttérbe került. Ellenőrizd a friss leltárat.",
       "You left the application. Check your current inventory."});
}

// Who has travelled reads in the next world that it ended.
void ItemMoves::ForgetWorld() {
  // The plan always goes, and with it the panel returns to asking for an item. While the stage
  // still has a world, `asked` is kept, so that ReadDocuments() can compare the epochs and tell
  // the player; without one, the request is dropped silently.
  inventoryTransfer.reset();
  if (QzSnapshotPolicy::HasWorld(game.Stage())) return;
  equipmentMoveV150.reset();
  asked.reset();
}

// ---- What is worn

bool ItemMoves::FitsInBag(const QzItemState& item, int target) const {
  // Tries the move out on a copy: the target bag's rows get the item as one more row, placed at
  // the target cell, and ValidGrid() judges the result. The item must come from outside that bag,
  // or it would be listed twice; the caller ensures this, as it gets here only with a worn item.
  const QzItemFact* fact = game.items->Fact(item);
  if (!fact || !game.items->belongings->FactsSettled() || game.items->ItemAt(target)) return false;
  QzInventoryTransferPlan::Rows rows = TransferRows(QzInventorySlots::BagOf(target));
  rows.push_back({item, fact->size});
  rows.back().state.cell = target;
  return QzInventoryTransferPlan::ValidGrid(rows, QzInventorySlots::BagOf(target));
}

// True means that the drop has been dealt with, even if it was refused or couldn't be sent; the
// caller then has nothing left to do. False leaves the drop to the bag moves.
bool ItemMoves::TryEquipmentDropV150(const QzItemState& item, int target) {
  if (!Layout::Worn(item.cell) && !Layout::Worn(target)) return false;
  const QzItemFact* fact = game.items->Fact(item);
  // For a worn target only the kind of item is tested, not whether that very slot takes it. Such a
  // target may also be occupied, while a bag target must be free.
  if (!TransferAvailable() || MoveWaits() || !fact || !IsEquipment(*fact) || target == item.cell ||
      !(Layout::Worn(target) || FitsInBag(item, target))) {
    SetMessage(LL("Ez a felszerelés ide most nem helyezhető. Válassz megfelelő, szabad célhelyet.",
                  "Choose a compatible free slot for this equipment."));
    return true;
  }
  // Copied before the newest revision is fetched, for the same reason as in PlanFor(): `item` may
  // not outlive that call.
  const QzItemSelection moved(game, item);
  const int32_t revision = game.items->NewestRevision();
  const QzItemState *source = moved.Find(game), *there = game.items->ItemAt(target);
  // If the item is no longer what it was, `source` is null and nothing is sent; the player then
  // reads the same message as after a refused request.
  const bool sent = source && game.session->SystemAction(
                                  "item_move_v150",
                                  {LowBits(game.state->worldEpoch), revision, source->window, source->cell,
                                   LowBits(source->vnum), there ? there->window : ItemWindow::carried, target,
                                   LowBits(source->count)});
  // The move and its deadline are set together. While both exist, End() and Arrived() treat the
  // waiting request as equipment, not as a bag transfer.
  if (sent) {
    equipmentMoveV150.emplace(*source, target);
    Await(8);
  }
  SetMessage(
      sent ? LL("Felszerelés mozgatása… Szerverválaszra várunk.", "Moving equipment… Waiting for the server.")
           : LL("A mozgatás most nem küldhető el. Válaszd ki újra a tárgyat.",
                "Cannot send now. Select the item again."));
  return true;
}

// ---- The window in which the player says how many

PanelRow ItemMoves::Row() {
  return {.names = {panel}, .draw = [this] { InventoryTransferGUI(); }};
}

void ItemMoves::InventoryTransferGUI() {
  const bool merging = inventoryTransfer && inventoryTransfer->Merging();
  QzGui222::Label({282, 150, 742, 44},
                  merging ? LL("Halmok összevonása", "Merge stacks")
                          : LL("Áthelyezés / halomszétválasztás", "Move / split a stack"),
                  Theme().title);
  if (inventoryTransfer)
    DrawPlan();
  else
    Text({282, 204, 742, 60},
         LL("Válassz ki egy tárgyat a friss leltárból.", "Select an item from the current inventory."), 18,
         Anchor::UpperLeft);
  // Leaving the panel cancels nothing: a request on its way goes on waiting, and the plan stays.
  if (UiButtonV158({282, 570, 742, 44}, LL("Vissza a leltárba", "Back to inventory")))
    OpenPanel(inventoryPanel);
}

void ItemMoves::DrawPlan() {
  const QzInventoryTransferPlan& plan = *inventoryTransfer;
  const QzItemState& item = plan.Selected().source.state;
  // The place is counted from the start of the bag and split into page and slot, both shown from
  // 1. With pages of 45 cells, say, place 50 reads as page 2, slot 6.
  const int bag = plan.Selected().Bag(), place = plan.Target() - QzInventorySlots::Start(bag);
  Text({282, 204, 742, 34}, Phrase("{} ×{}", game.items->ItemName(item.vnum), item.count), 18,
       Anchor::UpperLeft);
  const std::string where = Phrase(LL("Cél: {} · {}. oldal, {}. hely", "To: {} · page {}, slot {}"),
                                   Layout::BagName(bag, InEnglish()), place / QzInventorySlots::pageCells + 1,
                                   place % QzInventorySlots::pageCells + 1);
  // The destination is read only for a merge; otherwise the target cell is empty and has no count
  // to show.
  Text({282, 240, 742, 30},
       where + (plan.Merging() ? Phrase(LL(" · meglévő halom: {}", " · stack there: {}"),
                                        plan.Destination()->state.count)
                               : std::string(LL(" · üres hely", " · empty slot"))),
       14, Anchor::UpperLeft);
  // The quantity can be chosen only before the request and while no other move waits, including
  // one of equipment. The Hungarian text alone marks a reason as present, so each outcome of a
  // transfer has to have one.
  if (reason.hungarian.empty() && !MoveWaits()) return ChooseAmount();
  Text({282, 311, 742, 150},
       !reason.hungarian.empty() ? LL(reason)
                                 : LL("A szerver visszaigazolására várunk. Ne ismételd meg az áthelyezést.",
                                      "Waiting for the server's confirmation. Don't repeat the move."),
       18, Anchor::UpperLeft);
}

void ItemMoves::ChooseAmount() {
  QzInventoryTransferPlan& plan = *inventoryTransfer;
  // Half is rounded down but is at least 1: a stack of 7 gives 3, a single item 1. The button also
  // keeps to what fits, so half of 20 with room for 4 becomes 4.
  const int64_t most = plan.MaximumAmount(),
                half = std::max<int64_t>(1, plan.Selected().source.state.count / 2);
  // What doesn't stack can't be divided, so only the last choice stays enabled for it.
  const bool parts = Stackable(plan.Selected().source.state);
  Text({282, 277, 742, 30}, LL("Áthelyezendő darabszám", "Quantity to move"), 18, Anchor::UpperLeft);
  transferAmount = gui::TextField({282, 311, 742, 44}, transferAmount, longestAmount, Theme().input);
  const struct {
    std::string_view text;
    int64_t amount;
    bool allowed;
  } choices[] = {{LL("1 db", "1 item"), 1, parts},
                 {LL("Fél halom", "Half the stack"), std::min(most, half), parts},
                 {plan.Merging() ? LL("Amennyi elfér", "As many as fit") : LL("Teljes halom", "Whole stack"),
                  most, true}};
  // Each step is the button's width of 238 and a gap of 14, so the third ends at 1024, flush with
  // the field above. A press only rewrites the text, which is then parsed below like typed input.
  for (float x = 282; const auto& choice : choices) {
    if (PagedButton({x, 363, 238, 42}, choice.text, choice.allowed))
      transferAmount = std::to_string(choice.amount);
    x += 252;
  }
  Text({282, 414, 742, 61},
       plan.Merging() ? Phrase(LL("Legfeljebb {} db fér át. Eltérő bónuszú vagy foglalatú tárgyakat nem "
                                  "vonunk össze. Csak szerverválasz után változik a leltár.",
                                  "At most {} fit. Items with other bonuses or sockets aren't merged. The "
                                  "inventory only changes after the server's answer."),
                               most)
                      : std::string(LL("Csak a szerver visszaigazolása után változik a leltár. Az áthúzás "
                                       "nem kidobás és nem tárgyhasználat.",
                                       "The inventory only changes after the server's confirmation. Moving "
                                       "neither drops nor uses the item.")),
       14, Anchor::UpperLeft);
  const auto amount = ParseDigits<int64_t>(transferAmount);
  // The amount is tested before it is read, as empty or invalid text yields none. The selection is
  // compared with the bags on each draw, so the button goes dead as soon as they change.
  const bool fresh = FreshSelection(plan.Selected()),
             allowed = amount && plan.Allows(*amount) && fresh && TransferAvailable();
  // The amount enters the plan only on a press, and Send() follows only if the plan accepts it.
  if (PagedButton({282, 481, 742, 52},
                  plan.Merging() ? LL("Jóváhagyom az összevonást", "Confirm the merge")
                                 : LL("Jóváhagyom az áthelyezést", "Confirm the move"),
                  allowed) &&
      plan.SetAmount(*amount))
    return Send(LL("Áthelyezés elküldve; a szerver válaszára várunk.",
                   "Move requested; waiting for the server's answer."));
  if (allowed) return;
  const std::string_view needed = LL("Érvényes darabszám és változatlan leltár szükséges.",
                                     "A valid quantity and an unchanged inventory are needed.");
  Text({282, 535, 742, 25}, fresh ? std::string(needed) : Phrase("{} {}", needed, LL(switchbotHinders)), 14,
       Anchor::UpperLeft);
}
