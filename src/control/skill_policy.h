#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

struct QzSkillTerrainPolicy {
  static int Encode(std::optional<uint8_t> attribute);  // of the ground there; none: not known
  static bool RequiresContext(int skill);               // it can't be cast without
};

struct QzSkillPresentationPolicy {
  // Only the skill panel casts while it is open.
  static bool Allowed(std::string_view panel, bool fromJournal);
};
