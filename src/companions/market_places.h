#pragma once
#include "engine/base/math.h"

// Where players' shops stand in the practice village, in metres from its middle. They look at the square, and
// nothing else stands or grows there. The last place is for the player's own.
inline constexpr Vec2 marketPlaces[]{{1.7f, -14.8f}, {5.8f, -15.2f},  {9.8f, -14.6f},
                                     {-7, -14.8f},   {0.6f, -21},     {4.7f, -21.3f},
                                     {8.9f, -20.9f}, {-8.4f, -21.2f}, {-12.6f, -21.6f}};
inline constexpr float marketRoom = 2.4f;  // m around each
