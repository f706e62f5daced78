/*
 * Builds models from flat pieces, kept in one mesh for each texture. Boxes, walls, towers, rocks
 * and roofs are broken down into quads and triangles, and all of these end in `Add`, which works
 * out normals and picture coordinates. `LookDown` changes the corners that were added last, so it
 * must directly follow its piece. `Take` hands the meshes over and leaves the shape empty.
 */
#include "shape.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "noise.h"

void Shape::Add(const std::string& texture, std::vector<Vec3> corners, float size) {
  std::unique_ptr<Mesh>& part = parts[texture];
  if (!part) part = std::make_unique<Mesh>();
  // The first three corners give the normal for the whole piece, so they must not lie on one line,
  // and the others must lie in their plane.
  const Vec3 normal = glm::normalize(glm::cross(corners[1] - corners[0], corners[2] - corners[0]));
  // The picture's own axes: along the ground, and up the slope.
  const Vec3 across =
      std::abs(normal.y) > 0.99f ? Vec3(1, 0, 0) : glm::normalize(glm::cross(normal, Vec3(0, 1, 0)));
  // Coordinates come from the place in the model, not from the piece, so the picture runs on
  // across neighbours in one plane. On a wall with `size` 2, a corner 3 m up gets -1.5.
  const Vec3 up = glm::cross(across, normal);
  const auto first = static_cast<uint32_t>(part->positions.size());
  for (Vec3 corner : corners) {
    part->positions.push_back(corner);
    part->normals.push_back(normal);
    part->uvs.push_back(Vec2(glm::dot(corner, across), -glm::dot(corner, up)) / size);
  }
  // A fan from the first corner, right for convex pieces only. It is wound against the given
  // order: a quad becomes 0, 2, 1 and 0, 3, 2.
  for (uint32_t i = 2; i < corners.size(); ++i)
    for (uint32_t corner : {0u, i, i - 1}) part->indices.push_back(first + corner);
}

void Shape::Quad(const std::string& texture, Vec3 lowLeft, Vec3 highLeft, Vec3 highRight, Vec3 lowRight,
                 float size) {
  Add(texture, {lowLeft, highLeft, highRight, lowRight}, size);
}

void Shape::Picture(const std::string& texture, Vec3 lowLeft, Vec3 highLeft, Vec3 highRight, Vec3 lowRight) {
  Add(texture, {lowLeft, highLeft, highRight, lowRight}, 1);
  std::vector<Vec2>& uvs = parts[texture]->uvs;
  // Replaces the coordinates that `Add` has just made, so its size of 1 doesn't matter. Only the
  // last four change, since the part may hold earlier pieces.
  std::ranges::copy(std::array{Vec2(0, 1), Vec2(0, 0), Vec2(1, 0), Vec2(1, 1)}, uvs.end() - 4);
}

void Shape::Triangle(const std::string& texture, Vec3 left, Vec3 top, Vec3 right, float size) {
  Add(texture, {left, top, right}, size);
}

// Four sides and a top, but no bottom. `a` must be the low corner, or the faces look inwards.
void Shape::Box(const std::string& texture, Vec3 a, Vec3 b, float size) {
  Quad(texture, {a.x, a.y, a.z}, {a.x, b.y, a.z}, {b.x, b.y, a.z}, {b.x, a.y, a.z}, size);
  Quad(texture, {b.x, a.y, b.z}, {b.x, b.y, b.z}, {a.x, b.y, b.z}, {a.x, a.y, b.z}, size);
  Quad(texture, {a.x, a.y, b.z}, {a.x, b.y, b.z}, {a.x, b.y, a.z}, {a.x, a.y, a.z}, size);
  Quad(texture, {b.x, a.y, a.z}, {b.x, b.y, a.z}, {b.x, b.y, b.z}, {b.x, a.y, b.z}, size);
  Quad(texture, {a.x, b.y, a.z}, {a.x, b.y, b.z}, {b.x, b.y, b.z}, {b.x, b.y, a.z}, size);
}

void Shape::LookDown(const std::string& texture, std::initializer_list<float> corners) {
  std::vector<Vec3>& normals = parts[texture]->normals;
  // One number for each new corner, in the order in which they were given. 0 changes nothing; 1.8
  // turns a level normal to about 61 degrees below the horizon.
  for (size_t at = normals.size() - corners.size(); const float down : corners)
    normals[at] = glm::normalize(normals[at] - Vec3(0, down, 0)), ++at;
}

// `along`: from its left end to the right one.
void Shape::Wall(const std::string& texture, Vec3 low, float height, Vec3 along, float size, bool eaves) {
  struct Row {
    float up, down;  // m, and how far it looks down there
  };
  // A wall 4 m high has rows at 0, 0.7, 2.15, 3 and 4 m. Below 2.55 m the second and third would
  // change places.
  const Row rows[]{{0, 0.6f}, {0.7f, 0}, {height - 1.85f, 0}, {height - 1, 1.8f}, {height, 1.8f}};
  const size_t count = eaves ? std::size(rows) : 2;
  const auto add = [&](const Row& foot, const Row& top) {
    const Vec3 from = low + Vec3(0, foot.up, 0), to = low + Vec3(0, top.up, 0);
    Quad(texture, from, to, to + along, from + along, size);
    LookDown(texture, {foot.down, top.down, top.down, foot.down});
  };
  for (size_t i = 1; i < count; ++i) add(rows[i - 1], rows[i]);
  // Without eaves only the foot gets its own strip, and one more reaches the top.
  if (!eaves) add(rows[1], {height, 0});
}

void Shape::Walls(const std::string& texture, Vec3 a, Vec3 b, float size) {
  const Vec3 wide(b.x - a.x, 0, 0), deep(0, 0, b.z - a.z);
  const float height = b.y - a.y;
  // Only the walls along x get eaves, to match `Roof`, whose ridge runs that way. Each wall starts
  // at its left end as seen from outside, hence the negative directions.
  Wall(texture, a, height, wide, size, true);
  Wall(texture, a + wide + deep, height, -wide, size, true);
  Wall(texture, a + deep, height, -deep, size, false);
  Wall(texture, a + wide, height, deep, size, false);
}

void Shape::Round(const std::string& texture, Vec3 foot, float radius, float height, float topRadius,
                  int sides, float size) {
  std::vector<Vec3> top;
  const auto corner = [&](int side, float up, float away) {
    const float angle = 6.2832f * static_cast<float>(side) / static_cast<float>(sides);
    return foot + Vec3(away * std::cos(angle), up, away * std::sin(angle));
  };
  for (int side = 0; side < sides; ++side) {
    const Vec3 lowLeft = corner(side, 0, radius), lowRight = corner(side + 1, 0, radius);
    const Vec3 highLeft = corner(side, height, topRadius), highRight = corner(side + 1, height, topRadius);
    // For a cone both upper corners are one point, from which a quad's normal couldn't be worked
    // out.
    if (topRadius > 0)
      Quad(texture, lowLeft, highLeft, highRight, lowRight, size);
    else
      Triangle(texture, lowLeft, highLeft, lowRight, size);
    // Put in front, so that the order is reversed and the lid looks upwards.
    top.insert(top.begin(), highLeft);
  }
  if (topRadius > 0) Add(texture, top, size);
}

void Shape::Rock(const std::string& texture, Vec3 middle, Vec3 half, uint32_t seed) {
  constexpr int around = 7, rings = 4;
  const auto corner = [&](int side, int ring) {
    const float angle = 6.2832f * static_cast<float>(side) / around,
                up = 3.1416f * static_cast<float>(ring) / rings;
    const bool pole = ring == 0 || ring == rings;
    // Side 7 takes the bump of side 0, which closes the rock, and at a pole all sides share one,
    // so that they meet in a point.
    const float bump = 0.75f + 0.4f * Random(pole ? 0 : side % around, ring, seed);
    const Vec3 way{std::sin(up) * std::cos(angle), -std::cos(up), std::sin(up) * std::sin(angle)};
    return middle + half * way * bump;
  };
  for (int ring = 0; ring < rings; ++ring)
    for (int side = 0; side < around; ++side) {
      const Vec3 lowLeft = corner(side, ring), lowRight = corner(side + 1, ring);
      const Vec3 highLeft = corner(side, ring + 1), highRight = corner(side + 1, ring + 1);
      // At each pole two corners coincide, so the triangle that would hold both is left out. That
      // leaves 42 of 56.
      if (ring > 0) Triangle(texture, lowLeft, highLeft, lowRight, 2.5f);
      if (ring < rings - 1) Triangle(texture, highLeft, highRight, lowRight, 2.5f);
    }
}

void Shape::Roof(const std::string& texture, const std::string& gable, Vec3 a, Vec3 b, float overhang,
                 float size) {
  const float middle = (a.z + b.z) / 2;
  Triangle(gable, {a.x, a.y, b.z}, {a.x, b.y, middle}, {a.x, a.y, a.z}, size);
  LookDown(gable, {0, 1.5f, 0});
  Triangle(gable, {b.x, a.y, a.z}, {b.x, b.y, middle}, {b.x, a.y, b.z}, size);
  LookDown(gable, {0, 1.5f, 0});
  // The eaves hang lower than the walls' upper edge, in the roof's own slope.
  const float drop = overhang * (b.y - a.y) / (middle - a.z);
  // Example: with walls 6 m apart, a rise of 2 m and an overhang of 0.5 m, the eaves hang 0.33 m
  // below the walls' edge.
  const float left = a.x - overhang, right = b.x + overhang, eaves = a.y - drop;
  const Vec3 ridgeLeft{left, b.y + 0.05f, middle}, ridgeRight{right, b.y + 0.05f, middle};
  Quad(texture, {left, eaves, a.z - overhang}, ridgeLeft, ridgeRight, {right, eaves, a.z - overhang}, size);
  Quad(texture, {right, eaves, b.z + overhang}, ridgeRight, ridgeLeft, {left, eaves, b.z + overhang}, size);
}

std::vector<QzStaticPart> Shape::Take() {
  std::vector<QzStaticPart> taken;
  // Parts come out in the order of their textures' names, whatever was built first.
  for (auto& [texture, mesh] : std::exchange(parts, {})) taken.push_back({texture, std::move(mesh)});
  return taken;
}
