#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Rewards of dungeons, which the content's tables don't describe.

struct QzVirtualReward245 {  // points, as if they were a thing
  static bool Known(int64_t item) { return item == 970010; }
  static std::string_view Name(bool english);
  static std::string_view Description(bool english);
};

// Empty: it is none.
std::string_view DungeonOutfitName(int64_t item, bool english);
std::string DungeonOutfitDescription(int64_t item, bool english);

struct QzRewardArt245 {
  static std::string Path(int64_t item);  // of its icon; empty: the tables tell
};
