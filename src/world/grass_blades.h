#pragma once
#include <cstdint>

#include "engine/base/math.h"

class Mesh;

// Curved, tapering blades of grass: strips of four pairs of corners. Each adds a clump at a place of the
// mesh, turned by an angle in radians. The same seed always gives the same clump. The corners' colours have
// the blade's tint in blue and no alpha, and their `uv` is the side and the height, 0..1.
struct GrassVertex {
  Vec3 point;  // m from the clump's middle
  Vec3 normal;
  Vec2 uv;
};

// 64 blades that all clumps choose from.
struct QzMobileGrassBlades {
  static constexpr int TemplateBlades = 64, Segments = 4;

  static GrassVertex Sample(int blade, int segment, int side);  // an ArgumentError when there is none
  static Vec3 InstanceScale(uint32_t seed);                     // of a clump
  // At most 24, else an ArgumentError.
  static void AppendCount(int count, uint32_t seed, Vec3 centre, float angle, Mesh& mesh);
};

// Longer ones, each like no other, for phones that draw everything.
struct QzUltraGrassGeometryV131 {
  static GrassVertex Sample(uint32_t seed, int blade, int count, int segment, int side);
  static void Append(int count, uint32_t seed, Vec3 centre, float angle, Mesh& mesh);  // 1 to 24
  static float Unit(uint32_t chance);                                                  // 0..1
};
