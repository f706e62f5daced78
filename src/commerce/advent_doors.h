#pragma once
#include "engine/base/math.h"
#include "session/season_policy.h"

// Where a door of the calendar lies on its house, in pixels of that picture.
inline Rect AdventDoor(int day) {
  if (day <= 10) return {day <= 5 ? 91.f : 902.f, 438 + 128 * float((day - 1) % 5), 128, 119};
  const int place = day - 11;
  return {91 + 135 * float(place % 7), 1108 + 119 * float(place / 7), 127, 111};
}
