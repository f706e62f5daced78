#pragma once
#include <string>
#include <vector>

#include "session/systems_document.h"

class PracticeSession;
class PracticeWorld;

// Automatic farming: names the stone to begin with, and counts those that fall until the player has as many
// as they wanted.
class PracticeFarm {
 public:
  PracticeFarm(PracticeSession& server, PracticeWorld& world);
  void Clear() { active = false; }
  void Describe(QzSystems& systems) const;

 private:
  bool Start(int wanted);
  bool End(int code);
  void Count();
  void Tell(std::string name, std::vector<int64_t> values);  // instead of the last one of that name

  PracticeWorld& world;
  bool active = false;
  int fallen = 0, goal = 0;
  int revision = 0;
  std::vector<QzSystemEvent> events;
};
