#pragma once
#include "engine/base/math.h"

// Where players' shops stand in the practice village, in metres from its middle. They look at the square,
// from which one sees each between the others, and nothing else stands or grows there. The last place is for
// the player's own.
inline constexpr Vec2 marketPlaces[]{{1.7f, -14.8f},  {5.5f, -15},     {10.4f, -14.3f},
                                     {-8.3f, -14.8f}, {0.7f, -21},     {4.1f, -21.3f},
                                     {11.2f, -24.8f}, {-7.4f, -21.2f}, {13.4f, -10.6f}};
inline constexpr float marketRoom = 2.4f;  // m around each
