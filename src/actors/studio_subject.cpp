/*
 * Sums up a figure as 16 bands stacked along its height, each with its largest radius and its
 * lowest and highest point. Capture fills them from the vertices of the meshes, or from the
 * corners of their bounds where that is too costly or impossible. Distance then needs only the
 * bands, and as they are rings around the axis, its result holds for every yaw.
 */
#include "actors/studio_subject.h"

#include <algorithm>
#include <cmath>

#include "engine/render/renderers.h"
#include "engine/scene/node.h"

namespace {
constexpr size_t mostVertices = 180'000;  // more aren't looked at one by one
constexpr float filled = 0.9f;            // of the picture, at most
}  // namespace

QzSubject258 QzSubject258::Capture(const Node& root, const Bounds& fallback) {
  QzSubject258 subject{.box = fallback};
  size_t left = mostVertices;
  for (const MeshRenderer* part : root.FindBelow<MeshRenderer>()) {
    if (!part->Enabled() || !part->mesh) continue;
    const Mesh& mesh = *part->mesh;
    const Mat4& toWorld = part->GetNode().LocalToWorld();
    // The limit is shared by all parts: a mesh larger than what is left gives only its corners,
    // while a smaller one after it may still be read in full.
    if (!mesh.Readable() || mesh.VertexCount() > left) {
      subject.Corners(mesh.bounds, toWorld);
      continue;
    }
    left -= mesh.VertexCount();
    for (size_t i = 0; i < mesh.VertexCount(); ++i) subject.Take(TransformPoint(toWorld, mesh.PositionAt(i)));
  }
  return std::ranges::any_of(subject.bands, &Band::used) ? subject : FromBounds(fallback);
}

QzSubject258 QzSubject258::FromBounds(const Bounds& bounds) {
  QzSubject258 subject{.box = bounds};
  subject.Corners(bounds);
  return subject;
}

void QzSubject258::Corners(const Bounds& bounds, const Mat4& toWorld) {
  for (int corner = 0; corner < 8; ++corner) {
    const Vec3 side(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1);
    Take(TransformPoint(toWorld, bounds.center + bounds.extents * side));
  }
}

void QzSubject258::Take(Vec3 point) {
  const Vec3 at = point - box.center;
  const float height = std::max(2 * box.extents.y, 0.01f);
  const float share = std::clamp((at.y + box.extents.y) / height, 0.0f, 1.0f);
  // In a box 1.6 m high, a point 0.5 m above the bottom has a share of 0.3125 and falls into band
  // 5. The very top would give 16, hence the limit.
  Band& band = bands[std::min(static_cast<size_t>(share * N), N - 1)];
  // The first point sets both ends; otherwise the initial 0 would count as a height of the figure.
  if (!std::exchange(band.used, true)) band.lo = band.hi = at.y;
  band.radius = std::max(band.radius, glm::length(Vec2(at.x, at.z)));
  band.lo = std::min(band.lo, at.y);
  band.hi = std::max(band.hi, at.y);
}

// As far away as the ring around each band needs, seen from above or below.
float QzSubject258::Distance(float pitch, float tangent, float aspect) const {
  const float c = std::cos(glm::radians(pitch)), s = std::sin(glm::radians(pitch));
  const float t = 1 / (filled * tangent), k = std::hypot(c, t / std::max(aspect, 0.15f));
  float distance = 0.15f;
  for (const Band& band : bands) {
    if (!band.used) continue;
    // The largest product of slope and height in the band: a slope of -0.5 from -1 to 0.4 gives
    // 0.5, at the lower end.
    const auto highest = [&](float slope) { return slope * (slope >= 0 ? band.hi : band.lo); };
    // This keeps the ring within the picture's sides, the loop below within its lower and upper
    // edge; the greatest need of all bands wins.
    distance = std::max(distance, k * band.radius + highest(s));
    for (const float edge : {-1.0f, 1.0f})
      distance = std::max(distance, band.radius * std::abs(c - t * s * edge) + highest(s + t * c * edge));
  }
  return distance + 0.04f;
}
