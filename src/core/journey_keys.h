#pragma once
#include <cmath>

#include "platform/keyboard_back.h"

class QzMorvGame;

// The world's keys on a keyboard, and the phone's back button, which is Escape.
class JourneyKeys {
 public:
  explicit JourneyKeys(QzMorvGame& game) : game(game) {}

  void JourneyKeyboardPoll();  // each frame
  // Closes what lies uppermost; in the world with nothing open: the settings. The dead rise.
  void JourneyBack();

 private:
  bool Typing() const;
  void UseQuickSlot();

  QzMorvGame& game;
  QzKeyboardBackPolicyV162 keyboardBack;
  bool typing = false;           // at the last poll
  double worldSeen = -INFINITY;  // when it last showed
};
