#pragma once
#include <string>

#include "actors/actor_tables.h"

// Where the oldest set of actors can be hit, who of it has a clip for that, and how fast the newest mounts
// run. The whole document is checked before it changes the tables; whatever is wrong is an ArgumentError.
struct QzCombatActorProfilesV125 {
  static void Append(const ActorPaths& paths, ActorTables& tables, const std::string& text);
};
