/*
 * Sends the plan's requests to the server and follows two of them, a conversion and the pickup
 * answer, until they end. Convert and AnswerPickup only open a wish; Poll, called each frame,
 * sends it through Ask as soon as the shared pace allows and then waits for the server's record or
 * a receipt. A choice of 0 means that no wish is open, so ending one is a matter of resetting it.
 */
#include "development/plan_requests.h"

#include "control/control.h"
#include "development/bag_guide.h"
#include "development/plan_rules.h"
#include "engine/engine.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "platform/platform.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/language_pick.h"
#include "ui/notices.h"

namespace {

using Result = ServerRequest::Result;

constexpr double pace = 0.8, unsent = 8, unanswered = 6;  // s
constexpr int yes = 1, notNow = 2;

ServerRequest::Terms ConversionTerms(double patience) {
  return {.patience = patience,
          .uncertain = std::string(LL("Nem érkezett átváltási visszaigazolás. Frissítem a szerveradatot.",
                                      "No conversion confirmation yet. Refreshing server data."))};
}

}  // namespace

bool PlanRequests::Possible() const {
  return !game.offline && game.WorldShows() && !game.state->main->dead && !game.platform->HoldsThePlayer();
}

bool PlanRequests::Ask(std::string_view action, std::optional<int> choice) {
  const double now = game.GetEngine().clock.Now();
  if (now < next || !Possible()) return false;
  // The world's epoch goes first in each request, and the choice follows if there is one.
  std::vector<int32_t> arguments{LowBits(game.state->worldEpoch)};
  if (choice) arguments.push_back(*choice);
  if (!game.session->SystemAction(action, arguments)) return false;
  // Moves on only after the session took the action, so a refused one may be tried again at once.
  next = now + pace;
  return true;
}

void PlanRequests::Convert(int stage) {
  if (Converts() || QzProgressionRules273::ConversionLevel(stage) == 0) return;
  if (PlanStage(stage) == PlanStage::RoyalArmour && !game.items->ItemAt(wornArmourCell))
    return SetMessage(LL("Előbb vedd fel a vértet, amelyet átváltanál.",
                         "First put on the armour that you want to convert."));
  if (PlanStage(stage) == PlanStage::NextWeapon && !game.items->ItemAt(wornWeaponCell))
    return SetMessage(LL("Előbb vedd fel a fegyvert, amelyet átváltanál.",
                         "First equip the weapon that you want to convert."));
  // A fresh Wish is unsent. It has 8 s to get out; once sent, Follow starts a new wait of 6 s.
  conversion = {.choice = stage};
  conversion.request.Begin(game, ConversionTerms(unsent));
  // Otherwise a receipt from before this request would confirm it.
  changed = false;
  SetMessage(LL("Ellenőrzöm az átváltást…", "Checking the conversion…"));
}

void PlanRequests::AnswerPickup(bool wanted) {
  // One answer at a time: a second press while the first is open is ignored.
  if (Answers()) return;
  answer = {.choice = wanted ? yes : notNow};
  answer.request.Begin(game, {.patience = unsent});
}

Result PlanRequests::Follow(Wish& wish, std::string_view action, int argument, bool answered,
                            ServerRequest::Terms awaited) {
  const Result result =
      wish.request.Observe(game, answered ? ServerRequest::Answer::Confirmed : ServerRequest::Answer::None);
  // Ask has an effect, so it stands last and runs just for a waiting, unsent wish. If it refuses,
  // sent stays false and the next Poll tries again.
  if (result == Result::Waiting && !wish.sent && Ask(action, argument)) {
    wish.sent = true;
    wish.request.Begin(game, std::move(awaited));
  }
  return result;
}

bool PlanRequests::Poll(const QzProgress273* told) {
  // The server gets the level, not the stage: stage 3 is sent as 50. A receipt or a record with
  // another stage counts as the answer, whichever comes first.
  const Result converted =
      Follow(conversion, "progression_equip273", QzProgressionRules273::ConversionLevel(conversion.choice),
             changed || (told && told->stage != conversion.choice), ConversionTerms(unanswered));
  if (converted != Result::Waiting) conversion = {};

  // Noted apart from Follow, so that the caller learns of an answer whose time ran out and can ask
  // for a new record.
  const bool lost = Answers() && answer.request.Left(game) == 0;
  if (lost) answer = {};
  const bool answered = told && told->pickup != 0;
  const Result heard = Follow(answer, "progression_pickup273", answer.choice, answered, {.patience = unsent});
  // Switched on once the server's record says yes too; a confirmed "not now" changes nothing here.
  if (heard == Result::Confirmed && answer.choice == yes && told->pickup == yes)
    game.control->pickup.SetPickup239(true);
  if (heard != Result::Waiting) answer = {};
  return converted == Result::Uncertain || lost;
}

void PlanRequests::Forget() {
  // changed may stay as it is, since Convert clears it before the next wish opens.
  conversion = answer = {};
  next = 0;
}
