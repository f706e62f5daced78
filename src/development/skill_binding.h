#pragma once
#include "ui/list.h"

class QzMorvGame;
struct QzSkill;

// Where the player chooses which quick slot gets a skill.
class SkillBinding {
 public:
  explicit SkillBinding(QzMorvGame& game) : game(game) {}

  void Begin(int skill);
  bool End();  // false: it wasn't on
  bool On() const { return skillBindId != 0; }
  void LegacySkillJournalGUIV135();

 private:
  void DrawSkills();
  void SkillQuickBindingGUI(const QzSkill& skill);

  QzMorvGame& game;
  int skillBindId = 0;    // 0: none
  int skillBindPage = 0;  // of the quick slots
  ScrollList list;
};
