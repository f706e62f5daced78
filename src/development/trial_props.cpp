#include "development/trial_props.h"

#include <cmath>
#include <glm/gtc/matrix_inverse.hpp>
#include <vector>

#include "development/trial_motions.h"
#include "development/trial_rules.h"
#include "engine/render/mesh.h"

namespace {

constexpr Color ivory{0.95f, 0.92f, 0.84f, 0.5f}, red{0.72f, 0.09f, 0.11f, 0.8f},
    gold{0.93f, 0.68f, 0.24f, 1}, dark{0.10f, 0.11f, 0.14f, 0.3f}, green{0.07f, 0.50f, 0.28f, 0.4f},
    blue{0.13f, 0.36f, 0.62f, 0.8f}, wood{0.42f, 0.22f, 0.10f, 0.3f}, ice{0.62f, 0.86f, 0.98f, 1},
    flame{1, 0.62f, 0.12f, 0}, heart{1, 0.92f, 0.55f, 0}, wax{0.93f, 0.88f, 0.76f, 0.2f},
    water{0.16f, 0.52f, 0.80f, 1};

// Puts shapes together.
class PropMaker {
 public:
  void Add(const Mesh& shape, const Color& color, const Mat4& place = Mat4(1)) {
    const glm::mat3 turn = glm::inverseTranspose(glm::mat3(place));
    const auto first = static_cast<uint32_t>(mesh->positions.size());
    for (size_t i = 0; i < shape.positions.size(); ++i)
      AddVertex(TransformPoint(place, shape.positions[i]), Normalized(turn * shape.normals[i]), color);
    for (const uint32_t index : shape.indices) mesh->indices.push_back(first + index);
  }

  // Turned on a lathe: points from the foot up, as distance from the axis and height. A point that stands
  // there twice is an edge.
  void Turn(const std::vector<Vec2>& outline, const Color& color, int sides = 32,
            const Mat4& place = Mat4(1)) {
    Mesh shape;
    const auto columns = static_cast<uint32_t>(sides + 1);
    for (size_t i = 0; i < outline.size(); ++i) {
      const Vec2 before = outline[i > 0 ? i - 1 : i], next = outline[std::min(i + 1, outline.size() - 1)];
      const Vec2 along = next - before;
      for (int side = 0; side <= sides; ++side) {
        const float angle = glm::two_pi<float>() * static_cast<float>(side) / static_cast<float>(sides);
        const Vec3 out(std::cos(angle), 0, std::sin(angle));
        shape.positions.push_back(out * outline[i].x + Vec3(0, outline[i].y, 0));
        shape.normals.push_back(Normalized(out * along.y - Vec3(0, along.x, 0)));
      }
      if (i == 0 || outline[i] == outline[i - 1]) continue;
      const auto low = static_cast<uint32_t>(i - 1) * columns;
      for (uint32_t at = low; at + 1 < low + columns; ++at)
        for (const uint32_t corner : {at, at + columns, at + columns + 1, at, at + columns + 1, at + 1})
          shape.indices.push_back(corner);
    }
    Add(shape, color, place);
  }

  // A corner of a flat shape that faces -z; three of them are a triangle, clockwise as seen from there.
  void AddCorner(Vec2 at, float z, const Color& color) {
    mesh->indices.push_back(static_cast<uint32_t>(mesh->positions.size()));
    AddVertex({at, z}, {0, 0, -1}, color);
  }

  void AddVertex(Vec3 position, Vec3 normal, const Color& color) {
    mesh->positions.push_back(position);
    mesh->normals.push_back(normal);
    mesh->colors.push_back(ToColor32(color));
  }

  std::unique_ptr<Mesh> Finish() {
    mesh->RecalculateBounds();
    return std::move(mesh);
  }

 private:
  std::unique_ptr<Mesh> mesh = std::make_unique<Mesh>("trial");
};

Mat4 At(Vec3 place, Vec3 size = Vec3(1), Quat turn = noRotation) { return Transform(place, turn, size); }
Vec2 Clockwise(float degrees, float radius) {
  const float angle = glm::radians(degrees);
  return radius * Vec2(std::sin(angle), std::cos(angle));
}

}  // namespace

std::unique_ptr<Mesh> TrialProps::Wheel() {
  constexpr float radius = 2;
  constexpr int steps = 6;  // of a field's arc
  PropMaker maker;
  for (int i = 0; i < TrialWheel::fields; ++i) {
    const Color color = i == TrialWheel::fields - 1 ? gold : i % 2 ? ivory : i % 4 ? blue : red;
    const float begin = (static_cast<float>(i) - 0.5f) * TrialWheel::field;
    for (int step = 0; step < steps; ++step) {
      const float from = begin + TrialWheel::field * static_cast<float>(step) / steps;
      maker.AddCorner({0, 0}, 0, color);
      maker.AddCorner(Clockwise(from, radius), 0, color);
      maker.AddCorner(Clockwise(from + TrialWheel::field / steps, radius), 0, color);
    }
    maker.Add(*SphereMesh(6, 10), gold, At({Clockwise(begin, radius + 0.1f), -0.2f}, Vec3(0.17f)));
  }
  const Quat towardsPlayer = Euler(-90, 0, 0);
  maker.Turn({{2.22f, -0.1f}, {2.22f, 0.12f}, {2.1f, 0.2f}, {1.98f, 0.12f}, {1.98f, -0.1f}}, wood, 64,
             At({0, 0, 0}, Vec3(1), towardsPlayer));
  maker.Turn({{0.42f, 0}, {0.4f, 0.12f}, {0.26f, 0.24f}, {0, 0.28f}}, gold, 32,
             At({0, 0, 0}, Vec3(1), towardsPlayer));
  return maker.Finish();
}

std::unique_ptr<Mesh> TrialProps::Pointer() {
  PropMaker maker;
  maker.Turn({{0, -0.62f}, {0.17f, -0.08f}, {0.17f, 0.08f}, {0, 0.2f}}, gold, 12);
  return maker.Finish();
}

std::unique_ptr<Mesh> TrialProps::Die() {
  constexpr float half = 0.5f, edge = 0.1f, apart = 0.25f;
  constexpr int steps = 8;
  PropMaker maker;
  for (int face = 1; face <= 6; ++face) {
    const Vec3 out = TrialDie::Direction(face),
               right = glm::cross(out, std::abs(out.y) > 0.5f ? Vec3(0, 0, 1) : Vec3(0, 1, 0)),
               up = glm::cross(right, out);
    Mesh side;
    for (int j = 0; j <= steps; ++j)
      for (int k = 0; k <= steps; ++k) {
        const Vec3 flat = out * half + right * (static_cast<float>(j) / steps - half) +
                          up * (static_cast<float>(k) / steps - half);
        const Vec3 inner = glm::clamp(flat, Vec3(edge - half), Vec3(half - edge)),
                   normal = Normalized(flat - inner);
        side.positions.push_back(inner + normal * edge);
        side.normals.push_back(normal);
        if (j == steps || k == steps) continue;
        const auto at = static_cast<uint32_t>(j * (steps + 1) + k);
        for (const uint32_t corner : {at, at + 1, at + steps + 2, at, at + steps + 2, at + steps + 1})
          side.indices.push_back(corner);
      }
    maker.Add(side, ivory);
    // Those that count are green.
    const auto pip = [&](float x, float y) {
      maker.Add(*SphereMesh(6, 12), face >= QzTrialDice257::enough ? green : dark,
                At(out * half + (right * x + up * y) * apart, {0.2f, 0.2f, 0.04f}, LookRotation(out, up)));
    };
    if (face % 2 == 1) pip(0, 0);
    if (face > 1) pip(-1, 1), pip(1, -1);
    if (face > 3) pip(1, 1), pip(-1, -1);
    if (face == 6) pip(-1, 0), pip(1, 0);
  }
  return maker.Finish();
}

std::unique_ptr<Mesh> TrialProps::Cup() {
  PropMaker maker;
  maker.Turn({{0.6f, 0}, {0.64f, 0.05f}, {0.62f, 0.13f}, {0.585f, 0.15f}}, gold);
  maker.Turn({{0.585f, 0.15f}, {0.44f, 1.0f}}, red);
  maker.Turn({{0.45f, 0.98f}, {0.44f, 1.08f}, {0.40f, 1.12f}}, gold);
  maker.Turn({{0.40f, 1.12f}, {0.36f, 1.18f}, {0.25f, 1.22f}, {0, 1.24f}}, red);
  maker.Turn({{0, 0.02f}, {0.59f, 0.02f}}, dark);
  return maker.Finish();
}

std::unique_ptr<Mesh> TrialProps::Chest() {
  PropMaker maker;
  const auto cube = CubeMesh();
  maker.Add(*cube, gold, At({0, 0.17f, 0}, {0.72f, 0.34f, 0.48f}));
  maker.Turn({{0.24f, -0.36f}, {0.24f, 0.36f}, {0.24f, 0.36f}, {0, 0.36f}}, gold, 24,
             At({0, 0.34f, 0}, Vec3(1), Euler(0, 0, 90)));
  maker.Turn({{0, -0.36f}, {0.24f, -0.36f}}, gold, 24, At({0, 0.34f, 0}, Vec3(1), Euler(0, 0, 90)));
  for (const float x : {-0.24f, 0.24f}) {
    maker.Add(*cube, wood, At({x, 0.17f, 0}, {0.09f, 0.35f, 0.51f}));
    maker.Turn({{0.255f, -0.045f}, {0.255f, 0.045f}}, wood, 24, At({x, 0.34f, 0}, Vec3(1), Euler(0, 0, 90)));
  }
  maker.Add(*cube, dark, At({0, 0.33f, -0.245f}, {0.12f, 0.15f, 0.04f}));
  return maker.Finish();
}

std::unique_ptr<Mesh> TrialProps::Card() {
  PropMaker maker;
  const auto cube = CubeMesh();
  maker.Add(*cube, gold, At({0, 0, 0}, {1.5f, 2, 0.06f}));
  maker.Add(*cube, blue, At({0, 0, -0.01f}, {1.36f, 1.86f, 0.06f}));
  maker.Add(*cube, ivory, At({0, 0, 0.01f}, {1.36f, 1.86f, 0.06f}));
  return maker.Finish();
}

std::unique_ptr<Mesh> TrialProps::Candle() {
  PropMaker maker;
  maker.Turn({{0.95f, 0}, {1, 0.08f}, {0.9f, 0.16f}, {0.42f, 0.2f}}, gold);
  maker.Turn({{0.42f, 0.18f}, {0.42f, 1.25f}, {0.42f, 1.25f}, {0.36f, 1.3f}, {0, 1.26f}}, wax);
  maker.Turn({{0, 1.35f}, {0.2f, 1.5f}, {0.26f, 1.72f}, {0.17f, 2.05f}, {0, 2.5f}}, flame, 24,
             At({0.03f, 0, 0}));
  maker.Turn({{0, 1.4f}, {0.1f, 1.52f}, {0.12f, 1.66f}, {0, 2}}, heart, 24, At({0.02f, 0, -0.2f}));
  return maker.Finish();
}

std::unique_ptr<Mesh> TrialProps::Crystals() {
  PropMaker maker;
  const auto crystal = [&](Vec3 foot, float size, Quat lean) {
    maker.Turn({{0.3f, 0}, {0.36f, 1.5f}, {0.36f, 1.5f}, {0, 2.1f}}, ice, 6, At(foot, Vec3(size), lean));
  };
  crystal({0, 0, 0}, 1.1f, Euler(4, 0, -3));
  crystal({-0.35f, 0, -0.1f}, 0.75f, Euler(-8, 20, 26));
  crystal({0.38f, 0, 0.05f}, 0.8f, Euler(6, 50, -24));
  crystal({0.1f, 0, -0.35f}, 0.55f, Euler(-30, 10, -8));
  return maker.Finish();
}

std::unique_ptr<Mesh> TrialProps::Bowl() {
  PropMaker maker;
  maker.Turn({{0.5f, 0}, {0.55f, 0.12f}, {0.95f, 0.4f}, {1.3f, 1}, {1.3f, 1}, {1.18f, 1}}, gold, 48);
  maker.Turn({{1.2f, 0.9f}, {0.8f, 0.95f}, {0.76f, 0.9f}, {0.4f, 0.95f}, {0.36f, 0.9f}, {0, 0.97f}}, water,
             48);
  return maker.Finish();
}

std::unique_ptr<Mesh> TrialProps::Ground(bool shadow) {
  const Color middle = shadow ? Color{0, 0, 0, 0.55f} : Color{0.13f, 0.30f, 0.29f, 1},
              rim = shadow ? Color{0, 0, 0, 0} : Color{0.03f, 0.07f, 0.09f, 1};
  constexpr int corners = 32;
  PropMaker maker;
  for (int i = 0; i < corners; ++i) {
    maker.AddCorner({0, 0}, 0, middle);
    maker.AddCorner(Clockwise(360.0f * static_cast<float>(i) / corners, 0.5f), 0, rim);
    maker.AddCorner(Clockwise(360.0f * static_cast<float>(i + 1) / corners, 0.5f), 0, rim);
  }
  return maker.Finish();
}
