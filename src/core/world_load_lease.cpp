/*
 * Tells whether a load still fits the present generation, own actor, epoch and stage; without a
 * snapshot it never does.
 */
#include "core/world_load_lease.h"

#include "session/snapshot_policy.h"
#include "session/world_document.h"

bool QzWorldLoadLease::Current(int generation, const QzWorldSnapshot* snapshot,
                               std::string_view stage) const {
  return generation == Generation && Owner > 0 && snapshot && snapshot->main && snapshot->main->id == Owner &&
         snapshot->worldEpoch == Epoch && QzSnapshotPolicy::HasWorld(stage);
}
