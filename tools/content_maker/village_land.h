#pragma once
#include "land.h"

// A valley between hills, with a stream, a pond, and a road that crosses the water on a bridge.

inline constexpr int villageColumns = 3, villageRows = 3;         // chunks
inline constexpr float villageMapLength = 3 * 256;                // m
inline constexpr Vec2 village{480, 444};                          // its middle
inline constexpr float villageHeight = 14, streamHeight = 12.4f;  // m

class VillageLand : public Land {
 public:
  float HeightAt(Vec2 at) const override;
  Ground GroundOn(Vec2 at, const Relief& relief) const override;
  float WaterHeight() const override { return streamHeight; }
  bool IsClosed(Vec2 at, float height) const override;

  static float RoadX(float z);    // the road's middle
  static float StreamZ(float x);  // the stream's
  static Vec2 BridgeMiddle();
  static float ToWater(Vec2 at);  // m to the bank; negative in the bed
  static float Wooded(Vec2 at);   // from 0, a clearing, to 1
};
