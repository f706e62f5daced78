/*
 * Follows the update module's phases in a routine that spans many frames, from the probe to the
 * relaunch. TickContent250 starts it when a check is wanted and due and the entry screen is free.
 * Begin asks for the probe, Follow takes the ordinary phases, and the loop itself takes those that
 * hold the screen. While block250 is set, QzMorvGame::Update goes no further than the tick, so
 * this routine alone decides when the game moves again.
 */
#include "core/content_update.h"

#include <algorithm>

#include "core/start_up.h"
#include "core/update_check.h"
#include "core/update_module.h"
#include "core/world_load.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "entry/entry.h"
#include "entry/sign_in.h"
#include "game/game.h"
#include "session/snapshot_policy.h"
#include "ui/ui.h"

namespace {

// Seconds
constexpr double pollPause = 0.12, refusalPause = 15, entryPause = 1, safetyPause = 0.5;
constexpr double rangePause = 30;         // until content that this program can use is looked for again
constexpr double noticeTime = 2.5;        // that the player sees before the application starts anew
constexpr double longestFrameSeen = 0.1;  // of that time

}  // namespace

// The routine also ends when the game is switched off. The module goes on meanwhile, so it is followed again.
void ContentUpdate::TickContent250() {
  if (!watching250) {
    if (!wanted250 || !retry.Due(game.GetEngine().clock.Now()) || !SafeEntry250()) return;
    // Cleared before the routine starts, because Begin, Follow and Failed set it again when
    // another check is needed.
    wanted250 = false;
    watching250 = true;
  }
  if (routine.Ended()) routine = game.StartRoutine(ForegroundContent250());
}

void ContentUpdate::PauseContent250(bool paused) {
  // Only the step from background to foreground asks for a check; a repeated call with false
  // changes nothing.
  if (!paused && !foreground250) CheckAfter(0);
  foreground250 = !paused;
}

void ContentUpdate::CheckAfter(double seconds) {
  wanted250 = true;
  retry.next = game.GetEngine().clock.Now() + seconds;
}

bool ContentUpdate::SafeEntry250() const {
  return game.gameBootReady && foreground250 && !game.worldLoad->Loading() &&
         !game.updateCheck->reviewScreen248 && QzSnapshotPolicy::SignsIn(game.Stage()) &&
         !game.entry->signIn->Waiting() && !KeyboardOpen();
}

Routine ContentUpdate::ForegroundContent250() {
  bool outOfRange = false;
  bool going = Begin();
  while (going) {
    const std::string phase = Phase();
    if (phase == "incompatible" || (phase == "failed" && outOfRange)) {
      while (!SafeEntry250()) co_await Seconds(safetyPause);
      // Stays set for the rest of the routine: if the next probe ends in "failed", the loop comes
      // back here and waits another 30 s, instead of ending through Failed and lifting the block.
      outOfRange = true;
      Block("content-range");
      co_await Seconds(rangePause);
      if (SafeEntry250()) game.updates->NativeButton248("probe250");
    } else if (phase == "committed") {
      Block("content-complete");
      // Counts only frames in which the application is in front and focused, each for 0.1 s at
      // most. A stall of 3 s adds 0.1, so the notice stays for about 25 frames or more.
      for (double seen = 0; seen < noticeTime;) {
        co_await NextFrame();
        const Engine& engine = game.GetEngine();
        if (foreground250 && engine.Focused()) seen += std::min(engine.clock.Delta(), longestFrameSeen);
      }
      game.GetEngine().preferences.Save();
      game.updates->relaunch250(game.language == "en");
      co_await Seconds(pollPause);
    } else if (phase == "manual") {  // the player has to start the application
      Block("content-complete");
      // Never true, so the block stays until the routine is ended from outside.
      co_await Until([] { return false; });
    } else {
      going = Follow(phase);
      if (going) co_await Seconds(pollPause);
    }
  }
  watching250 = block250 = false;
}

bool ContentUpdate::Begin() {
  const std::string phase = Phase();
  // A module that is already past "idle", say at "applying" after the routine was cut off, gets no
  // new probe and is simply followed.
  if ((phase != "idle" && phase != "failed") || game.updates->NativeButton248("probe250")) return true;
  CheckAfter(refusalPause);
  return false;
}

bool ContentUpdate::Follow(const std::string& phase) {
  if (phase == "idle") {
    retry.Succeeded();
    return false;
  }
  if (phase == "failed") {
    Failed();
    return false;
  }
  if (phase == "found") {
    if (!SafeEntry250()) {
      // The phase stays with the module, so the next check can go straight on from "found" once
      // the entry screen is free.
      CheckAfter(entryPause);
      return false;
    }
    if (game.updates->NativeButton248("apply250")) Found();
  } else if (phase == "applying") {
    ShowProgress();
  }
  return true;
}

void ContentUpdate::Found() {
  Block("download");
  StartUp& boot = *game.startUp;
  boot.bootError.clear();
  boot.bootTransfer223 = true;
  boot.bootBytes = boot.bootTotal = 0;
}

// The display just stands still while the module says nothing.
void ContentUpdate::ShowProgress() {
  try {
    const QzUpdateSnapshot snapshot = game.updates->snapshot();
    StartUp& boot = *game.startUp;
    boot.bootState = snapshot.state;
    boot.bootBytes = snapshot.completed;
    boot.bootTotal = snapshot.total;
    boot.bootRate205 = snapshot.bytesPerSecond;
  } catch (const std::exception&) {
  }
}

void ContentUpdate::Failed() {
  // block250 is still set here if the player saw the download, as the routine clears it only after
  // its loop. A failed probe in the background stays silent.
  if (block250)
    SetMessage(LL("A letöltés megszakadt. A meglévő játékadatok megmaradtak.",
                  "Download interrupted. Your existing game data is safe."));
  wanted250 = true;
  retry.Failed(game.GetEngine().clock.Now());
}

void ContentUpdate::Block(std::string_view bootState) {
  block250 = true;
  game.startUp->bootState = bootState;
}

// A module that can't be asked has failed.
std::string ContentUpdate::Phase() const {
  try {
    return game.updates->phase250();
  } catch (const std::exception&) {
    return "failed";
  }
}
