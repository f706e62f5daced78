#include "combat/skill_timing.h"

#include <algorithm>

#include "assets/fixed_effects.h"
#include "session/skills_document.h"

namespace {

constexpr int shortestCast = 400, longestCast = 6000;  // ms

struct Performance {
  int skill, milliseconds;
};
constexpr Performance performances[] = {
    {1, 1334},  {2, 2000},  {3, 2667},   {4, 2000},   {5, 800},    {6, 2000},   {16, 1667},  {17, 2000},
    {18, 2000}, {19, 2000}, {20, 1400},  {21, 2000},  {31, 1334},  {32, 1500},  {33, 1400},  {34, 1334},
    {35, 1500}, {36, 1500}, {46, 2000},  {47, 2000},  {48, 2000},  {49, 1167},  {50, 2000},  {51, 1000},
    {61, 1534}, {62, 1334}, {63, 2000},  {64, 2000},  {65, 2000},  {66, 2000},  {76, 1467},  {77, 1500},
    {78, 2000}, {79, 2000}, {80, 1467},  {81, 2000},  {91, 1500},  {92, 1500},  {93, 1667},  {94, 1667},
    {95, 1667}, {96, 1667}, {106, 1500}, {107, 1001}, {108, 1500}, {109, 1667}, {110, 1667}, {111, 1667}};
constexpr int longerAtLast = 107, itsLastMilliseconds = 1667;  // the one whose last look takes longer

}  // namespace

std::optional<float> QzSkillTimingV143::TryDuration(int race, int skill, int grade) {
  if (grade < 0 || grade > highestGrade || race < 0 || race >= int(2 * classSkills.size())) return {};
  if (!classSkills[race % classSkills.size()].Contains(skill)) return {};
  const auto* found = std::ranges::find(performances, skill, &Performance::skill);
  if (found == std::end(performances)) return {};
  const bool last = VisualGrade(grade) == highestVisualGrade;
  const int time = last && skill == longerAtLast ? itsLastMilliseconds : found->milliseconds;
  return static_cast<float>(time) / 1000;
}

std::optional<QzSkillCastClockV143> QzSkillCastClockV143::TryGet(const QzSkills& skills, int skill) {
  if (skill <= 0 || skill != skills.castId || skills.castGrade < 0 || skills.castGrade > highestGrade ||
      skills.castDurationMs < shortestCast || skills.castDurationMs > longestCast || skills.castAgeMs < 0 ||
      skills.castAgeMs >= skills.castDurationMs)
    return {};
  return QzSkillCastClockV143{static_cast<float>(skills.castDurationMs) / 1000,
                              static_cast<float>(skills.castAgeMs) / 1000};
}
