#pragma once
#include "land.h"

inline constexpr int coveColumns = 4, coveRows = 4;  // chunks
inline constexpr float coveMapLength = 4 * 256;      // m
inline constexpr Vec2 landing{700, 720},
    lookout{333.56f, 299.39f};          // the village's middle; by the lighthouse
inline constexpr float seaHeight = 10;  // m

// Sea in the west, a round bay with a beach, and cliffs north of it.
class CoveLand : public Land {
 public:
  float HeightAt(Vec2 at) const override;
  Ground GroundOn(Vec2 at, const Relief& relief) const override;
  float WaterHeight() const override { return seaHeight; }
  bool IsClosed(Vec2 at, float height) const override;

  static float ToSea(Vec2 at);   // m to the shore; negative in the sea
  static float Wooded(Vec2 at);  // from 0, a clearing, to 1
};
