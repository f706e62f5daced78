#pragma once
#include <vector>

#include "map_writer.h"

// A place somewhere in one of a map's squares, for what grows or lies there by chance.
struct Plot {
  int column, row;
  Vec2 at;

  float Chance(uint32_t seed) const;  // 0..1
  bool IsFree(const std::vector<Thing>& things) const;
};

// One for each square of `spacing` metres, in the middle of a square metre, so that a trunk closes no other.
std::vector<Plot> Plots(float mapLength, int spacing, uint32_t seed);
