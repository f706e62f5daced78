/*
 * Sorts ground attributes into codes and decides which skills need known ground and which open
 * panels let a skill through.
 */
#include "control/skill_policy.h"

#include <algorithm>

namespace {

constexpr uint8_t markedGround = 4;
constexpr int anywhere[] = {3, 4, 19, 34, 49, 63, 64, 65, 79, 94, 95, 96, 109, 110, 111};

}  // namespace

// With attribute 5 the bit 4 is set, giving 2; attribute 3 gives 1.
int QzSkillTerrainPolicy::Encode(std::optional<uint8_t> attribute) {
  if (!attribute) return 0;
  return *attribute & markedGround ? 2 : 1;
}

bool QzSkillTerrainPolicy::RequiresContext(int skill) {
  return std::ranges::find(anywhere, skill) == std::end(anywhere);
}

bool QzSkillPresentationPolicy::Allowed(std::string_view panel, bool fromJournal) {
  return panel.empty() || (fromJournal && panel == "Képességek");
}
