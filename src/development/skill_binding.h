#pragma once
#include <vector>

#include "inventory/quick_choice.h"
#include "ui/choice_list.h"

class QzMorvGame;
struct QzSkill;

// Where the player chooses which quick slot gets a skill.
class SkillBinding {
 public:
  explicit SkillBinding(QzMorvGame& game) : game(game), slot(game) {}

  void Begin(int skill);
  bool End();  // false: it wasn't on
  bool On() const { return on; }
  void LegacySkillJournalGUIV135();

 private:
  std::vector<const QzSkill*> Skills() const;  // that a slot can hold
  void DrawSkill(const QzSkill& skill, const Rect& row, bool chosen) const;
  void SkillQuickBindingGUI(const QzSkill& skill);

  QzMorvGame& game;
  bool on = false;
  ChoiceList skills;
  QuickChoice slot;
};
