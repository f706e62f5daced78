/*
 * Checks the server's movement documents before they are used. Both share the test of the actor's
 * numbers and position, then add their own.
 */
#include "session/movement_documents.h"

#include <algorithm>
#include <array>
#include <string_view>

#include "session/snapshot_policy.h"

namespace {

constexpr float smallestLimitCm = 20, largestLimitCm = 33020;
constexpr std::array<std::string_view, 5> refusals{"not_ready", "rate", "step", "transport", "invalid"};

bool FitsInUnsigned(int64_t value) { return value >= 0 && value <= UINT32_MAX; }

// A template, because the two documents have these fields in common but no base class.
template <class Document>
bool BelongsToAnActor(const Document& document) {
  return document.known && document.worldEpoch >= 0 && document.id > 0 && FitsInUnsigned(document.id) &&
         FitsInUnsigned(document.positionRevision) && FitsInUnsigned(document.mountVnum) &&
         QzSnapshotPolicy::Position(document.x, document.y);
}

}  // namespace

bool QzMovementWindow::Valid() const {
  // A limit that is NaN fails both comparisons and makes the window invalid.
  return BelongsToAnActor(*this) && limitCm >= smallestLimitCm && limitCm <= largestLimitCm;
}

bool QzMoveReceipt::Valid() const {
  // Flag and reason must agree: an accepted move with the reason "rate" is invalid.
  return BelongsToAnActor(*this) && serial >= 1 &&
         (accepted ? reason == "accepted" : std::ranges::find(refusals, reason) != refusals.end());
}
