#pragma once
#include "engine/gui/gui.h"

// The phone's keyboard, over the lower part of the canvas.
struct KeyboardPlace {
  float top = 0;     // canvas units; 0: there is none
  float typed = 0;   // lower edge of what is typed, where it is without the keyboard
  float raised = 0;  // so much higher is the panel, that this can be seen
};

void PollKeyboardPlace();               // each frame, but not while one taps: nothing moves under that
float KeyboardTop();                    // the canvas's lower edge when there is none
void KeepTypedInView(float lowerEdge);  // of a field that isn't the interface's own

// While it lives, all is drawn so much higher that the keyboard doesn't cover what is typed.
class AboveKeyboard {
 public:
  AboveKeyboard();
  ~AboveKeyboard();

 private:
  const gui::Keep keep;
  const bool typedElsewhere;  // or in the last picture
};
