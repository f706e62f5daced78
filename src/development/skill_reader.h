#pragma once
#include <string>
#include <vector>

#include "development/skill_rules.h"
#include "ui/choice_list.h"
#include "ui/confirmation.h"

class QzMorvGame;
class SkillGrowth;
struct PanelRow;
struct QzItemState;
struct QzSkill;

// The panel in which skills are read: those that are cast from books and soul stones, once or as long as
// there are any, and all others from books of their own.
class SkillReader {
 public:
  SkillReader(QzMorvGame& game, SkillGrowth& growth) : game(game), growth(growth) {}

  void OpenReader207(ReadFrom source);
  void PollUsability207();  // the server may open it, too
  PanelRow Row();
  void ForgetWorld();
  void ForgetPlayer();

 private:
  void ReaderGUI207();
  void DrawTabs();
  void DrawMaterials() const;
  const QzSkill* DrawSkills();  // that is selected; none: none is
  bool DrawSkill(const Rect& cell, const QzSkill& skill, bool chosen) const;  // true: pressed
  void ReaderIcon207(const QzSkill& skill, const Rect& rect) const;
  void ActiveReader207(const QzSkill* selected);
  void PassiveReader207(const QzSkill* selected);
  std::string Details(const QzSkill* selected) const;

  std::vector<const QzSkill*> Shown() const;  // on the tab
  void Select(std::optional<int> skill);      // none: the first

  QzMorvGame& game;
  SkillGrowth& growth;
  ReadFrom readerMode207 = ReadFrom::Book;
  bool readerPassive207 = false;        // the tab of those that aren't cast
  bool readerAutoSubmitted207 = false;  // for the selected skill, which then isn't read again
  ChoiceList list;
  Vec2 readerDetails207{0};
  Confirmation<int> once, all;  // for a skill: one book or stone is used up, or as many as there are
  int readerSerial = 0;         // of the server's last wish to open it
};
