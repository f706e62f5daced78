#pragma once
#include <string>
#include <string_view>

#include "actors/actor_tables.h"

// What the catalogues tell of mounts. Each document is checked whole before it changes the tables.

// The newest ones, which all have to be there. Whatever is wrong is a FormatError.
struct QzMountActorSetV108 {
  static int Append(ActorPaths& paths, ActorTables& tables, std::string_view text);
};
// What they do while their riders strike, and how fast others run. Whatever is wrong is an ArgumentError.
struct QzMountCombatCatalogue {
  static void Append(ActorTables& tables, const std::string& text);
};
struct QzMountMovementCatalogue {
  static void Append(ActorTables& tables, const std::string& text);
};

inline bool IsMountSpeed(float speed) { return speed >= 0.1f && speed <= 30; }  // m/s
