/*
 * Grows plants from a seed as lists of textured meshes. Wood is made of tapered tubes and foliage
 * of small squares. Tree first sets a fork, branches and a leading shoot, then scatters twigs
 * through an ellipsoid crown; Pine and Reeds place their twigs by rules of their own. Every random
 * draw names an item, a channel and the seed, so a new trait needs a channel of its own or it will
 * follow an existing one.
 */
#include "trees.h"

#include <cmath>

#include "noise.h"

namespace {

constexpr int around = 7;  // sides of a branch
constexpr Color32 white;

// The five lists must stay equally long, since one index picks from them all.
void AddVertex(Mesh& mesh, Vec3 position, Vec3 normal, Vec2 uv, Vec4 tangent, Color32 color) {
  mesh.positions.push_back(position);
  mesh.normals.push_back(normal);
  mesh.uvs.push_back(uv);
  mesh.tangents.push_back(tangent);
  mesh.colors.push_back(color);
}

// A tube open at both ends, `thickness` its radius at `from` and `tip` at `to`. The two points
// must differ, or the direction cannot be normalized.
void AddBranch(Mesh& mesh, Vec3 from, Vec3 to, float thickness, float tip) {
  const Quat turn = FromTo({0, 1, 0}, glm::normalize(to - from));
  const auto first = static_cast<uint32_t>(mesh.positions.size());
  const float length = glm::distance(from, to);
  // Eight columns for seven sides: the last lies on the first but has u = 1, so the bark runs
  // round without folding back.
  for (int i = 0; i <= around; ++i) {
    const float angle = 6.2832f * static_cast<float>(i) / around;
    const Vec3 out = turn * Vec3(std::cos(angle), 0, std::sin(angle));
    const float u = static_cast<float>(i) / around;
    AddVertex(mesh, from + out * thickness, out, {u, 0}, Vec4(0), white);
    AddVertex(mesh, to + out * tip, out, {u, length / 2}, Vec4(0), white);
  }
  for (uint32_t i = 0; i < around; ++i) {
    const uint32_t at = first + 2 * i;
    for (uint32_t corner : {0, 1, 2, 2, 1, 3}) mesh.indices.push_back(at + corner);
  }
}

// A square picture of leaves around a point.
void AddTwig(Mesh& mesh, Vec3 middle, Vec3 outwards, float half, float tone) {
  // All four vertices lie at `middle`; the tangent's x and y carry the corner's offset, which
  // gives the square its size when it is turned to the camera.
  const auto first = static_cast<uint32_t>(mesh.positions.size());
  const Color32 color = ToColor32(Lerp({0.6f, 0.65f, 0.56f}, {1, 1, 0.92f}, tone));
  for (Vec2 corner : {Vec2(-1, -1), Vec2(-1, 1), Vec2(1, 1), Vec2(1, -1)})
    AddVertex(mesh, middle, outwards, (corner * Vec2(1, -1) + 1.0f) / 2.0f, {corner * half, 0, 1}, color);
  for (uint32_t corner : {0, 1, 2, 0, 2, 3}) mesh.indices.push_back(first + corner);
}

// How much of the sky a twig sees, 0..1: little in the middle of the crown, and from below.
float Open(float out, float height) { return SmoothStep((out - 0.55f) / 0.45f) * (0.8f + 0.2f * height); }

struct Crown {
  Vec3 middle, half;  // m
  int twigs;
  float twigSize;
};

std::vector<QzTreePart> Parts(std::unique_ptr<Mesh> wood, const char* foliage, std::unique_ptr<Mesh> leaves) {
  std::vector<QzTreePart> parts;
  if (wood) parts.push_back({0, false, "bark.tga", std::move(wood)});
  parts.push_back({2, false, foliage, std::move(leaves)});
  return parts;
}

std::vector<QzTreePart> Tree(uint32_t seed, const Crown& crown, float trunk, int branches) {
  auto wood = std::make_unique<Mesh>(), leaves = std::make_unique<Mesh>();
  const Vec3 fork{0.2f * (Random(0, 0, seed) - 0.5f), crown.middle.y - 0.55f * crown.half.y, 0};
  AddBranch(*wood, {0, -0.6f, 0}, fork, trunk, 0.7f * trunk);
  for (int i = 0; i < branches; ++i) {
    // With 6 branches each has 60 degrees and strays by up to 36, which leaves at least 24 to the
    // next.
    const float angle =
        6.2832f * (static_cast<float>(i) + 0.6f * Random(i, 1, seed)) / static_cast<float>(branches);
    const Vec3 end =
        crown.middle + crown.half * Vec3(0.62f * std::cos(angle), 0.5f * (Random(i, 2, seed) - 0.2f),
                                         0.62f * std::sin(angle));
    AddBranch(*wood, fork - Vec3(0, 0.4f * Random(i, 3, seed), 0), end, 0.42f * trunk, 0.1f * trunk);
  }
  AddBranch(*wood, fork, crown.middle + Vec3(0, 0.6f * crown.half.y, 0), 0.68f * trunk, 0.1f * trunk);

  for (int i = 0; i < crown.twigs; ++i) {
    const float height = 2 * Random(i, 4, seed) - 1, angle = 6.2832f * Random(i, 5, seed);
    // The cube root spreads twigs evenly by volume, and 0.25 keeps them out of the core: none lies
    // nearer than 0.63 of the way to the crown's surface.
    const float wide = std::sqrt(1 - height * height), out = std::cbrt(0.25f + 0.75f * Random(i, 6, seed));
    const Vec3 way{wide * std::cos(angle), height, wide * std::sin(angle)};
    const Vec3 normal = glm::normalize(way + Vec3(0, 0.35f, 0));
    AddTwig(*leaves, crown.middle + crown.half * way * out, normal,
            crown.twigSize * (0.8f + 0.4f * Random(i, 7, seed)),
            0.25f * Random(i, 8, seed) + 0.75f * Open(out, height));
  }
  return Parts(std::move(wood), "leaves.tga", std::move(leaves));
}

}  // namespace

std::vector<QzTreePart> BroadTree(uint32_t seed) {
  return Tree(seed, {{0, 5.6f, 0}, {3.1f, 2.6f, 3.1f}, 130, 0.95f}, 0.30f, 6);
}

std::vector<QzTreePart> Poplar(uint32_t seed) {
  return Tree(seed, {{0, 6.4f, 0}, {1.25f, 5.0f, 1.25f}, 110, 0.75f}, 0.2f, 4);
}

std::vector<QzTreePart> Pine(uint32_t seed) {
  auto wood = std::make_unique<Mesh>(), needles = std::make_unique<Mesh>();
  constexpr float height = 11, lowest = 1.6f;  // m
  AddBranch(*wood, {0, -0.6f, 0}, {0, height - 0.8f, 0}, 0.24f, 0.05f);
  constexpr int twigs = 120;
  for (int i = 0; i < twigs; ++i) {
    // The power crowds twigs towards the bottom: number 60 of 120 is at 0.42 of the height, not
    // 0.5. Turns of 2.4 radians, near the golden angle, keep neighbours from lining up.
    const float up = std::pow(static_cast<float>(i) / twigs, 1.25f), angle = 2.4f * static_cast<float>(i);
    const float reach = 2.5f * (1 - up) * (0.75f + 0.5f * Random(i, 0, seed));
    const Vec3 way{std::cos(angle), 0.45f, std::sin(angle)};
    const Vec3 middle = Vec3(0, lowest + (height - lowest) * up, 0) + 0.62f * reach * way * Vec3(1, -0.3f, 1);
    AddTwig(*needles, middle, glm::normalize(way), 0.45f + 0.95f * (1 - up),
            0.25f + 0.5f * Random(i, 1, seed) * up);
  }
  return Parts(std::move(wood), "needles.tga", std::move(needles));
}

// Borrows Tree's crown and drops its wood: index 1 is the leaves because Parts puts wood first.
std::vector<QzTreePart> Bush(uint32_t seed) {
  return Parts(nullptr, "leaves.tga",
               std::move(Tree(seed, {{0, 0.65f, 0}, {1.0f, 0.75f, 1.0f}, 46, 0.5f}, 0.05f, 3)[1].mesh));
}

std::vector<QzTreePart> Reeds(uint32_t seed) {
  auto reeds = std::make_unique<Mesh>();
  for (int i = 0; i < 22; ++i) {
    // The square root spreads reeds evenly over the disc instead of bunching them in the middle.
    const float angle = 6.2832f * Random(i, 0, seed), away = 1.8f * std::sqrt(Random(i, 1, seed));
    const float half = 0.55f + 0.4f * Random(i, 2, seed);
    AddTwig(*reeds, {away * std::cos(angle), 0.92f * half, away * std::sin(angle)}, {0, 1, 0}, half,
            Random(i, 3, seed));
  }
  return Parts(nullptr, "reeds.tga", std::move(reeds));
}
