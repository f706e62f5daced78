/*
 * Carries an offer from the choice through the review to the purchase and finds out what came of
 * it. The choice is a copy with the revision it was seen in, and it holds only while the server
 * still lists just that. Buy() sends the order and keeps the balance from before, which Told()
 * compares with later documents. ReadDocuments() has to run when new ones arrive, as it settles
 * the request and drops a stale choice. Pending() locks choosing and buying meanwhile.
 */
#include "commerce/mall_order.h"

#include <algorithm>

#include "commerce/fitting_room.h"
#include "engine/engine.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "session/session.h"
#include "ui/ui.h"

namespace {
constexpr Color reading{0.88f, 0.9f, 0.92f};
constexpr double patience = 15;    // s
constexpr double coinsFollow = 3;  // s after the offers, at most
}  // namespace

const QzMall& MallOrder::Mall() const { return game.Told(&QzSystems::itemshop); }

// ---- What is chosen

void MallOrder::SelectMallOfferV155(const QzMallOffer& offer) {
  if (Pending()) return;
  Unpin();
  chosen = offer;
  // Buy() sends this revision, and FreshMallOffer() compares with it, so it must belong to the
  // same document as the copy.
  chosenRevision = Mall().revision;
}

// The confirmation goes too, so that it can't carry over to the next offer. What was sent stays,
// since a purchase under way must still be judged after its order has closed.
void MallOrder::Unpin() {
  chosen.reset();
  describes = false;
  confirmation.Forget();
  room.Release();
}

const QzMallOffer* MallOrder::Offered() const {
  const QzMall& mall = Mall();
  if (!chosen || !mall.open) return nullptr;
  const auto same = [this](const QzMallOffer& offer) {
    return offer.category == chosen->category && offer.id == chosen->id;
  };
  const auto offer = std::ranges::find_if(mall.items, same);
  // The count is checked first: with no match, offer is the end of the list and mustn't be read.
  // Two offers under the same category and id count as none. The result points into the server's
  // list, not to the copy.
  return std::ranges::count_if(mall.items, same) == 1 && *offer == *chosen ? &*offer : nullptr;
}

const QzMallOffer* MallOrder::FreshMallOffer() const {
  // Stricter than Offered(): even an unchanged offer isn't fresh once the revision has moved on.
  return Mall().revision == chosenRevision ? Offered() : nullptr;
}

// ---- Purchases

bool MallOrder::Pending() const { return Mall().pending || !request.MayAsk(Mall().revision); }

// Leaves MayAsk() out, so it can be true while Pending() is too. Note() reads that pair as an
// uncertain outcome.
bool MallOrder::CanRefresh() const { return !game.offline && !Mall().pending && !request.Waiting(); }

std::string_view MallOrder::Note() const {
  if (!Pending())
    return LL("Minden vásárlás külön jóváhagyást kér.", "Every purchase requires confirmation.");
  return CanRefresh() ? LL("A vásárlás eredménye bizonytalan. Frissítsd a kínálatot.",
                           "Nobody knows yet what came of your purchase. Refresh the offers.")
                      : LL("Vásárlás visszaigazolása…", "Confirming purchase…");
}

ServerRequest::Answer MallOrder::Told() {
  using Answer = ServerRequest::Answer;
  const QzMall& mall = Mall();
  const double now = game.GetEngine().clock.Now();
  if (!sent || !mall.open || mall.pending || !request.Newer(mall.revision)) {
    // Pushed ahead as long as no newer offers have come, so the 3 s for the coins count from their
    // arrival and not from the purchase.
    answersFrom = now + coinsFollow;
    return Answer::None;
  }
  // The balance is the evidence. With 1000 before and a price of 300, 700 confirms the purchase
  // and 850 leaves it uncertain at once. An unchanged 1000 is given until answersFrom, as the
  // coins may follow the offers.
  if (mall.balance == sent->balance - sent->offer.price) return Answer::Confirmed;
  if (mall.balance != sent->balance) return Answer::Uncertain;
  return now < answersFrom ? Answer::None : Answer::Uncertain;
}

void MallOrder::ReadDocuments() {
  // Read before Observe(), which may end the waiting. The last line needs to know whether a
  // purchase was open when the documents came.
  const bool own = request.Waiting();
  if (own) {
    if (Mall().pending) request.Heard(game);
    request.Observe(game, Told());
  }
  if (!chosen || FreshMallOffer()) return;
  const bool changed = !Offered();  // or else all offers were only renewed
  Unpin();
  // A mere renewal closes the order silently, and so does a change during the player's own
  // purchase, which is reported by the request itself.
  if (changed && !own) TellChange();
}

void MallOrder::ForgetWorld() {
  Unpin();
  sent.reset();
  request.ForgetWorld();
}

void MallOrder::Buy(const Purchase& purchase) {
  const QzMallOffer& offer = purchase.offer;
  // A refusal returns before anything is recorded, so an earlier purchase and the request stay as
  // they were.
  if (!game.session->SystemAction("itemshop_buy", {chosenRevision, offer.category, offer.id}))
    return SetMessage(LL("Az ajánlat változott vagy nem vásárolható. Frissítsd a kínálatot.",
                         "The offer changed or is unavailable. Refresh the offers."));
  // Copied, because the caller's purchase lives only for this pass while Told() needs the price
  // and old balance later.
  sent = purchase;
  answersFrom = game.GetEngine().clock.Now() + coinsFollow;
  SetMessage(LL("A vásárlást elküldtük. A szerver visszaigazolására várunk.",
                "Purchase sent. Waiting for server confirmation."));
  request.Begin(game,
                {.patience = patience,
                 .confirmed = Phrase(LL("Megvetted: {} ×{}. A Tárgypiac-raktárban találod.",
                                        "Bought: {} ×{}. You find it in the Itemshop storage."),
                                     game.items->ItemName(offer.vnum), offer.count)},
                chosenRevision);
}

// ---- The order

bool MallOrder::MallReviewV155(const Rect& grid, const QzMallOffer& offer) {
  if (describes) {
    MallDescriptionV155(grid, offer);
    return false;
  }
  // A grid 1000 wide gives 370 to the summary and 612 to the item, with 18 between them.
  const float summary = std::clamp(grid.width * 0.37f, 280.0f, 410.0f), rest = grid.width - summary - 18;
  DrawSummary({grid.x + rest + 18, grid.y, summary, grid.height}, offer);
  return DrawThing({grid.x, grid.y, rest, grid.height}, offer);
}

bool MallOrder::DrawThing(const Rect& r, const QzMallOffer& offer) {
  MallSurfaceV155(r);
  const float x = r.x + 22, width = r.width - 44, bottom = r.Bottom();
  MallLabelV155({x, r.y + 14, width, 58}, game.items->ItemName(offer.vnum), 22);
  MallGoldLabel({x, r.y + 72, width, 25}, LL("FELPRÓBÁLÁS · CSAK ELŐNÉZET", "TRY ON · PREVIEW ONLY"), 12);
  // 104 units above and 154 below are taken by the captions and the three buttons, the highest of
  // which begins at 151 from the bottom.
  const Rect tryOn{r.x + 18, r.y + 104, r.width - 36, std::max(96.0f, r.height - 258)};
  const bool seen = room.DrawBesideOrder(offer.vnum, tryOn);
  if (MallButtonV155({x, bottom - 110, width, 40}, LL("Részletes tárgyleírás", "Full item details")))
    describes = true;
  // The button for the larger room is drawn only if the small preview has something to show. Its
  // press is the result that sends Mall into the room.
  const bool larger = seen && MallButtonV155({x, bottom - 151, width, 36},
                                             LL("Nagy próbafülke · 360°", "Full-size fitting room · 360°"));
  // Locked while a purchase is pending, so the order stays in view until the answer.
  if (MallButtonV155({x, bottom - 60, width, 42}, LL("‹ Vissza a kínálathoz", "‹ Back to offers"),
                     !Pending()))
    Unpin();
  return larger;
}

void MallOrder::DrawSummary(const Rect& r, const QzMallOffer& offer) {
  const QzMall& mall = Mall();
  const float x = r.x + 24, width = r.width - 48;
  const bool affordable = offer.price >= 0 && mall.balance >= offer.price;
  MallSurfaceV155(r, true);
  MallLabelV155({x, r.y + 22, width, 35}, LL("RENDELÉS ÖSSZESÍTÉSE", "ORDER SUMMARY"), 15);
  MallLabelV155({x, r.y + 86, width, 28}, LL("Fizetendő összeg", "Total price"), 15, true);
  MallGoldLabel({x, r.y + 118, width, 55}, DragonCoins(offer.price), 31);
  MallLabelV155({x, r.y + 197, width, 28},
                std::string(LL("Jelenlegi egyenleg: ", "Current balance: ")) + DragonCoins(mall.balance), 15,
                true);
  MallLabelV155({x, r.y + 235, width, 58},
                affordable ? std::string(LL("Vásárlás után: ", "After purchase: ")) +
                                 DragonCoins(mall.balance - offer.price)
                           : std::string(LL("Nincs elegendő Sárkányérméd.", "Insufficient Dragon Coins.")),
                17, !affordable);
  // The same value goes to the confirmation and to Buy(), so what is sent is what was confirmed,
  // together with the balance before paying.
  const Purchase now{offer, mall.balance};
  const std::string_view caption = Pending() ? LL("Visszaigazolásra várunk…", "Waiting for confirmation…")
                                             : LL("Megveszem", "Confirm purchase");
  if (confirmation.Button({x, r.Bottom() - 78, width, 54}, caption, now,
                          affordable && !Pending() && !game.offline))
    Buy(now);
}

// ---- All about the thing

void MallOrder::MallDescriptionV155(const Rect& r, const QzMallOffer& offer) {
  MallSurfaceV155(r);
  MallLabelV155({r.x + 24, r.y + 16, r.width - 48, 56},
                game.items->ItemName(offer.vnum) + std::string(LL(" · Tárgyleírás", " · Item details")), 24);
  const Rect view{r.x + 24, r.y + 86, r.width - 48, r.height - 170};
  {
    // No real item stands behind an offer, so one is made up from its number and count, with six
    // sockets at 0. The block ends the scroll view before the button is drawn, as positions inside
    // it count from its own corner.
    const std::string text(ServerText(game.items->ItemDescription(
        {.vnum = offer.vnum, .count = offer.count, .sockets = std::vector<int>(6)})));
    const Style& style = MallTextV155(17, reading, Anchor::UpperLeft);
    // The text is at least as high as the view, and 28 narrower to leave room for the scroll bar.
    const float width = view.width - 28,
                height = std::max(view.height, gui::HeightOf(text, style, width) + 20);
    const gui::ScrollView scrolled(view, descriptionScroll, {view.width - 22, height});
    gui::Label({0, 0, width, height}, text, style);
  }
  if (MallButtonV155({r.x + 24, r.Bottom() - 64, r.width - 48, 46},
                     LL("‹ Vissza a vásárlás ellenőrzéséhez", "‹ Back to order review")))
    CloseDescription();
}
