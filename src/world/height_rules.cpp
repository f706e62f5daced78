/*
 * Answers how high the ground lies. One part interpolates a chunk's height samples, one decides
 * which model floors count in dungeons, and one remembers heights by place in a table of fixed
 * size. The cache must be invalidated when the ground changes, as it can't notice that itself.
 */
#include "world/height_rules.h"

#include <algorithm>
#include <bit>
#include <cmath>

#include "assets/original_world.h"

namespace {
// 128 cells have 129 corners along a side, and a border sample at either end makes 131. Sample
// therefore adds 1 to both indices.
constexpr int cells = 128, side = 131;                     // of a chunk, and its samples with their border
constexpr float below = 0.05f, above = 2, leastUp = 0.8f;  // m that a floor may lie from the ground
}  // namespace

float QzPcTerrainHeight::Sample(std::span<const uint16_t> heights, float x, float y, float cell,
                                float scale) {
  const float length = cell * cells;
  const bool inside = x >= 0 && y >= 0 && x <= length && y <= length;  // a place that is no number isn't
  if (!inside || cell <= 0 || heights.size() != side * side) return 0;

  const float column = std::min(x / cell, float{cells}), row = std::min(y / cell, float{cells});
  // The far edge belongs to the last cell: at x = length the column is 128, so a is 127 and fx is
  // 1.
  const int a = std::min(static_cast<int>(column), cells - 1), b = std::min(static_cast<int>(row), cells - 1);
  const float fx = column - static_cast<float>(a), fy = row - static_cast<float>(b);
  const auto corner = [&](int i, int j) {
    return static_cast<float>(heights[(b + 1 + j) * side + a + 1 + i]);
  };
  // With corners 10 at (0, 0), 20 at (1, 0), 30 at (0, 1) and 60 at (1, 1), fx = 0.25 and fy = 0.5
  // give 10 + 7.5 + 10 = 27.5. On the diagonal both formulas agree, so there is no step.
  const float height =
      fx <= fy ? corner(0, 0) + fx * (corner(1, 1) - corner(0, 1)) + fy * (corner(0, 1) - corner(0, 0))
               : corner(0, 0) + fx * (corner(1, 0) - corner(0, 0)) + fy * (corner(1, 1) - corner(1, 0));
  return height * scale * 0.01f;
}

bool QzDungeonFloorPolicy227::Applies(std::string_view map) {
  return QzOriginalDungeonScenes::Contains(map) || QzOriginalSparseTerrain::DungeonFloor(map);
}

bool QzDungeonFloorPolicy227::Accept(float ground, float surface, float up) {
  // A surface that is no number fails the comparisons by itself. For a unit normal, 0.8 allows
  // slopes up to about 37 degrees.
  return std::isfinite(ground) && std::isfinite(up) && surface >= ground - below &&
         surface <= ground + above && up > leastUp;
}

uint32_t QzHeightSampleCacheV132::SlotOf(float x, float y) {
  // -0 equals 0 but has other bits, so both are hashed as 0 to share a slot.
  const auto bits = [](float value) { return std::bit_cast<uint32_t>(value == 0 ? 0.0f : value); };
  uint32_t hash = bits(x) * 0x9E3779B9u ^ bits(y);
  hash = (hash ^ hash >> 16) * 0x85EBCA6Bu;
  hash = (hash ^ hash >> 13) * 0xC2B2AE35u;
  return (hash ^ hash >> 16) % size;
}

std::optional<float> QzHeightSampleCacheV132::TryGet(float x, float y, uint32_t frame) const {
  const Sample& sample = samples[SlotOf(x, y)];
  // Places may share a slot, so x and y are compared in full: a clash costs a miss and never gives
  // a wrong height.
  const bool known = !Frozen(frame) && sample.generation == generation && sample.x == x && sample.y == y;
  return known ? std::optional(sample.height) : std::nullopt;
}

void QzHeightSampleCacheV132::Store(float x, float y, float height, uint32_t frame) {
  // A place that is no number would never match again and only push out a useful sample.
  if (!Frozen(frame) && std::isfinite(x) && std::isfinite(y) && std::isfinite(height))
    samples[SlotOf(x, y)] = {x, y, height, generation};
}

void QzHeightSampleCacheV132::Invalidate(uint32_t frame) {
  // A new generation voids every sample without touching the table. When the count wraps, old
  // marks could match again, so they are cleared, and 0 stays the mark of an empty slot.
  if (++generation == 0) {
    std::for_each_n(samples.get(), size, [](Sample& sample) { sample.generation = 0; });
    generation = 1;
  }
  changedFrame = frame;
  // Without this flag, frames 0 and 1 would count as frozen from the start. After a change in
  // frame 100, answers return in frame 102.
  changed = true;
}
