/*
 * Takes an item through refinement at a blacksmith in two panels, one that asks for an offer and
 * one that shows and answers it. BeginRefine stores the selection, RequestOffer sends it with the
 * chosen smith, and Accept or Decline answers what the server offers. What the offer panel shows
 * is decided by Phase, which weighs the server's snapshot against `former`, the revision to
 * disregard, and `refineSubmitted`, the revision that was accepted. Two waits, `asked` and `work`,
 * bound the time for the offer and for the result; ReadDocuments has to run to end them when the
 * server answers.
 */
#include "inventory/refining.h"

#include <algorithm>

#include "assets/catalogues.h"
#include "audio/audio.h"
#include "control/control.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "inventory/item_moves.h"
#include "platform/platform.h"
#include "session/inventory_slots.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

// Panels are opened by these names, and Rows lists the first two under them.
constexpr std::string_view askPanel = "Kovács · ajánlatkérés", offerPanel = "Tárgyfejlesztés",
                           inventoryPanel = "Leltár";
constexpr int smithRace = 20016;
constexpr float earshot = 800;                       // cm
// Bound by the layout: four smiths end at y 430, above the text at 451, and five materials end at
// 457, above the one at 468. One more of either would run into it.
constexpr size_t mostSmiths = 4, mostMaterials = 5;  // that show

constexpr double offerPatience = 5, workPatience = 15;  // s

// Compared directly with the phase number in the server's snapshot, so order and values must stay
// as they are.
enum Phase { None, Asked, Offered, Verifying, Unproven, Better, Worse, Expired };

std::string_view Told(int phase) {
  switch (phase) {
    case Asked:
      return LL("A Kovács szerveres ajánlatára várunk. Még nem küldtünk fejlesztést.",
                "Waiting for the blacksmith's offer. Nothing was refined yet.");
    case Verifying:
      return LL("Fejlesztési kérés elküldve. A szerveres tárgy-, alapanyag- és Yang-változást ellenőrizzük…",
                "Refinement requested. Checking how items, materials and Yang change…");
    case Unproven:
      return LL(
          "A válasz nem bizonyítható teljesen. Ne ismételd meg! Ellenőrizd a leltárt; kijelentkezés és új "
          "belépés után folytatható a játék.",
          "The answer can't be fully verified. Don't repeat it! Check your inventory; log out and in again "
          "to go on.");
    case Better:
      return LL("Sikeres fejlesztés: a kért eredménytárgy és a pontos ár-/alapanyag-változás is megérkezett.",
                "Refinement succeeded: the item has arrived, and price and materials match.");
    case Worse:
      return LL(
          "A szerver sikertelen fejlesztést jelzett; a fizetés változása megérkezett. Ellenőrizd a megmaradt "
          "tárgyat a leltárban.",
          "Refinement failed, and the price was paid. Check in your inventory what is left of the item.");
    // Also reached by None and Offered, which have no text of their own; OfferGUI draws those two
    // differently.
    default:
      return LL("Az ajánlat lejárt vagy a tárgy/környezet megváltozott. Új ajánlat szükséges.",
                "The offer has expired, or the item or the surroundings changed. A new offer is needed.");
  }
}

}  // namespace

// Takes a single weapon or piece of armour in bag 0 of the carried items. A vnum that the
// catalogue lacks is turned down before its type is read.
bool Refining::RefineEligible(const QzItemState& item) const {
  const auto known = game.catalogues->items.find(item.vnum);
  return item.window == ItemWindow::carried && QzInventorySlots::BagOf(item.cell) == 0 && item.count == 1 &&
         known != game.catalogues->items.end() &&
         (known->second.type == "WEAPON" || known->second.type == "ARMOR");
}

void Refining::BeginRefine(const QzItemState& item) {
  const ItemMoves& moves = *game.items->moves;
  if (!RefineEligible(item)) return;
  // The selection remembers the item together with the state of the bags, so that
  // RefineRequestFresh can later tell whether it still holds.
  auto selected = QzInventoryTransferPlan::Selection::Of(moves.Bags(true), moves.TransferRows(0), item.cell);
  if (!selected || !moves.TransferAvailable() || moves.MoveWaits())
    return SetMessage(LL("A leltár még frissül. Válaszd ki újra a tárgyat.",
                         "The inventory is still updating. Select the item again."));
  // Has to come before the assignment, as it clears the selection. It also drops the smith picked
  // for an earlier item.
  Forget();
  refineSelection = std::move(selected);
  OpenPanel(askPanel);
}

// Clears the choice but not the waits or revisions, because closing the ask panel must not lose
// track of a request that was sent.
void Refining::Forget() {
  refineSelection.reset();
  refineNpc = 0;
}

void Refining::ForgetWorld() {
  Forget();
  // -1 stands for no revision. Phase takes a `refineSubmitted` below 0 to mean that nothing was
  // accepted.
  refineSubmitted = former = -1;
  asked.Forget();
}

// The player may look at the bags meanwhile.
void Refining::ReadDocuments() {
  using Answer = ServerRequest::Answer;
  if (!game.systems) return;
  const QzRefineSnapshot& told = game.systems->refine;
  // A revision other than the one seen when asking is the answer, whatever it says.
  asked.Observe(game, told.revision != former ? Answer::Confirmed : Answer::None);
  // Offered still counts as going on, since the server may show the accepted offer for a while
  // before it starts verifying.
  const bool goesOn = told.phase == Offered || told.phase == Verifying;
  if (goesOn)
    work.Observe(game, Answer::None);
  else
    work.Observe(game, Answer::Confirmed, Told(told.phase));
}

// Lists living blacksmiths within earshot of the player's place as the server has it. Sorting by
// id keeps the buttons from changing places as the player walks; of six smiths, the four with the
// lowest ids remain, not the nearest. The pointers lead into the actors of the current state, so
// they mustn't be kept once it changes.
std::vector<const QzActorSnapshot*> Refining::Smiths() const {
  std::vector<const QzActorSnapshot*> near;
  for (const QzActorSnapshot& actor : game.state->actors)
    if (actor.type == ActorType::npc && actor.race == smithRace && !actor.dead &&
        glm::distance(Vec2(actor.x, actor.y), game.control->ServerPlace()) <= earshot)
      near.push_back(&actor);
  std::ranges::sort(near, {}, &QzActorSnapshot::id);
  if (near.size() > mostSmiths) near.resize(mostSmiths);
  return near;
}

std::vector<PanelRow> Refining::Rows() {
  return {{.names = {askPanel},
           .draw = [this] { AskGUI(); },
           .closed =
               [this] {
                 // Closing the ask panel gives up the selection. RequestOffer has already cleared
                 // it when it moves on to the offer panel, so nothing is lost there.
                 Forget();
                 return true;
               }},
          {.names = {offerPanel},
           .draw = [this] { OfferGUI(); },
           .closed = [this] { return CloseRefinePanel(); }}};
}

// ---- Asking for an offer

bool Refining::RefineRequestFresh() const {
  // The selection is tested first because the freshness check dereferences it. A running ask or
  // refinement blocks another request.
  return refineSelection && !game.offline && game.items->moves->FreshSelection(*refineSelection) &&
         !game.items->moves->MoveWaits() && !asked.Waiting() && !work.Waiting();
}

void Refining::AskGUI() {
  Text({282, 152, 742, 38},
       refineSelection
           ? Phrase(LL("Kiválasztva: {}", "Selected: {}"),
                    game.items->ItemName(refineSelection->source.state.vnum))
           : std::string(LL("A tárgykijelölés lejárt. Válaszd ki újra a leltárban.",
                            "The selection has expired. Select the item again in the inventory.")),
       18, Anchor::UpperLeft);
  Text({282, 195, 742, 31},
       LL("Először csak ajánlatot kérünk; fejlesztést külön kell jóváhagynod.",
          "This only asks for an offer; you confirm the refinement separately."),
       14, Anchor::UpperLeft);
  ChooseSmith();
  Text({282, 451, 742, 60},
       LL("A tárgyat a PC-s klienssel azonos kérés mutatja meg a Kovácsnak. A szerver dönt, hogy "
          "fejleszthető-e; árat és alapanyagot nem találunk ki.",
          "The blacksmith is shown the item as by the PC client. The server decides whether it can be "
          "refined, and tells price and materials."),
       14, Anchor::UpperLeft);
  // May clear the selection and open the offer panel, so nothing below may rely on the selection.
  RequestOffer();
  if (!UiButtonV158({282, 590, 742, 44}, LL("Vissza a leltárba", "Back to inventory"))) return;
  Forget();
  OpenPanel(inventoryPanel);
}

void Refining::ChooseSmith() {
  const auto smiths = Smiths();
  if (smiths.empty())
    return Text({282, 239, 742, 95},
                LL("Nincs elég közel ellenőrzött Kovács. Menj a map1-es Kovács mellé, majd a leltárban "
                   "válaszd ki újra a tárgyat.",
                   "No blacksmith is near enough. Go to the blacksmith on map 1, then select the item again "
                   "in the inventory."),
                18, Anchor::UpperLeft);
  for (float y = 230; const QzActorSnapshot* smith : smiths) {
    const std::string name = (smith->id == refineNpc ? "✓ " : "") + std::string(game.hud->ActorName(*smith));
    // The name was put together before the tap, so the tick appears with the next drawing.
    if (UiButtonV158({282, y, 742, 44}, name)) refineNpc = smith->id;
    y += 52;
  }
}

void Refining::RequestOffer() {
  // Looked up again on each drawing: a smith who was picked and then left earshot disables the
  // button, although `refineNpc` still holds his id.
  const bool there =
      std::ranges::any_of(Smiths(), [this](const auto* smith) { return smith->id == refineNpc; });
  if (!PagedButton({282, 531, 742, 48}, LL("Fejlesztési ajánlat lekérése", "Ask for an offer"),
                   there && RefineRequestFresh()))
    return;
  // A reference into `refineSelection`, so it must not be used after the reset below.
  const QzInventoryTransferPlan::Selection& selected = *refineSelection;
  if (!game.session->SystemAction("refine_request", {LowBits(selected.epoch), selected.revision,
                                                     selected.source.state.cell, LowBits(refineNpc)}))
    return SetMessage(
        LL("Az ajánlat nem kérhető le. Ellenőrizd a tárgyat, a távolságot és a nyitott műveleteket.",
           "No offer can be asked for. Check the item, the distance and what else is open."));
  SetMessage(
      LL("Ajánlatkérés elküldve. Még nem történt fejlesztés.", "Offer requested. Nothing was refined yet."));
  refineSelection.reset();
  // Marks what the server shows now as old. If that is revision 12, Phase reports Asked until
  // another revision comes, or Expired once the wait is over, and never shows offer 12 as the
  // answer. Without a systems document, -1 is kept.
  former = game.systems ? game.systems->refine.revision : -1;
  asked.Begin(game, {.patience = offerPatience, .uncertain = std::string(Told(Expired))});
  OpenPanel(offerPanel);
}

// ---- The offer

// What the server still tells may be from before the player's last answer.
int Refining::Phase() const {
  if (!game.systems) return None;
  const QzRefineSnapshot& told = game.systems->refine;
  // Still the old snapshot, so its own phase is ignored and the wait alone decides.
  if (told.revision == former) return asked.Waiting() ? Asked : Expired;
  // After an acceptance the server's word isn't enough, as it may lag behind. With revision 13
  // accepted, an Offered at 13 is the same offer and counts as accepted; an Offered at 14 is a new
  // one and is shown as such.
  const bool accepted = refineSubmitted >= 0 && (told.phase == Verifying ||
                                                 (told.phase == Offered && told.revision == refineSubmitted));
  if (!accepted) return told.phase;
  // Once the patience has run out without a result, the outcome counts as unknown rather than
  // failed.
  return work.Waiting() ? Verifying : Unproven;
}

// Tells whether there is something at the server to decline. Phase also reports Asked while the
// old revision still shows; that case is excluded, as its revision isn't the one asked for.
bool Refining::Unanswered() const {
  const int phase = Phase();
  return game.systems && game.systems->refine.revision != former && (phase == Asked || phase == Offered);
}

void Refining::OfferGUI() {
  const int phase = Phase();
  // Without a systems document Phase gives None, so the dereference below relies on this return.
  if (phase == None) return NoOffer();
  const QzRefineSnapshot& offer = game.systems->refine;
  // While the old revision shows, its items would be mistaken for those of the new offer, so the
  // title is left out.
  if (offer.revision != former) {
    std::string title = game.items->ItemName(offer.src);
    if (offer.result >= 1) title += "  →  " + game.items->ItemName(offer.result);
    Text({282, 152, 742, 42}, title, 18, Anchor::UpperLeft);
  }
  if (phase == Offered)
    Review(offer);
  else
    Text({282, 230, 742, 210}, Told(phase), 18, Anchor::UpperLeft);
  if (phase == Unproven &&
      UiButtonV158({282, 495, 742, 48}, LL("Játékbeállítások · kijelentkezés", "Game settings · log out")))
    return game.platform->OpenLogout();
  // Worked out after Review, which may have accepted the offer in this same drawing. The button
  // then no longer declines.
  const bool unanswered = Unanswered();
  if (!UiButtonV158({282, 590, 742, 44},
                    unanswered ? LL("Ajánlat elutasítása · nem fejlesztek", "Decline · don't refine")
                               : LL("Leltár megtekintése", "View inventory")))
    return;
  if (unanswered) Decline();
  // Opens the inventory even when the server didn't take the refusal; Decline has told the player.
  OpenPanel(inventoryPanel);
}

void Refining::NoOffer() const {
  Text({282, 161, 742, 155},
       LL("A leltárban válassz egy levett fegyvert vagy vértet, majd a Fejlesztés a kovácsnál gombot. A "
          "Kovács közelében kérhetsz szerveres ajánlatot.\nEz nem Sel-Vorong Átváltója.",
          "Select unequipped gear in your inventory and choose refinement at the blacksmith. Stay near the "
          "blacksmith to request a server offer.\nThis is not Sel-Vorong's Exchange."),
       18, Anchor::UpperLeft);
  if (UiButtonV158({282, 350, 742, 48}, LL("Leltár megnyitása", "Open inventory"))) OpenPanel(inventoryPanel);
}

void Refining::Review(const QzRefineSnapshot& offer) {
  Text({282, 201, 742, 48},
       Phrase(LL("Szerveres ár: {} Yang · Esély: {}%\nNálad: {} Yang",
                 "Price: {} Yang · Chance: {}%\nYou have: {} Yang"),
              offer.cost, offer.probability, game.state->gold),
       14, Anchor::UpperLeft);
  for (size_t i = 0; i < std::min(offer.materials.size(), mostMaterials); ++i) {
    const QzRefineMaterial& material = offer.materials[i];
    const float y = 260 + 40 * static_cast<float>(i);
    game.items->ItemIcon(material.vnum, {282, y, 34, 34});
    Text({325, y, 690, 37},
         Phrase("{} · {} / {}", game.items->ItemName(material.vnum), material.owned, material.count), 14,
         Anchor::UpperLeft);
  }
  if (offer.materials.empty())
    Text({282, 264, 742, 35},
         LL("Ehhez az ajánlathoz a szerver nem kér alapanyagot.", "This offer needs no materials."), 14,
         Anchor::UpperLeft);
  // The offer was made for one revision of the bags. Any other, even a newer one with the same
  // item, makes it unacceptable here.
  const bool stale = !game.inventory || game.inventory->revision != offer.inventory;
  Text({282, 468, 742, 49},
       stale ? LL("A leltárad közben megváltozott, ezért ez az ajánlat már nem fogadható el. Kérj újat.",
                  "Your bags have changed, so this offer can't be accepted any more. Ask for a new one.")
             : LL("A sikertelen fejlesztés módjától függően a tárgy megsemmisülhet vagy visszaeshet. A kiírt "
                  "ár és alapanyag elveszhet. Nincs automatikus ismétlés.",
                  "When it fails, the item may break or get worse, and price and materials may be lost. "
                  "Nothing is repeated automatically."),
       14, Anchor::UpperLeft);
  // Price, materials and bag revision are checked again on each drawing, so the button follows
  // changes while the panel is open.
  if (confirmation.Button({282, 531, 742, 48},
                          LL("Jóváhagyom · egyszeri fejlesztés", "Confirm · refine once"), offer,
                          !stale && CanPay(offer)))
    Accept(offer);
}

// Exactly enough will do: 1000 Yang pay a price of 1000, while 2 of 3 materials don't. An offer
// without materials passes that test. The result must also have an icon.
bool Refining::CanPay(const QzRefineSnapshot& offer) const {
  return !game.offline && game.state->gold >= offer.cost &&
         std::ranges::all_of(offer.materials, [](const auto& each) { return each.owned >= each.count; }) &&
         game.items->Icon(offer.result);
}

void Refining::Accept(const QzRefineSnapshot& offer) {
  if (!game.session->SystemAction("refine_accept", {offer.revision, offer.inventory, LowBits(offer.src),
                                                    LowBits(game.state->worldEpoch)}))
    return SetMessage(
        LL("Az ajánlat megváltozott vagy lejárt. Ne ismételd meg automatikusan; ellenőrizd a friss adatokat.",
           "The offer has changed or expired. Don't repeat it; check the current data."));
  // Set only after the request was taken; otherwise the offer stays open and the player can answer
  // it again. From here Phase reports Verifying while `work` waits.
  refineSubmitted = offer.revision;
  // The text for a wait that runs out warns against repeating, since the server may have refined
  // the item all the same.
  work.Begin(game, {.patience = workPatience, .uncertain = std::string(Told(Unproven))});
  game.audio->refine.Sent(game.state->main->id, game.state->worldEpoch, offer, game.GetEngine().clock.Now());
  SetMessage(LL("Fejlesztési kérés elküldve; a szerveres tárgy- és pénzváltozásra várunk.",
                "Request sent; awaiting server confirmation."));
}

// Should the server not close it, nothing was refined, and the player can look at it again.
void Refining::Decline() {
  const int revision = game.systems->refine.revision;
  if (game.session->SystemAction("refine_cancel", {revision}))
    former = revision;
  else
    SetMessage(
        LL("A szerver most nem zárta le az ajánlatot. Semmit sem fejlesztettünk; később újra "
           "megnézheted.",
           "The server didn't close the offer. Nothing was refined; you can look at it again later."));
}

// An open offer is declined first, and the phase is read afterwards because that may change it.
// Even an offer the server wouldn't close gives true, as nothing was accepted. After an acceptance
// the result is false until the outcome is known, and it stays false while that is unproven.
bool Refining::CloseRefinePanel() {
  if (Unanswered()) Decline();
  const int phase = Phase();
  if (phase != Verifying && phase != Unproven) return true;
  SetMessage(
      LL("A fejlesztési művelet még nincs lezárva. A leltárt megtekintheted; bizonytalan válasznál "
         "jelentkezz ki és vissza.",
         "The refinement isn't finished yet. You can view the inventory; if the answer is uncertain, log out "
         "and in again."));
  return false;
}
