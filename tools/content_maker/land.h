#pragma once
#include <cstdint>

#include "engine/base/math.h"

// The numbers of the terrain layers. Where two meet, the lower one spreads over the higher.
enum class Ground : uint8_t { Paving = 1, Grass, Earth, Sand, Rock, Meadow, Woods };

struct Relief {
  float height;  // m
  Vec2 slope;    // m up for each m along x and z
};

// What a map's ground is like. Places are metres from the map's corner; the ground's height is `y`.
class Land {
 public:
  virtual ~Land() = default;
  virtual float HeightAt(Vec2 at) const = 0;
  virtual float WaterHeight() const = 0;
  // Both for places whose height is known, because that takes longest to work out.
  virtual Ground GroundOn(Vec2 at, const Relief& relief) const = 0;
  virtual bool IsClosed(Vec2 at, float height) const = 0;  // nobody can walk there, even without any building

  Ground GroundAt(Vec2 at) const {
    const float here = HeightAt(at);
    return GroundOn(at, {here, {HeightAt(at + Vec2(1, 0)) - here, HeightAt(at + Vec2(0, 1)) - here}});
  }
};
