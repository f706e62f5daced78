#pragma once
#include <string_view>

#include "engine/base/math.h"

// Settings of any kind. Both give the value as it is after the event; only the first has the colours of the
// design that the player has chosen.

bool UiToggle(const Rect& rect, std::string_view text, bool on);  // all of the rectangle can be tapped
float TouchSlider(const Rect& rect, float value, float low, float high);  // best 44 units high
