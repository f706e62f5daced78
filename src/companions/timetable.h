#pragma once
#include <functional>
#include <map>

class Clock;

// What a practice module will do later. Nothing happens by itself: whoever uses the module first lets
// happen what is due.
class Timetable {
 public:
  explicit Timetable(const Clock& clock) : clock(clock) {}

  void After(double seconds, std::function<void()> happens);
  void LetHappen();
  void Clear() { coming.clear(); }

 private:
  const Clock& clock;
  std::multimap<double, std::function<void()>> coming;  // by time
};
