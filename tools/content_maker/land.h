#pragma once
#include <cstdint>

#include "engine/base/math.h"

// The numbers of the terrain layers. Where two meet, the lower one spreads over the higher.
enum class Ground : uint8_t { Paving = 1, Grass, Earth, Sand, Rock, Meadow, Woods };

// What a map's ground is like. Places are metres from the map's corner; the ground's height is `y`.
class Land {
 public:
  virtual ~Land() = default;
  virtual float HeightAt(Vec2 at) const = 0;
  virtual Ground GroundAt(Vec2 at) const = 0;
  virtual float WaterHeight() const = 0;
  virtual bool IsClosed(Vec2 at) const = 0;  // nobody can walk there, even without any building

  Vec2 SlopeAt(Vec2 at) const {
    const float here = HeightAt(at);
    return {HeightAt(at + Vec2(1, 0)) - here, HeightAt(at + Vec2(0, 1)) - here};
  }
};
