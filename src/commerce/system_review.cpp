/*
 * Holds one system action while the player reads it, and sends it once confirmed. ReviewSystem
 * stores the request and makes a plan from the player, the world, the request's key and the time.
 * The panel asks CanSend in each pass, which hands the plan the present values, so that a change
 * can disable the button. After sending, the plan stays, marked as sent, for the panel's text.
 */
#include "commerce/system_review.h"

#include "engine/engine.h"
#include "game/game.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {
constexpr std::string_view panel = "Művelet jóváhagyása";
}

bool SystemReview::Playing() const { return !game.offline && game.Stage() == "playing" && game.state->main; }

void SystemReview::ReviewSystem(Request asked) {
  // Read before the request is moved away. Without a key it returns ahead of Drop, so an earlier
  // review stays as it was.
  const auto key = asked.key();
  if (!Playing() || !key) return;
  Drop();
  request = std::move(asked);
  plan.emplace(game.state->main->id, game.state->worldEpoch, request.action, request.arguments, *key,
               request.description, game.GetEngine().clock.RealTime());
  OpenPanel(panel);
}

void SystemReview::Drop() {
  const std::string_view back = request.back;
  plan.reset();
  request = {};
  request.back = back;  // which the player still takes
  confirmation.Forget();
  scroll = {};
}

bool SystemReview::CanSend() const {
  if (!plan || !Playing()) return false;
  // Playing has to be checked first, as it makes sure that main can be dereferenced. The key is
  // worked out anew here, not taken from the plan.
  const auto key = request.key();
  return key && plan->CanSend(game.Stage(), game.state->main->id, game.state->worldEpoch, *key,
                              game.GetEngine().clock.RealTime());
}

void SystemReview::Send() {
  // The reviewed arguments go out unless the request can supply newer revisions.
  if (!game.session->SystemAction(plan->Action(), request.newest ? request.newest() : plan->Arguments())) {
    Drop();
    return SetMessage(LL("A művelet nem indult el. Frissítsd az adatokat, majd válaszd ki újra.",
                         "It didn't start. Refresh, then choose it again."));
  }
  // Only once the session has taken the action; a refused one has been dropped above.
  plan->MarkSent();
  SetMessage(LL("A kérés elküldve; az eredményt a szerver friss adatai alapján ellenőrizd.",
                "Sent. The server's next data tell what came of it."));
  request.sent();
}

std::string_view SystemReview::StateText() const {
  if (plan && plan->Sent())
    return LL("A kérés elküldve. A készletet, pontokat és az eredményt kizárólag a szerver frissíti.",
              "Sent. Only the server changes your things and points, and tells the result.");
  return CanSend()
             ? LL("Jóváhagyás előtt ellenőrizd a tárgyat és az árat. Nem ismételjük meg automatikusan a "
                  "kérést.",
                  "Check the item and its price before you confirm. The request is never repeated by itself.")
             : LL("Az adatok megváltoztak, vagy lejárt a jóváhagyás. Válaszd ki újra a műveletet.",
                  "Something has changed, or this has expired. Choose it again.");
}

PanelRow SystemReview::Row() {
  return {.names = {panel},
          .draw = [this] { SystemReviewGUI(); },
          .gone = [this] { Drop(); },
          .back =
              [this] {
                // Drop keeps this name, so Back still works after the plan is gone.
                if (request.back.empty()) return false;
                OpenPanel(request.back);
                return true;
              }};
}

void SystemReview::SystemReviewGUI() {
  const std::string change =
      plan ? plan->Description()
           : std::string(LL("A műveleti terv már nem érhető el.", "There is nothing to confirm any more."));
  Description207({282, 158, 742, 165}, change, scroll, 18);
  Text({282, 330, 742, 94}, StateText(), 17);
  if (confirmation.Button({282, 451, 742, 50},
                          LL("Jóváhagyom · egy kérés elküldése", "Confirm · send one request"), change,
                          CanSend()))
    Send();
  if (UiButtonV158({282, 558, 742, 45}, LL("Vissza", "Back"))) TryCloseJourneyPanel();
}
