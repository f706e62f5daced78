/*
 * Answers questions about an actor from the loaded tables, with a fallback where nothing is known.
 * Motions, remaps and defenders are looked up under the actor whose looks are borrowed, while
 * mounts are looked up under their own number. An alias is followed one step, not along a chain.
 */
#include "actors/actor_tables.h"

#include "assets/defending_bodies.h"

int32_t ActorTables::SourceActor267(int32_t id) const {
  const auto alias = actorAliases267.find(id);
  return alias != actorAliases267.end() ? alias->second : id;
}

// An entry of the tables wins, whatever `root` says; the folder matters to the two policies that
// are asked after it.
std::optional<QzNpcMotionPolicy::Entry> ActorTables::MotionOf(int32_t race, const std::string& root) const {
  const int32_t source = SourceActor267(race);
  if (const auto known = motions.find(source); known != motions.end()) return known->second;
  if (auto stationary = QzNpcMotionPolicy::OriginalStationaryV086(source, root)) return stationary;
  return QzNpcMotionPolicy::OriginalV088(source, root);
}

std::string ActorTables::RemapsOf(int32_t race) const {
  const auto known = remaps.find(SourceActor267(race));
  return known != remaps.end() ? known->second : std::string();
}

// The body must be made for this very folder. The pointer is borrowed and the table's shared_ptr
// owns the body, so don't keep it beyond that entry.
const QzDefendingBody* ActorTables::TryDefending(int32_t race, const std::string& root) const {
  const auto known = defenders.find(SourceActor267(race));
  return known != defenders.end() && known->second->root == root ? known->second.get() : nullptr;
}

std::string ActorTables::TryReaction(const std::string& root) const {
  return hurtModels.contains(root) ? HurtClipIn(root) : std::string();
}

float ActorTables::BaseRun(int32_t mount, const std::string& root) const {
  const auto known = mountRuns.find({mount, root});
  return known != mountRuns.end() ? known->second : footRun;
}

// Points into the map and holds until that entry is changed or erased.
const std::string* ActorTables::MountStrike(int32_t mount, int motion, const std::string& root) const {
  const auto known = mountStrikes.find({mount, motion, root});
  return known != mountStrikes.end() ? &known->second : nullptr;
}

// The name is simply appended, so `root` has to end with a slash.
std::string HurtClipIn(const std::string& root) { return root + "damage.gr2"; }
