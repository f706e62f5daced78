/*
 * Lays a square grid of spots over a map, each at a chance place in its own cell, and tells
 * whether a spot keeps clear of things.
 */
#include "spots.h"

#include <algorithm>

#include "noise.h"

float Spot::Chance(uint32_t seed) const { return Random(column, row, seed); }

bool Spot::IsFree(const std::vector<Thing>& things) const {
  return std::ranges::none_of(things, [&](const Thing& thing) {
    return glm::length(thing.at - at) < 2.5f + std::max(thing.size.x, thing.size.y);
  });
}

std::vector<Spot> Spots(float mapLength, int spacing, uint32_t seed) {
  std::vector<Spot> spots;
  // The remainder gets no cells: a length of 100 at spacing 30 makes 3 by 3.
  const int side = static_cast<int>(mapLength) / spacing;
  for (int row = 0; row < side; ++row)
    for (int column = 0; column < side; ++column) {
      Spot& spot = spots.emplace_back(Spot{column, row, {}});
      spot.at =
          static_cast<float>(spacing) * (Vec2(column, row) + Vec2(spot.Chance(seed), spot.Chance(seed + 1)));
    }
  return spots;
}
