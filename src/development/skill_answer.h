#pragma once
#include <optional>

struct QzSkill;
struct QzSkills;

const QzSkill* FindSkill(const QzSkills& skills,
                         int id);  // among those that are cast and all others; or none

// What becomes of a request to raise a skill. The server tells it only by how the skill stands later.
class SkillAnswer {
 public:
  enum class Result { Waiting, Raised, Unchanged, Late };

  SkillAnswer(const QzSkills& before, const QzSkill& skill, double now);
  Result Observe(const QzSkills& told, double now);
  int Skill() const { return skill; }

 private:
  int skill, level;
  int revision;  // of the newest document that told something
  bool answered = false;
  double heard;  // s; when it did
};
