#include "inventory/batch_actions.h"

#include "game/game.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"
#include "inventory/item_moves.h"
#include "inventory/multi_selection.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "ui/ui.h"

namespace {

using Operation = QzBatchAction244::Operation;
using Step = QzBatchAction244::Step;

constexpr std::string_view panel = "Kijelölt tárgyak", dropPanel = "Csoportos kidobás",
                           inventoryPanel = "Leltár";

struct Texts {
  std::string_view heading, warning, confirm;
};

Texts TextsOf(Operation kind) {
  switch (kind) {
    case Operation::Sell:
      return {LL("KIJELÖLT TÁRGYAK ELADÁSA", "SELL SELECTED ITEMS"),
              LL("A teljes felsorolt halmokat adod el. Az árat és az adót ugyanúgy a szerver számítja, mint "
                 "PC-n.",
                 "Sell the listed full stacks. The server calculates price and tax using the PC rules."),
              LL("Igen, eladom a felsorolt halmokat", "Confirm sale of listed stacks")};
    case Operation::Delete:
      return {LL("VÉGLEGES MEGSEMMISÍTÉS", "PERMANENT ITEM DELETION"),
              LL("A felsorolt teljes halmok végleg eltűnnek. Nem kerülnek a földre, nem kapod vissza őket és "
                 "Yang sem jár értük.",
                 "The listed full stacks are permanently removed. They are not dropped, cannot be recovered "
                 "and give no Yang."),
              LL("Igen, végleg megsemmisítem", "Confirm permanent deletion")};
    default:
      return {LL("Csoportos kidobás · nem végleges törlés", "Drop several items · this is no deletion"),
              LL("A teljes kijelölt halmok a földre kerülnek. Elveszhetnek, illetve más is felveheti őket. "
                 "Minden halom előtt és után külön ellenőrzést végzünk.",
                 "The selected full stacks are dropped on the ground. They can get lost, and others can take "
                 "them. Each stack is checked before and after."),
              LL("Igen · a felsorolt teljes halmokat a földre dobom", "Yes · drop the listed full stacks")};
  }
}

}  // namespace

bool BatchActions::MultiAvailable244() const {
  const ItemMoves& moves = *game.items->moves;
  const QzSystems* systems = game.systems.get();
  return moves.TransferAvailable() && !moves.MoveWaits() &&
         !(systems && (systems->exchange.pending || systems->exchange.uncertain || systems->cube.open));
}

// The series only goes on in front of the player's eyes.
BagsNow BatchActions::Bags() const {
  return game.items->moves->Bags(MultiAvailable244() && (game.panel == panel || game.panel == dropPanel));
}

bool BatchActions::Protected(const QzItemState& item, Operation kind) const {
  constexpr int64_t kept[] = {noDropFlag | noDeletionFlag, noSaleFlag, noDropFlag};
  const QzItemFact* fact = game.items->Fact(item);
  return (item.antiFlags & kept[int(kind)]) || (fact && fact->type == ItemType::quest);
}

void BatchActions::BeginMulti244(Operation kind) {
  std::vector<QzItemState> items = game.items->multi->Items();
  if (!MultiAvailable244() || items.empty())
    return SetMessage(LL("Válassz friss tárgyakat, és zárd be a nyitott üzletet vagy párbeszédet.",
                         "Select current items and close any open shop or dialogue."));
  if (!game.items->belongings->FactsSettled())  // what is protected isn't known yet
    return SetMessage(LL("A tárgyak adatai még töltődnek. Próbáld újra egy pillanat múlva.",
                         "Item details are still loading. Try again in a moment."));
  for (const QzItemState& item : items)
    if (Protected(item, kind))
      return SetMessage(
          game.items->ItemName(item.vnum) +
          std::string(LL(": védett tárgy. Vedd ki a kijelölésből.", ": protected item. Deselect it first.")));
  auto next = QzBatchAction244::Of(game.items->moves->Bags(true), kind, std::move(items));
  if (!next)
    return SetMessage(LL("A kijelölés megváltozott. Jelöld ki újra a tárgyakat.",
                         "Selection changed. Select the items again."));
  plan = std::move(next);
  list = {};
  OpenPanel(kind == Operation::Drop ? dropPanel : panel);
}

void BatchActions::ReadDocuments() {
  if (!plan || !plan->Running() || !game.inventory) return;
  const QzMutation& mutation = game.Told(&QzSystems::mutation);
  const auto command = plan->Tick(Bags(), *game.inventory, mutation);
  if (command) plan->Result(game.session->SystemAction(command->action, command->arguments), Bags().time);
  if (!plan->Running()) SetMessage(Progress());
}

void BatchActions::Stop(std::string_view why) {
  if (!plan) return;
  const bool running = plan->Running();  // or it still waits to be confirmed
  plan->Stop(why);
  if (running) SetMessage(Progress());
}

void BatchActions::Rest() { Stop("Az alkalmazás háttérbe került. A sorozat biztonságból leállt."); }

void BatchActions::ForgetWorld() {
  Stop("A karakter, a pálya vagy a műveleti helyzet megváltozott. A sorozat leállt.");
  plan.reset();
}

// ---- The window

PanelRow BatchActions::Row() {
  return {.names = {panel, dropPanel}, .draw = [this] { MultiGUI244(); }};
}

void BatchActions::MultiGUI244() {
  if (!plan || !game.inventory)
    return Text({282, 150, 742, 60}, LL("Nincs friss kijelölés.", "Nothing is selected."), 19);
  const auto& [heading, warning, confirm] = TextsOf(plan->Kind());
  Text({282, 148, 742, 36}, heading, 21);
  Text({282, 184, 742, 66}, warning, 17);
  list.Draw({282, 256, 742, 260}, {.count = plan->Items().size(), .height = 52, .gap = 2},
            [this](size_t row, const Rect& rect) { DrawRow(row, rect); });
  Text({282, 522, 742, 62}, Progress(), 17);
  if (plan->Phase() == Step::Preview &&
      confirmation.Button({282, 590, 470, 52}, confirm, *plan, plan->CanApprove(Bags(), *game.inventory)))
    plan->Approve(Bags(), *game.inventory);
  const std::string_view leave = plan->Phase() == Step::Preview ? LL("Mégsem", "Cancel")
                                 : plan->Running()              ? LL("Leállítás", "Stop")
                                                   : LL("Vissza a leltárba", "Back to inventory");
  if (UiButtonV158({764, 590, 260, 52}, leave)) Leave();
}

void BatchActions::DrawRow(size_t row, const Rect& r) const {
  const QzItemState& item = plan->Items()[row];
  game.items->ItemIcon(item.vnum, {4, r.y + 2, 44, r.height - 4});
  const std::string name = Phrase("{} ×{}", game.items->ItemName(item.vnum), item.count);
  Text({60, r.y, r.width - 200, r.height}, name, 18);
  if (row < plan->Completed())
    Text({r.width - 140, r.y, 130, r.height}, LL("✓ kész", "✓ done"), 17, Anchor::MiddleRight);
}

std::string BatchActions::Progress() const {
  switch (plan->Phase()) {
    case Step::Preview:
      if (!plan->CanApprove(Bags(), *game.inventory))
        return std::string(LL("A leltár vagy a játékhelyzet megváltozott. Válaszd ki újra a tárgyakat.",
                              "The inventory or your situation has changed. Select the items again."));
      return std::string(LL("Ellenőrizd a listát. Még nem küldtünk tárgymódosítást.",
                            "Review the list. No item changes have been sent."));
    case Step::Complete:
      return std::string(LL("Befejezve. A leltárváltozást a szerver visszaigazolta.",
                            "Completed. Inventory changes were confirmed by the server."));
    case Step::Stopped:
      if (plan->Kind() == Operation::Drop) return std::string(plan->Reason());
      return std::string(
          LL("Megállítva. A már elküldött kérést nem ismételjük meg. Ellenőrizd a leltárt; a fennmaradó "
             "tárgyakhoz új kijelölés kell.",
             "Stopped. Sent requests will not be repeated. Check your inventory; reselect any remaining "
             "items."));
    default:
      return Phrase(
          LL("{} / {} · szerveres visszaigazolásra várunk…", "{} / {} · waiting for server confirmation…"),
          plan->Completed(), plan->Items().size());
  }
}

void BatchActions::Leave() {
  Stop("A felhasználó leállította a sorozatot. A már elküldött kérés eredményét ellenőrizd a leltárban.");
  plan.reset();
  game.items->multi->End();
  OpenPanel(inventoryPanel);
}
