#pragma once
#include <cstdint>
#include <map>
#include <vector>

class PracticeGrowth;
class PracticeSession;
class PracticeWorld;
struct PracticeBeing;
struct QzSkills;

// The player's skills: what they cost, how often they may be used, and what they do.
class PracticeSkills {
 public:
  PracticeSkills(PracticeSession& server, PracticeWorld& world, PracticeGrowth& growth);
  void Describe(QzSkills& skills) const;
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

  PracticeSession& server;
  PracticeWorld& world;
  PracticeGrowth& growth;
  int serial = 0;  // of the newest cast
  Skill cast;
  double began = 0, castTime = 0;  // s
  int action = 0;                  // of the player
  std::map<int, double> rests;     // until when, by skill
};
