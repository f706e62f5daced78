#pragma once
#include <span>
#include <unordered_set>
#include <vector>

#include "engine/base/math.h"

// Chooses which of a map's buildings and trees exist around the player.
struct QzDecorationStreamPlan {
  static constexpr size_t MaximumActive = 2048;

  struct Entry {
    int Id = 0;
    Vec3 Position;     // m
    float Radius = 0;  // m from which it is wanted, beyond
    float Extent = 0;  // its own size
  };
  using Ids = std::unordered_set<int>;

  // The nearest first. What exists already (`active`) may be a little farther away.
  static std::vector<int> Select(std::span<const Entry> entries, Vec3 center, const Ids& active = {},
                                 const Ids& unavailable = {});
};
