#pragma once
#include <span>
#include <string>

class PracticeSession;
class PracticeSkills;
class PracticeWorld;

// The player's quick slots, which hold the skills of the class.
class PracticeQuickSlots {
 public:
  PracticeQuickSlots(PracticeSession& server, const PracticeWorld& world, PracticeSkills& skills);

 private:
  std::string Describe() const;
  bool Use(std::span<const int32_t> arguments);

  const PracticeWorld& world;
  PracticeSkills& skills;
};
