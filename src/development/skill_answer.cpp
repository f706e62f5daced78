#include "development/skill_answer.h"

#include <algorithm>

#include "development/skill_rules.h"
#include "session/skills_document.h"

namespace {
constexpr double patience = 8;  // s
}

const QzSkill* FindSkill(const QzSkills& skills, int id) {
  for (const auto* list : {&skills.skills, &skills.readerSupports207})
    if (const auto found = std::ranges::find(*list, id, &QzSkill::id); found != list->end()) return &*found;
  return nullptr;
}

SkillAnswer::SkillAnswer(const QzSkills& before, const QzSkill& skill, double now)
    : skill(skill.id), level(skill.level), revision(before.revision), heard(now) {}

// While it reads automatically, the server tells of each step, and goes on.
SkillAnswer::Result SkillAnswer::Observe(const QzSkills& told, double now) {
  if (told.revision != revision) {
    revision = told.revision;
    answered = true;
    heard = now;
  }
  const QzSkill* after = FindSkill(told, skill);
  if (answered && after && after->upgradeReason != QzSkillDevelopment::waits)
    return after->level > level ? Result::Raised : Result::Unchanged;
  return now > heard + patience ? Result::Late : Result::Waiting;
}
