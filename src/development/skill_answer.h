#pragma once

struct QzSkill;
struct QzSkills;

const QzSkill* FindSkill(const QzSkills& skills,
                         int id);  // among those that are cast and all others; or none

// What becomes of a request to raise a skill. The server tells it only by how the skill stands: first that it
// is worked on, then what came of that. Whatever else it tells meanwhile is no answer.
class SkillAnswer {
 public:
  enum class State { Unheard, Goes, Raised, Unchanged };  // `Goes`: there is news, and more will come

  SkillAnswer() = default;
  explicit SkillAnswer(const QzSkill& before);
  State Observe(const QzSkills& told);
  int Skill() const { return skill; }

 private:
  int skill = 0, level = 0;
  bool begun = false;
  int revision = 0;  // of the newest document that told of the work
};
