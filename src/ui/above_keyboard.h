#pragma once
#include "engine/base/math.h"

float KeyboardHeight();                 // as much of the canvas as the phone's keyboard covers
Rect AboveKeyboard(const Rect& field);  // moved up until that doesn't cover it
