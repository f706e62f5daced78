#pragma once
#include <limits>

// Whether the phone's back button was meant for a keyboard. The phone may have closed that before the game
// hears of the button, so for a moment one more press is the keyboard's.
class QzKeyboardBackPolicyV162 {
 public:
  bool Observe(bool typing, bool backPressed, double now) {  // each frame; `typing`: a keyboard is open
    if (typing) releaseAfter = now + moment;
    const bool taken = backPressed && now < releaseAfter;
    if (taken) releaseAfter = never;
    return taken;
  }

 private:
  static constexpr double moment = 0.35, never = -std::numeric_limits<double>::infinity();  // s
  double releaseAfter = never;
};
