#pragma once
#include <string>

// Settings that outlive the run.
class Preferences {
 public:
  explicit Preferences(std::string file);  // empty: in memory only
  ~Preferences();
};
