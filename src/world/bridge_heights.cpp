/*
 * Answers how high one stands at a point of the map where models have floors. The constructor
 * reads and checks a document of triangles by mesh name; Add then turns, scales and moves a mesh's
 * triangles for each placed model, and Place files them under the map squares they touch. Height
 * therefore looks into a single square. Floors have to be added before Height can find them, and
 * none is taken away again.
 */
#include "world/bridge_heights.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "assets/content_path.h"
#include "assets/original_world.h"
#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "engine/text/utf8.h"
#include "world/map_bins.h"

namespace {

constexpr size_t longestDocument = 32'000'000, longestMesh = 256;
constexpr size_t mostOldProfiles = 32, mostProfiles = 4096;
constexpr size_t mostProfileVertices = 262'143, mostVertices = 1'000'000;
// Squared metres: a corner may be 20 km from its mesh's origin.
constexpr float farthestSquared = 400'000'000;
constexpr float largestScale = 100;
constexpr int64_t mostBinsOfOne = 4096, mostReferences = 2'000'000;
constexpr double edge = 0.002;        // m that a triangle reaches into the next square
constexpr double tolerance = 0.0001;  // so that no gap is between two triangles

struct Point {
  float x = 0, y = 0, z = 0;
};
struct QzBridgeHeightProfile {
  std::string mesh;
  std::vector<Point> vertices;
};
struct QzBridgeHeightData {
  int schema = 0;
  std::optional<std::vector<QzBridgeHeightProfile>> profiles;
};

bool IsKnownMesh(const std::string& mesh, int schema) {
  constexpr std::string_view folders[] = {"world/models/", "world/static/all/", "world/dungeon-v101/static/",
                                          "world/patch-v103/static/"};
  // Schema 1 accepts just the meshes that QzOriginalBridgeSurfaces lists; for schema 2 the folder
  // and the ending are enough.
  return !IsLonger(mesh, longestMesh) && mesh.ends_with(".qzs") &&
         std::ranges::any_of(folders, [&](std::string_view folder) { return IsInFolder(mesh, folder); }) &&
         (schema != 1 || QzOriginalBridgeSurfaces::Contains(mesh));
}

}  // namespace

QzBridgeHeightField::QzBridgeHeightField(const std::string& document) {
  if (document.empty() || IsLonger(document, longestDocument)) throw ArgumentError("Walking heights size");
  const auto data = ReadRecord<QzBridgeHeightData>(document);
  if (!data || (data->schema != 1 && data->schema != 2) || !data->profiles ||
      data->profiles->size() > (data->schema == 1 ? mostOldProfiles : mostProfiles))
    throw ArgumentError("Walking heights schema");

  size_t total = 0;
  for (const QzBridgeHeightProfile& profile : *data->profiles) {
    const size_t count = profile.vertices.size();
    // Corners come in threes, so a count that 3 doesn't divide would make Add read past the end. A
    // mesh named twice is refused rather than merged.
    if (!IsKnownMesh(profile.mesh, data->schema) || count < 3 || count > mostProfileVertices ||
        count % 3 != 0 || profiles.contains(profile.mesh))
      throw ArgumentError("Walking heights profile");
    total += count;
    if (total > mostVertices) throw ArgumentError("Walking heights budget");
    std::vector<Vec3>& vertices = profiles[profile.mesh];
    for (const Point& point : profile.vertices) {
      const Vec3 vertex{point.x, point.y, point.z};
      // Throwing here leaves no half-filled field behind, since the object was never constructed.
      if (!IsFinite(vertex) || glm::dot(vertex, vertex) > farthestSquared)
        throw ArgumentError("Walking heights vertex");
      vertices.push_back(vertex);
    }
  }
}

bool QzBridgeHeightField::Add(std::string_view mesh, Vec3 position, Quat rotation, float scale) {
  const auto profile = profiles.find(mesh);
  if (profile == profiles.end()) return false;
  // One NaN or infinity among the four makes the sum non-finite, so one test does for all.
  const bool turned = std::isfinite(rotation.x + rotation.y + rotation.z + rotation.w);
  // Written as a negation so that a NaN scale, which fails every comparison, is refused too. A
  // mesh without a profile has returned before this and never throws.
  if (!(scale > 0 && scale <= largestScale) || !IsFinite(position) || !turned)
    throw ArgumentError("Walking placement");
  const std::vector<Vec3>& vertices = profile->second;
  const auto place = [&](Vec3 vertex) { return position + rotation * (vertex * scale); };
  for (size_t i = 0; i < vertices.size(); i += 3)
    Place({place(vertices[i]), place(vertices[i + 1]), place(vertices[i + 2])});
  ++surfaces;
  return true;
}

void QzBridgeHeightField::Place(const Triangle& triangle) {
  const auto& [a, b, c] = triangle;
  const Vec3 normal = glm::cross(b - a, c - a);
  const float size = glm::dot(normal, normal);
  // With both sides squared, this compares the normal's upward part with a thousandth of its
  // length. What is steeper is a wall to within about 0.06 degrees, and its area in plan would be
  // too small to divide by in Height.
  if (size < 1e-12f || normal.y * normal.y <= 1e-6f * size) return;  // nothing, or a wall

  const Vec3 low = glm::min(a, glm::min(b, c)), high = glm::max(a, glm::max(b, c));
  // The margin also files a triangle that ends right at a border under the square beyond it, where
  // Height may look for the same point.
  const MapBins covered(low.x - edge, high.x + edge, low.z - edge, high.z + edge);
  references += covered.Count();
  // Checked before the triangle is stored, so that a huge one can't fill memory first.
  // `references` counts over all placed models.
  if (covered.Count() > mostBinsOfOne || references > mostReferences)
    throw ArgumentError("Walking spatial budget");
  covered.Any([&](uint64_t bin) {
    bins[bin].push_back(triangle);
    return false;
  });
}

float QzBridgeHeightField::Height(float x, float z, float ground) const {
  if (!std::isfinite(x) || !std::isfinite(z) || !std::isfinite(ground)) return ground;
  const auto bin = bins.find(MapBins::Key(MapBins::Of(x), MapBins::Of(z)));
  if (bin == bins.end()) return ground;

  // Starting from the ground means that a floor below it never pulls anyone down.
  double height = ground;
  for (const Triangle& triangle : bin->second) {
    const glm::dvec3 a = triangle.a, b = triangle.b, c = triangle.c;
    // Twice the area seen from above. Its sign depends on the order of the corners, but cancels
    // out in the shares, so both windings work.
    const double area = (a.x - c.x) * (b.z - c.z) - (b.x - c.x) * (a.z - c.z);
    if (std::abs(area) < 1e-6) continue;
    // Each corner's share in the point. With a, b and c at (0, 0), (4, 0) and (0, 4) in x and z,
    // the point (1, 1) has shares 0.5, 0.25 and 0.25; corner heights of 2, 4 and 6 then give 3.5.
    const double shareA = ((x - c.x) * (b.z - c.z) - (b.x - c.x) * (z - c.z)) / area;
    const double shareB = ((a.x - c.x) * (z - c.z) - (x - c.x) * (a.z - c.z)) / area;
    const double shareC = 1 - shareA - shareB;
    // A negative share means that the point lies outside, across from that corner.
    if (std::min({shareA, shareB, shareC}) < -tolerance) continue;
    height = std::max(height, shareA * a.y + shareB * b.y + shareC * c.y);
  }
  return static_cast<float>(height);
}
