/*
 * Reads barrier shapes by mesh name, sets them on the map where such a mesh stands, and tells
 * whether a walking body would run into one. The constructor turns a document into profiles; Add
 * moves a profile's quads and cylinders into map space, and Register files the resulting shapes
 * under the ground-plan bins they cover. Blocked looks through the bins that a move touches and
 * leaves the exact test to the shape. So a mesh stops nobody until it was added.
 */
#include "world/static_barriers.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "assets/content_path.h"
#include "assets/native_assets.h"
#include "assets/world_files.h"
#include "engine/base/require.h"
#include "engine/json/record.h"
#include "engine/text/split.h"
#include "engine/text/utf8.h"
#include "world/map_bins.h"

namespace {

constexpr size_t longestDocument = 1'000'000, longestMesh = 256;
constexpr size_t oldProfiles = 4, mostProfiles = 256, mostShapesOfModel = 256, mostShapes = 4096;
constexpr float farthestSquared = 400'000'000, shortestEdgeSquared = 1e-6f;
constexpr float largestCylinder = 100, largestScale = 100;
constexpr float mostSkew = 0.001f;  // cosine between a quad's edges
constexpr int64_t mostBinsOfOne = 4096, mostReferences = 100'000;
constexpr float widestBody = 2, highestBody = 10, longestMoveSquared = 10'000;

struct Point {
  float x = 0, y = 0, z = 0;
  operator Vec3() const { return {x, y, z}; }
};
struct QzBarrierQuad {
  std::vector<Point> corners;
};
struct QzBarrierCylinder {
  Point bottom;
  float radius = 0, height = 0;
};
struct QzBarrierProfile {
  std::string mesh;
  std::optional<std::vector<QzBarrierQuad>> quads;
  std::optional<std::vector<QzBarrierCylinder>> cylinders;
};
struct QzBarrierData {
  int schema = 0;
  std::vector<QzBarrierProfile> profiles;
};

bool IsNear(Vec3 point) { return glm::dot(point, point) < farthestSquared; }  // false for what is no number

QzStaticBarrierField::Quad Checked(const QzBarrierQuad& read) {
  Require(read.corners.size() == 4, "Static barrier quad");
  QzStaticBarrierField::Quad quad;
  std::ranges::copy(read.corners, quad.corners);
  Require(std::ranges::all_of(quad.corners, IsNear), "Static barrier point");
  // Corners 1 and 2 lie beside corner 0. Add normalizes these two sides into u and v, which a side
  // of no length would not allow.
  for (int neighbour : {1, 2}) {
    const Vec3 side = quad.corners[neighbour] - quad.corners[0];
    Require(glm::dot(side, side) >= shortestEdgeSquared, "Static barrier edge");
  }
  return quad;
}

QzStaticBarrierField::Cylinder Checked(const QzBarrierCylinder& read) {
  Require(IsNear(read.bottom) && read.radius > 0 && read.radius <= largestCylinder && read.height > 0 &&
              read.height <= largestCylinder,
          "Static barrier cylinder");
  return {read.bottom, read.radius, read.height};
}

// Narrows the part of a move, from 0 to 1, to where it is within `half` of a plane. False: nowhere.
bool Narrow(float start, float end, float half, float& low, float& high) {
  // From 3 to -1 with `half` 1, way is -4, in is 1 and out 0.5: the move is within from its middle
  // to its end. A move along the plane would divide by almost nothing; it is within for its whole
  // length or not at all.
  const float way = end - start;
  if (std::abs(way) < 1e-7f) return std::abs(start) <= half;
  const float in = (-half - start) / way, out = (half - start) / way;
  low = std::max(low, std::min(in, out));
  high = std::min(high, std::max(in, out));
  return low <= high;
}

float FlatSquared(Vec3 v) { return v.x * v.x + v.z * v.z; }

}  // namespace

// One map has a fixed document; the others are looked up in an index that is read at the first
// need. Its names gather in a local set, so a bad or repeated one leaves `maps` unset and the next
// call reads the index again.
std::optional<std::string> QzWorldBridgeSurfaces::Catalogue(std::string_view map) {
  if (map == "kelvor2_map_c1") return "world/collision-v176/kelvor2_map_c1.json";
  if (!maps) {
    std::set<std::string, std::less<>> listed;
    const std::string text = assets.Text("world/bridge-v119/index.txt");
    for (std::string_view key : SplitWords(text, "\r\n"))
      Require(MapNameSafe(key) && listed.emplace(key).second, "Original bridge map index");
    maps = std::move(listed);
  }
  if (!maps->contains(map)) return std::nullopt;
  return "world/bridge-v119/" + std::string(map) + ".json";
}

QzStaticBarrierField::QzStaticBarrierField(const std::string& document) {
  Require(!document.empty() && !IsLonger(document, longestDocument), "Static barrier size");
  const auto data = ReadRecord<QzBarrierData>(document);
  const size_t count = data ? data->profiles.size() : 0;
  Require(data && ((data->schema == 1 && count == oldProfiles) ||
                   (data->schema == 2 && count >= 1 && count <= mostProfiles)),
          "Static barrier schema");
  for (const QzBarrierProfile& read : data->profiles) {
    Require(read.quads && read.cylinders &&
                read.quads->size() + read.cylinders->size() <= mostShapesOfModel &&
                !IsLonger(read.mesh, longestMesh) && IsInFolder(read.mesh, "world/") &&
                read.mesh.ends_with(".qzs") && !profiles.contains(read.mesh),
            "Static barrier profile");
    Profile& profile = profiles[read.mesh];
    for (const QzBarrierQuad& quad : *read.quads) profile.quads.push_back(Checked(quad));
    for (const QzBarrierCylinder& cylinder : *read.cylinders) profile.cylinders.push_back(Checked(cylinder));
  }
}

bool QzStaticBarrierField::Add(std::string_view mesh, Vec3 position, Quat rotation, float scale) {
  const auto profile = profiles.find(mesh);
  if (profile == profiles.end()) return false;
  const bool turned = std::isfinite(rotation.x + rotation.y + rotation.z + rotation.w);
  Require(IsNear(position) && scale > 0 && scale <= largestScale && turned, "Static barrier placement");
  const auto place = [&](Vec3 point) { return position + rotation * (point * scale); };

  for (const Quad& quad : profile->second.quads) {
    const Vec3 p0 = place(quad.corners[0]), p1 = place(quad.corners[1]), p2 = place(quad.corners[2]),
               p3 = place(quad.corners[3]);
    const Vec3 u = glm::normalize(p1 - p0), v = glm::normalize(p2 - p0);
    // StopsBall measures along u and along v separately, which fits the quad only while the two
    // are square to each other. The limit lets them be about 0.06 degrees off.
    Require(std::abs(glm::dot(u, v)) <= mostSkew, "Static barrier axes");
    Register({.center = (p0 + p1 + p2 + p3) / 4.0f,
              .u = u,
              .v = v,
              .n = Normalized(glm::cross(u, v)),
              .width = glm::distance(p0, p1) / 2,
              .length = glm::distance(p0, p2) / 2,
              .radius = 0,
              .height = 0,
              .cylinder = false},
             glm::min(glm::min(p0, p1), glm::min(p2, p3)), glm::max(glm::max(p0, p1), glm::max(p2, p3)));
  }
  for (const Cylinder& cylinder : profile->second.cylinders) {
    Shape shape{};
    shape.center = place(cylinder.bottom);
    shape.radius = cylinder.radius * scale;
    shape.height = cylinder.height * scale;
    shape.cylinder = true;
    const Vec3 reach{shape.radius, 0, shape.radius};
    Register(shape, shape.center - reach, shape.center + reach + Vec3(0, shape.height, 0));
  }
  return true;
}

void QzStaticBarrierField::Register(const Shape& shape, Vec3 low, Vec3 high) {
  Require(shapes.size() < mostShapes, "Static barrier budget");
  const int index = Count();
  shapes.push_back(shape);
  // Blocked counts `question` up before it compares, so a shape added now does not pass for one
  // already met.
  visited.push_back(question);
  const MapBins covered(low.x, high.x, low.z, high.z);
  references += covered.Count();
  Require(covered.Count() <= mostBinsOfOne && references <= mostReferences, "Static barrier spatial budget");
  covered.Any([&](uint64_t bin) {
    bins[bin].push_back(index);
    return false;
  });
}

// Input that is out of range or no number counts as blocked, so a bad move is refused rather than
// let through. The height must be at least twice the radius for the balls of StopsBody to fit into
// the body. Although const, this writes `question` and `visited`: two calls on one field must not
// run at once.
bool QzStaticBarrierField::Blocked(Vec3 from, Vec3 to, float radius, float height) const {
  const bool sound = IsNear(from) && IsNear(to) && radius > 0 && radius <= widestBody &&
                     height <= highestBody && height >= 2 * radius &&
                     glm::dot(to - from, to - from) <= longestMoveSquared;
  if (!sound) return true;

  ++question;
  const MapBins touched(std::min(from.x, to.x) - radius, std::max(from.x, to.x) + radius,
                        std::min(from.z, to.z) - radius, std::max(from.z, to.z) + radius);
  return touched.Any([&](uint64_t key) {
    const auto bin = bins.find(key);
    return bin != bins.end() && std::ranges::any_of(bin->second, [&](int index) {
             // A wide shape lies in several bins. It is tested in the first and passed over in the
             // rest: had it stopped the body there, the search would have ended.
             if (std::exchange(visited[index], question) == question) return false;
             return shapes[index].StopsBody(from, to, radius, height);
           });
  });
}

bool QzStaticBarrierField::Shape::StopsBody(Vec3 from, Vec3 to, float body, float bodyHeight) const {
  if (!cylinder) {  // three balls, one on top of the other
    return std::ranges::any_of(std::array{body, bodyHeight / 2, bodyHeight - body}, [&](float up) {
      return StopsBall(from + Vec3(0, up, 0), to + Vec3(0, up, 0), body);
    });
  }
  if (std::max(from.y, to.y) + bodyHeight < center.y || std::min(from.y, to.y) > center.y + height)
    return false;
  const Vec3 start = from - center, way = to - from;
  const float length = FlatSquared(way);
  const float nearest =
      length > 1e-7f ? std::clamp(-(start.x * way.x + start.z * way.z) / length, 0.f, 1.f) : 0;
  const float distance = FlatSquared(start + nearest * way), reach = radius + body;
  // Someone already within reach is stopped only if the move brings him nearer to the axis. With a
  // reach of 0.95, going from 1 to 0.5 is blocked; from 0.5 out to 1.5 the nearest point is the
  // start itself, which is not below `before`, and the way is free.
  const float before = FlatSquared(start) - 1e-6f;
  return distance < reach * reach && (distance < before || FlatSquared(to - center) < before);
}

bool QzStaticBarrierField::Shape::StopsBall(Vec3 from, Vec3 to, float ball) const {
  const Vec3 a = from - center, b = to - center;
  const float start = glm::dot(a, n), end = glm::dot(b, n);
  // Sliding along the plane or moving off it is let go, but crossing it counts even if the move
  // ends farther away on the other side.
  const bool approaches = start * end < 0 || std::abs(end) < std::abs(start) - 1e-6f;
  // The three calls narrow the same `low` and `high`, so the ball must be within the quad's
  // thickness, width and length during one common part of the move. From 1 to -1 with a ball of
  // 0.65, the first call leaves 0.175 to 0.825.
  float low = 0, high = 1;
  return approaches && Narrow(start, end, ball, low, high) &&
         Narrow(glm::dot(a, u), glm::dot(b, u), width + ball, low, high) &&
         Narrow(glm::dot(a, v), glm::dot(b, v), length + ball, low, high);
}
