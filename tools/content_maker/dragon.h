#pragma once
#include "people.h"

// A young dragon, as high as a horse at its back, that carries a rider on a blanket.
struct DragonLook {
  Color scales, back, belly;  // back: also of its spikes
  Color skin;                 // between the fingers of its wings
  Color eyes{0.98f, 0.74f, 0.18f};
};

struct DragonMotions {
  Figure wait, fly, roar, dead;
};
Skeleton DragonBones();
Model Dragon(const DragonLook& look, const std::string& texture, bool carriesRider = true);
DragonMotions DragonClips();
inline constexpr float dragonFlight = 6.5f;  // m/s
