#pragma once
#include <cmath>

// Whether the player wants to run. Who runs may hold the stick a little looser than who stands.
class QzRunIntent {
 public:
  bool Update(double magnitude, bool allowed) {
    running = allowed && std::isfinite(magnitude) && magnitude >= (running ? keeps : starts);
    return running;
  }
  void Reset() { running = false; }

 private:
  static constexpr double starts = 0.22, keeps = 0.16;  // of the stick's way
  bool running = false;
};
