/*
 * Moves, bears and draws the particles of one running effect on the CPU. A Step advances the age
 * of the effect and then takes each layer through Move, Emit and Draw, which leaves world-space
 * triangles in the layer for Triangles to hand out until the next Step. The parent matrix is used
 * only at birth; afterwards a particle lives in world space and no longer follows its parent. The
 * file is held by reference, so it must outlive the simulation.
 */
#include "companions/asset_library/effect_simulation.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/constants.hpp>

namespace {

constexpr float leastSpeed = 1e-4f;  // m/s; less has no direction

Vec3 Vector(EffectVector v) { return {v.x, v.y, v.z}; }

// Where a life of 0..1 lies between values at even distances.
struct Stop {
  size_t from, to;
  float part;
};
// The list needs at least one value, since count - 1 would wrap for none. With 3 values a life of
// 0.75 lies at 1.5, halfway between the values 1 and 2. At a life of 1 both indices are the last
// one, so nothing is read past the end.
Stop StopAt(float life, size_t count) {
  const float at = std::clamp(life, 0.f, 1.f) * static_cast<float>(count - 1);
  const auto from = std::min(static_cast<size_t>(at), count - 1);
  return {from, std::min(from + 1, count - 1), at - static_cast<float>(from)};
}

Vec4 ColorAt(const std::vector<EffectColor>& colors, float life) {
  const auto vector = [&](size_t i) { return Vec4(colors[i].r, colors[i].g, colors[i].b, colors[i].a); };
  const Stop stop = StopAt(life, colors.size());
  return glm::mix(vector(stop.from), vector(stop.to), stop.part);
}

float SizeAt(const std::vector<float>& sizes, float life) {
  const Stop stop = StopAt(life, sizes.size());
  return glm::mix(sizes[stop.from], sizes[stop.to], stop.part);
}

// An uneven to and fro between -1 and 1.
float Waver(float at) { return 0.6f * std::sin(at) + 0.4f * std::sin(2.3f * at + 1); }

}  // namespace

EffectSimulation::EffectSimulation(const EffectFile& file, uint32_t seed)
    : file(file), layers(file.layers.size()), random(seed) {}

void EffectSimulation::Step(float seconds, const Mat4& parent, const EffectViewer& viewer) {
  age += seconds;
  // Move comes first, so that the dead make room under the capacity before Emit, and newborns are
  // drawn once exactly where they were born.
  for (size_t i = 0; i < layers.size(); ++i) {
    const EffectLayer& look = file.layers[i];
    Move(look, layers[i], seconds);
    Emit(look, layers[i], loops >> i & 1, seconds, parent);
    Draw(look, layers[i], viewer);
  }
}

bool EffectSimulation::Done() const {
  if (loops != 0) return false;
  // A layer still holds the effect open while it has living particles or its time of emitting
  // isn't over, even if it happens to be empty just now.
  for (size_t i = 0; i < layers.size(); ++i)
    if (!layers[i].particles.empty() || age < file.layers[i].start + file.layers[i].emits) return false;
  return age >= file.duration;
}

void EffectSimulation::Move(const EffectLayer& look, Layer& layer, float seconds) const {
  // An exponential factor makes the drag independent of the frame rate: two steps of half the
  // length slow a particle as much as one whole step.
  const float kept = std::exp(-look.drag * seconds);
  for (Particle& particle : layer.particles) {
    particle.age += seconds;
    particle.velocity = (particle.velocity + Vector(look.pull) * seconds) * kept;
    // The sway shifts the position only. It never enters the velocity, so it doesn't build up, and
    // stretched particles don't turn with it.
    const float at = particle.phase + 1.7f * particle.age;
    particle.position +=
        (particle.velocity + look.sway * Vec3(Waver(at), 0.3f * Waver(at + 2), Waver(at + 4))) * seconds;
    particle.turn += particle.turning * seconds;
  }
  std::erase_if(layer.particles, [](const Particle& particle) { return particle.age >= particle.life; });
}

void EffectSimulation::Emit(const EffectLayer& look, Layer& layer, bool endless, float seconds,
                            const Mat4& parent) {
  // Only the part of the step within the emitting time counts. With a start of 1 and 2 seconds of
  // emitting, a step from 2.9 to 3.1 yields 0.1 seconds of births.
  const float begin = std::max(age - seconds, look.start);
  const float end = endless ? age : std::min(age, look.start + look.emits);
  if (end < begin) return;
  // The first one comes at once.
  if (age - seconds <= look.start && layer.particles.empty()) layer.owed = std::max(layer.owed, 1.f);
  // Fractions carry over to later steps: at 10 a second and steps of 0.05 seconds, half a particle
  // is added each time and one is born every second step.
  layer.owed += look.rate * (end - begin);
  // The debt is paid even when the layer is full, so births beyond the capacity are dropped rather
  // than made up for in a burst later.
  for (; layer.owed >= 1; --layer.owed)
    if (layer.particles.size() < static_cast<size_t>(look.capacity))
      layer.particles.push_back(Born(look, parent));
}

Vec3 EffectSimulation::Around(EffectVector middle, EffectVector reach) {
  const auto side = [&] { return 2 * random.Fraction() - 1; };
  // Drawn in statements of their own, because the order in which arguments are evaluated is not
  // fixed and a seed should give the same particles everywhere.
  const float x = side(), y = side();
  return Vector(middle) + Vector(reach) * Vec3(x, y, side());
}

EffectSimulation::Particle EffectSimulation::Born(const EffectLayer& look, const Mat4& parent) {
  Particle particle{};
  particle.position = TransformPoint(parent, Around(look.place, look.area));
  particle.velocity = TransformDirection(parent, Around(look.velocity, look.spread));
  particle.life = Between(look.life);
  // The length of the parent's y axis stands for its whole scale.
  particle.size = Between(look.size) * glm::length(Vec3(parent[1]));
  particle.turn = look.turns != 0 ? glm::two_pi<float>() * random.Fraction() : 0;
  particle.turning = glm::radians(look.turns) * (2 * random.Fraction() - 1);
  particle.phase = 100 * random.Fraction();
  particle.picture = random.Whole(0, look.pictures - 1);
  return particle;
}

EffectSimulation::Sides EffectSimulation::SidesOf(const EffectLayer& look, const Particle& particle,
                                                  float size, const EffectViewer& viewer) {
  // Only the motion across the view counts; what goes towards or away from the viewer is taken
  // out.
  const Vec3 seen = particle.velocity - viewer.forward * glm::dot(particle.velocity, viewer.forward);
  if (const float speed = glm::length(seen); look.stretch > 0 && speed > leastSpeed) {
    const Vec3 along = seen / speed;
    return {glm::cross(along, viewer.forward) * size, along * (size + look.stretch * speed)};
  }
  const Vec3 across = look.flat ? Vec3(1, 0, 0) : viewer.right, along = look.flat ? Vec3(0, 0, 1) : viewer.up;
  // Turns both sides together by the particle's angle within their plane, so the square keeps its
  // shape.
  const float cosine = std::cos(particle.turn) * size, sine = std::sin(particle.turn) * size;
  return {across * cosine + along * sine, along * cosine - across * sine};
}

void EffectSimulation::Draw(const EffectLayer& look, Layer& layer, const EffectViewer& viewer) {
  layer.corners.clear();
  const float pictureWidth = 1 / static_cast<float>(look.pictures);
  for (const Particle& particle : layer.particles) {
    const float life = particle.age / particle.life;
    Vec4 color = ColorAt(look.colors, life);
    // Waver stays within -1 and 1, so the factor runs between 1 - flicker and 1.
    color.a *= 1 - look.flicker * (0.5f + 0.5f * Waver(particle.phase + 11 * particle.age));
    const auto [across, along] = SidesOf(look, particle, particle.size * SizeAt(look.growth, life), viewer);
    // Two triangles around the middle of the particle. The pictures lie side by side in the
    // texture: of 4, picture 2 covers u from 0.5 to 0.75.
    for (Vec2 corner : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 1}, Vec2{0, 0}, Vec2{1, 1}, Vec2{1, 0}})
      layer.corners.push_back(
          {particle.position + across * (corner.x - 0.5f) + along * (corner.y - 0.5f),
           {(static_cast<float>(particle.picture) + corner.x) * pictureWidth, 1 - corner.y},
           color});
  }
}
