#pragma once
#include <string>
#include <vector>

class Engine;

// Gives a client without a phone every module that a phone would bring along.
struct PracticePhone {
  std::vector<std::string> launchFlags;  // extras of the launch intent that are true
  std::string updates = "none";          // see practice_updates.h
  double serverLateness = 0;             // s; see practice_session.h
  bool richly = false;                   // the same

  void AddTo(Engine& engine) const;
};
