/*
 * Sorts the vertices of a figure's part by what they hang on, so that posing them needs little
 * work for each. The constructor does the sorting once and renumbers the indices to match; Pose
 * then walks `groups` and `rest` side by side, which works only while both keep the same order.
 * Differ never touches vertices: it judges two poses by the balls in `reaches`.
 */
#include "companions/asset_library/shape.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>

#include "companions/asset_library/place.h"

// Phones multiply and add in one step, and so do PCs since about 2013; the others get a version of their own.
#ifdef __x86_64__
#define FOR_NEWER_PCS_TOO [[gnu::target_clones("arch=haswell", "default")]]
#else
#define FOR_NEWER_PCS_TOO
#endif

namespace {

constexpr float leastSeen = 0.003f;  // m
constexpr float weightSteps = 64;    // of a weight between 0 and 1; finer ones move nothing that one sees

// Rounding lets vertices with nearly equal weights share a group. Weights below 1/128 round to 0
// and drop out, so `count` may be less than 4.
Hold HoldOf(const FigureVertex& vertex) {
  Hold hold;
  float all = 0;
  for (int i = 0; i < 4; ++i) {
    const float weight = std::round(vertex.weights[i] * weightSteps) / weightSteps;
    if (weight == 0) continue;
    hold.bones[hold.count] = vertex.bones[i];
    hold.weights[hold.count++] = weight;
    all += weight;
  }
  // Rounded weights may miss a total of 1, which would pull vertices towards the origin or away
  // from it. Three weights of 0.333 become 21/64 each, 63/64 together; dividing makes each 1/3
  // again.
  for (float& weight : hold.weights) weight /= all;
  return hold;
}

Place Mix(std::span<const Mat4> bones, const Hold& hold) {
  Place mixed{};
  for (int i = 0; i < hold.count; ++i) {
    const float weight = hold.weights[i];
    const Place bone = Load(bones[hold.bones[i]]);
    mixed.x += bone.x * weight;
    mixed.y += bone.y * weight;
    mixed.z += bone.z * weight;
    mixed.origin += bone.origin * weight;
  }
  return mixed;
}

// Each write spills one float into the next member, which is written after it.
void Write(ModelVertex& to, Float4 position, Float4 normal, Vec2 uv) {
  auto* bytes = reinterpret_cast<std::byte*>(&to);
  std::memcpy(bytes + offsetof(ModelVertex, position), &position, sizeof position);
  std::memcpy(bytes + offsetof(ModelVertex, normal), &normal, sizeof normal);
  std::memcpy(bytes + offsetof(ModelVertex, uv), &uv, sizeof uv);
}

}  // namespace

Shape::Shape(FigurePart part) : indices(std::move(part.indices)), ranges(std::move(part.ranges)) {
  std::map<uint16_t, Bounds> onBones;
  std::map<Hold, std::vector<uint32_t>> held;
  // Starts at a real vertex, so that the bounds don't take in the origin for nothing. The part
  // therefore needs at least one vertex.
  bounds.center = part.vertices[0].position;
  for (uint32_t number = 0; const FigureVertex& vertex : part.vertices) {
    const Bounds point{vertex.position, Vec3(0)};
    bounds.Include(point);
    for (int i = 0; i < 4; ++i)
      if (vertex.weights[i] > 0) onBones.emplace(vertex.bones[i], point).first->second.Include(point);
    held[HoldOf(vertex)].push_back(number++);
  }
  // The radius is half the box's diagonal: extents of 3, 4 and 0 give 5.
  for (const auto& [bone, all] : onBones) reaches.push_back({bone, all.center, glm::length(all.extents)});

  std::vector<uint32_t> places(part.vertices.size());  // by the file's order
  for (const auto& [hold, vertices] : held) {
    for (uint32_t number : vertices) {
      const FigureVertex& vertex = part.vertices[number];
      places[number] = static_cast<uint32_t>(rest.size());
      rest.push_back({vertex.position, vertex.normal, vertex.uv});
    }
    groups.push_back({hold, rest.size()});
  }
  // The indices still count in the file's order. If vertices 0 and 2 share the first group and 1
  // has the second, `places` is 0, 2, 1, and index 2 becomes 1.
  for (uint32_t& index : indices) index = places[index];
}

// `into` needs room for VertexCount() vertices, and `bones` must reach up to the highest bone that
// a hold names. `from` is never set back, as each group begins where the last one ended.
FOR_NEWER_PCS_TOO void Shape::Pose(std::span<const Mat4> bones, std::span<ModelVertex> into) const {
  const ModelVertex* from = rest.data();
  ModelVertex* to = into.data();
  for (const Group& group : groups) {
    const Place place = Mix(bones, group.hold);
    // Between two bones normals become a little shorter. Shaders make them 1 long anyway.
    for (const ModelVertex* end = rest.data() + group.end; from != end; ++from)
      Write(*to++, Turned(place, from->position) + place.origin, Turned(place, from->normal), from->uv);
  }
}

// Adds how far a ball's centre moves to the most that turning can move its rim. The length over
// all three columns is never less than the true stretch, so the sum errs towards new vertices. A
// turn of 0.01 radians about the centre gives about 0.014; with a radius of 0.5 that is 0.007,
// above `leastSeen`.
bool Shape::Differ(std::span<const Mat4> bones, std::span<const Mat4> others) const {
  return std::ranges::any_of(reaches, [&](const Reach& reach) {
    const Mat4 change = bones[reach.bone] - others[reach.bone];
    const float turned = std::sqrt(glm::dot(change[0], change[0]) + glm::dot(change[1], change[1]) +
                                   glm::dot(change[2], change[2]));
    return glm::length(TransformPoint(change, reach.center)) + turned * reach.radius > leastSeen;
  });
}
