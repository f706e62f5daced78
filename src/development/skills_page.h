#pragma once
#include <vector>

#include "development/branch_choice.h"
#include "development/skill_binding.h"
#include "ui/character_layout.h"
#include "ui/confirmation.h"
#include "ui/pager.h"

class QzMorvGame;
class SkillGrowth;
struct PanelRow;
struct QzSkill;

// The panel of the player's skills, which are used, raised and put within reach here. While a combat branch
// is to be chosen, it asks for that instead.
class SkillsPage {
 public:
  SkillsPage(QzMorvGame& game, SkillGrowth& growth)
      : game(game), growth(growth), binding(game, growth), branch(game) {}

  std::vector<PanelRow> Rows();
  void Poll() { branch.SkillTrainingPoll(); }
  void ForgetWorld() { branch.ResetSkillTraining(); }
  void ForgetPlayer() {
    binding.End();
    skillJournalId = pages.page = 0;
    firstSupport = 0;
  }

 private:
  std::vector<const QzSkill*> Skills(bool main) const;  // of the character's class, or else all others
  void PcSkillsGUIV135();
  void DrawHeading() const;
  int DrawMainSkills(const std::vector<const QzSkill*>& skills);  // that is pressed, or 0
  int DrawMainSkill(int place, const QzSkill& skill);
  int DrawSupports(const std::vector<const QzSkill*>& skills);
  void DrawButtons(const QzSkill* selected);
  bool InOwnWindow() const;  // else in the standard one

  QzMorvGame& game;
  SkillGrowth& growth;
  SkillBinding binding;
  BranchChoice branch;
  int skillJournalId = 0;  // that is selected
  Pages pages{QzPcCharacterLayoutV135::skills};
  size_t firstSupport = 0;  // that is shown
  Reading reading;          // of them, before a point is spent
};
