/*
 * Lets the player sell, delete or drop marked whole stacks after reading a list of them.
 * BeginMulti244 and BeginBatchDrop check the selection and build a plan, which Begin stores and
 * shows; ConfirmButton approves it, and from then on ReadDocuments ticks it, sends the command it
 * returns and hands back whether that was accepted. Both windows, the texts and the buttons read
 * this one optional plan, so their helpers may run only while it exists. Leave and ForgetWorld are
 * what empty it.
 */
#include "inventory/batch_actions.h"

#include "game/game.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"
#include "inventory/item_moves.h"
#include "inventory/item_texts.h"
#include "inventory/multi_selection.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "session/snapshot_policy.h"
#include "session/systems_document.h"
#include "ui/ui.h"

namespace {

using Operation = QzBatchAction244::Operation;
using Step = QzBatchAction244::Step;

// OpenPanel, Rows and the comparisons with game.panel all use these names. If one place differed,
// Bags would take the open window for a closed one and the series couldn't go on.
constexpr std::string_view panel = "Kijelölt tárgyak", dropPanel = "Csoportos kidobás",
                           inventoryPanel = "Leltár";
// Reaches from x 246 to 1056 and from y 78 to 668. The contents of MultiGUI244 run from 274 to
// 1028, which leaves 28 on both sides.
constexpr Rect window{246, 78, 810, 590};

}  // namespace

// A transfer, a waiting move, an exchange that is pending or uncertain, or an open cube could
// change the same cells while a series runs. Without a systems document the last two don't count
// as obstacles.
bool BatchActions::MultiAvailable244() const {
  const ItemMoves& moves = *game.items->moves;
  const QzSystems* systems = game.systems.get();
  return moves.TransferAvailable() && !moves.MoveWaits() &&
         !(systems && (systems->exchange.pending || systems->exchange.uncertain || systems->cube.open));
}

// The series only goes on in front of the player's eyes.
BagsNow BatchActions::Bags() const {
  // The window is part of the condition, so closing it reaches the plan through its next Tick. The
  // two methods that begin a plan pass true instead: their window isn't open yet, and they have
  // tested MultiAvailable244 themselves.
  return game.items->moves->Bags(MultiAvailable244() && (game.panel == panel || game.panel == dropPanel));
}

// A sale is barred by its own flag alone; for the other operations either of two flags is enough.
// Quest items are barred for each operation, but only the item's fact shows that it is one, so the
// facts should be settled before this is asked.
bool BatchActions::Protected(const QzItemState& item, Operation kind) const {
  const int64_t kept = kind == Operation::Sell ? noSaleFlag : noDropFlag | noDeletionFlag;
  const QzItemFact* fact = game.items->Fact(item);
  return (item.antiFlags & kept) || (fact && fact->type == ItemType::quest);
}

void BatchActions::BeginMulti244(Operation kind) {
  std::vector<QzItemState> items = game.items->multi->Items();
  if (!MultiAvailable244() || items.empty())
    return SetMessage(LL("Válassz friss tárgyakat, és zárd be a nyitott üzletet vagy párbeszédet.",
                         "Select current items and close any open shop or dialogue."));
  if (!game.items->belongings->FactsSettled())  // what is protected isn't known yet
    return SetMessage(LL("A tárgyak adatai még töltődnek. Próbáld újra egy pillanat múlva.",
                         "Item details are still loading. Try again in a moment."));
  // One protected stack turns the whole selection away and is named. Leaving it out silently would
  // start a list that differs from what the player marked.
  for (const QzItemState& item : items)
    if (Protected(item, kind))
      return SetMessage(
          game.items->ItemName(item.vnum) +
          std::string(LL(": védett tárgy. Vedd ki a kijelölésből.", ": protected item. Deselect it first.")));
  // The items are moved away here, so nothing below may read them. An empty result means that
  // these stacks can't go together in one series.
  auto next = QzBatchAction244::Of(game.items->moves->Bags(true), kind, std::move(items));
  if (!next)
    return SetMessage(LL("A kijelölés megváltozott. Jelöld ki újra a tárgyakat.",
                         "Selection changed. Select the items again."));
  Begin(std::move(*next), panel);
}

void BatchActions::BeginBatchDrop() {
  std::vector<QzItemState> items = game.items->multi->Items();
  // Twelve stacks pass and thirteen are refused. The message below spells out the 12, so it has to
  // change together with MaximumItems.
  if (!MultiAvailable244() || items.empty() || items.size() > QzBatchAction244::MaximumItems(Operation::Drop))
    return SetMessage(LL("Jelölj ki 1–12 normál leltári tárgyhalmot a csoportos kidobáshoz.",
                         "Select 1 to 12 stacks of the main inventory to drop them."));
  auto next = QzBatchAction244::Of(game.items->moves->Bags(true), Operation::Drop, std::move(items));
  if (!next)
    return SetMessage(LL("A kijelölés nem egyértelmű; nem kezdődött kidobás.",
                         "It isn't certain what is selected; nothing is dropped."));
  Begin(std::move(*next), dropPanel);
}

// Replaces whatever plan there was. The panel is opened last, when the new plan, an unused
// confirmation and a list scrolled to its start are in place.
void BatchActions::Begin(QzBatchAction244 next, std::string_view shownIn) {
  plan = std::move(next);
  // A first press that was meant for an earlier list must not count for this one.
  confirmation.Forget();
  list = {};
  OpenPanel(shownIn);
}

// Moves a running series on by at most one command per call. A plan in preview, a stopped one and
// a complete one are left alone, and without an inventory document nothing is judged.
void BatchActions::ReadDocuments() {
  if (!plan || !plan->Running() || !game.inventory) return;
  const QzMutation& mutation = game.Told(&QzSystems::mutation);
  const auto command = plan->Tick(Bags(), *game.inventory, mutation);
  // The plan learns in the same call whether its command was accepted, before it can be ticked
  // again.
  if (command) plan->Result(game.session->SystemAction(command->action, command->arguments), Bags().time);
  // Only a running plan gets past the first line, so an ended one is met here just in the call
  // that ended it, and the message comes once.
  if (!plan->Running() && game.panel != panel && game.panel != dropPanel) TellEnd();
}

// To who doesn't see the window any more.
void BatchActions::TellEnd() const {
  // A drop passes on the plan's own reason; a sale or deletion gets the text for its phase, with
  // the count of confirmed stacks where it stopped.
  SetMessage(plan->Kind() == Operation::Drop ? std::string(plan->Reason()) : Progress());
}

// The plan is stopped but kept, so the window can still show its list and how far it came.
void BatchActions::Rest() {
  if (plan) plan->Stop("Az alkalmazás háttérbe került. A sorozat biztonságból leállt.");
}

// Who has travelled reads in the next world that it ended.
void BatchActions::ForgetWorld() {
  // A plan that isn't running is dropped at once, since its stacks belong to the world being left.
  // A running one stays while the stage has a world, so that ReadDocuments can still bring it to
  // its end and report it.
  if (!plan || !plan->Running() || !QzSnapshotPolicy::HasWorld(game.Stage())) plan.reset();
}

// ---- The windows

std::vector<PanelRow> BatchActions::Rows() {
  // The drawing functions hold a pointer to this object, so it must outlive the rows and stay
  // where it is.
  return {{.names = {panel},
           .draw = [this] { MultiGUI244(); },
           .ownWindow = true,
           .bounds = [] { return window; }},
          {.names = {dropPanel}, .draw = [this] { BatchDropGUI(); }}};
}

void BatchActions::MultiGUI244() {
  const bool sells = plan && plan->Kind() == Operation::Sell;
  MobileFrame(window, sells ? LL("KIJELÖLT TÁRGYAK ELADÁSA", "SELL SELECTED ITEMS")
                            : LL("VÉGLEGES MEGSEMMISÍTÉS", "PERMANENT ITEM DELETION"));
  if (PcWindowCloseButton(window)) {
    TryCloseJourneyPanel();
    return;
  }
  // The panel can be open without a plan, for example after ForgetWorld. Frame and close button
  // still work then, but everything below dereferences the plan.
  if (!plan) return;
  Txt238({274, 146, 754, 70},
         sells
             ? LL("A teljes felsorolt halmokat adod el. Az árat és az adót ugyanúgy a szerver számítja, mint "
                  "PC-n.",
                  "Sell the listed full stacks. The server calculates price and tax using the PC rules.")
             : LL("A felsorolt teljes halmok végleg eltűnnek. Nem kerülnek a földre, nem kapod vissza őket "
                  "és Yang sem jár értük.",
                  "The listed full stacks are permanently removed. They are not dropped, cannot be recovered "
                  "and give no Yang."),
         18, paper238, Anchor::UpperLeft);
  // Five rows of 52 fill the height of 260; longer selections scroll.
  list.Draw({274, 226, 754, 260}, {.count = plan->Items().size(), .height = 52, .gap = 0},
            [this](size_t row, const Rect& rect) {
              const QzItemState& item = plan->Items()[row];
              game.items->ItemIcon(item.vnum, {4, rect.y, 44, 48});
              // Completed also serves as the index of the first stack that isn't done: at 2, rows
              // 0 and 1 are gold and row 2 is not.
              Txt238({60, rect.y, 650, 48}, Phrase("{} ×{}", game.items->ItemName(item.vnum), item.count), 18,
                     row < plan->Completed() ? gold238 : paper238);
            });
  Txt238({274, 496, 754, 74}, Progress(), 16, paper238, Anchor::UpperLeft);
  ConfirmButton({274, 584, 444, 52},
                sells ? LL("Igen, eladom a felsorolt halmokat", "Confirm sale of listed stacks")
                      : LL("Igen, végleg megsemmisítem", "Confirm permanent deletion"));
  // This comes last because Leave empties the plan that the lines above read.
  if (UiButtonV158({734, 584, 294, 52}, Leaving(LL("Leállítás", "Stop")))) Leave();
}

void BatchActions::BatchDropGUI() {
  QzGui222::Label({282, 150, 742, 40},
                  LL("Csoportos kidobás · nem végleges törlés", "Drop several items · this is no deletion"),
                  Theme().title);
  if (!plan)
    return Text({282, 196, 742, 26}, LL("Nincs friss kijelölés.", "Nothing is selected."), 18,
                Anchor::UpperLeft);
  Text({282, 192, 742, 26},
       Phrase(LL("{} / {} halom szerveresen visszaigazolva", "{} / {} stacks confirmed by the server"),
              plan->Completed(), plan->Items().size()),
       18, Anchor::UpperLeft);
  Text({282, 219, 742, 38},
       LL("A teljes kijelölt halmok a földre kerülnek. Elveszhetnek, illetve más is felveheti őket. Minden "
          "halom előtt és után külön ellenőrzést végzünk.",
          "The selected full stacks are dropped on the ground. They can get lost, and others can take them. "
          "Each stack is checked before and after."),
       14, Anchor::UpperLeft);
  list.Draw({282, 260, 742, 238}, {.count = plan->Items().size(), .height = 46, .gap = 0},
            [this](size_t row, const Rect& rect) {
              const QzItemState& item = plan->Items()[row];
              game.items->ItemIcon(item.vnum, {4, rect.y + 4, 38, 38});
              Text({50, rect.y, 660, 46}, Phrase("{} ×{}", game.items->ItemName(item.vnum), item.count), 18);
            });
  // The button and the texts further down share the place at y 506: the button belongs to the
  // preview, the texts to the later phases.
  ConfirmButton({282, 506, 742, 48},
                LL("Igen · a felsorolt teljes halmokat a földre dobom", "Yes · drop the listed full stacks"));
  Text({282, 611, 742, 20}, Hindrance(), 14, Anchor::UpperLeft);
  if (plan->Phase() == Step::Stopped)
    Text({282, 506, 742, 48}, plan->Reason(), 18, Anchor::UpperLeft);
  else if (plan->Phase() != Step::Preview)
    Text({282, 506, 742, 48},
         plan->Running()
             ? LL("Előkészítés / szerveres visszaigazolás. A már elküldött kérést nem lehet "
                  "visszavonni.",
                  "Preparing, or waiting for the server. What was sent can't be taken back.")
             : LL("A felsorolt halmok leltárból való eltűnését a szerver visszaigazolta. A tárgyak "
                  "a földön ellenőrizhetők.",
                  "The server has confirmed that the listed stacks left the inventory. Look for "
                  "them on the ground."),
         14, Anchor::UpperLeft);
  // As in the other window, nothing may use the plan after Leave.
  if (UiButtonV158({282, 562, 742, 42}, Leaving(LL("Sorozat leállítása", "Stop the series")))) Leave();
}

// Why nothing can be confirmed, as far as the bags are the reason; empty: they aren't.
std::string BatchActions::Hindrance() const {
  const BagsNow now = Bags();
  // Bags that aren't available give no text, because a refusal then doesn't show that the
  // selection has changed.
  if (plan->Phase() != Step::Preview || !now.available || !game.inventory ||
      plan->CanApprove(now, *game.inventory))
    return {};
  return Phrase("{} {}",
                LL("A leltár megváltozott: jelöld ki újra a tárgyakat.",
                   "The inventory has changed: select the items again."),
                LL(switchbotHinders));
}

void BatchActions::ConfirmButton(const Rect& rect, std::string_view text) {
  if (plan->Phase() != Step::Preview || !game.inventory) return;
  // The whole plan is passed as the thing being confirmed, not just a yes. Approve then gets the
  // bags anew and decides for itself; its answer isn't needed, as the windows go by the phase.
  if (confirmation.Button(rect, text, *plan, plan->CanApprove(Bags(), *game.inventory)))
    plan->Approve(Bags(), *game.inventory);
}

// Only the caption depends on the phase; the button calls Leave in each of them.
std::string_view BatchActions::Leaving(std::string_view stop) const {
  if (plan->Phase() == Step::Preview) return LL("Mégsem", "Cancel");
  return plan->Running() ? stop : LL("Vissza a leltárba", "Back to inventory");
}

std::string BatchActions::Progress() const {
  switch (plan->Phase()) {
    case Step::Preview:
      // A changed inventory takes the place of the invitation to review, as the list can't be
      // approved any more.
      if (std::string why = Hindrance(); !why.empty()) return why;
      return std::string(LL("Ellenőrizd a listát. Még nem küldtünk tárgymódosítást.",
                            "Review the list. No item changes have been sent."));
    case Step::Complete:
      return std::string(LL("Befejezve. A leltárváltozást a szerver visszaigazolta.",
                            "Completed. Inventory changes were confirmed by the server."));
    case Step::Stopped:
      return std::string(LL("Megállítva. A már elküldött kérést nem ismételjük meg. Ellenőrizd a leltárt; a "
                            "fennmaradó tárgyakhoz új kijelölés kell.",
                            "Stopped. Sent requests will not be repeated. Check your inventory; reselect any "
                            "remaining items.")) +
             Phrase(LL(" Visszaigazolva: {} / {} halom.", " Confirmed: {} / {} stacks."), plan->Completed(),
                    plan->Items().size());
    // Ready, Preparing, Confirming and AwaitingInventory share this text, such as "3 / 8" once
    // three of eight stacks are confirmed.
    default:
      return Phrase(
          LL("{} / {} · szerveres visszaigazolásra várunk…", "{} / {} · waiting for server confirmation…"),
          plan->Completed(), plan->Items().size());
  }
}

// Emptying the plan is what ends a running series: ReadDocuments returns without one, so no
// further stack is sent. A request already on its way isn't called back by this.
void BatchActions::Leave() {
  plan.reset();
  game.items->multi->End();
  OpenPanel(inventoryPanel);
}
