/*
 * Keeps the first finger until Reset; Lost only reports that its touch or mouse hold is gone.
 */
#include "control/touch_button.h"

#include "engine/input/input.h"

bool QzTouchButtonPolicy::Begin(int newFinger) {
  if (Pressed()) return false;
  finger = newFinger;
  return true;
}

bool QzTouchButtonPolicy::Lost(const Input& input) const {
  return Pressed() && !(finger == mouse ? input.GetMouse().Held() : input.FindTouch(finger) != nullptr);
}
