/*
 * Leads a world from Covered through Priming to Open, or to Failed. Prepared, Observe and
 * CompleteFrame ignore leases other than the one given to Begin.
 */
#include "core/world_reveal_gate.h"

namespace {
constexpr double longestWait = 12;  // s for the own character
}

void QzWorldRevealGateV139::Begin(const QzWorldLoadLease& lease) {
  Reset();
  state = State::Covered;
  identity = lease;
}

void QzWorldRevealGateV139::Prepared(const QzWorldLoadLease& lease) {
  if (Covered() && lease == identity) mapPrepared = true;
}

bool QzWorldRevealGateV139::Observe(const QzWorldLoadLease& lease, const View& view, double now) {
  if (state != State::Covered || lease != identity) return false;
  if (!view.playing || !view.mapReady || !mapPrepared) return false;
  // The wait starts at the first call with the map prepared and the game playing: from 40, it
  // fails at 52.
  if (actorsSince < 0) actorsSince = now;
  if (view.ownRenderable && view.cameraReady) {
    state = State::Priming;
    return true;
  }
  if (now - actorsSince >= longestWait) state = State::Failed;
  return false;
}

bool QzWorldRevealGateV139::CompleteFrame(const QzWorldLoadLease& lease) {
  if (!Priming() || lease != identity) return false;
  state = State::Open;
  return true;
}

void QzWorldRevealGateV139::Fail() {
  if (Covered()) state = State::Failed;
}
