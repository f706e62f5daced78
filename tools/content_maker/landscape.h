#pragma once
#include <cstdint>

#include "engine/base/math.h"

// The land around the practice village: hills, a stream with a pond, and a road that crosses it on a bridge.
// Places are metres from the map's corner; the ground's height is `y`.

inline constexpr int mapColumns = 3, mapRows = 3;                // chunks
inline constexpr float chunkLength = 256, mapLength = 3 * 256;   // m
inline constexpr Vec2 village{480, 444};                         // its middle
inline constexpr float villageHeight = 14, waterHeight = 12.4f;  // m

enum class Ground : uint8_t { Grass = 1, Earth, Sand, Rock };  // the numbers of the terrain layers

float HeightAt(Vec2 at);
Ground GroundAt(Vec2 at);
bool IsWater(Vec2 at);  // deep enough that nobody can walk there

float RoadX(float z);    // the road's middle
float StreamZ(float x);  // the stream's
Vec2 BridgeMiddle();
inline constexpr float bridgeLength = 18, bridgeWidth = 4.4f;  // m
