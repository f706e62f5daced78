#pragma once
#include <string>
#include <string_view>

#include "actors/actor_tables.h"

// The layers of the actor catalogue that tell nothing but folders. Each is checked whole before it changes
// the table, and refuses actors that the table has already. Whatever is wrong is a FormatError. They return
// how many actors they brought.
struct QzActorCatalogue {
  static int AppendV054(ActorPaths& current, std::string_view text);
  static int AppendV055(ActorPaths& current, std::string_view text);
  static int ReplaceV058(ActorPaths& current, std::string_view text);  // the one that may know them already
  static int AppendV061(ActorPaths& current, std::string_view text);
  static int AppendAliasesV085(ActorPaths& current, std::string_view text);
  static int AppendOriginalsV086(ActorPaths& current, std::string_view text);
  static int AppendOriginalsV088(ActorPaths& current, std::string_view text);
  static int AppendOriginalKelvorsV093(ActorPaths& current, std::string_view text);
  static int AppendOriginalKelvorsV093Extra(ActorPaths& current, std::string_view text);
  static void LoadActorAliases267(ActorPaths& current, ActorTables& tables, const std::string& text);
};
