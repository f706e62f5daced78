/*
 * Works out where renderers are and what triangles a viewer gets from them. A MeshRenderer hands
 * over its own mesh with its node's matrix; lines, trails and particles build theirs in world
 * space for each viewer, in a mesh lent by the pool. Trails and particles change in LateUpdate,
 * and SurfaceFor only reads what that left, so several viewers can share one state.
 */
#include "engine/render/renderers.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"

void Renderer::Added() { GetEngine().graphics.List(*this); }

Bounds MeshRenderer::WorldBounds() const {
  return mesh ? mesh->bounds.Transformed(GetNode().LocalToWorld()) : Bounds{GetNode().Position(), Vec3(0)};
}

Surface MeshRenderer::SurfaceFor(const Viewer&, MeshPool&) const {
  return {mesh.Get(), &GetNode().LocalToWorld(), overrides};
}

std::unique_ptr<Component> MeshRenderer::Copy() const {
  // A new field has to be added here by hand. Copy and original read the same overrides, as only
  // the pointer is copied.
  auto copy = std::make_unique<MeshRenderer>();
  copy->materials = materials;
  copy->castsShadows = castsShadows;
  copy->receivesShadows = receivesShadows;
  copy->sortingOrder = sortingOrder;
  copy->mesh = mesh;
  copy->overrides = overrides;
  return copy;
}

namespace {

struct BandPoint {
  Vec3 position;
  float along;  // 0 at the start, 1 at the end
};

struct BandLook {
  float startWidth, endWidth;
  Color startColor, endColor;
};

Bounds BoundsAround(std::span<const Vec3> points, float margin) {
  // Needs at least one point. The margin goes on every side, as the band's width turns with the
  // viewer.
  Bounds bounds{points[0], Vec3(0)};
  for (Vec3 point : points) bounds.Include(point);
  bounds.extents += Vec3(margin);
  return bounds;
}

// Two vertices for each point, beside the line as the viewer sees it.
Surface Band(std::span<const BandPoint> points, const BandLook& look, const Viewer& viewer, MeshPool& pool) {
  if (points.size() < 2) return {};
  // A ring's first and last points are the same place, so each takes its missing neighbour from
  // across the seam. Both ends then get the same direction, and the band closes without a gap.
  const bool ring = points.front().position == points.back().position;
  Mesh& mesh = pool.Take();
  for (size_t i = 0; i < points.size(); ++i) {
    const Vec3 at = points[i].position;
    const Vec3 before = i > 0 ? points[i - 1].position : ring ? points[points.size() - 2].position : at;
    const Vec3 after = i + 1 < points.size() ? points[i + 1].position : ring ? points[1].position : at;
    const Vec3 beside = Normalized(glm::cross(after - before, viewer.Towards(at)));
    const float along = points[i].along;
    const float halfWidth = glm::mix(look.startWidth, look.endWidth, along) / 2;
    for (float side : {-1.0f, 1.0f}) {
      mesh.positions.push_back(at + beside * halfWidth * side);
      mesh.uvs.push_back({along, (side + 1) / 2});
      mesh.colors.push_back(ToColor32(Lerp(look.startColor, look.endColor, along)));
    }
    if (i == 0) continue;
    // Point i has the vertices 2i and 2i + 1; for i = 3 the corners are 4, 6, 5 and 5, 6, 7.
    const uint32_t next = static_cast<uint32_t>(i * 2);
    for (uint32_t corner : {next - 2, next, next - 1, next - 1, next, next + 1})
      mesh.indices.push_back(corner);
  }
  mesh.RecalculateBounds();
  return {&mesh};
}

}  // namespace

Bounds LineRenderer::WorldBounds() const {
  if (points.empty()) return {GetNode().Position(), Vec3(0)};
  return BoundsAround(points, std::max(startWidth, endWidth) / 2);
}

Surface LineRenderer::SurfaceFor(const Viewer& viewer, MeshPool& pool) const {
  const size_t count = points.size() + (closed ? 1 : 0);
  std::vector<BandPoint> band(count);
  for (size_t i = 0; i < count; ++i) {
    // A closed line repeats point 0 at the end: four points give five, at 0, 0.25, 0.5, 0.75 and
    // 1. The max keeps a single point from dividing by 0.
    band[i] = {points[i % points.size()],
               static_cast<float>(i) / static_cast<float>(std::max<size_t>(1, count - 1))};
  }
  return Band(band, {startWidth, endWidth, startColor, endColor}, viewer, pool);
}

void TrailRenderer::LateUpdate() {
  const double now = GetEngine().clock.Now();
  std::erase_if(points, [&](const Point& point) { return now - point.born >= time; });
  const Vec3 at = GetNode().Position();
  // With steps of 0.1 m, a node that moves 0.04 m a frame leaves a point every third frame. An
  // empty trail gets one at once.
  if (points.empty() || glm::distance(points.back().position, at) >= shortestStep)
    points.push_back({at, now});
}

Bounds TrailRenderer::WorldBounds() const {
  Bounds bounds{GetNode().Position(), Vec3(0)};
  for (const Point& point : points) bounds.Include(point.position);
  bounds.extents += Vec3(std::max(startWidth, endWidth) / 2);
  return bounds;
}

Surface TrailRenderer::SurfaceFor(const Viewer& viewer, MeshPool& pool) const {
  const double now = GetEngine().clock.Now();
  // The band begins at the node, which has moved on since the newest point.
  std::vector<BandPoint> band{{GetNode().Position(), 0}};
  // From the newest to the oldest, by age and not distance: with time = 0.5, a point born 0.2 s
  // ago is at 0.4. Repeated places are left out, as they give the band no direction.
  for (size_t i = points.size(); i-- > 0;)
    if (points[i].position != band.back().position)
      band.push_back(
          {points[i].position, glm::clamp(static_cast<float>(now - points[i].born) / time, 0.0f, 1.0f)});
  return Band(band, {startWidth, endWidth, startColor, endColor}, viewer, pool);
}

void ParticleRenderer::LateUpdate() {
  const float passed = static_cast<float>(GetEngine().clock.Delta());
  for (Particle& particle : particles) {
    // Done before Emit, which already places new particles according to their age.
    particle.age += passed;
    particle.position += velocity * passed;
  }
  std::erase_if(particles, [&](const Particle& particle) { return particle.age >= lifetime; });
  if (emitting) Emit(passed);
}

void ParticleRenderer::Emit(float passed) {
  // A rate of 10 over 0.016 s owes 0.16, so the first is born in the seventh frame and 0.12 is
  // carried on.
  owed += static_cast<double>(rate) * static_cast<double>(passed);
  const int room = std::max(0, most - Count());
  // Capped by `most` before the cast, since a large double may not fit an int.
  const int born = std::min(static_cast<int>(std::min<double>(owed, most)), room);
  owed = std::min(owed - born, 1.0);  // what found no room isn't made up for later
  const Vec3 center = GetNode().Position();
  for (int i = 0; i < born; ++i) {
    // Spread over the time that has passed, or they would fall in sheets.
    const float age = Random() * std::min(passed, lifetime);
    const Vec3 within{Random() - 0.5f, Random() - 0.5f, Random() - 0.5f};
    particles.push_back({center + within * box + velocity * age, age});
  }
}

float ParticleRenderer::Random() {
  // A xorshift: the state must not be 0, or it would stay 0. The top 24 bits fit a float exactly,
  // so the result stays below 1.
  random ^= random << 13;
  random ^= random >> 17;
  random ^= random << 5;
  return static_cast<float>(random >> 8) / static_cast<float>(1 << 24);
}

Bounds ParticleRenderer::WorldBounds() const {
  // Begins at a particle and not at the node, which may have moved away from them.
  Bounds bounds{particles.empty() ? GetNode().Position() : particles[0].position, Vec3(0)};
  for (const Particle& particle : particles) bounds.Include(particle.position);
  bounds.extents += Vec3(size * length + glm::length(velocity) * stretch);
  return bounds;
}

Surface ParticleRenderer::SurfaceFor(const Viewer& viewer, MeshPool& pool) const {
  if (particles.empty()) return {};
  const Color32 shade = ToColor32(color);
  // The same for all, as they share one velocity: size 0.05, length 1, stretch 0.05 and 8 m/s make
  // 0.45 m, so half is 0.225.
  const Vec3 halfLength = Normalized(velocity) * (size * length + glm::length(velocity) * stretch) * 0.5f;
  Mesh& mesh = pool.Take();
  for (const Particle& particle : particles) {
    const Vec3 halfWidth = Normalized(glm::cross(velocity, viewer.Towards(particle.position))) * size * 0.5f;
    const uint32_t first = static_cast<uint32_t>(mesh.positions.size());
    for (Vec2 corner : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 1}, Vec2{1, 0}}) {
      mesh.positions.push_back(particle.position + halfWidth * (corner.x * 2 - 1) +
                               halfLength * (corner.y * 2 - 1));
      mesh.uvs.push_back(corner);
      mesh.colors.push_back(shade);
    }
    for (uint32_t i : {0u, 1u, 2u, 0u, 2u, 3u}) mesh.indices.push_back(first + i);
  }
  mesh.RecalculateBounds();
  return {&mesh};
}
