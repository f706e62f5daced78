#include "companions/asset_library/shape.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>

namespace {

constexpr float leastSeen = 0.003f;  // m

// Four floats at once, in whatever way the processor has. Three carry a vector, the last one nothing.
using Float4 = float __attribute__((vector_size(16)));
struct Place {
  Float4 x, y, z, origin;
};

Float4 Load(const Vec4& column) { return Float4{column.x, column.y, column.z, column.w}; }
Place Load(const Mat4& matrix) {
  return {Load(matrix[0]), Load(matrix[1]), Load(matrix[2]), Load(matrix[3])};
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

Float4 Turned(const Place& by, Vec3 v) { return by.x * v.x + by.y * v.y + by.z * v.z; }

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
  std::map<Hold, uint32_t> known;
  bounds.center = part.vertices[0].position;
  for (const FigureVertex& vertex : part.vertices) {
    const Bounds point{vertex.position, Vec3(0)};
    bounds.Include(point);
    for (int i = 0; i < 4; ++i)
      if (vertex.weights[i] > 0) onBones.emplace(vertex.bones[i], point).first->second.Include(point);

    Hold hold;
    for (int i = 0; i < 4; ++i) {
      if (vertex.weights[i] == 0) continue;
      hold.bones[hold.count] = vertex.bones[i];
      hold.weights[hold.count++] = vertex.weights[i];
    }
    const auto [at, isNew] = known.emplace(hold, static_cast<uint32_t>(holds.size()));
    if (isNew) holds.push_back(hold);
    holdOf.push_back(at->second);
    rest.push_back({vertex.position, vertex.normal, vertex.uv});
  }
  for (const auto& [bone, all] : onBones) reaches.push_back({bone, all.center, glm::length(all.extents)});
}

void Shape::Pose(std::span<const Mat4> bones, std::span<ModelVertex> into) const {
  static std::vector<Place> places;  // by hold; it keeps its memory
  places.clear();
  for (const Hold& hold : holds) places.push_back(Mix(bones, hold));
  const Place* placed = places.data();
  ModelVertex* to = into.data();
  for (const uint32_t* hold = holdOf.data(); const ModelVertex& vertex : std::span(rest)) {
    const Place& place = placed[*hold++];
    // Between two bones normals become a little shorter. Shaders make them 1 long anyway.
    Write(*to++, Turned(place, vertex.position) + place.origin, Turned(place, vertex.normal), vertex.uv);
  }
}

bool Shape::Differ(std::span<const Mat4> bones, std::span<const Mat4> others) const {
  return std::ranges::any_of(reaches, [&](const Reach& reach) {
    const Mat4 change = bones[reach.bone] - others[reach.bone];
    const float turned = std::sqrt(glm::dot(change[0], change[0]) + glm::dot(change[1], change[1]) +
                                   glm::dot(change[2], change[2]));
    return glm::length(TransformPoint(change, reach.center)) + turned * reach.radius > leastSeen;
  });
}
