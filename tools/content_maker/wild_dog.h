#pragma once
#include "people.h"

// A dog that lives in the meadows: 0.75 m high, with a dark back.
struct DogClips {
  Figure wait, run, attack, damage, dead;
  Figure flying, recover;  // it is thrown back, and gets up again
};
Skeleton DogBones();
Model WildDog(const std::string& texture);
DogClips WildDogClips();
