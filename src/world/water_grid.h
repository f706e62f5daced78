#pragma once
#include <array>
#include <cstdint>
#include <string_view>
#include <vector>

// Where a chunk has water, and how high it stands there.
struct QzWaterGrid {
  static constexpr int side = 128;  // cells
  static constexpr uint8_t dry = 255;

  explicit QzWaterGrid(std::string_view file);  // an InvalidDataError unless all of it is sound

  std::array<uint8_t, side * side> Cells;  // layers, row by row, or `dry`
  std::vector<int> Heights;                // of the layers, in hundredths of the ground's height steps

  float WorldHeight(int layer, float heightScale) const;  // m
};
