/*
 * Keeps square patches of grass growing around the player, building at most one in a call of Grow.
 * Grow loads the pictures and the shader once, plans the wanted cells again when the player's cell
 * or the season changes, then builds the nearest one that is missing or needs another number of
 * blades. The places of the plants come from a seed made of the cell, so a patch that is built
 * again has them at the same spots. All patches share one material and one limit on triangles, so
 * the order of building decides who gets the room.
 */
#include "world/map_grass.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "assets/native_assets.h"
#include "assets/original_world.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "engine/text/split.h"
#include "game/layers.h"
#include "world/bridge_heights.h"
#include "world/graphics_profile.h"
#include "world/grass_blades.h"
#include "world/grass_shader.h"
#include "world/height_rules.h"
#include "world/terrain_chunks.h"

namespace {

using Policy = QzMobileGrassPolicy;

const std::string folder = "world/grass-v106/";
constexpr double betweenPlans = 0.15;  // s
constexpr float planMargin = 5.7f;     // m; from a patch's middle to its corner
constexpr float leastFade = 4;         // m, over which grass comes out of the ground
constexpr float step = 0.3f;           // m, over which the ground may hardly rise
constexpr float rooted = 0.02f;        // m below the ground
const Vec3 sway{0.35f, 0.25f, 0.35f};  // m, by which a patch is larger in the wind

// The ground's textures on which grass grows.
std::set<std::string> ReadSurfaces(const std::string& table) {
  std::set<std::string> surfaces;
  for (std::string_view line : Lines(table)) {
    const std::vector<std::string_view> fields = Split(line, '\t');
    // Lines without exactly two fields, or with a path outside the textures' folder, are passed
    // over without an error. The second field isn't read.
    if (fields.size() == 2 && fields[0].starts_with("world/textures/") &&
        fields[0].find("..") == std::string_view::npos)
      surfaces.emplace(fields[0]);
  }
  return surfaces;
}

// Less than one blade means the two crossed pictures, of two triangles each. Three blades make 18.
int TrianglesOf(int blades) { return blades < 1 ? 4 : 6 * blades; }

// A picture of a clump, twice, as a cross.
void AppendPictures(Mesh& mesh, Vec3 foot, float angle, float high, const Color32& color) {
  // Each picture is 0.8 times as wide as it is high: 0.5 m high gives 0.4 m across.
  const float half = 0.4f * high;
  for (float turn : {angle, angle + glm::half_pi<float>()}) {
    const auto first = static_cast<uint32_t>(mesh.positions.size());
    const Vec3 along{std::cos(turn), 0, std::sin(turn)}, up{0, high, 0};
    for (Vec3 corner :
         {foot - half * along, foot + half * along, foot + half * along + up, foot - half * along + up}) {
      mesh.positions.push_back(corner);
      // Tilted a little upwards from the side the picture faces, so that light from above reaches
      // it too.
      mesh.normals.push_back(glm::normalize(Vec3(-along.z, 0.25f, along.x)));
      mesh.colors.push_back(color);
    }
    for (Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)}) mesh.uvs.push_back(corner);
    // Counted from `first`, because the mesh already holds the clumps added before.
    for (uint32_t corner : {0, 2, 1, 0, 3, 2}) mesh.indices.push_back(first + corner);
  }
}

}  // namespace

bool MapGrass::GrowsOn(std::string_view map) {
  return Policy::MapAllowed(map) && QzOriginalMapRenderPolicy::TerrainVisible(map) &&
         !QzDungeonFloorPolicy227::Applies(map) && !QzOriginalDungeonScenes::Contains(map);
}

MapGrass::MapGrass(QzMorvNativeAssets& assets, Node& map, TerrainChunks& terrain,
                   const QzBridgeHeightField& floors)
    : assets(assets), map(map), clock(map.GetScene().GetEngine().clock), terrain(terrain), floors(floors) {}
MapGrass::~MapGrass() = default;

// Runs before the patch's own members are freed, so the node is switched off while the mesh it
// draws still exists. A patch on which nothing grew has no node.
MapGrass::GrassPatch::~GrassPatch() {
  if (!node) return;
  node->SetActive(false);
  node->Destroy();
}

int MapGrass::GrassClumps() const {
  int clumps = 0;
  for (const auto& [cell, patch] : patches) clumps += patch.plants;
  return clumps;
}

int MapGrass::GrassTriangles() const {
  int triangles = 0;
  for (const auto& [cell, patch] : patches) triangles += patch.triangles;
  return triangles;
}

Vec2 MapGrass::MiddleOf(Cell cell) { return Policy::PatchSize * (Vec2(cell.x, cell.z) + 0.5f); }
float MapGrass::Away(Cell cell, Vec2 place) { return glm::distance(place, MiddleOf(cell)); }

MapGrass::Cell MapGrass::CellAt(Vec2 place) {
  // Rounds down before the cast, which alone would round towards zero and put a place just below 0
  // in cell 0 instead of -1.
  const Vec2 cell = glm::floor(place / Policy::PatchSize);
  return {static_cast<int>(cell.x), static_cast<int>(cell.y)};
}

// Normalized before it is compared, so asking for the same tier again doesn't make all the grass
// grow anew. A new tier changes radius and blades, so everything goes.
void MapGrass::Configure(int tier) {
  tier = QzGraphicsPreset::Normalize(tier);
  if (tier == grassTier) return;
  grassTier = tier;
  Clear();
}

void MapGrass::Clear() {
  patches.clear();
  wanted.clear();
  // Without a plan the next Grow differs from it and plans again, once the pause between plans is
  // over.
  plan.reset();
}

void MapGrass::Grow(Vec2 place) {
  const auto date = QzWorldClimatePolicy::Budapest(clock.UtcNow());
  if (grassTier < 0 || !Policy::Enabled(date)) return Clear();
  if (!LoadAssets()) return;
  const float radius = Policy::Radius(grassTier);
  // Set on every call, even when nothing is built, so that the fading edge follows the player. It
  // is a quarter of the radius but at least 4 m: a radius of 24 gives 6, one of 10 gives 4.
  material->properties.Set("_Focus", Vec4(place, radius, std::max(leastFade, radius / 4)));
  material->properties.Set("_Dry", Policy::Dryness(date));
  material->properties.Set("_Sheaves", grassTier == 2);  // its clumps have only four small blades

  const auto month = std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(date)).month();
  // October to December is 2, January to May 1, June to September 0. The number only serves to
  // notice a change.
  const int season = month >= std::chrono::October ? 2 : month < std::chrono::June ? 1 : 0;
  const Plan now{CellAt(place), season};
  // The pause keeps someone who walks along a cell's border from causing a plan in each frame;
  // until then the former list stays in use.
  if (plan != now && clock.RealTime() >= nextPlan) PlanPatches(now, place);

  for (Cell cell : wanted) {
    const Vec2 middle = MiddleOf(cell);
    if (!terrain.IsLoaded(terrain.ChunkAt(middle.x, middle.y))) continue;  // its ground is still to come
    const auto former = patches.find(cell);
    const int before = former == patches.end() ? 0 : former->second.blades;
    const int blades = QzMobileGrassLod::Blades(grassTier, Away(cell, place), before);
    // Both tests are needed: a missing patch counts as 0 blades, which is also a proper number for
    // one made of pictures.
    if (former != patches.end() && blades == before) continue;
    // The old patch goes first, so that its triangles no longer count when the new one asks how
    // much room is left.
    patches.erase(cell);
    GrassPatch& patch = patches[cell];
    patch.blades = blades;
    // One patch in a call spreads the work over frames; the list is sorted, so the nearest comes
    // first.
    return BuildGrassPatch(patch, cell, date);
  }
}

bool MapGrass::LoadAssets() {
  // A failure is remembered, so the files aren't tried again in each frame and the warning appears
  // once.
  if (material || failed) return !failed;
  try {
    const std::set<std::string> surfaces = ReadSurfaces(assets.Text(folder + "surfaces.tsv"));
    if (surfaces.empty()) throw InvalidDataError("No ground has grass on it");
    for (const auto& [number, layer] : terrain.Layers())
      if (surfaces.contains(layer.file)) grassLayers.set(static_cast<uint8_t>(number));
    ShaderLibrary& shaders = map.GetScene().GetEngine().graphics.shaders;
    // The library belongs to the engine and not to this map, so the shader may already be in it.
    if (!shaders.Find(grassShader)) AddGrassShader(shaders);
    const Handle<Shader> shader = shaders.Find(grassShader);
    if (!shader->supported) throw InvalidOperationError(grassShader);
    auto made = std::make_unique<Material>(shader, "Eredeti PC-fű · mobilos csomórajzolás");
    const std::pair<const char*, const char*> pictures[] = {
        {"_MainTex", "r29_forest_grass.dds"}, {"_Flower1", "flower1.dds"}, {"_Flower2", "flower2.dds"}};
    for (const auto& [name, file] : pictures)
      made->properties.Set(name, Handle<Texture>(assets.Texture(folder + file, false)));
    // Set only after every picture has loaded, since having a material is what marks the assets as
    // ready.
    material = std::move(made);
    LogInfo("QZ_ANDROID_GRASS_READY surfaces=" + std::to_string(surfaces.size()) + " tier=" +
            std::to_string(grassTier) + " maxClumps=" + std::to_string(Policy::MaximumClumps(grassTier)));
  } catch (const std::exception& failure) {
    failed = true;
    LogWarning("QZ_ANDROID_GRASS_UNAVAILABLE " + KindOf(failure));
  }
  return !failed;
}

void MapGrass::PlanPatches(const Plan& next, Vec2 place) {
  nextPlan = clock.RealTime() + betweenPlans;
  // Flowers depend on the date, so patches of another season are not kept.
  if (plan && plan->season != next.season) patches.clear();
  plan = next;
  wanted.clear();
  const float radius = Policy::Radius(grassTier);
  const int around = static_cast<int>(std::ceil(radius / Policy::PatchSize));
  // Goes through a square of cells and keeps those whose middle is within the radius and the
  // margin, so that a patch reaching into the circle with just a corner counts too.
  for (int z = next.middle.z - around; z <= next.middle.z + around; ++z)
    for (int x = next.middle.x - around; x <= next.middle.x + around; ++x)
      if (Away({x, z}, place) <= radius + planMargin) wanted.push_back({x, z});
  std::ranges::stable_sort(wanted, {}, [&](Cell cell) { return Away(cell, place); });
  // Must follow the sorting: it cuts off the farthest cells when there are more than the tier
  // allows.
  wanted.resize(std::min(wanted.size(), static_cast<size_t>(Policy::Patches(grassTier))));
  std::erase_if(patches, [&](const auto& entry) { return std::ranges::count(wanted, entry.first) == 0; });
}

std::optional<float> MapGrass::TryGrassSurface(Vec2 at) const try {
  if (!terrain.Contains(at.x, at.y) || !terrain.IsLoaded(terrain.ChunkAt(at.x, at.y))) return std::nullopt;
  const float ground = terrain.GroundHeight(at);
  const auto rise = [&](Vec2 way) {
    const Vec2 there = at + way;
    // Past the map's edge the ground counts as level, so its border can still have grass.
    return terrain.Contains(there.x, there.y) ? terrain.GroundHeight(there) - ground : 0;
  };
  // Besides the attribute and the texture, this judges the rise over 0.3 m in two directions and
  // how far a walking floor lies above the ground. A missing attribute throws and ends as no
  // grass.
  if (!Policy::Surface(terrain.Attribute(at).value(), terrain.Covers(grassLayers, at), rise({step, 0}),
                       rise({0, step}), floors.Height(at.x, at.y, ground) - ground))
    return std::nullopt;
  return ground;
} catch (const std::exception&) {  // a file of the ground can't be read
  return std::nullopt;
}

void MapGrass::BuildGrassPatch(GrassPatch& patch, Cell cell, QzWorldClimatePolicy::Local date) const {
  const auto chance = [&](int sample) { return Policy::Unit(Policy::Seed(cell.x, cell.z, sample)); };
  const Vec2 corner = Policy::PatchSize * Vec2(cell.x, cell.z);
  auto mesh = std::make_unique<Mesh>("PC-fű csomó " + std::to_string(cell.x) + ',' + std::to_string(cell.z));
  // What all patches together leave free; this patch is among them but still counts 0.
  int room = Policy::MaximumTriangles - GrassTriangles();
  for (int sample = 0; sample < Policy::Candidates(grassTier); ++sample) {
    const uint32_t seed = Policy::Seed(cell.x, cell.z, sample);
    // The offset gives the second coordinate a chance of its own; with the same number all plants
    // would stand on the diagonal.
    const Vec2 inside = Policy::PatchSize * Vec2(Policy::Unit(seed), chance(sample + 7919));
    const std::optional<float> ground = TryGrassSurface(corner + inside);
    if (!ground) continue;
    const int flower = Policy::Flower(date, seed);
    const int blades = flower ? 0 : patch.blades;
    // Goes on to the next plant instead of stopping, because a cheaper one may still fit: with
    // room for 10 triangles, three blades need 18 but a flower only 4.
    if (TrianglesOf(blades) > room) continue;
    room -= TrianglesOf(blades);
    patch.triangles += TrianglesOf(blades);
    ++patch.plants;

    // The shift leaves 24 bits, which divided by 2^24 give 0 to 1, here up to half a turn. Mixing
    // in a constant makes this differ from the other numbers drawn from the same seed.
    const float angle = static_cast<float>((seed >> 8) ^ 0x176593) / (1 << 24) * glm::pi<float>();
    // Across the ground this counts from the patch's corner, but the height is the map's own, as
    // the node is placed at height 0.
    const Vec3 foot{inside.x, *ground - rooted, inside.y};
    if (blades < 1) {
      const float tint = static_cast<float>((seed >> 8) ^ 0x7351) / (1 << 24);
      // The height lies between 0.32 and 0.66 m. The second channel tells the shader the flower: 0
      // for grass, 0.5 for the first, 1 for the second.
      AppendPictures(*mesh, foot, angle, 0.32f + 0.34f * chance(sample + 15'359),
                     ToColor32({0.8f + 0.2f * Policy::Unit(seed), 0.5f * static_cast<float>(flower), tint}));
    } else if (grassTier == 3) {
      QzUltraGrassGeometryV131::Append(blades, seed, foot, angle, *mesh);
    } else {
      QzMobileGrassBlades::AppendCount(blades, seed, foot, angle, *mesh);
    }
  }
  // The empty patch stays in the list, so Grow doesn't try the same bare ground again in every
  // frame.
  if (patch.plants == 0) return;

  mesh->RecalculateBounds();
  // Extents are half sizes, so half the sway widens the whole box by 0.35 m. It has to come after
  // RecalculateBounds, which would undo it.
  mesh->bounds.extents += sway / 2.f;
  mesh->ReleaseCopy();
  patch.node = map.AddChild(mesh->name, [&](Node& made) {
    made.SetLocalPosition({corner.x, 0, corner.y});
    made.SetLayer(grassLayer);
    auto& renderer = made.Add<MeshRenderer>();
    renderer.mesh = mesh.get();
    renderer.materials = {material.get()};
    renderer.castsShadows = false;
  });
  // The renderer has only a plain pointer; moving the owner into the patch leaves the mesh at the
  // same address.
  patch.mesh = std::move(mesh);
}
