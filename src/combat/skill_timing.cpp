/*
 * Gives the duration of skills in seconds from two sources: a fixed table, filtered by class and
 * grade, and the cast that the skills document reports as running. Input out of range gives
 * nothing instead of a clamped value, which leaves the fallback to the caller.
 */
#include "combat/skill_timing.h"

#include <algorithm>

#include "assets/fixed_effects.h"
#include "combat/skill_bank.h"
#include "session/skills_document.h"

namespace {

constexpr int shortestCast = 400, longestCast = 6000;  // ms

constexpr int longerAtLast = 107, itsLastMilliseconds = 1667;  // the one whose last look takes longer

}  // namespace

std::optional<float> QzSkillTimingV143::TryDuration(int race, int skill, int grade) {
  // Two races share each class: with n classes, race n has the skills of race 0, and 2n is
  // refused.
  if (grade < 0 || grade > highestGrade || race < 0 || race >= int(2 * classSkills.size())) return {};
  if (!classSkills[race % classSkills.size()].Contains(skill)) return {};
  const auto* found = std::ranges::find(skillTimes, skill, &SkillTime::skill);
  if (found == std::end(skillTimes)) return {};
  // The visual grade decides, not the grade itself; the special time comes out as 1.667 s.
  const bool last = VisualGrade(grade) == highestVisualGrade;
  const int time = last && skill == longerAtLast ? itsLastMilliseconds : found->milliseconds;
  return static_cast<float>(time) / 1000;
}

std::optional<QzSkillCastClockV143> QzSkillCastClockV143::TryGet(const QzSkills& skills, int skill) {
  // An age equal to the duration is already over: 399 of 400 ms gives a clock, 400 of 400 gives
  // none.
  if (skill <= 0 || skill != skills.castId || skills.castGrade < 0 || skills.castGrade > highestGrade ||
      skills.castDurationMs < shortestCast || skills.castDurationMs > longestCast || skills.castAgeMs < 0 ||
      skills.castAgeMs >= skills.castDurationMs)
    return {};
  return QzSkillCastClockV143{static_cast<float>(skills.castDurationMs) / 1000,
                              static_cast<float>(skills.castAgeMs) / 1000};
}
