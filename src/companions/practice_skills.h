#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "companions/practice_addition.h"

class PracticeGrowth;
struct PracticeBeing;

// The player's skills: what they cost, how often they may be used, and what they do.
class PracticeSkills : public PracticeAddition {
 public:
  explicit PracticeSkills(PracticeSession& session);
  void DescribeSkills(QzSkills& skills) const override;
  std::vector<int> Learned() const;
  bool Use(int id);

 private:
  struct Skill {  // by its place in the branch: the later ones are stronger and
                  // dearer
    int id = 0, number = 0, grade = 0;

    int Cost() const { return 20 + 8 * number; }
    double Rest() const { return 5 + 3 * number; }
    int Harm() const { return 150 + 25 * number; }  // percent of a blow
    bool Blesses() const;
    bool Harms() const;
  };

  std::vector<Skill> Known() const;
  const char* Hindrance(const Skill& skill) const;  // for the player; empty: none
  double Resting(const Skill& skill) const;         // s until it can be used again
  const PracticeBeing* Victim() const;
  void Work(const Skill& skill, int64_t victim);

  PracticeGrowth& growth;
  int serial = 0;  // of the newest cast
  Skill cast;
  double began = 0, castTime = 0;  // s
  int action = 0;                  // of the player
  std::map<int, double> rests;     // until when, by skill
};
