/*
 * Builds the place and direction of a hit's effect from where the two sides stand.
 */
#include "combat/hit_frame.h"

#include <algorithm>
#include <cmath>

Mat4 QzPcHitEffect::Frame(Vec3 attacker, Vec3 victim) {
  const Vec3 back = attacker - victim;
  // Turns +z towards the attacker about the upright axis: one who stands 2 m along +x gives
  // atan2(2, 0), or 90 degrees. Height doesn't tilt it, and x is mirrored.
  return Transform(victim, AngleAxis(glm::degrees(std::atan2(back.x, back.z)), {0, 1, 0}), {-1, 1, 1});
}

Mat4 QzPcHitEffect::ContactFrameV170(Vec3 attacker, Vec3 victim, int race, std::optional<Vec3> collision) {
  return Frame(attacker, HugeRaceV170(race) ? collision.value_or(victim) : victim);
}

bool QzPcHitEffect::HugeRaceV170(int race) {
  // Keep these in ascending order, or the binary search misses some.
  constexpr int huge[] = {691,  791,  1093, 1304, 1901, 2091, 2092, 2191, 2206, 2291, 2307,
                          2492, 2493, 2598, 4515, 4516, 4517, 4582, 4583, 4584, 6091, 6191};
  return std::ranges::binary_search(huge, race);
}
