#pragma once
#include <vector>

#include "inventory/quick_choice.h"
#include "ui/confirmation.h"
#include "ui/paged_choice.h"

class QzMorvGame;
class SkillGrowth;
struct QzSkill;

// The list of all skills, while one of them gets its quick slot. Its other pages show what their skills can
// do; a tap on one leads back to the skills' own window.
class SkillBinding {
 public:
  SkillBinding(QzMorvGame& game, SkillGrowth& growth) : game(game), growth(growth), slot(game) {}

  void Begin(int skill);
  void End() { skillBindId = 0; }
  bool On() const { return skillBindId != 0; }
  bool Takes(const QzSkill& skill) const;
  void LegacySkillJournalGUIV135(int& selected);  // the skill that is selected, there as here
  SwipeSurface Swiped();

 private:
  std::vector<int64_t> Ids() const;
  bool DrawRow(const QzSkill& skill, const Rect& row, bool chosen) const;  // true: pressed
  void DrawDetails(const QzSkill& skill);
  void SkillQuickBindingGUI(const QzSkill& skill);

  QzMorvGame& game;
  SkillGrowth& growth;
  int skillBindId = 0;  // that gets the slot; 0: none does
  PagedChoice list{6, journalRows};
  QuickChoice slot;
  Confirmation<int> development;  // of a skill
};
