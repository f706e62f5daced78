/*
 * Keeps the own steps inside the window around the server's centre and tells new server messages
 * from late ones. Reset ties the state to one world and actor; after it, documents, windows and
 * receipts share one revision that can only rise, so an older place can't undo a newer one.
 */
#include "control/owned_movement.h"

#include <algorithm>
#include <cmath>

#include "session/world_document.h"

namespace {

constexpr float edge = 2;        // cm that a step keeps away from the window's edge
constexpr float sendEdge = 1.5;  // cm; less, so that what has been walked can always be told

double FromCentre(const QzMovementWindow& window, double x, double y) {
  return std::hypot(x - window.x, y - window.y);
}

bool Usable(const QzMovementWindow& window, double x, double y) {
  return window.Valid() && window.ready && std::isfinite(x) && std::isfinite(y);
}

}  // namespace

float QzMovementTiming::Advance(const QzMovementWindow& window, double x, double y, float desired) {
  if (!Usable(window, x, y) || !std::isfinite(desired) || desired <= 0) return 0;
  // The distance to the centre grows at most by the step's length, so this room holds for any
  // direction. With a limit of 100 cm and the player 60 cm out, (100 - 2 - 60) * 0.01 leaves 0.38
  // m; beyond the edge the result is 0.
  const double room = (double{window.limitCm - edge} - FromCentre(window, x, y)) * 0.01;
  return static_cast<float>(std::max(0.0, std::min(double{desired}, room)));
}

bool QzMovementTiming::CanSend(const QzMovementWindow& window, double x, double y) {
  return Usable(window, x, y) && FromCentre(window, x, y) <= window.limitCm - sendEdge;
}

void QzOwnedMovement::Reset(int64_t world, int64_t actor, int64_t correction) {
  epoch = world;
  owner = actor;
  revision = correction;
  serial = -1;
}

bool QzOwnedMovement::Owns(const QzWorldSnapshot& state) const {
  return state.main && state.worldEpoch == epoch && state.main->id == owner;
}

bool QzOwnedMovement::TakeCorrection(const QzWorldSnapshot& state) {
  if (!Owns(state) || state.positionRevision <= revision) return false;
  revision = state.positionRevision;
  return true;
}

bool QzOwnedMovement::ObserveWindow(const QzMovementWindow& window, const QzWorldSnapshot& state,
                                    bool& correction) {
  correction = false;
  if (!Owns(state) || !window.Valid() || window.worldEpoch != epoch || window.id != owner ||
      window.positionRevision < revision)
    return false;
  // With revision 7 held, a window of 6 is dropped, 7 counts without moving the player, and 8
  // counts as a correction.
  correction = window.positionRevision > revision;
  revision = window.positionRevision;
  return true;
}

bool QzOwnedMovement::Accept(const QzMoveReceipt& receipt, const QzWorldSnapshot& state) {
  // The serial must rise, so a repeated answer counts once, while an equal position revision is
  // fine.
  if (!Owns(state) || !receipt.Valid() || receipt.worldEpoch != epoch || receipt.id != owner ||
      receipt.serial <= serial || receipt.positionRevision < revision)
    return false;
  serial = receipt.serial;
  revision = receipt.positionRevision;
  return true;
}
