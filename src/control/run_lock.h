#pragma once
#include "engine/base/math.h"

// Keeps the character running when the stick is let go.
class QzRunLatch {
 public:
  bool Lock(Vec2 stick);  // false: the stick is hardly moved
  void Reset() { direction = {0, 0}; }
  bool Locked() const { return direction != Vec2(0, 0); }
  Vec2 Direction() const { return direction; }  // of length 1; zero when not locked

 private:
  Vec2 direction{0};
};

struct QzRunLockLayout {
  static float Factor(float value);
  // The lock's place over the stick, on the canvas; the factor moves it away.
  static Rect For(const Rect& joystick, float factor);
};
