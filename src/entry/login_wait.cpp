/*
 * Tracks a login under way and times the wait for the server. Begin refuses while something is
 * pending; a later stage or Cancel frees it again.
 */
#include "entry/login_wait.h"

#include "session/snapshot_policy.h"

namespace {
constexpr double probeLimit = 20, limit = 40;  // s
}

bool QzLoginJourney::Begin(std::string_view stage) {
  if (pending || !QzSnapshotPolicy::SignsIn(stage)) return false;
  return pending = true;
}

void QzLoginJourney::Observe(std::string_view stage) {
  if (QzSnapshotPolicy::ChoosesCharacter(stage) || stage == "playing" || stage == "error") pending = false;
}

bool QzLoginWait::Begin(Operation operation, double now) {
  if (operation == Operation::None || active != Operation::None) return false;
  active = operation;
  started = now;
  return true;
}

bool QzLoginWait::Answered(std::string_view stage, bool loadsWorld) const {
  if (stage == "error" || stage == "playing" || loadsWorld) return true;
  if (active == Operation::Account) return QzSnapshotPolicy::ChoosesCharacter(stage);
  // Character and Creation end by the general answers above alone.
  return active == Operation::Probe && stage == "checked";
}

bool QzLoginWait::Expired(std::string_view stage, bool loadsWorld, double now) {
  if (active == Operation::None) return false;
  if (Answered(stage, loadsWorld)) {
    Cancel();
    return false;
  }
  // A probe begun at 100 expires at 120, anything else at 140. A clock that reads earlier than the
  // start counts as expired, too.
  return now < started || now - started >= (active == Operation::Probe ? probeLimit : limit);
}
