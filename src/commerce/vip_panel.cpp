/*
 * Sells permanent membership and follows the purchase until the server settles it. The button
 * leads through a review to Buy, which remembers the last result and starts the request; Observe
 * then compares each reading of the account with that. The account belongs to VipAccount, and this
 * panel keeps just the review, the request and the earlier result. Observe must run after the
 * account has been adopted, or it judges by the previous reading.
 */
#include "commerce/vip_panel.h"

#include "commerce/vip_account.h"
#include "game/game.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr double patience = 20;  // s
constexpr Color sale{0.65f, 0.06f, 0.12f};

// Results from 3 up are failures; lower ones have no text and settle nothing.
enum Result { Unconfirmed = 3, Unavailable, TooPoor };

std::string_view Refusal(int result) {
  switch (result) {
    case Unconfirmed:
      return LL("A szerver nem tudta igazolni a vásárlást. Frissítsd az állapotot.",
                "The server could not confirm the purchase. Refresh its status.");
    case Unavailable:
      return LL("A vásárlás most nem elérhető. Próbáld nyugalmi állapotban.",
                "Purchase is currently unavailable. Try when not busy.");
    case TooPoor:
      return LL("Nincs elegendő SÉ. Levonás nem történt.", "Not enough currency. Nothing was charged.");
    default:
      return {};
  }
}

constexpr Wording benefits{
    "+1,5% globális tárgydroppesély\n"
    "+250 000 TP\n"
    "+35% átlagos károk\n"
    "+35% készségkárok\n"
    "+50% szörnyek elleni erő\n"
    "+10% játékosok elleni védelem\n"
    "Távoli Map1 NPC-elérés · 10 szolgáltató bárhonnan",
    "+1.5% global item loot chance\n"
    "+250,000 HP\n"
    "+35% average damage\n"
    "+35% skill damage\n"
    "+50% strength against monsters\n"
    "+10% defence against players\n"
    "Remote Map1 NPC access · 10 services from anywhere"};

}  // namespace

PanelRow VipPanel::Row() {
  return {.names = {VipAccount::VipPanel267},
          .draw = [this] { VipGUI267(); },
          .bounds = AccountWindow,
          .opened =
              [this](std::string_view) {
                // Each opening asks for the status at once, without using up one of the account's
                // own tries.
                confirmation.Forget();
                account.AskStatus();
              },
          .gone = [this] { confirmation.Forget(); }};
}

void VipPanel::ForgetWorld() {
  confirmation.Forget();
  request.ForgetWorld();
}

// ---- The purchase

bool VipPanel::CanBuy() const {
  // Told is checked before its revision is read, so the order of these conditions matters. The
  // dead can't buy, and neither can anyone whose earlier request still stands in the way.
  return !game.offline && account.PlayerReady() && account.Told() &&
         request.MayAsk(account.Told()->revision) && QzAccountPolicy267::Vip(*account.Told());
}

ServerRequest::Answer VipPanel::Came() const {
  const auto& told = account.Told();
  // Active membership settles the purchase whatever the revision or result says, so it comes
  // first.
  if (account.Active()) return ServerRequest::Answer::Confirmed;
  // The result of an earlier purchase can still stand in a newer document. Until the server has
  // begun with this one, an unchanged result therefore says nothing.
  if (!told || told->vipPending || !request.Newer(told->revision) || told->vipResult == resultBefore)
    return ServerRequest::Answer::None;
  // Kept apart from the refusals: with 3 the purchase may have gone through, while 4 and 5 are a
  // plain no.
  if (told->vipResult == Unconfirmed) return ServerRequest::Answer::Uncertain;
  return told->vipResult > Unconfirmed ? ServerRequest::Answer::Refused : ServerRequest::Answer::None;
}

void VipPanel::Observe() {
  if (!request.Waiting()) return;
  if (account.Told() && account.Told()->vipPending) {
    // From here on the same result counts again. After an earlier 5, a second 5 is ignored at
    // first; once pending was seen it differs from -1 and is taken as a refusal.
    resultBefore = -1;
    request.Heard(game);
  }
  const ServerRequest::Answer came = Came();
  const bool failed = came == ServerRequest::Answer::Refused || came == ServerRequest::Answer::Uncertain;
  // Reading the result needs no check of its own, since Came reports a failure only when there is
  // an account.
  request.Observe(game, came, failed ? Refusal(account.Told()->vipResult) : "");
}

// Needs an account, which CanBuy has made sure of. If the action doesn't go out, neither the
// request nor the remembered result changes, and the player can try again.
void VipPanel::Buy() {
  const int64_t revision = account.Told()->revision;
  if (!game.session->SystemAction(
          "account_buy267", {LowBits(game.state->worldEpoch), LowBits(revision), QzAccountPolicy267::price}))
    return SetMessage(
        LL("Az állapot megváltozott. Frissítsd a tagságot.", "State changed. Refresh membership."));
  // Set before the next Observe, which would otherwise take an old failure for the answer to this
  // purchase.
  resultBefore = account.Told()->vipResult;
  request.Begin(game,
                {.patience = patience,
                 .confirmed = std::string(LL("Örökös VIP-tag lettél. Köszönjük!",
                                             "You are a VIP member for good now. Thank you!"))},
                revision);
  SetMessage(LL("Vásárlás elküldve; szerveres visszaigazolásra várunk.",
                "Purchase sent; awaiting server confirmation."));
}

// ---- The panel

std::string_view VipPanel::State() const {
  const auto& told = account.Told();
  // The first that fits is shown. Death comes before membership, so a dead member reads about
  // reviving; a purchase under way comes before an old refusal, which would otherwise seem to be
  // its answer.
  if (!account.PlayerReady())
    return LL("Előbb éledj újra. Halott karakterrel nem indítható vásárlás.",
              "Revive first. A dead character cannot start a purchase.");
  if (!told || !told->vipKnown) return LL("A szerver állapotára várunk.", "Waiting for server status.");
  if (told->vipActive) return LL("VIP · Örökös tagság aktív", "VIP · Permanent membership active");
  if (told->vipPending || !request.MayAsk(told->revision))
    return LL("A vásárlás elküldve. Nem küldjük el újra; frissítsd az állapotot, ha nem érkezik válasz.",
              "Purchase sent. It will not be sent again; refresh status if no reply arrives.");
  if (const std::string_view refusal = Refusal(told->vipResult); !refusal.empty()) return refusal;
  return LL("Az árat és a tagságot kizárólag a szerver ellenőrzi.",
            "Only the server validates the price and membership.");
}

void VipPanel::VipGUI267() {
  // The upper texts hang from the top, the state and buttons from the bottom. The benefits end 398
  // below the top and the state starts 156 above the bottom, so a window less than 554 high makes
  // them overlap.
  const Rect window = AccountWindow();
  const float x = window.x + 24, width = window.width - 48;
  const Rect banner{x, window.y + 56, width, 44};
  MallFillV155(banner, sale);
  MallLabelV155({banner.x + 12, banner.y, banner.width - 24, banner.height},
                "SALE 20% OFF  ·  62 500 SÉ → 50 000 SÉ", 23, false, Anchor::MiddleCenter);
  Text({x, window.y + 116, width, 58},
       LL("Egyszeri vásárlás, a fiókod minden karakterére. Nincs lejárat.",
          "Buy once for every character on your account. No expiry."),
       18, Anchor::UpperLeft);
  Text({x + 10, window.y + 188, width - 20, 210}, LL(benefits), 18, Anchor::UpperLeft);
  Text({x, window.Bottom() - 156, width, 64}, State(), 14, Anchor::UpperLeft);
  DrawButtons({x, window.Bottom() - 78, width, 50});
}

void VipPanel::DrawButtons(const Rect& area) {
  // Runs before the button is drawn, so a review that has run out can't be confirmed in this
  // frame.
  confirmation.Expire(reviewLasts);
  const auto& told = account.Told();
  // Membership and pending are part of the comparison, so a review from before either changed no
  // longer equals the current offer.
  const Purchase offer{QzAccountPolicy267::price, told && told->vipActive, told && told->vipPending};
  // At a width of 1000 the main button takes 680; the other starts at 690 and takes the remaining
  // 310.
  const float main = 0.68f * area.width;
  if (confirmation.Button({area.x, area.y, main, area.height},
                          LL("VIP megvásárlása · 50 000 SÉ", "Buy VIP · 50,000"),
                          LL("Jóváhagyom · 50 000 SÉ", "Confirm · 50,000"), offer, CanBuy()))
    Buy();
  const Rect other{area.x + main + 10, area.y, area.width - main - 10, area.height};
  // During a review the second button cancels it; otherwise it asks for the status.
  if (confirmation.Reviewed()) {
    if (PagedButton(other, LL("Mégsem", "Cancel"), !game.offline)) confirmation.Forget();
  } else if (PagedButton(other, LL("Frissítés", "Refresh"), !game.offline)) {
    account.AskStatus();
  }
}
