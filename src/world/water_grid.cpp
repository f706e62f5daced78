/*
 * Parses a chunk's water file into a map of cells and a height for each layer, and refuses it
 * unless header, length, heights and cells pass their checks, in that order. WorldHeight then
 * turns a layer's stored height into metres.
 */
#include "world/water_grid.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>

#include "engine/base/errors.h"

static_assert(std::endian::native == std::endian::little);

namespace {

constexpr uint16_t magic = 5426;
constexpr size_t cellsAt = 7, heightsAt = cellsAt + QzWaterGrid::side * QzWaterGrid::side;  // bytes
constexpr int lowest = -100'000, highest = 10'000'000;

template <class T>
T NumberAt(std::string_view file, size_t at) {
  T number;
  // Copied, because the heights begin at the odd byte 16391, where a number can't be read in
  // place.
  std::memcpy(&number, file.data() + at, sizeof number);
  return number;
}

template <class T>
std::vector<int> ReadHeights(std::string_view file, size_t layers) {
  std::vector<int> heights;
  for (size_t i = 0; i < layers; ++i) heights.push_back(NumberAt<T>(file, heightsAt + i * sizeof(T)));
  return heights;
}

}  // namespace

QzWaterGrid::QzWaterGrid(std::string_view file) {
  if (file.size() < heightsAt || NumberAt<uint16_t>(file, 0) != magic ||
      NumberAt<uint16_t>(file, 2) != side || NumberAt<uint16_t>(file, 4) != side)
    throw InvalidDataError("Invalid original water header");

  const size_t layers = NumberAt<uint8_t>(file, 6), rest = file.size() - heightsAt;
  // The width of the heights follows from what is left: for 3 layers, 12 bytes mean signed 32 bits
  // and 6 mean unsigned 16.
  if (rest == layers * 4)
    Heights = ReadHeights<int32_t>(file, layers);
  else if (rest == layers * 2)
    Heights = ReadHeights<uint16_t>(file, layers);
  else
    throw InvalidDataError("Invalid original water length");
  if (std::ranges::any_of(Heights, [](int height) { return height < lowest || height > highest; }))
    throw InvalidDataError("Invalid water height");

  std::memcpy(Cells.data(), file.data() + cellsAt, Cells.size());
  // The count is one byte, so the greatest layer is 254 and `dry` can't be mistaken for one.
  if (std::ranges::any_of(Cells, [&](uint8_t cell) { return cell != dry && cell >= layers; }))
    throw InvalidDataError("Invalid water layer");
}

float QzWaterGrid::WorldHeight(int layer, float heightScale) const {
  if (layer < 0 || layer >= static_cast<int>(Heights.size()) || !std::isfinite(heightScale) ||
      heightScale <= 0)
    throw InvalidDataError("Invalid water scale");
  // A stored 1500 at a scale of 0.5 gives 7.5 m.
  return static_cast<float>(Heights[layer]) * heightScale * 0.01f;
}
