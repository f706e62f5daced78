/*
 * Reads a map's catalogue of small effects and picks the ones to show around a point.
 * ParseWorldEffects refuses the whole text at the first fault, so that Select can rely on three
 * numbers in each position and on a definition behind each placement. Select drops what is too far
 * or not allowed, sorts the rest by distance and takes from the front whatever still fits the
 * limits of tier and workload.
 */
#include "world/world_effects.h"

#include <algorithm>
#include <cmath>
#include <unordered_set>

#include "assets/content_path.h"
#include "assets/fixed_effects.h"
#include "assets/world_files.h"
#include "engine/base/errors.h"
#include "engine/base/find.h"
#include "engine/json/record.h"
#include "engine/text/utf8.h"
#include "world/grass_policy.h"

namespace {

const std::string folder{worldEffectFolder};
constexpr size_t longestText = 16'000'000;  // UTF-16 units
constexpr size_t mostDefinitions = 512, mostPlacements = 100'000;
constexpr size_t mostLoops = 32, mostMeshes = 8;
constexpr int mostParticlesOfOne = 512, mostTriangles = 1'000'000;
constexpr double mostMagnitude = 100'000'000;

constexpr int mostParticles = 512;  // of all that are shown
constexpr float busy = 0.85f;       // a workload below this
struct Allowance {
  float radius;  // m
  int particles, meshes, triangles;
};
constexpr Allowance allowances[] = {
    {40, 1, 16, 40'000}, {65, 2, 24, 60'000}, {90, 4, 40, 90'000}, {110, 6, 64, 140'000}};
constexpr Allowance busyAllowance{0, 1, 8, 20'000};

const Allowance& Usual(int tier) { return allowances[std::clamp(tier, 0, 3)]; }
// At tier 3 a workload of 0.8 cuts 6 particle objects, 64 meshes and 140,000 triangles down to 1,
// 8 and 20,000.
const Allowance& For(int tier, float workload) { return workload < busy ? busyAllowance : Usual(tier); }

// A definition with particles needs a file in its folder and at least one endless layer; one
// without needs at least one mesh. Both lists are tested for presence first, as the later
// conditions look into them.
bool IsComplete(const QzWorldEffectDefinition& definition) {
  const auto isFlag = [](int loop) { return loop == 0 || loop == 1; };
  const auto isMesh = [](const QzItemFxMeshSpec& mesh) { return IsInFolder(mesh.file, folder + "meshes/"); };
  if (!definition.loops || !definition.meshes || definition.crc < 1 || definition.maximum < 0 ||
      definition.maximum > mostParticlesOfOne || definition.triangles < 0 ||
      definition.triangles > mostTriangles || definition.loops->size() > mostLoops ||
      !std::ranges::all_of(*definition.loops, isFlag) || definition.meshes->size() > mostMeshes ||
      !std::ranges::all_of(*definition.meshes, isMesh))
    return false;
  if (!definition.HasParticles()) return !definition.meshes->empty();
  return IsInFolder(definition.file, folder + "definitions/") && std::ranges::count(*definition.loops, 1) > 0;
}

// Point and Rotation read indices 0 to 2 unchecked, so exactly three values are required.
bool IsPlace(const std::vector<double>& values) {
  // Not a number fails here as well, because the comparison is then false.
  const auto isSound = [](double value) { return std::abs(value) <= mostMagnitude; };
  return values.size() == 3 && std::ranges::all_of(values, isSound);
}

}  // namespace

Vec3 QzWorldEffectPlacement::Point() const {
  // The files' third axis is up and their second one is turned round: (100, 200, 300) cm becomes
  // (1, 3, -2) m. The scaling is done in doubles and only the result is narrowed.
  return Vec3(glm::dvec3(position[0], position[2], -position[1]) * 0.01);
}

Quat QzWorldEffectPlacement::Rotation() const {
  const auto angle = [&](int axis) { return static_cast<float>(rotation[axis]); };
  // The rightmost turn acts first: about y by the third angle, then about x by the second, then
  // about z by the first one negated.
  return AngleAxis(-angle(0), {0, 0, 1}) * AngleAxis(angle(1), {1, 0, 0}) * AngleAxis(angle(2), {0, 1, 0});
}

const QzWorldEffectDefinition* QzWorldEffectCatalogue::Find(int64_t crc) const {
  return FindIn(definitions, crc, &QzWorldEffectDefinition::crc);
}

QzWorldEffectCatalogue ParseWorldEffects(const std::string& text, std::string_view map) {
  // The size is checked before parsing, so an oversized text costs no parse.
  if (!MapNameSafe(map) || IsLonger(text, longestText))
    throw InvalidOperationError("World effect catalogue bounds");
  auto catalogue = ReadRecord<QzWorldEffectCatalogue>(text);
  if (!catalogue || catalogue->schema != worldEffectSchema || catalogue->map != map ||
      catalogue->definitions.empty() || catalogue->definitions.size() > mostDefinitions ||
      !catalogue->placements || catalogue->placements->size() > mostPlacements)
    throw InvalidOperationError("Invalid original world catalogue");
  std::unordered_set<int64_t> known;
  // A repeated key is refused, since a placement names its definition by that key alone.
  for (const QzWorldEffectDefinition& definition : catalogue->definitions)
    if (!known.insert(definition.crc).second) throw InvalidOperationError("Invalid original world catalogue");
  if (!std::ranges::all_of(catalogue->definitions, IsComplete))
    throw InvalidOperationError("Incomplete original world object");
  // Runs after `known` is complete, so that each placement can be checked against all definitions.
  for (const QzWorldEffectPlacement& placement : *catalogue->placements)
    if (!IsPlace(placement.position) || !IsPlace(placement.rotation) || !known.contains(placement.crc))
      throw InvalidOperationError("Invalid original world placement");
  return std::move(*catalogue);
}

// Depends on the tier alone: a busy device shows fewer things, but looks for them just as far out.
float QzWorldEffectBudget::Radius(int tier) { return Usual(tier).radius; }
int QzWorldEffectBudget::Maximum(int tier, float workload) { return For(tier, workload).particles; }
int QzWorldEffectBudget::MaximumMeshes(int tier, float workload) { return For(tier, workload).meshes; }
int QzWorldEffectBudget::MeshTriangles(int tier, float workload) { return For(tier, workload).triangles; }

std::vector<int> QzWorldEffectBudget::Select(const QzWorldEffectCatalogue& catalogue, Vec3 focus, int tier,
                                             float workload) {
  // A negative tier shows nothing here, although the allowance table would take it as tier 0.
  if (!catalogue.placements || !IsFinite(focus) || tier < 0) return {};
  struct Candidate {
    float distance;  // squared
    int placement;
    const QzWorldEffectDefinition* definition;
    // Compares distance first and then the place in the catalogue, so that equal distances keep a
    // fixed order. Places differ, so the pointers never decide.
    auto operator<=>(const Candidate&) const = default;
  };
  std::vector<Candidate> near;
  for (size_t i = 0; i < catalogue.placements->size(); ++i) {
    const Vec3 away = (*catalogue.placements)[i].Point() - focus;
    const float distance = glm::dot(away, away);
    if (distance > Radius(tier) * Radius(tier)) continue;
    // Used below without a test for null, so the catalogue must be one that ParseWorldEffects let
    // through.
    const QzWorldEffectDefinition* definition = catalogue.Find((*catalogue.placements)[i].crc);
    if (QzMobileGrassPolicy::OriginalObjectAllowed(catalogue.map, definition->source))
      near.push_back({distance, static_cast<int>(i), definition});
  }
  std::ranges::sort(near);

  std::vector<int> selected;
  int particleObjects = 0, meshObjects = 0, particles = 0, triangles = 0;
  for (const auto& [distance, placement, definition] : near) {
    // Objects are counted apart for particles and for meshes, while particles and triangles are
    // summed over both kinds.
    int& objects = definition->HasParticles() ? particleObjects : meshObjects;
    const int most = definition->HasParticles() ? Maximum(tier, workload) : MaximumMeshes(tier, workload);
    // What doesn't fit is passed over and the search goes on, as something smaller farther out may
    // still fit. At tier 0 with power to spare the limit is 40,000 triangles: meshes of 30,000,
    // 20,000 and 8,000 give the first and the third.
    if (objects >= most || particles + definition->maximum > mostParticles ||
        triangles + definition->triangles > MeshTriangles(tier, workload))
      continue;
    ++objects;
    particles += definition->maximum;
    triangles += definition->triangles;
    selected.push_back(placement);
  }
  return selected;
}
