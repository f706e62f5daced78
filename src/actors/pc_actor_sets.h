#pragma once
#include <string>
#include <vector>

#include "actors/actor_tables.h"

struct PcActorSet;
struct QzPcActor;

// The newer layers of the actor catalogue: actors and mounts with textures of their own, how they move, and
// where they can be hit. Each is checked whole before it changes a table; whatever is wrong is a FormatError.
struct QzActorSetV122 {
  static void Append(ActorPaths& paths, ActorTables& tables, const std::string& text);
};
// `set`: one of `pcActorSets`
void AppendPcActors(ActorPaths& paths, ActorTables& tables, const PcActorSet& set, const std::string& text,
                    const std::string& defenders);

// How actors of such a set look and move; they have been checked.
void AddPcActors(ActorTables& tables, const std::vector<QzPcActor>& entries);
