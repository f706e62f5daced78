#pragma once
#include <optional>

struct QzSkills;

struct QzSkillTimingV143 {
  // How long a class performs a skill, s. None: it has no such skill.
  static std::optional<float> TryDuration(int race, int skill, int grade);
};

// The cast that runs now, as the server tells it.
struct QzSkillCastClockV143 {
  float duration = 0, age = 0;  // s

  static std::optional<QzSkillCastClockV143> TryGet(const QzSkills& skills, int skill);
};
