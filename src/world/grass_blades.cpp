/*
 * Builds clumps of grass blades and appends them to a mesh. One kind picks from 64 blades that are
 * computed once, then scales and turns them for each clump; the other computes every blade from
 * the clump's seed and leaves its size alone. Both hand their corners to AppendBlade, which writes
 * eight vertices and six triangles for a blade. Chance is a hash of seeds and blade numbers, so
 * the order of calls doesn't change a shape.
 */
#include "world/grass_blades.h"

#include <array>
#include <cmath>

#include "engine/base/errors.h"
#include "engine/render/mesh.h"
#include "world/sky_hash.h"

namespace {

constexpr int segments = QzMobileGrassBlades::Segments, mostBlades = 24;
constexpr float wholeTurn = 2 * glm::pi<float>();
constexpr float rounding = 0.16f;  // how far normals lean to their own side, so that blades look round

// Takes the low 16 bits and divides by 65535, so both 0 and 1 can come out.
float ShortUnit(uint32_t seed) { return static_cast<float>(SkyHash(seed) & 0xFFFF) / 0xFFFF; }

// A blade's corners are those of `at(segment, side)`.
template <class Corner>
void AppendBlade(Mesh& mesh, float tint, Corner at) {
  // Indices count from the mesh's present end, so that blades can follow others in the same mesh.
  const auto first = static_cast<uint32_t>(mesh.positions.size());
  // Alpha 0 tells the grass shader that this is a plain blade and not a picture.
  const Color32 color = ToColor32({1, 0, tint, 0});
  for (int segment = 0; segment < segments; ++segment)
    for (int side : {0, 1}) {
      const GrassVertex corner = at(segment, side);
      mesh.positions.push_back(corner.point);
      mesh.normals.push_back(corner.normal);
      mesh.uvs.push_back(corner.uv);
      mesh.colors.push_back(color);
    }
  // Four pairs of corners make three quads, so these starts must change along with Segments. For j
  // = 2 the triangles are 2, 3, 4 and 4, 3, 5.
  for (uint32_t j : {0u, 2u, 4u})
    for (uint32_t corner : {j, j + 1, j + 2, j + 2, j + 1, j + 3}) mesh.indices.push_back(first + corner);
}

// The cross product gives the flat face's normal. Leaning it outwards on either side makes the
// light change across the blade's width.
Vec3 NormalOf(Vec3 across, Vec3 tangent, int side) {
  return Normalized(Normalized(glm::cross(across, tangent)) + across * (side ? rounding : -rounding));
}

Quat Turned(float angle) { return glm::angleAxis(angle, Vec3(0, 1, 0)); }

// Draws a blade's chances, root and directions once, so that At only has to follow the curve for
// each corner.
class UltraBlade {
 public:
  UltraBlade(uint32_t seed, int blade) {
    const auto chance = [&](uint32_t step, uint32_t shift) {
      // Each chance has its own step and shift, so a, b and c don't follow one another. The
      // product may wrap, which is well defined for unsigned numbers.
      return QzUltraGrassGeometryV131::Unit(seed ^ (step * static_cast<uint32_t>(blade) + shift));
    };
    a = chance(65'537, 211);
    b = chance(8'191, 307);
    c = chance(104'729, 101);
    const float yaw = wholeTurn * c, facing = yaw + 1.2f * b + 0.35f;
    // The square root spreads the roots evenly over a disc of 0.62 m. With a = 0.25 the root lies
    // at 0.31 m, half the radius, which encloses a quarter of the area.
    root = 0.62f * std::sqrt(a) * Vec3(std::cos(yaw), 0, std::sin(yaw));
    ahead = {std::cos(facing), 0, std::sin(facing)};
    aside = {-ahead.z, 0, ahead.x};
  }

  GrassVertex At(int segment, int side) const {
    const float t = static_cast<float>(segment) / (segments - 1);
    const float height = 0.32f + 0.36f * b, bend = 0.08f + 0.28f * a, lean = 0.1f * (b - 0.5f);
    // Bend grows with the square of t and lean with its cube, so a blade leaves the ground upright
    // and curves towards its tip.
    const Vec3 middle = root + Vec3(0, height * t, 0) + bend * t * t * ahead + lean * t * t * t * aside;
    // This is the derivative of `middle` by t. Change both together, or the normals no longer fit
    // the shape.
    const Vec3 tangent = Vec3(0, height, 0) + 2 * bend * t * ahead + 3 * lean * t * t * aside;
    const Vec3 across = Turned(t * (a - 0.5f) * 0.8f) * aside;
    // Half the width is 13.5 to 27 mm at the foot. At the tip 1.8 % of that remains, so the last
    // two corners don't fall together.
    const float half = (0.982f * std::pow(1 - t, 0.82f) + 0.018f) * 0.0135f * (1 + c);
    return {middle + across * (side ? half : -half),
            NormalOf(across, tangent, side),
            {static_cast<float>(side), t}};
  }

 private:
  float a, b, c;
  Vec3 root, ahead, aside;
};

}  // namespace

GrassVertex QzMobileGrassBlades::Sample(int blade, int segment, int side) {
  if (blade < 0 || blade >= TemplateBlades || segment < 0 || segment >= Segments || side < 0 || side > 1)
    throw ArgumentError("blade");
  const auto chance = [&](uint32_t step, uint32_t shift) {
    return ShortUnit(step * static_cast<uint32_t>(blade) + shift);
  };
  const float tall = chance(43, 307), around = chance(23, 101), curled = chance(59, 401),
              far = chance(31, 211);
  const float l = static_cast<float>(segment) / (Segments - 1);
  const float angle = wholeTurn * around, lean = angle + 0.35f + 1.2f * tall;
  // The blade twists on its way up, by at most 0.575 radians either way at the tip.
  const float facing = lean + l * (far - 0.5f) * 1.15f;
  const float g = std::cos(lean), h = std::sin(lean);
  // Centimetres.
  const float height = 28 + 60 * tall, bend = 8 + 28 * around, curl = 18 * (curled - 0.5f);
  const float root = 62 * std::sqrt(far);
  const float half = (0.975f * std::pow(1 - l, 0.72f) + 0.025f) * 1.35f * (1 + curled);
  // The same kind of curve as UltraBlade's, with z mirrored. `tangent` is its derivative, and
  // `across` is mirrored likewise.
  const Vec3 spine{root * std::cos(angle) + bend * l * l * g - curl * l * l * l * h, height * l,
                   -(root * std::sin(angle) + bend * l * l * h + curl * l * l * l * g)};
  const Vec3 tangent{2 * l * bend * g - 3 * l * l * curl * h, height,
                     -(2 * l * bend * h + 3 * l * l * curl * g)};
  const Vec3 across{-std::sin(facing), 0, -std::cos(facing)};
  return {(spine + (side ? half : -half) * across) * 0.01f,
          NormalOf(across, tangent, side),
          {static_cast<float>(side), l}};
}

Vec3 QzMobileGrassBlades::InstanceScale(uint32_t seed) {
  // Gives 0.44 to 0.64 across and about 0.23 to 0.43 in height, from separate bytes of the seed. A
  // template blade of 88 cm ends up 20 to 37.5 cm tall.
  const float across = static_cast<float>(seed >> 16 & 255) / 1275 + 0.44f;
  return {across, static_cast<float>(seed >> 8 & 255) / 1300 + 0.23f, across};
}

void QzMobileGrassBlades::AppendCount(int count, uint32_t seed, Vec3 centre, float angle, Mesh& mesh) {
  if (count < 0 || count > mostBlades) throw ArgumentError("count");
  // Filled on the first call and then shared by all clumps. The index is taken apart again for
  // Sample: 13 is blade 1, segment 2, side 1.
  static const auto templates = [] {
    std::array<GrassVertex, TemplateBlades * Segments * 2> all;
    for (int i = 0; i < static_cast<int>(all.size()); ++i)
      all[i] = Sample(i / (Segments * 2), i / 2 % Segments, i % 2);
    return all;
  }();
  const Quat turn = Turned(angle);
  const Vec3 scale = InstanceScale(seed);
  for (int i = 0; i < count; ++i) {
    // Spreads the picks over all templates, so none comes twice in a clump. A count of 6 gives the
    // offsets 0, 10, 21, 32, 42 and 53 from the seed.
    const uint32_t blade = (seed + TemplateBlades * i / count) % TemplateBlades;
    AppendBlade(mesh, ShortUnit(seed ^ (blade * 104'729)), [&](int segment, int side) {
      const GrassVertex& corner = templates[(blade * Segments + segment) * 2 + side];
      // Normals are divided by the scale, because an uneven scale would otherwise tilt them off
      // the surface, and so need normalizing again.
      return GrassVertex{centre + turn * (corner.point * scale), turn * Normalized(corner.normal / scale),
                         corner.uv};
    });
  }
}

float QzUltraGrassGeometryV131::Unit(uint32_t chance) {
  // A float holds 24 bits exactly, so no two results merge.
  return static_cast<float>(SkyHash(chance) & 0xFFFFFF) / 0xFFFFFF;
}

GrassVertex QzUltraGrassGeometryV131::Sample(uint32_t seed, int blade, int count, int segment, int side) {
  // `count` only bounds `blade` and doesn't shape it: blade 3 is the same in a clump of 4 as in
  // one of 24.
  if (side < 0 || side > 1 || segment < 0 || segment >= segments || blade < 0 || blade >= count ||
      count > mostBlades)
    throw ArgumentError("blade");
  return UltraBlade(seed, blade).At(segment, side);
}

void QzUltraGrassGeometryV131::Append(int count, uint32_t seed, Vec3 centre, float angle, Mesh& mesh) {
  if (count < 1 || count > mostBlades) throw ArgumentError("count");
  const Quat turn = Turned(angle);
  for (int i = 0; i < count; ++i) {
    const UltraBlade blade(seed, i);
    AppendBlade(mesh, Unit(seed ^ (401 + 104'729 * static_cast<uint32_t>(i))), [&](int segment, int side) {
      const GrassVertex corner = blade.At(segment, side);
      return GrassVertex{centre + turn * corner.point, turn * corner.normal, corner.uv};
    });
  }
}
