#pragma once
#include "people_body.h"
#include "people_moves.h"

struct Blade {
  float from, to;  // m along what is held, from the fist
};
Blade BladeOf(Weapon weapon);                // the part that strikes
void HoldInHand(Body& body, Weapon weapon);  // as a part of the body
