#pragma once
#include "people_moves.h"

// What people do in a saddle. The place where they sit is the middle of these clips, at the height of zero.

Stance Seated(float up = 0);                             // `up`: m off the seat
Figure Riding(const Skeleton& bones, Weapon weapon);     // while the mount stands
Figure Galloping(const Skeleton& bones, Weapon weapon);  // with the mount's bounds
inline constexpr int saddleBlows = 3;                    // to the right, to the left and ahead
inline constexpr Swing saddleSwing{0.20f, 0.44f};
Figure StrikingFromSaddle(const Skeleton& bones, Weapon weapon, int blow);
