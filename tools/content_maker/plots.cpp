/*
 * Scatters one repeatable random place over each square of a map, and tells whether a place keeps
 * clear of things.
 */
#include "plots.h"

#include <algorithm>

#include "noise.h"

float Plot::Chance(uint32_t seed) const { return Random(column, row, seed); }

bool Plot::IsFree(const std::vector<Thing>& things) const {
  return std::ranges::none_of(things, [&](const Thing& thing) {
    // A thing 1 m wide keeps plots 3.5 m away from its middle.
    return glm::length(thing.at - at) < 2.5f + std::max(thing.size.x, thing.size.y);
  });
}

std::vector<Plot> Plots(float mapLength, int spacing, uint32_t seed) {
  std::vector<Plot> plots;
  const int side = static_cast<int>(mapLength) / spacing;
  for (int row = 0; row < side; ++row)
    for (int column = 0; column < side; ++column) {
      Plot& plot = plots.emplace_back(Plot{column, row, {}});
      const Vec2 chance{plot.Chance(seed), plot.Chance(seed + 1)};
      // With a spacing of 10, column 2 and chance 0.37, x is floor(23.7) + 0.5 = 23.5.
      plot.at = glm::floor(static_cast<float>(spacing) * (Vec2(column, row) + chance)) + 0.5f;
    }
  return plots;
}
