#pragma once
#include <string>
#include <string_view>

// Lets a wish through once it has rested for a moment, so that whoever steps through many choices doesn't
// wait for each. Times are s.
class QzPreviewRequestGate {
 public:
  bool Observe(std::string_view wanted, double now, int frame);  // true: it is another one than before
  bool Take(std::string_view wanted, double now, int frame);     // true: now, and only once
  void Reset() { *this = {}; }

 private:
  std::string key;  // empty: none
  double due = 0;
  int since = 0;  // the frame in which it came
  bool taken = false;
};
