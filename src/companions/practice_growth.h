#pragma once
#include <cstdint>
#include <span>

#include "companions/practice_addition.h"

class PracticeInventory;
struct QzSkill;

// How the player grows by work: strength and skills with the points that levels give, and skills also by
// reading, which often fails. At level 5 it may choose its branch of skills. Answers come a moment later.
class PracticeGrowth : public PracticeAddition {
 public:
  static constexpr int skillsEach = 6;  // of a branch

  explicit PracticeGrowth(PracticeSession& session);
  void Enter() override;
  void DescribeState(QzWorldSnapshot& state) const override;
  void DescribeSkills(QzSkills& skills) const override;
  int FirstSkill() const;               // of the player's branch, which has six
  int Level(int skill) const;           // 0: not learned yet
  int Grade(int skill) const;           // the mastery that others see: none, M, G or P
  void Describe(QzSkill& skill) const;  // how it can be raised
  void ToQuickSlots(int skill);         // if there is room on the first row

 private:
  using Arguments = std::span<const int32_t>;

  int FirstOf(int branch) const;
  bool Choose(int branch);
  int Points() const;  // for skills, not spent yet
  const char* Reason(int skill) const;
  bool Begin(int skill);
  void End();
  bool Spend(int skill);
  bool Read(int skill, int times);
  void Study(int skill);
  void Unlearn();
  void ReadOnce(int skill, int times);
  bool Open(int cell);
  bool AddStrength(int revision, int stat);

  PracticeInventory& inventory;
  int revision = 1;  // of what is known
  int working = 0;   // on this skill; 0: on none
  int readerKind = 0, readerSerial = 0;
  bool adding = false;  // a point to the strength
};
