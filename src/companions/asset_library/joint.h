/*
 * Blends places of bones, both between the keys of a track and between two poses.
 */
#pragma once
#include <algorithm>
#include <vector>

#include "companions/asset_library/figure_file.h"

struct Joint {  // from the parent
  Vec3 position{0};
  Quat rotation = noRotation;
};

inline Joint Mix(const Joint& from, const Joint& to, float share) {  // turns the shorter way
  // A quaternion and its negative are the same rotation; the nearer one avoids the long way round.
  const Quat near = glm::dot(from.rotation, to.rotation) < 0 ? -to.rotation : to.rotation;
  return {glm::mix(from.position, to.position, share),
          glm::normalize(from.rotation * (1 - share) + near * share)};
}

// Needs at least one key. Before the first and after the last key that key holds; between keys at
// 0 and 2, a time of 0.5 gives a share of 0.25.
inline Joint JointAt(const std::vector<FigureKey>& keys, float time) {
  const auto next = std::ranges::upper_bound(keys, time, {}, &FigureKey::time);
  const FigureKey& from = next == keys.begin() ? *next : next[-1];
  const FigureKey& to = next == keys.end() ? from : *next;
  const float share = to.time > from.time ? (time - from.time) / (to.time - from.time) : 0;
  return Mix({from.position, from.rotation}, {to.position, to.rotation}, share);
}
