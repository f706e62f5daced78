#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string_view>

// How high the ground lies inside a chunk. Each cell is two triangles that meet on the diagonal from its
// first corner.
struct QzPcTerrainHeight {
  // `x`, `y` and `cell` in centimetres; `heights` as in QzTerrainTileCache. Gives metres, 0 outside.
  static float Sample(std::span<const uint16_t> heights, float x, float y, float cell, float scale);
};

// Which models' floors count as the ground of a dungeon.
struct QzDungeonFloorPolicy227 {
  static bool Applies(std::string_view map);
  static bool Accept(float ground, float surface, float up);  // `up`: of the surface's normal
};

// Heights are asked for many times a frame at the same places. After a change there is no answer for two
// frames, until the casts see the new colliders.
class QzHeightSampleCacheV132 {
 public:
  std::optional<float> TryGet(float x, float y, uint32_t frame) const;
  void Store(float x, float y, float height, uint32_t frame);
  void Invalidate(uint32_t frame);

 private:
  struct Sample {
    float x, y, height;
    uint32_t generation = 0;
  };
  static constexpr uint32_t size = 2048;
  static uint32_t SlotOf(float x, float y);
  bool Frozen(uint32_t frame) const { return changed && frame - changedFrame < 2; }

  std::unique_ptr<Sample[]> samples = std::make_unique<Sample[]>(size);
  uint32_t generation = 1, changedFrame = 0;
  bool changed = false;
};
