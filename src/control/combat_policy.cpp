/*
 * Turns a way over the ground into degrees: +z gives 0, +x 90 and -x 270.
 */
#include "control/combat_policy.h"

#include <cmath>

float QzMorvCombatPolicy::Facing(Vec3 way, float before) {
  constexpr double leastWay = 0.000001;  // m², over the ground
  const double x = way.x, z = way.z;
  // Written as a negation so that NaN also keeps the former facing.
  if (!(x * x + z * z >= leastWay) || !std::isfinite(x) || !std::isfinite(z)) return before;
  return static_cast<float>(std::fmod(glm::degrees(std::atan2(x, z)) + 360, 360));
}
