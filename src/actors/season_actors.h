#pragma once
#include <string>

#include "actors/actor_tables.h"

// Who comes with the winter's feast. The whole document is checked before it changes a table; whatever is
// wrong is a FormatError.
struct QzSeasonActors259 {
  static void Append(ActorPaths& paths, ActorTables& tables, const std::string& text);
};
