/*
 * Brings the game from switching on to a loaded state, as a routine that Poll starts and restarts.
 * The routine asks the update module to begin, follows its snapshots until content is ready or
 * something fails, and then initializes the game. The state string steers all of this: the
 * module's reports overwrite it, and "error" stops the restarts until TryAgain. UpdateCheck uses
 * FollowModule as well, outside the routine.
 */
#include "core/start_up.h"

#include "core/content_update.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "game/game.h"
#include "ui/harbor.h"

namespace {

constexpr double pollPause = 0.1;             // s
constexpr double accessPause = 0.5;           // s
constexpr double contentCheckPause = 15;      // s
constexpr double contentCompleteTime = 1.65;  // s that the player sees it

bool ContentReady(std::string_view state) { return state == "ready" || state == "bundled"; }

}  // namespace

// The routine also ends when the game is switched off, and then begins anew.
void StartUp::Poll() {
  if (bootstrap.Ended() && bootState != "error") bootstrap = game.StartRoutine(BootstrapRoutine());
}

void StartUp::TryAgain() {
  // Leaving "error" is enough: the next Poll finds the ended routine and starts it anew.
  if (bootState == "error") bootState = "checking";
}

Routine StartUp::BootstrapRoutine() {
  contentDone237 = sourceCanInstall237 = false;
  bootState = "checking";
  bootError.clear();
  // Two frames pass before the module is called, so the display can show "checking".
  co_await NextFrame();
  co_await NextFrame();

  BeginUpdates();
  while (PollUpdates()) co_await Seconds(pollPause);
  if (!ContentReady(bootState)) co_return;

  if (contentDone237) {
    bootState = "content-complete";
    LogInfo("QZ_CONTENT237_RELOADING_IN_PLACE");
    co_await Seconds(contentCompleteTime);
  }
  bootState = "loading";
  // Gives the display a frame with "loading" before the game is initialized in one go.
  co_await NextFrame();
  try {
    game.InitializeGame();
    game.gameBootReady = true;
  } catch (const std::exception&) {
    Fail("BOOT_ASSETS");
  }
}

void StartUp::BeginUpdates() {
  // The flag is set before the call, so begin is asked for once; a later run of the routine goes
  // straight to polling.
  if (std::exchange(nativeStarted248, true)) return;
  try {
    game.updates->begin();
  } catch (const std::exception&) {
    Fail("UPDATE_BRIDGE");
  }
}

bool StartUp::PollUpdates() {
  // Keeps a failure of BeginUpdates from being overwritten by the next snapshot.
  if (bootState == "error") return false;
  FollowModule("UPDATE_STATE");
  if (bootState == "cancelled") bootState = "error";
  if (ContentReady(bootState)) ScheduleContentCheck();
  // Tests the state afresh, because ScheduleContentCheck may just have turned "ready" into
  // "error".
  return bootState != "error" && !ContentReady(bootState);
}

// The module may have started the game without asking for newer content.
void StartUp::ScheduleContentCheck() {
  try {
    const bool reused = game.updates->takeReused250();
    if (reused || !bootError.empty()) game.contentUpdate->CheckAfter(contentCheckPause);
  } catch (const std::exception&) {
    Fail("UPDATE_STATE");
  }
}

void StartUp::FollowModule(std::string_view failureCode) {
  try {
    double now = game.GetEngine().clock.Now();
    // Uses the state of the previous snapshot. After a look at 10.0 s the next comes at 10.5 s at
    // the earliest.
    if (QzHarbor248::Offered(bootState) && now >= accessPoll248) {
      accessPoll248 = now + accessPause;
      game.updates->refreshAccess248();
    }

    QzUpdateSnapshot snapshot = game.updates->snapshot();
    GetSnapshot248(snapshot);
    contentDone237 = snapshot.activatedContent237;

    // Judges the state just taken over, and repeats with each poll while it lasts.
    if (bootState == "apk-ready" || bootState == "install-permission") game.updates->installAutomatic();
  } catch (const std::exception&) {
    Fail(failureCode);
  }
}

// Leaves contentDone237 alone; FollowModule sets that itself.
void StartUp::GetSnapshot248(const QzUpdateSnapshot& snapshot) {
  bootState = snapshot.state;
  bootError = snapshot.error;
  bootBytes = snapshot.completed;
  bootTotal = snapshot.total;
  bootRate205 = snapshot.bytesPerSecond;
  bootTransfer223 = snapshot.transferStarted223;
  sourceCanInstall237 = snapshot.sourceCanInstall237;
  available249 = snapshot.available249;
  require248 = snapshot.required248;
  laterAllowed248 = snapshot.later248;
  reviewResult248 = snapshot.result248;
}

void StartUp::Fail(std::string_view code) {
  bootState = "error";
  bootError = code;
}
