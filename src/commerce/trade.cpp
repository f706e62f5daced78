/*
 * Follows an exchange from the invitation to its end and draws its panels. CommercePoll reads the
 * server's exchange, settles the two waits, for an invitation and for a request, and calls Begin
 * or End when an exchange opens or closes. The panels draw the same data, and what the player does
 * goes through Ask, which sends it with the current revision. No offer is changed locally; a
 * change shows once the server tells of it. Rows joins the panels with those of the offer editor.
 */
#include "commerce/trade.h"

#include "commerce/offer_editor.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "session/session.h"
#include "social/social.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Kereskedés", inspectionPanel = "Csere tárgyleírás",
                           inventoryPanel = "Leltár";
constexpr double patience = 20;  // s, for the partner to agree
constexpr int slotsInRow = 6;

// Slot 8 is column 2 of row 1, so it lies 123 right of and 108 below the side's corner. The 24
// slots make four rows, the last ending at 233, within the 249 that a side is high.
Rect SlotOf(const Rect& side, int slot) {
  return {side.x + 9 + 57 * static_cast<float>(slot % slotsInRow),
          side.y + 65 + 43 * static_cast<float>(slot / slotsInRow), 53, 39};
}

std::string_view Status(const QzExchange& exchange, bool waits) {
  if (exchange.uncertain)
    return LL("Nincs biztos szerveres visszajelzés. Az elfogadás letiltva; ne indíts újra átadást.",
              "The server's answer isn't certain. Accepting is disabled; don't start another handover.");
  if (exchange.pending || waits)
    return LL("A szerver visszaigazolására várunk…", "Waiting for the server's confirmation…");
  return LL("Ellenőrizd mindkét ajánlatot. Csak a szerver zárhatja le az átadást.",
            "Check both offers. Only the server can complete the exchange.");
}

std::string Sockets(const QzItemState& item) {
  std::string numbers;
  for (const int socket : item.sockets) numbers += (numbers.empty() ? "" : ", ") + std::to_string(socket);
  return numbers.empty() ? "" : Phrase(LL("\nSzerveres foglalatok: {}", "\nSockets: {}"), numbers);
}

}  // namespace

Trade::Trade(QzMorvGame& game) : editor(std::make_unique<OfferEditor>(game)), game(game) {}
Trade::~Trade() = default;

const QzExchange* Trade::Told() const {
  // A document from another world has another epoch, and its exchange isn't taken for a current
  // one.
  const bool ofThisWorld = game.systems && game.state && game.systems->worldEpoch == game.state->worldEpoch;
  return ofThisWorld ? &game.systems->exchange : nullptr;
}

const QzExchange* Trade::Exchange() const {
  const QzExchange* told = Told();
  return told && told->open ? told : nullptr;
}

// Who has closed the window of an exchange, or of a request for one, comes back to it like this.
void Trade::StartTrade(const QzActorSnapshot& player) {
  if (Exchange() || (invitation.Waiting() && invited == player.id)) return OpenPanel(panel);
  if (game.offline || player.type != ActorType::player || player.dead)
    return SetMessage(LL("A kereskedéshez élő, közeli játékost kell kijelölnöd.",
                         "To trade, select a player who is near and alive."));
  if (!game.social->Ask("trade_start", player))
    return SetMessage(LL("A kereskedés most nem kérhető. Ellenőrizd, hogy a játékos a közeledben van-e.",
                         "You can't ask for a trade now. Check whether the player is near you."));
  // Set only after the request went out, so a failed one leaves the player asked before in place.
  invited = player.id;
  // Else a pending state seen for an earlier request could be read as this one's refusal.
  thinks = false;
  const std::string_view refusal =
      LL("A kereskedés nem nyílt meg. A másik játékos elfoglalt, nem fogadta el, vagy túl messze van.",
         "The trade didn't open. The other player is busy, has declined, or is too far away.");
  invitation.Begin(
      game, {.patience = patience, .refused = std::string(refusal), .uncertain = std::string(refusal)});
  SetMessage(LL("Kereskedési felkérés elküldve. A szerver és a másik játékos válaszára várunk.",
                "Trade requested. Waiting for the server and the other player."));
  OpenPanel(panel);
}

bool Trade::Ask(std::string_view action, std::vector<int32_t> what) {
  const QzExchange& exchange = game.systems->exchange;
  // The revision goes first, telling which offers are meant: {5, 200} at revision 12 is sent as
  // {12, 5, 200}.
  what.insert(what.begin(), exchange.revision);
  if (!game.session->SystemAction(action, what)) return false;
  // ToRequest judges the answer against this copy, so it is taken only for a request that went
  // out.
  before = exchange;
  cancels = false;
  const std::string_view refusal =
      LL("Az ajánlatok közben megváltoztak, ezért a kérésed nem teljesült. Nézd át újra.",
         "The offers changed meanwhile, so your request wasn't done. Check them again.");
  request.Begin(game, {.refused = std::string(refusal)});
  return true;
}

void Trade::CommercePoll() {
  const QzExchange* told = Told();
  if (!told) return;
  const QzExchange& exchange = *told;
  // With a partner known, a closed exchange or another peer is the end. After travelling the
  // partner is forgotten, so the first news of the new world decides: closed, and for the same
  // player id, means that it ended on the way.
  const bool ended = partner ? !exchange.open || exchange.peer != *partner
                             : travelled && !exchange.open && player == game.state->main->playerId;
  travelled = false;
  // Before the answers are observed: End forgets the request, so the closing isn't judged as a
  // reply to it as well.
  if (ended) End();
  request.Observe(game, ToRequest(exchange));
  invitation.Observe(game, ToInvitation(exchange));
  // Only where it wouldn't interrupt; otherwise the exchange stays without a partner here until
  // the player opens the panel.
  if (exchange.open && !partner && (game.panel == panel || HandsFree())) Begin(exchange);
  // What the server says of it can be read on the world.
  if (game.panel == panel && !exchange.open && !invitation.Waiting()) TryCloseJourneyPanel();
}

ServerRequest::Answer Trade::ToInvitation(const QzExchange& exchange) {
  // Takes the new state and returns the old one, to see the change. Pending, then neither pending
  // nor open, is a refusal; if it was never pending, there is no answer yet.
  const bool thought = std::exchange(thinks, exchange.pending && !exchange.open);
  if (exchange.open) return ServerRequest::Answer::Confirmed;
  if (thinks) invitation.Heard(game);
  return thought && !thinks ? ServerRequest::Answer::Refused : ServerRequest::Answer::None;
}

ServerRequest::Answer Trade::ToRequest(const QzExchange& exchange) const {
  if (exchange.revision == before.revision || exchange.pending) return ServerRequest::Answer::None;
  if (exchange.uncertain) return ServerRequest::Answer::Uncertain;
  // Any change gives a new revision, so that alone proves nothing. If only the partner's yang
  // changed between 7 and 8, the own side is equal and the request counts as refused. A cancel
  // succeeds by closing the exchange, which End handles, so here it can't be confirmed.
  return !cancels && OwnSideDiffers(before, exchange) ? ServerRequest::Answer::Confirmed
                                                      : ServerRequest::Answer::Refused;
}

void Trade::Begin(const QzExchange& exchange) {
  partner = exchange.peer;
  player = game.state->main->playerId;
  SetMessage("");  // nobody waits any longer
  OpenPanel(panel);
}

void Trade::End() {
  // Has to precede ForgetWorld, which would otherwise take a known partner for a journey and set
  // travelled.
  partner.reset();
  ForgetWorld();
  request.Forget();
  // Somebody who is looking at another panel isn't taken away from it.
  if (game.panel == panel || game.panel == inspectionPanel || editor->Shows()) OpenPanel(inventoryPanel);
  SetMessage(
      LL("A szerver lezárta a kereskedést. Az eredményt a friss leltárban és Yang-egyenlegen "
         "ellenőrizheted.",
         "The server has closed the trade. Check the result in your inventory and your Yang."));
}

void Trade::ForgetWorld() {
  invitation.Forget();
  // Or-ed, as a second call before any news finds no partner and mustn't clear the flag.
  travelled |= partner.has_value();
  partner.reset();
  acceptance.Forget();
  tradeInspect.reset();
  editor->Forget();
}

// Meanwhile nothing in the bags can be used, which nobody would understand. A death ends it.
void Trade::TellItGoesOn() const {
  if (const QzExchange* exchange = Exchange(); exchange && game.InWorld() && !game.state->main->dead)
    SetMessage(Phrase(LL("A csere még nyitva van. Visszatérés: {} › Kereskedés. Addig a tárgyaid nem "
                         "használhatók.",
                         "The trade is still open. To return: {} › Trade. Until then you can't use your "
                         "things."),
                      exchange->name));
}

std::vector<PanelRow> Trade::Rows() {
  const auto back = [] {
    OpenPanel(panel);
    return true;
  };
  std::vector<PanelRow> rows = editor->Rows();
  rows.push_back({.names = {inspectionPanel}, .draw = [this] { TradeInspectionGUI(); }});
  // Given before the main panel joins the rows, so only the panels under it lead back to it.
  for (PanelRow& row : rows) row.back = back;
  rows.push_back({.names = {panel}, .draw = [this] { ExchangeGUI(); }});
  for (PanelRow& row : rows)
    row.closed = [this] {
      TellItGoesOn();
      return true;
    };
  return rows;
}

// ---- Both offers

void Trade::ExchangeGUI() {
  const QzExchange* exchange = Exchange();
  if (!exchange)
    return Text(
        {290, 165, 720, 95},
        LL("A kereskedés szerveres megnyitására várunk…", "Waiting for the server to open the trade…"), 20);
  Text({282, 150, 742, 31}, Phrase(LL("Kereskedés · {}", "Trade · {}"), exchange->name), 19);
  Text({282, 184, 742, 43}, Status(*exchange, Waits()), 13);
  DrawTradeSide({282, 231, 359, 249}, LL("Saját ajánlat", "Your offer"), exchange->selfGold,
                exchange->selfItems, exchange->selfAccepted);
  DrawTradeSide({653, 231, 359, 249}, exchange->name, exchange->peerGold, exchange->peerItems,
                exchange->peerAccepted);
  // Stricter than accepting: once the partner has accepted, the offer can still be accepted but no
  // longer edited.
  const bool editable = Editable(*exchange) && !Waits();
  if (PagedButton({282, 490, 237, 45}, LL("Tárgy hozzáadása", "Add an item"), editable))
    return editor->ChooseItem();
  if (PagedButton({531, 490, 237, 45}, LL("Yang megadása", "Set Yang"), editable))
    return editor->TypeGold(exchange->selfGold);
  AcceptButton(*exchange);
  if (UiButtonV158({780, 549, 232, 48}, LL("Csere megszakítása", "Cancel the trade"))) return Cancel();
  Text({282, 604, 730, 30},
       LL("Ajánlatváltozáskor új ellenőrzés szükséges. Az elfogadás nem helyi tárgymozgatás.",
          "When an offer changes, it needs another check. Accepting doesn't move items by itself."),
       12, Anchor::MiddleCenter);
}

void Trade::Cancel() {
  // Assigned after the call, as Ask itself clears the flag on success.
  cancels = Ask("trade_cancel");
  SetMessage(cancels ? LL("A megszakítást kértük; a szerver visszaigazolására várunk.",
                          "Cancellation requested; waiting for the server's confirmation.")
                     : LL("A megszakítás most nem küldhető el.", "The trade can't be cancelled now."));
}

void Trade::AcceptButton(const QzExchange& exchange) {
  // The whole exchange is what gets confirmed, so an Agreement made from changed offers no longer
  // equals the one that was checked.
  if (!acceptance.Button({282, 549, 486, 48},
                         exchange.selfAccepted
                             ? LL("Elfogadva · partnerre várunk", "Accepted · waiting for your partner")
                             : LL("Ajánlat ellenőrzése és elfogadás", "Check and accept the offer"),
                         LL("Ellenőriztem · elfogadom az ajánlatot", "Checked · accept the offer"),
                         {exchange}, Acceptable(exchange) && !Waits()))
    return;
  SetMessage(Ask("trade_accept") ? LL("Elfogadási kérés elküldve. Az átadást a szerver igazolja vissza.",
                                      "Acceptance sent. The server confirms the exchange.")
                                 : LL("Az ajánlat megváltozott vagy nem fogadható el.",
                                      "The offer has changed or can't be accepted."));
}

void Trade::DrawTradeSide(const Rect& area, std::string_view name, int64_t gold,
                          const std::vector<QzExchangeItem>& items, bool accepted) {
  SkinSmallFrame(area);
  Text({area.x + 8, area.y + 3, area.width - 16, 25},
       accepted ? Phrase(LL("{} · elfogadva", "{} · accepted"), name) : std::string(name), 15);
  Text({area.x + 8, area.y + 30, area.width - 16, 25}, Phrase("{} Yang", gold), 15, Anchor::MiddleRight);
  for (int slot = 0; slot < offerSlots; ++slot) {
    const Rect r = SlotOf(area, slot);
    Classic("slot", r);
    // Null also for a slot that two items claim; it is drawn empty rather than with a guess.
    const QzExchangeItem* item = ItemIn(items, slot);
    if (!item) continue;
    game.items->ItemIcon(item->vnum, {r.x + 3, r.y + 2, 47, 35});
    if (item->count > 1)
      ReadableVitalText({r.x, r.y + 24, 51, 16}, Number(item->count), 10, Anchor::MiddleRight);
    if (UiHitAreaV158(r, game.items->ItemName(item->vnum))) Inspect(*item);
  }
}

// ---- One of the things

void Trade::Inspect(const QzExchangeItem& item) {
  // A copy, with the revision it belongs to, as the server's offers may change while it is read.
  // The cell is negative, slot 0 giving -1 and slot 23 giving -24, since the item lies in no bag.
  tradeInspect = Inspected{{.cell = -(item.slot + 1),
                            .vnum = item.vnum,
                            .count = item.count,
                            .sockets = item.sockets,
                            .attributes = item.attributes},
                           game.systems->exchange.revision};
  inspectScroll = {};
  OpenPanel(inspectionPanel);
}

void Trade::TradeInspectionGUI() {
  const QzExchange* exchange = Exchange();
  // Even a change that leaves this item alone, such as other yang, ends the view, as only the
  // revision is compared.
  if (tradeInspect && exchange && exchange->revision == tradeInspect->revision) {
    const QzItemState& item = tradeInspect->item;
    QzGui222::Label({282, 150, 742, 42}, Phrase("{} ×{}", game.items->ItemName(item.vnum), item.count),
                    Theme().title);
    Description207({282, 200, 742, 361}, game.items->ItemDescription(item) + Sockets(item), inspectScroll,
                   18);
  } else {
    Text({282, 150, 742, 95},
         LL("Az ajánlat megváltozott. A pontos tárgyleíráshoz válaszd ki újra a friss ajánlatban.",
            "The offer has changed. To see the exact item, select it again in the current offer."),
         18, Anchor::UpperLeft);
  }
  if (UiButtonV158({282, 581, 742, 44}, LL("Vissza a cseréhez", "Back to the trade"))) OpenPanel(panel);
}
