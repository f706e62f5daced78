/*
 * Draws the settings row that switches between peace and free fight, and sends the wish to the
 * server. Leaving peace takes two taps: the first opens a window of a few seconds, the second
 * sends the request once the warning has been read. The way back takes one tap. Mode has to run
 * first in each drawing, as it drops times that belong to another character or world.
 */
#include "platform/combat_mode.h"

#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "game/game.h"
#include "platform/settings_widgets.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr int peace = 0, freeFight = 2, safeZone = 3, last = 4, unknown = -1;
constexpr double toConfirm = 6, betweenRequests = 1;  // s

}  // namespace

int CombatMode::Mode() {
  const QzActorSnapshot* own = game.state && game.state->main ? &*game.state->main : nullptr;
  const int64_t owner = own ? own->id : -1, epoch = game.state ? game.state->worldEpoch : -1;
  // A question begun for one character or world can't be confirmed for another, and a wait doesn't
  // carry over either.
  if (owner != pkOwner257 || epoch != pkEpoch257) pkReviewUntil257 = pkWaitUntil257 = 0;
  pkOwner257 = owner;
  pkEpoch257 = epoch;
  return own ? own->pkMode257 : unknown;
}

std::string_view CombatMode::Offer(int mode) const {
  const double now = game.GetEngine().clock.Now();
  if (mode == safeZone) return LL("Védett", "Protected");
  if (mode < peace || mode > last) return LL("Állapotra vár", "Waiting");
  // Tested before the mode, so a request just sent shows whichever way it went. Modes 1 and 4 fall
  // through to the last line and are offered free mode, as peace is.
  if (now < pkWaitUntil257) return LL("Kérés elküldve", "Requested");
  if (mode == freeFight) return LL("Békés mód", "Peace mode");
  return now < pkReviewUntil257 ? LL("Megerősítem", "Confirm") : LL("Szabad mód", "Free mode");
}

void CombatMode::ModeSetting257(const Rect& row) {
  const int mode = Mode();
  const double now = game.GetEngine().clock.Now();
  const bool confirms = mode != freeFight && now < pkReviewUntil257;
  reading.LookAt(confirms);
  const gui::Keep keep;
  // The range test also guards the pointer: without an own character the mode is -1, and main is
  // not reached.
  gui::enabled = gui::enabled && mode >= peace && mode <= last && mode != safeZone &&
                 !game.state->main->dead && !game.offline && now >= pkWaitUntil257 &&
                 (!confirms || reading.Done());
  const std::string_view hint =
      mode == freeFight ? LL("Szabad mód aktív. Visszaválthatsz békés módra.",
                             "Free mode is active. You can return to peace mode.")
                        : LL("A szabad mód párbaj nélkül is engedhet támadni. Védett területen nem.",
                             "Free mode may allow attacks without a duel. Not in safe zones.");
  if (!Link246(row, LL("Játékosok elleni harc", "Player combat"), hint, Offer(mode))) return;
  // A tap at 100 s only opens the question until 106 s. A second tap within that time sends the
  // request; a later one opens the question anew.
  if (mode != freeFight && !confirms)
    pkReviewUntil257 = now + toConfirm;
  else
    Ask(mode == freeFight ? peace : freeFight);
}

void CombatMode::Ask(int mode) {
  // Cleared before sending, so a request that fails has to be confirmed again as well.
  pkReviewUntil257 = 0;
  if (!game.session->SystemAction("pkmode257", {LowBits(game.state->worldEpoch), mode}))
    return SetMessage(LL("A módváltás most nem küldhető el.", "The mode change cannot be sent now."));
  pkWaitUntil257 = game.GetEngine().clock.Now() + betweenRequests;
  SetMessage(LL("Harcmódváltás elküldve; a szerver igazolja vissza.",
                "Combat mode requested; waiting for the server."));
}
