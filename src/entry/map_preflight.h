#pragma once
#include <functional>
#include <string>

#include "assets/map_metadata.h"

// Whether the content has the part of the world in which a character waits, so that nobody enters one that
// can't be shown. Nothing is ever changed for a character because of it.
struct QzCharacterMapPreflight {
  struct Result {
    bool PositionKnown = false;
    bool CanEnter = false;
    std::string Map;     // empty: none was found
    std::string Reason;  // for the player, in Hungarian
  };
  using Reader = std::function<std::string(const std::string& path)>;  // throws for what isn't there

  static Result Inspect(int x, int y, const Reader& read);  // the character's place, cm

 private:
  static Result Tile(const QzMapMetadata& map, int x, int y, const Reader& read);
};
