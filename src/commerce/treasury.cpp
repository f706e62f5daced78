/*
 * Sells items for points: it asks the server for the balance, shows the offers of one category and
 * sends a purchase once it is confirmed. State comes in through the systems document; TreasuryPoll
 * notes when a new one arrives, settles the running request and opens the panel when the server's
 * serial rises. Drawing goes from tabs to list to details, where the confirmed button leads to
 * Buy. Neither the balance nor the outcome is worked out here, so after a purchase the panel shows
 * old figures until another document comes.
 */
#include "commerce/treasury.h"

#include <algorithm>

#include "assets/catalogues.h"
#include "commerce/service_reach.h"
#include "engine/engine.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr int sellerRace = 20091;
// A balance that is 25 s old or older no longer allows a purchase; patience is handed to the
// purchase request.
constexpr double patience = 15, freshFor = 25;  // s

// The order matters as well as the numbers: TreasuryPoll takes Sent and whatever follows it as a
// sign that the server has dealt with a purchase.
enum Phase { Counting = 1, Ready, Sent, Doubtful, Done, Refused };

// Doubtful counts as under way, so CanAsk stays false while a purchase may still turn out either
// way.
bool Pending(const QzTreasuryState& told) {
  return told.phase == Counting || told.phase == Sent || told.phase == Doubtful;
}

// An unknown code gives an empty text, which the caller takes as a cue for its general advice.
std::string_view WhyRefused(int code) {
  switch (code) {
    case 1:
      return LL("Menj Sel-Vorong közelébe és zárd be a kereskedést.",
                "Move near Sel-Vorong and close trading windows.");
    case 2:
      return LL("Az ajánlat nem elérhető; frissítsd a Kincstárat.",
                "Offer unavailable; refresh the treasury.");
    case 3:
      return LL("A vásárlást a szerver elutasította. Ellenőrizd a pontokat és a szabad leltárhelyet.",
                "Purchase rejected. Check your points and free inventory space.");
    case 4:
      return LL("Túl gyors kérés. Várj, majd frissítsd a Kincstárat.",
                "Request too fast. Wait, then refresh the treasury.");
    default:
      return {};
  }
}

}  // namespace

std::string_view Treasury::TreasuryStatus(const QzTreasuryState* told) {
  if (!told)
    return LL("Még nem érkezett Kincstár-állapot a szervertől.",
              "No treasury state has arrived from the server yet.");
  switch (told->phase) {
    case Counting:
      return LL("A pontokat a szervertől kérjük le…", "Reading your points from the server…");
    case Ready:
      return LL("Szerveres egyenleg. A vásárlás egyetlen tárgyra szól.",
                "Server balance. Each purchase is for one item.");
    case Sent:
      return LL("Vásárlás elküldve; a tárgy és a pontlevonás visszaigazolására várunk.",
                "Purchase sent; waiting for both item delivery and point deduction.");
    case Doubtful:
      return LL(
          "A vásárlás eredménye még bizonytalan. Nem ismételjük meg. Ellenőrizd a leltárt, szükség "
          "esetén lépj ki és vissza.",
          "Purchase result is uncertain. It will not be retried. Check inventory and, if necessary, "
          "reconnect.");
    case Done:
      return LL("A tárgy megérkezése és a pontos pontlevonás igazolva.",
                "Item delivery and exact point deduction confirmed.");
    case Refused:
      // Codes 1 to 4 have their own reason. With a code of 7 the text is empty, and the case falls
      // through to the same advice as phase 0.
      if (const std::string_view why = WhyRefused(told->code); !why.empty()) return why;
      [[fallthrough]];
    default:
      return LL("Menj Sel-Vorong közelébe, majd kérd le az egyenleget.",
                "Move near Sel-Vorong, then read your balance.");
  }
}

// The callbacks hold `this`, so the row must not outlive the Treasury. Swiping uses the number of
// offers from the last drawing.
PanelRow Treasury::Row() {
  return {.names = {TreasuryPanel},
          .draw = [this] { TreasuryGUI(); },
          .opened =
              [this](std::string_view) {
                // Opening and closing both drop a review, so a half-confirmed purchase doesn't
                // carry over to the next visit.
                confirmation.Forget();
                if (game.Stage() == "playing") TreasuryRequestOpen();
              },
          .gone = [this] { confirmation.Forget(); },
          .swipe = [this](Vec2) { return list.Swiped(offers.size()); }};
}

// Null until there is a systems document. The pointer leads into that document, so fetch it anew
// rather than keep it.
const QzTreasuryState* Treasury::Told() const { return game.systems ? &game.systems->treasury : nullptr; }

void Treasury::ForgetWorld() {
  read.reset();
  // With the serial back at 0, the next world can open the panel with a serial lower than the last
  // one seen here.
  treasuryOpened = treasuryChoice = 0;
  treasuryCategory = 1;
  list.Restart();
  request.ForgetWorld();
  confirmation.Forget();
}

void Treasury::TreasuryPoll() {
  // Compares documents by address, not by content. Holding the old one in `read` keeps its address
  // from being used again, so a new document can't pass for it.
  if (read != game.systems) {
    read = game.systems;
    treasuryReadAt = game.GetEngine().clock.RealTime();
  }
  const QzTreasuryState* told = Told();
  if (!told || !game.state->main) return;
  // A newer revision alone isn't enough: Ready at a newer revision is just another balance. From
  // Sent on, the request is settled and the phase tells the rest, even a refusal.
  const bool underWay = request.Newer(told->revision) && told->phase >= Sent;
  request.Observe(game, underWay ? ServerRequest::Answer::Confirmed : ServerRequest::Answer::None);
  // The serial is left unused while the hands aren't free. If 4 arrives after 3 at such a time,
  // each later poll tries again, and the panel opens once when they are.
  if (told->openSerial <= treasuryOpened || !HandsFree()) return;
  treasuryOpened = told->openSerial;
  if (game.panel != TreasuryPanel) OpenPanel(TreasuryPanel);
}

// ---- What the server is asked for

// Whom it serves from goes first, even from afar.
int64_t Treasury::Seller() const {
  const int64_t served = Told() ? Told()->npc : 0;
  const auto serves = [served](const QzActorSnapshot& actor) {
    // Actor ids are cut to their low bits before they are compared with the document's number. The
    // race check turns away another actor with the same low bits.
    return LowBits(actor.id) == served && IsNpc(actor, sellerRace);
  };
  // A served number of 0, or a seller who is no longer among the actors, leads to the nearest one
  // instead.
  if (served > 0 && std::ranges::any_of(game.state->actors, serves)) return served;
  return NearestNpc(*game.state, sellerRace);
}

// True without a state as well, so callers that read the revision must check for one themselves.
bool Treasury::CanAsk() const { return !game.offline && !(Told() && Pending(*Told())); }

bool Treasury::TreasuryRequestOpen() {
  if (!CanAsk() || !Told() || !game.state->main) return false;
  const int64_t seller = Seller();
  // With no seller near, nothing is sent and the result is false, just as when the session turns
  // the action down.
  return seller > 0 && game.session->SystemAction("treasury_open", {LowBits(game.state->worldEpoch),
                                                                    Told()->revision, LowBits(seller), 0});
}

bool Treasury::Fresh(const QzTreasuryState& told) const {
  // Adds the age the document came with to the time since it was read. At an age of 10 s it is
  // fresh for just under 15 s more. The max keeps a clock that went back from making it younger.
  return told.age + std::max(0.0, game.GetEngine().clock.RealTime() - treasuryReadAt) < freshFor;
}

bool Treasury::CanBuy(const QzTreasuryOffer& offer) const {
  const QzTreasuryState* told = Told();
  // Done allows a purchase as Ready does, so another item can follow at once, but a code other
  // than 0 blocks both. An offer without an icon can't be bought.
  return !game.offline && told && told->known && told->code == 0 &&
         (told->phase == Ready || told->phase == Done) && Fresh(*told) && told->balance >= offer.price &&
         request.MayAsk(told->revision) && NearestNpc(*game.state, sellerRace) > 0 &&
         game.items->Icon(offer.id);
}

// Needs a state, as CanBuy has made sure of before the button leads here. The purchase names the
// revision and seller that the shown balance came with.
void Treasury::Buy(int offer) {
  const QzTreasuryState& told = *Told();
  if (!game.session->SystemAction("treasury_buy",
                                  {LowBits(game.state->worldEpoch), told.revision, told.npc, offer}))
    return SetMessage(
        LL("A kérés nem indult el. Frissítsd az egyenleget.", "Request was not sent. Refresh the balance."));
  // Begun only after the action went out, with the revision from before the purchase; TreasuryPoll
  // measures the answer against it.
  request.Begin(game, {.patience = patience}, told.revision);
  SetMessage(
      LL("Kérés elküldve; szerveres igazolásra várunk.", "Request sent; awaiting server confirmation."));
}

// ---- The panel

void Treasury::TreasuryGUI() {
  SystemHeading(LL("KALÓZ PONTOK · KINCSTÁR", "PIRATE POINTS · TREASURY"),
                LL("Külön dungeonpénznem · a Kalóz érme nem használható itt",
                   "Separate dungeon currency · Pirate Coins cannot be spent here"),
                "inventory");
  DrawCategories();
  // The list is drawn first, because it settles which offer the details show in this frame.
  DrawDetails(DrawOffers());
  SystemFooter(TreasuryStatus(Told()));
}

void Treasury::DrawCategories() {
  const std::string_view names[] = {LL("Hátasok", "Mounts"), LL("Öltözetek", "Outfits"),
                                    LL("Frizurák", "Hairstyles"), LL("Fegyverdíszek", "Weapon costumes"),
                                    LL("Fegyverek", "Weapons")};
  for (int i = 0; i < int(std::size(names)); ++i) {
    // Categories count from 1, tabs from 0. Tabs are 142 wide and start 150 apart, so the fifth
    // runs from 882 to 1024, level with the right edge of the details.
    if (!SystemTab({282 + 150 * float(i), 214, 142, 44}, names[i], treasuryCategory == i + 1)) continue;
    treasuryCategory = i + 1;
    list.Restart();
    confirmation.Forget();
  }
}

const QzTreasuryOffer* Treasury::DrawOffers() {
  // Built anew in each drawing, with `ids` in step with `offers`: the place that the list returns
  // is an index into both.
  offers.clear();
  std::vector<int64_t> ids;
  for (const QzTreasuryOffer& offer : game.catalogues->treasury)
    if (offer.category == treasuryCategory) {
      offers.push_back(&offer);
      ids.push_back(offer.id);
    }
  const auto row = [&](size_t i, const Rect& rect, bool isChosen) {
    const std::string name = game.items->ItemName(ids[i]);
    SystemRowText(rect, name,
                  Phrase(LL("{} Kalóz pont · örökös", "{} Pirate Points · permanent"), offers[i]->price), "",
                  ids[i], isChosen);
    return !PanelGestureBlocksClick() && UiHitAreaV158(rect, name);
  };
  const auto place = list.Draw(ids, row);
  const QzTreasuryOffer* chosen = place ? offers[*place] : nullptr;
  const int id = chosen ? chosen->id : 0;
  // A changed choice drops the review, so a confirmation given for one item can't buy another. No
  // choice counts as 0.
  if (std::exchange(treasuryChoice, id) != id) confirmation.Forget();
  return chosen;
}

// Without an offer, the balance and the refresh button are still drawn. An unknown balance shows
// as a dash, not as 0.
void Treasury::DrawDetails(const QzTreasuryOffer* offer) {
  const QzTreasuryState* told = Told();
  SystemSection({604, 266, 420, 352});
  Text({620, 277, 388, 32},
       std::string(LL("Kalóz pont: ", "Pirate Points: ")) +
           (told && told->known ? Number(told->balance) : "—"),
       19);
  if (offer) {
    const std::string name = game.items->ItemName(offer->id);
    game.items->ItemIcon(offer->id, {620, 324, 64, 64});
    Text({697, 320, 306, 70}, name, 18);
    Text({620, 400, 388, 38}, Phrase(LL("{} Kalóz pont · 1 db", "{} Pirate Points · 1 item"), offer->price),
         17);
    Text({620, 446, 388, 76},
         confirmation.Reviewed()
             ? LL("Ezt az egy tárgyat vásárolod meg. A fizetést és átadást a szerver végzi.",
                  "You are buying this one item. The server handles payment and delivery.")
             : TreasuryStatus(told),
         14, Anchor::UpperLeft);
    // The balance is part of the comparison: a review made at 500 points doesn't equal the same
    // offer at 400.
    const Purchase purchase{offer->id, offer->price, told ? told->balance : 0};
    if (confirmation.Button({620, 536, 388, 44}, LL("Vásárlás ellenőrzése", "Review purchase"),
                            LL("Jóváhagyom · egyszeri vásárlás", "Confirm · single purchase"), purchase,
                            CanBuy(*offer)))
      Buy(offer->id);
  }
  if (!PagedButton({620, 584, 388, 30}, LL("Szerveres egyenleg frissítése", "Refresh server balance"),
                   CanAsk()))
    return;
  // Asking for a new balance gives up the review, whether or not the request goes out.
  confirmation.Forget();
  if (!TreasuryRequestOpen())
    SetMessage(LL("Menj Sel-Voronghoz, zárd be a kereskedést és próbáld újra.",
                  "Move near Sel-Vorong, close trading and try again."));
}
