#pragma once
#include <optional>

struct QzSkills;

// A skill has a look for each of its grades but the highest, which shares one.
inline constexpr int highestGrade = 5, highestVisualGrade = 4;
constexpr int VisualGrade(int grade) {
  if (grade < 0) return -1;
  return grade < highestVisualGrade ? grade : highestVisualGrade;
}

struct QzSkillTimingV143 {
  // How long a class performs a skill, s. None: it has no such skill.
  static std::optional<float> TryDuration(int race, int skill, int grade);
};

// The cast that runs now, as the server tells it.
struct QzSkillCastClockV143 {
  float duration = 0, age = 0;  // s

  static std::optional<QzSkillCastClockV143> TryGet(const QzSkills& skills, int skill);
};
