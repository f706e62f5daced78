#pragma once
#include <cmath>
#include <limits>

#include "engine/base/math.h"
#include "session/world_document.h"

struct QzAutomationPolicy {
  // Over the ground, in m; what isn't a place is infinitely far away.
  static float Planar(Vec3 from, Vec3 to) {
    const double x = double{to.x} - from.x, z = double{to.z} - from.z;
    return std::isfinite(x) && std::isfinite(z) ? static_cast<float>(std::hypot(x, z))
                                                : std::numeric_limits<float>::infinity();
  }
  // Something that anybody may strike at.
  static bool Eligible(int64_t own, const QzActorSnapshot& target) {
    return own > 0 && target.id > 0 && own != target.id && !target.dead &&
           (target.type == ActorType::monster || target.type == ActorType::stone);
  }
};
