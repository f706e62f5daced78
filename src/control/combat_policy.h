#pragma once
#include "engine/base/math.h"

struct QzMorvCombatPolicy {
  static float Facing(Vec3 way, float before);  // degrees, 0..360; as before when it leads nowhere
};
