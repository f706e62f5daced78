/*
 * Runs an update search that the player starts by hand. Begin opens the review screen once the
 * module agrees, ObserveUpdates248 follows the module through StartUp while it is open, and Return
 * closes it. The state lives in StartUp, so this check and the boot display share it.
 */
#include "core/update_check.h"

#include "core/start_up.h"
#include "core/update_module.h"
#include "core/update_room.h"
#include "engine/engine.h"
#include "game/game.h"
#include "ui/ui.h"

namespace {
constexpr double pollPause = 0.2, longSearch = 30;  // s
}

bool UpdateCheck::Begin() {
  // With the screen already open the module isn't asked again, and a refusal leaves the state
  // untouched.
  if (reviewScreen248 || !game.updates->NativeButton248("inspect248")) return false;
  reviewScreen248 = true;
  begun = game.GetEngine().clock.Now();
  game.startUp->bootState = "checking";
  game.startUp->bootError.clear();
  game.updateRoom->entryStatus248.clear();
  return true;
}

bool UpdateCheck::TakesLong() const { return game.GetEngine().clock.Now() - begun > longSearch; }

// A search that never ends needn't let go.
void UpdateCheck::Return() {
  const bool released = game.updates->NativeButton248("return248", false);
  // During "checking" the screen closes even if the module refuses; in other states it waits for
  // the module's consent.
  if (released || game.startUp->bootState == "checking") reviewScreen248 = false;
}

// A failure shows in the update room, and the next poll may mend it.
void UpdateCheck::ObserveUpdates248() {
  const double now = game.GetEngine().clock.Now();
  if (!reviewScreen248 || now < nextPoll) return;
  nextPoll = now + pollPause;
  game.startUp->FollowModule("UPDATE_BRIDGE");
  if (game.startUp->bootState != "entry-return") return;
  Return();
  // The result is told only once the screen has closed. Otherwise a later poll tries again.
  if (!reviewScreen248) TellResult();
}

void UpdateCheck::TellResult() const {
  SetMessage(
      game.startUp->reviewResult248 == "current"
          ? LL("Nincs újabb programfrissítés. Indulhat a játék.", "Your app is up to date. Ready to play.")
          : LL("Most a jelenlegi verzióval játszol. A javítást később a Frissítések gombbal éred el.",
               "Continuing with this version. Open Updates when you are ready."));
}
