/*
 * Finds a skill by its id, and reads from successive skill documents how a request to raise it
 * went, measured against the level it had before.
 */
#include "development/skill_answer.h"

#include <algorithm>

#include "development/skill_rules.h"
#include "engine/base/find.h"
#include "session/skills_document.h"

const QzSkill* FindSkill(const QzSkills& skills, int id) {
  for (const auto* list : {&skills.skills, &skills.readerSupports207})
    if (const auto* found = FindIn(*list, id, &QzSkill::id)) return found;
  return nullptr;
}

SkillAnswer::SkillAnswer(const QzSkill& before) : skill(before.id), level(before.level) {}

// While it reads automatically, the server tells of each step, and goes on.
SkillAnswer::State SkillAnswer::Observe(const QzSkills& told) {
  const QzSkill* now = FindSkill(told, skill);
  if (!now) return State::Unheard;
  if (now->upgradeReason == QzSkillDevelopment::waits) {
    // The exchange stands first so that `begun` is set whatever the revision is. The same document
    // seen again is no news.
    const bool news = !std::exchange(begun, true) || told.revision != revision;
    revision = told.revision;
    return news ? State::Goes : State::Unheard;
  }
  if (now->level > level) return State::Raised;
  return begun ? State::Unchanged : State::Unheard;
}
