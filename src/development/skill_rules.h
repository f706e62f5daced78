#pragma once
#include <string_view>

struct QzSkill;
struct QzSkills;

// How skills are raised. The server says of each whether it can be, and else why not.
struct QzSkillDevelopment {
  // None of both: nothing is known yet. `nextRead`: s, when something may be read again.
  static bool CanRequest(bool offline, bool blocked, const QzSkills* skills, const QzSkill* skill, double now,
                         double nextRead);
  static std::string_view Reason(std::string_view reason, bool english);
  static constexpr std::string_view waits = "pending";  // the reason while the server still works on one
};

// What a skill that is cast is read from: books first, then soul stones.
enum class ReadFrom { Book = 1, SoulStone = 2 };
ReadFrom SourceFor(const QzSkill& skill);
bool CanReadFrom(const QzSkill& skill, ReadFrom source);  // at its level

// The skills' page shows the skills of the character's class apart from what everybody can learn.
struct QzPcSkillPagesV146 {
  static bool MainPage(int skill);
};
