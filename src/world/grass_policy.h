#pragma once
#include <cstdint>
#include <string_view>

#include "world/climate_policy.h"

// Where and when grass grows, and how much of it each graphics tier shows. Chance comes from the place, so
// that the same clumps grow again.
struct QzMobileGrassPolicy {
  static constexpr float PatchSize = 8;             // m
  static constexpr int MaximumTriangles = 311'040;  // on a map

  static float Radius(int tier);    // m around the player; 0: no grass
  static int Patches(int tier);     // at a time
  static int Candidates(int tier);  // places in a patch where a clump may grow
  static int MaximumClumps(int tier) { return Patches(tier) * Candidates(tier); }

  static bool MapAllowed(std::string_view map);
  // What was made from grass goes with it.
  static bool OriginalObjectAllowed(std::string_view map, std::string_view source);
  static bool Enabled(QzWorldClimatePolicy::Local date);
  static float Dryness(QzWorldClimatePolicy::Local date);  // 0..1
  // 0: none, else which of the two.
  static int Flower(QzWorldClimatePolicy::Local date, uint32_t seed);

  static uint32_t Seed(int x, int z, int sample);
  static float Unit(uint32_t seed);  // 0..1

  // `attribute` of the ground's square, whether grass covers all around it, how much higher the ground is a
  // step along x and along z, and how high a floor lies above it, m.
  static bool Surface(uint8_t attribute, bool grassAround, float riseX, float riseZ, float floorAbove);
};

// How many blades a clump has; 0: two crossed pictures. A patch keeps its `previous` number a little longer,
// so that nothing flickers at the border.
struct QzMobileGrassLod {
  static int Blades(int tier, float metres, int previous);
};
