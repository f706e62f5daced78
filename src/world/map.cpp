/*
 * Builds the map at a place of the server's world over several frames, then answers questions
 * about its heights and obstacles. PrepareSteps finds the map, loads the ground around the player,
 * then buildings, forest, floors and barriers, and streams decorations until enough of them are
 * there; Finish then sets Ready. Afterwards Around moves the loaded region with the player and
 * Update brings in the remaining decorations. Heights come partly from rays against colliders, so
 * they are cached only while Ready, and CollidersChanged drops them. A step that fails goes
 * through FailPreparation, which leaves Ready false.
 */
#include "world/map.h"

#include <algorithm>
#include <set>

#include "assets/map_metadata.h"
#include "assets/native_assets.h"
#include "assets/original_world.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/physics/collider.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "engine/text/split.h"
#include "engine/text/unicode.h"
#include "game/layers.h"
#include "world/climate_policy.h"
#include "world/decorations.h"
#include "world/map_grass.h"
#include "world/static_barriers.h"
#include "world/terrain_chunks.h"
#include "world/world_entry_budget.h"
#include "world/world_objects.h"

namespace {

constexpr int namesPerFrame = 4;
constexpr int entryDecorations = 12;  // in a frame
constexpr double entryTime = 0.012;   // s in a frame of the fast entry
constexpr int laterDecorations = 4;   // in a frame, once the map is ready
constexpr double laterTime = 0.01;    // s
constexpr float replanDistance = 8;   // m
constexpr float bodyHeight = 2.2f;    // m
constexpr std::string_view templeMap = "kelvor2_map_milgyo";

bool Everything(std::string_view map) {  // must be there before the map is shown
  return QzOriginalMapBounds::VerifiedMap(map) || QzOriginalDungeonScenes::Contains(map) ||
         QzWorldScenePatch::Contains(map);
}

// The ray starts `above` metres over the ground, so a reach slightly longer than that ends just
// below it: 6 and 6.15 end 0.15 m under.
Ray Down(Vec3 ground, float above) { return {ground + Vec3(0, above, 0), {0, -1, 0}}; }

}  // namespace

QzMorvMap::QzMorvMap(QzMorvNativeAssets& assets) : assets(assets), files(assets) {}
QzMorvMap::~QzMorvMap() = default;

std::string_view QzMorvMap::Warning() const {
  if (MapName != templeMap) return {};
  return "A templompálya járható. Az eredeti PC-forrásból is hiányzó 19 fa még nem jelenik meg; a terep "
         "ütközése változatlan.";
}

// Only records the state: what has been loaded so far stays where it is, and the caller has to
// stop by itself.
void QzMorvMap::FailPreparation(const std::string& reason) {
  Ready = false;
  Failure = reason;
  Preparation.Fail();
}

Routine QzMorvMap::Prepare(float x, float y, bool compactEntry) {
  return PrepareSteps(this, x, y, compactEntry);
}

// Static and given a handle, because the map can be destroyed while this waits for a frame. After
// each co_await the handle must be tested before anything of the map is touched.
Routine QzMorvMap::PrepareSteps(Handle<QzMorvMap> map, float x, float y, bool compactEntry) {
  if (!map) co_return;
  map->Ready = false;
  map->CollidersChanged();
  map->Failure.reset();
  // Puts the phase back to "metadata"; after "ready" or "failed" no report would count.
  map->Preparation = {};
  const std::string index = map->assets.Text("world/maps/index.txt");
  // The names are views into `index`, which therefore has to live as long as they do.
  const std::vector<std::string_view> names = SplitWords(index, "\r\n");
  const auto today = QzWorldClimatePolicy::Budapest(map->GetEngine().clock.UtcNow());
  QzMapSearch search(map->assets, std::string(QzWorldClimatePolicy::Season(today)));

  bool found = false;
  for (size_t i = 0; i < names.size() && !found; ++i) {
    try {
      found = map->TakeMap(search.Metadata(std::string(Trim(names[i])), x, y));
    } catch (const std::exception&) {  // then it is another map
    }
    map->Preparation.Report("metadata", static_cast<int>(i) + 1, static_cast<int>(names.size()));
    // Waits a frame after i = 3, 7, 11 and so on, so a long index is spread out four names at a
    // time.
    if (found || i % namesPerFrame != namesPerFrame - 1) continue;
    co_await NextFrame();
    if (!map) co_return;
  }
  // The instances are searched only when none of the names in the index has given a map.
  if (!found && !map->TakeMap(search.InstanceMetadata(names, x, y))) {
    map->FailPreparation("Ehhez a pályához még hiányzik a Morv-erőforráscsomag.\nTechnikai pályapozíció: " +
                         std::to_string(RoundHalfEven(x)) + ", " + std::to_string(RoundHalfEven(y)) +
                         ". A karakter helyét nem módosítottam.");
    co_return;
  }

  const Vec2 local = map->Local(x, y);
  const TerrainChunks::Place player = map->terrain->ChunkAt(local.x, local.y);
  map->terrain->Focus(player);
  map->Preparation.Report("terrain", 0, 9);
  // Loads the three by three chunks around the player, one in a frame. Step 0 is one column and
  // one row back, step 4 the player's own, step 5 one column further in the same row. A neighbour
  // may fail, for instance past the edge of the map; without the middle one there is nothing to
  // stand on.
  for (int step = 0; step < 9; ++step) {
    const std::string failure =
        map->terrain->LoadChunk({player.column + step % 3 - 1, player.row + step / 3 - 1});
    if (step == 4 && !failure.empty()) {  // the one in the middle
      map->FailPreparation(failure);
      co_return;
    }
    map->Preparation.Report("terrain", step + 1, 9);
    co_await NextFrame();
    if (!map) co_return;
  }
  // Asked again after the waits, as the player must not be put down where no ground is loaded,
  // whatever LoadChunk has said.
  if (!map->terrain->IsLoaded(player)) {
    map->FailPreparation("A karakter alatti pályarész hiányzik a csomagból. A helyét nem módosítottam.");
    co_return;
  }

  // The order matters: floors and barriers are made from the list of decorations, so the objects
  // have to be loaded before them. Where one of these gives false it has already called
  // FailPreparation, so leaving is enough.
  if (!map->LoadBuildings() || !map->LoadForest()) co_return;
  map->LoadFloors();
  if (!map->LoadBarriers()) co_return;

  // Maps with dungeon floors wait for all their decorations, even when a compact entry was asked
  // for.
  const bool compact = compactEntry && !QzDungeonFloorPolicy227::Applies(map->MapName);
  // PlanEntry must run before Pending is read, since it makes the plan that is counted. With 200
  // planned and 50 essential, 150 are deferred, and the loop below ends when 150 are left.
  const size_t essential = map->PlanEntry(x, y, compact), planned = map->decorations->Pending();
  const size_t deferred = planned - essential;
  while (map->decorations->Pending() > deferred) {
    const size_t left = map->decorations->Pending() - deferred;
    // The smaller number keeps the last batch from reaching into the deferred ones: with 5 left it
    // asks for 5, not 12. Only a compact entry has a time limit in each frame; otherwise the count
    // alone limits the work.
    map->decorations->StreamDecorations(std::min(entryDecorations, static_cast<int>(left)),
                                        compact ? entryTime : INFINITY);
    map->Preparation.Report("decorations", static_cast<int>(planned - map->decorations->Pending()),
                            static_cast<int>(essential));
    co_await NextFrame();
    if (!map) co_return;
  }
  map->Finish(map->Position(x, y), compact, essential, deferred);
}

// Gives false, with nothing changed, when there is no metadata. Otherwise the base, size, terrain
// and decorations all come from the same place, so that Local fits the ground made here; a former
// terrain and its decorations are freed by the assignments. Both report changed colliders, which
// drops the cached heights.
bool QzMorvMap::TakeMap(const std::optional<QzMapMetadata>& found) {
  if (!found) return false;
  MapName = found->place.Name;
  InstanceId = found->place.Id();
  BaseX = found->place.BaseX;
  BaseY = found->place.BaseY;
  terrain = std::make_unique<TerrainChunks>(assets, GetNode(), *found, [this] { CollidersChanged(); });
  size = terrain->Length() *
         Vec2(static_cast<float>(found->place.Columns), static_cast<float>(found->place.Rows));
  decorations = std::make_unique<MapDecorations>(assets, GetNode(), MapName, [this] { CollidersChanged(); });
  return true;
}

// Joins the shared files, then those for this map's kind, then the overlay, in that order. For
// "bounds" on a patched map these are the two shared tables, patch-v103/bounds.tsv, perhaps the
// room's table, and the overlay last.
std::string QzMorvMap::Table(std::initializer_list<const char*> everywhere, const char* name,
                             const std::string& overlay) const {
  std::string table;
  // The line break keeps the last row of a file without one from running into the first row of the
  // next.
  const auto add = [&](const std::string& file) { table += assets.Text("world/" + file) + '\n'; };
  for (const char* file : everywhere) add(file);
  const std::string ending = std::string(name) + ".tsv";
  if (QzOriginalDungeonScenes::Contains(MapName)) add("dungeon-v101/" + std::string(name) + "-unique.tsv");
  if (QzWorldScenePatch::Contains(MapName)) add("patch-v103/" + ending);
  if (QzWorldScenePatch::IsolatedRoomMaterials(MapName)) add("patch-v103/room-" + ending);
  return table + overlay;
}

// An exception from any table or from the objects themselves ends the preparation: the player gets
// a text and the log the kind of error.
bool QzMorvMap::LoadBuildings() try {
  decorations->SetMaterials(
      Table({"materials-v073.tsv", "materials-v074.tsv", "materials-v077.tsv", "materials-v084.tsv"},
            "materials", files.Materials(MapName)));
  decorations->SetBounds(Table({"bounds-v077.tsv", "bounds-v084.tsv"}, "bounds", files.Bounds(MapName)));
  decorations->SetGeometry(assets.Text("world/posed-v086.tsv"));
  decorations->LoadObjects(assets.Read(files.Objects(MapName)));
  return true;
} catch (const std::exception& failure) {
  FailPreparation("A pálya épületei nem tölthetők be. Kérlek, frissítsd a mobilos tesztklienst.");
  LogError("QZ_MORV_MAP_BUILDINGS_FAILED type=" + KindOf(failure));
  return false;
}

// A forest that can't be read is only a warning on maps that aren't verified, and loading goes on
// as if it had succeeded. A verified map is refused instead.
bool QzMorvMap::LoadForest() try {
  decorations->LoadForest(assets.Read(files.Forest(MapName)));
  return true;
} catch (const std::exception& failure) {
  LogWarning("QZ_MORV_MAP_FOREST_PENDING " + KindOf(failure));
  if (!QzOriginalMapBounds::VerifiedMap(MapName)) return true;  // most maps do without
  FailPreparation("A pálya növényzete nem tölthető be. Kérlek, frissítsd a mobilos tesztklienst.");
  return false;
}

void QzMorvMap::LoadFloors() {
  walkingBridges = std::make_unique<QzBridgeHeightField>(assets.Text(files.Heights(MapName)));
  // Trees are left out, so nobody is lifted onto one by these floors.
  for (const MapDecorations::Decoration& each : decorations->All())
    if (!each.tree) walkingBridges->Add(each.path, each.position, each.rotation, each.scale);
  decorations->SetFloors(*walkingBridges);
  LogInfo("QZ_V079_AUTHORED_WALKING_READY map=" + MapName +
          " placements=" + std::to_string(walkingBridges->Count()) + " camera_independent=1");
}

bool QzMorvMap::LoadBarriers() try {
  const std::optional<std::string> document = QzWorldBridgeSurfaces(assets).Catalogue(MapName);
  // Without a catalogue the map has no barriers, which isn't a failure; MovementBlocked then goes
  // by the ground's attributes alone.
  if (!document) return true;
  // Filled as a local and moved into place at the end, so that an exception half way doesn't leave
  // an unfinished field in use.
  auto barriers = std::make_unique<QzStaticBarrierField>(assets.Text(*document));
  for (const MapDecorations::Decoration& each : decorations->All())
    if (!each.tree) barriers->Add(each.path, each.position, each.rotation, each.scale);
  LogInfo("QZ_V119_STATIC_BARRIERS_READY map=" + MapName + " shapes=" + std::to_string(barriers->Count()) +
          " camera_independent=1");
  staticBarriers = std::move(barriers);
  return true;
} catch (const std::exception& failure) {
  FailPreparation(
      "A pálya eredeti híd- és korlátadatai nem tölthetők be. Kérlek, frissítsd a mobilos tesztklienst.");
  LogError("QZ_V119_STATIC_BARRIERS_FAILED " + KindOf(failure));
  return false;
}

// Gives how many decorations must be there before the map is shown.
size_t QzMorvMap::PlanEntry(float x, float y, bool compact) {
  const Vec3 entry = Position(x, y);
  decorations->PlanDecorations(entry);
  // Here everything planned is essential, which leaves nothing deferred.
  if (!compact) return decorations->Pending();
  return decorations->PutFirst([&](const MapDecorations::Decoration& each, const auto& planned) {
    // The distance is taken flat, without the height, and stays squared: 30 m away is passed on as
    // 900.
    const Vec2 away{each.position.x - entry.x, each.position.z - entry.z};
    return QzWorldEntryBudgetV180::InitialDecoration(compact, each.tree, glm::dot(away, away),
                                                     planned.Extent);
  });
}

void QzMorvMap::StartWorldObjects(Vec3 focus) {
  // On a map without such objects the handle stays empty, and ConfigureWorldObjects then does
  // nothing.
  if (!QzMorvWorldObjects::HasMap(assets, MapName)) return;
  worldObjects = GetNode().Add<QzMorvWorldObjects>(assets);
  worldObjects->Load(focus, MapName);
}

void QzMorvMap::ConfigureWorldObjects(int quality, float workload, Vec3 focus) {
  if (worldObjects) worldObjects->Configure(quality, workload, focus);
}

void QzMorvMap::Finish(Vec3 entry, bool compact, size_t essential, size_t deferred) {
  if (compact)
    LogInfo("QZ_ENTRY_V180_SCENE_READY map=" + MapName + " immediate=" + std::to_string(essential) +
            " deferred_trees=" + std::to_string(deferred) + " buildings_and_terrain_unchanged=1");
  // On these maps a single missing model refuses the whole map, while others open with gaps. It is
  // tested before the world objects and the grass are made, so a refused map gets neither.
  if (Everything(MapName) && decorations->Unavailable() > 0) {
    FailPreparation(
        "A pálya néhány modellje vagy textúrája hiányzik. A hiányos pályát nem nyitottam meg; kérlek, "
        "frissítsd a tesztklienst.");
    return;
  }
  StartWorldObjects(entry);
  if (MapGrass::GrowsOn(MapName))
    grass = std::make_unique<MapGrass>(assets, GetNode(), *terrain, *walkingBridges);
  // Physics has to know where the new colliders stand, and the old heights have to go, before
  // Ready is set, because from then on Height keeps what it measures.
  GetEngine().physics.SyncTransforms();
  CollidersChanged();
  Ready = true;
  Preparation.Complete();
  LogInfo("QZ_MORV_MAP_READY map=" + MapName + " instance=" + InstanceId +
          " chunks=" + std::to_string(terrain->Count()) + " objects=" + std::to_string(decorations->Live()));
}

void QzMorvMap::Around(float x, float y) {
  if (!Ready) return;
  const Vec2 local = Local(x, y);
  terrain->Around(terrain->ChunkAt(local.x, local.y));
  // Where the height can't be read, the height of the last plan's centre stands in, so the unknown
  // part adds nothing to the distance. The distance includes height: climbing 8 m makes a new plan
  // just as walking 8 m does.
  const Vec3 place{local.x, TryHeight(x, y).value_or(decorations->Centre().y), local.y};
  if (glm::distance(place, decorations->Centre()) >= replanDistance) decorations->PlanDecorations(place);
  if (grass) grass->Grow(local);
}

// The trees that a compact entry has deferred arrive here, after the map is shown. The limits are
// lower than at entry, 4 in a frame instead of 12, because the game is already running.
void QzMorvMap::Update() {
  if (!Ready) return;
  decorations->RetryDecorations();
  decorations->StreamDecorations(laterDecorations, laterTime);
}

void QzMorvMap::OnDestroy() {
  Ready = false;
  // Holds addresses, so that a mesh or material shared by many renderers counts once. They are
  // gathered only for the number in the log; nothing is freed here.
  std::set<const void*> resources;
  for (const MeshRenderer* renderer : GetNode().FindBelow<MeshRenderer>(true)) {
    if (renderer->mesh) resources.insert(renderer->mesh.Get());
    for (const Handle<Material>& material : renderer->materials) resources.insert(material.Get());
  }
  for (const MeshCollider* collider : GetNode().FindBelow<MeshCollider>(true))
    resources.insert(collider->Mesh());
  size_t layers = 0;
  for (const auto* ground : GetNode().FindBelow<QzMorvTerrainSurface>(true)) layers += ground->Layers();
  LogInfo("QZ_MORV_MAP_RELEASED resources=" + std::to_string(resources.size() + layers));
}

// Terrain and decorations call this when their colliders change, since a height measured by a ray
// may then be out of date.
void QzMorvMap::CollidersChanged() { heightSamplesV132.Invalidate(GetEngine().clock.Frame()); }

Vec2 QzMorvMap::Local(float x, float y) const {
  // The subtraction is done in double because a float can't hold every whole number above
  // 16,777,216, so a large base would be rounded. With x = 819250 and a base of 819200 the result
  // is 0.5 m.
  return {static_cast<float>((double{x} - BaseX) / 100), static_cast<float>((double{y} - BaseY) / 100)};
}

Vec3 QzMorvMap::Position(float x, float y) {
  const Vec2 local = Local(x, y);
  // The server's y becomes the engine's z, as y is the height here.
  return {local.x, Height(x, y), local.y};
}

Vec2 QzMorvMap::ServerPlace(Vec3 position) const {
  return {position.x * 100 + static_cast<float>(BaseX), position.z * 100 + static_cast<float>(BaseY)};
}

float QzMorvMap::Height(float x, float y) {
  // Before the map is ready its ground and colliders are still arriving, so heights are measured
  // anew each time and not kept.
  if (!Ready) return SampleHeight(x, y);
  const auto frame = static_cast<uint32_t>(GetEngine().clock.Frame());
  if (const auto known = heightSamplesV132.TryGet(x, y, frame)) return *known;
  const float height = SampleHeight(x, y);
  heightSamplesV132.Store(x, y, height, frame);
  return height;
}

std::optional<float> QzMorvMap::TryHeight(float x, float y) try {
  return Height(x, y);
} catch (const std::exception&) {
  return std::nullopt;
}

// Starts from the bare ground, lets the models' colliders raise it, and hands the result to the
// walking floors, which have the last word once they are loaded. Outside the map, or before there
// is a terrain, the height is 0.
float QzMorvMap::SampleHeight(float x, float y) {
  const Vec2 at = Local(x, y);
  if (!terrain || !terrain->Contains(at.x, at.y)) return 0;
  const float surface = SurfaceHeight({at.x, terrain->GroundHeight(at), at.y});
  return walkingBridges ? walkingBridges->Height(at.x, at.y, surface) : surface;
}

// Floors of models that lift whoever stands at a place of the ground.
float QzMorvMap::SurfaceHeight(Vec3 at) {
  const Physics& physics = GetEngine().physics;
  // Each accepted hit changes `at.y`, so the next ray starts from the raised place. With the
  // ground at 10, a rise of 6 and 6.15 looks from 16 down to 9.85 and takes points from 9.95 up.
  // `leastUp` turns away walls and steep sides: 0.45 allows slopes up to about 63 degrees.
  const auto rise = [&](float above, float reach, int layer, float leastUp) {
    const auto hit = physics.CastRay(Down(at, above), reach, 1u << layer);
    if (hit && hit->normal.y > leastUp && hit->point.y >= at.y - 0.05f) at.y = hit->point.y;
  };
  if (MapName == templeMap) rise(6, 6.15f, surfaceLayer, 0.25f);
  if (QzDungeonFloorPolicy227::Applies(MapName)) {
    // Looks from 2.01 m above the ground to 0.06 m below it and takes the lowest floor accepted,
    // not the first one hit, so that a higher surface in the same column doesn't win.
    const size_t count = physics.CastRayAll(Down(at, 2.01f), 2.07f, dungeonFloorHits, 1u << surfaceLayer);
    std::optional<float> lowest;
    for (const CastHit& hit : std::span(dungeonFloorHits).first(count))
      if (QzDungeonFloorPolicy227::Accept(at.y, hit.point.y, hit.normal.y))
        lowest = std::min(lowest.value_or(hit.point.y), hit.point.y);
    // A full array may have left hits out, and the lowest could be among them, so the ground's
    // height is then kept.
    if (lowest && count < dungeonFloorHits.size()) at.y = *lowest;
  }
  rise(24, 24.15f, bridgeLayer, 0.45f);
  return at.y;
}

bool QzMorvMap::Blocked(float x, float y) {
  const Vec2 at = Local(x, y);
  // Ready comes first because there may be no terrain before it. Whatever isn't known counts as
  // blocked: outside the map, a chunk not loaded, or no attribute.
  if (!Ready || !terrain->Contains(at.x, at.y) || !terrain->IsLoaded(terrain->ChunkAt(at.x, at.y)))
    return true;
  // Only the lowest bit blocks: an attribute of 6 is open, 7 is not.
  return terrain->Attribute(at).value_or(1) & 1;
}

// The ground is tested only where the step ends, while the barriers get both ends of it. `to` goes
// through the server's centimetres because Blocked expects those.
bool QzMorvMap::MovementBlocked(Vec3 from, Vec3 to) {
  const Vec2 place = ServerPlace(to);
  if (Blocked(place.x, place.y)) return true;
  return staticBarriers && staticBarriers->Blocked(from, to, bodyRadius, bodyHeight);
}

// Gives the whole attribute, and nothing where Blocked would assume a blocked place, so the caller
// has to decide what unknown ground means.
std::optional<uint8_t> QzMorvMap::TrySkillAttribute(float x, float y) try {
  const Vec2 at = Local(x, y);
  return Ready && terrain->Contains(at.x, at.y) ? terrain->Attribute(at) : std::nullopt;
} catch (const std::exception&) {  // its file can't be read
  return std::nullopt;
}

Node& QzMorvMap::MeshModel(const std::string& path, bool floorSurface) {
  return decorations->MeshModel(path, floorSurface);
}

Vec2 QzMorvMap::WorldSize() const { return size; }

// The value isn't kept here: a call before TakeMap has made the terrain is lost and has to be
// repeated. The same goes for SetWetness.
void QzMorvMap::SetTerrainDetail(int error) {
  if (terrain) terrain->SetTerrainDetail(error);
}

// The grass is made in Finish, so a tier given earlier is dropped and must be given again once the
// map is ready.
void QzMorvMap::ConfigureGrass(int tier) {
  if (grass) grass->Configure(tier);
}

void QzMorvMap::SetWetness(float value) {
  if (terrain) terrain->SetWetness(value);
}
