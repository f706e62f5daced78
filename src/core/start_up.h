#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/update_module.h"
#include "engine/scene/routine.h"

class QzMorvGame;

// Waits until the phone has complete and current content, then opens the game.
// What the update module reports is kept here for the boot display.
class StartUp {
 public:
  explicit StartUp(QzMorvGame& game) : game(game) {}

  void Poll();      // each frame until the game is ready
  void TryAgain();  // after a failure, once the module works on it

  // Takes over what the update module says, and answers it. A failure is the state "error" with this code.
  void FollowModule(std::string_view failureCode);
  void GetSnapshot248(const QzUpdateSnapshot& snapshot);

  std::string bootState = "starting";
  std::string bootError;                 // code of the last failure; empty: none
  int64_t bootBytes = 0, bootTotal = 0;  // total 0: not known
  int64_t bootRate205 = 0;               // bytes each second
  bool bootTransfer223 = false;
  bool contentDone237 = false;       // new content was activated in place
  bool sourceCanInstall237 = false;  // the phone lets this application install packages

  bool available249 = false;  // there is an update
  bool require248 = false;    // without it one can't play
  bool laterAllowed248 = false;
  std::string reviewResult248;  // of a manual check; "current": nothing newer

 private:
  Routine BootstrapRoutine();
  void BeginUpdates();
  bool PollUpdates();  // false: nothing more to wait for
  void ScheduleContentCheck();
  void Fail(std::string_view code);

  QzMorvGame& game;
  StartedRoutine bootstrap;
  bool nativeStarted248 = false;  // the module was asked to begin
  double accessPoll248 = 0;       // s; earliest next look at the phone's permission
};
