#pragma once
#include <optional>

#include "engine/base/math.h"

// Where the effect of a hit stands, and which way it faces: back to the attacker.
struct QzPcHitEffect {
  static Mat4 Frame(Vec3 attacker, Vec3 victim);
  // The same, but of the largest monsters only the part that was touched counts.
  static Mat4 ContactFrameV170(Vec3 attacker, Vec3 victim, int race, std::optional<Vec3> collision);
  static bool HugeRaceV170(int race);
};
