#pragma once
#include <string>
#include <string_view>

#include "actors/actor_tables.h"

// The layers of the actor catalogue that tell more than folders. Each is checked whole before it changes a
// table; whatever is wrong is a FormatError. Nobody stands in two of them.

// NPCs with clips of their own.
void AppendNpcsV057(ActorPaths& paths, ActorTables& tables, std::string_view text);

// Actors with the looks of others, and the creatures of the dungeons.
struct QzOriginalActorSetV100 {
  static void Append(ActorPaths& paths, ActorTables& tables, std::string_view aliases,
                     std::string_view dungeon);
};

struct QzExtraCreatureCatalogue {
  static void Append(ActorPaths& paths, ActorTables& tables, const std::string& text);
};

// Five foxes with one model. They replace whoever has their numbers, so they come last.
struct QzArcticFoxSet268 {
  static void Append(ActorPaths& paths, ActorTables& tables, const std::string& text);
};

// Who has a clip for being hit. Whatever is wrong is an ArgumentError.
struct QzCombatReactionCatalogue {
  static void Append(ActorTables& tables, std::string_view text);
};
