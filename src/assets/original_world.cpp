/*
 * Answers, by map key or model path, which content needs a special treatment and where it lies.
 * The fixed cases are lists in the code; radii and replacement models come from tab-separated
 * tables, which the constructors check row by row. A bad row throws there, so the lookups needn't
 * check again and simply fall back: an unknown model has radius 0 and stands for itself.
 */
#include "assets/original_world.h"

#include <algorithm>
#include <array>

#include "assets/content_path.h"
#include "engine/base/errors.h"
#include "engine/text/numbers.h"
#include "engine/text/pattern.h"
#include "engine/text/split.h"
#include "engine/text/utf8.h"

namespace {

constexpr float largestRadius = 2000;  // m
constexpr size_t longestGeometry = 1'000'000, mostGeometries = 512;

// Both lists are sorted.
constexpr auto dungeonScenes = std::to_array<std::string_view>({
    "kelvor2_map_monkeydungeon",
    "kelvor2_map_monkeydungeon_02",
    "kelvor2_map_monkeydungeon_03",
    "kelvor2_map_skipia_dungeon_01",
    "kelvor2_map_skipia_dungeon_02",
    "kelvor2_map_skipia_dungeon_boss",
    "kelvor2_map_spiderdungeon",
    "kelvor2_map_spiderdungeon_02",
    "kelvor2_map_spiderdungeon_03",
    "vorsk_andun_catacombs",
    "vorsk_andun_dungeon_02",
    "vorsk_bloody_cathedral",
    "vorsk_easter2021_dungeon",
    "vorsk_scorpion_dungeon",
});
constexpr auto bridges = std::to_array<std::string_view>({
    "world/models/234f56bfa3ef5846c7c5894a2590ef1f745d4618577412d62c75e4e83541f771.qzs",
    "world/models/ebb7d626032f1d04e1ae628fdb7867ad0b994236633e56a08b943de65d9dcc93.qzs",
    "world/static/all/25b33bad4e6119367cd4d77fabb06a13c5eba4c2dab911456eeb4c74f61a8eab.qzs",
    "world/static/all/29f799211980178471a83a1aaa5448a4dd83ee8a5419500105bbef693e9b7660.qzs",
    "world/static/all/3c54d726306cf659a04e836d2bd7b4c4357330436d0faefb44a2aee00f8e1c1a.qzs",
    "world/static/all/47ff4b1ad910f50ccd694eaecea7843f7125b679c62397a1eaf5a8afa52a4e83.qzs",
    "world/static/all/8e40095014d340566da5ee980ba3894975bae18d7f05c47e82c3e1fdbc99d50a.qzs",
    "world/static/all/a73d9d730e93eaf60fa7e9071ea709a55364bb68197c762239c6035213e037c1.qzs",
    "world/static/all/acca53488dabbff87b36a180d76ffa75cf67f9f40bba913196efb18163911ed7.qzs",
    "world/static/all/b1e06af37e3101829eff0690a35e2f9cccb81bbeefe85678b27edf5c7bbdffbd.qzs",
    "world/static/all/ca88b6096647abe5bf7133067600361489cad6f1584231d44bbee0fbc94230de.qzs",
    "world/static/all/f8cbda8da2fe31996c9af4f160e95270adef0e3b8bb68137899d8c0df5ca11c6.qzs",
});
// Contains searches both lists by halving, which works on sorted lists alone; an entry added in
// the wrong place stops the build here.
static_assert(std::ranges::is_sorted(dungeonScenes) && std::ranges::is_sorted(bridges));

constexpr std::string_view deferredMap = "kelvor2_map_whitedragoncave_01";

bool IsOneOf(std::string_view map, std::initializer_list<std::string_view> maps) {
  return std::ranges::find(maps, map) != maps.end();
}

}  // namespace

bool QzOriginalDungeonScenes::Contains(std::string_view map) {
  return std::ranges::binary_search(dungeonScenes, map);
}

// The Easter map is in dungeonScenes as well, so it must be asked about first or it would get the
// dungeon-v101 path. Dungeons have one file each; other maps have a folder, as in
// world/maps/kelvor2_map_c1/objects.qzo.
std::string QzOriginalDungeonScenes::Objects(std::string_view map) {
  const std::string name(map);
  if (map == "vorsk_easter2021_dungeon") return "world/patch-v103/maps/" + name + ".qzo";
  if (Contains(map)) return "world/dungeon-v101/maps/" + name + ".qzo";
  return "world/maps/" + name + "/objects.qzo";
}

bool QzOriginalBridgeSurfaces::Contains(std::string_view model) {
  return std::ranges::binary_search(bridges, model);
}

bool QzOriginalMapRenderPolicy::GeometryDeferred(std::string_view map) { return map == deferredMap; }

// False for the deferred map too, though TerrainVisible still lets its terrain through because it
// also asks GeometryDeferred. For other maps both give the same answer.
bool QzOriginalMapRenderPolicy::OriginalTerrainVisible(std::string_view map) {
  return !IsOneOf(map, {"kelvor2_map_deviltower1", deferredMap}) && !QzOriginalDungeonScenes::Contains(map);
}

bool QzOriginalSparseTerrain::MaskUnassigned(std::string_view map) {
  return IsOneOf(map, {"kelvor2_map_bayblacksand", "kelvor2_map_mt_thunder", "minotaurusz_run"});
}

// The two Skipia maps are dungeon scenes too, so their original terrain is hidden; minotaurusz_run
// isn't one, and is in MaskUnassigned instead.
bool QzOriginalSparseTerrain::DungeonFloor(std::string_view map) {
  return IsOneOf(map, {"kelvor2_map_skipia_dungeon_01", "kelvor2_map_skipia_dungeon_02", "minotaurusz_run"});
}

QzOriginalMapBounds::QzOriginalMapBounds(std::string_view text) {
  for (std::string_view line : Lines(text, SkipLines::White)) {
    const auto fields = Split(line, '\t');
    const auto radius = fields.size() == 2 ? ParseFloat(fields[1]) : std::nullopt;
    // A radius that is no number fails here too.
    const bool sound = radius && *radius >= 0 && *radius <= largestRadius && IsInFolder(fields[0], "world/");
    // emplace runs just for sound rows and gives false for a path that is there already, so a
    // repeated model is a fault too.
    if (!sound || !radii.emplace(fields[0], *radius).second)
      throw ArgumentError("Invalid original map bounds");
  }
}

bool QzOriginalMapBounds::VerifiedMap(std::string_view map) {
  return IsOneOf(map, {"kelvor2_map_c1", "kelvor2_map_c3", "kelvor2_map_trent02"});
}

float QzOriginalMapBounds::Radius(std::string_view model, float scale) const {
  const auto found = radii.find(model);
  // The cap holds after scaling as well: 1500 m at scale 2 gives 2000, not 3000. A scale of 0 or
  // less gives 0, as for an unknown model.
  return found != radii.end() && scale > 0 ? std::min(largestRadius, found->second * scale) : 0;
}

QzOriginalWorldGeometry::QzOriginalWorldGeometry(std::string_view text) {
  // Both patterns ask for 64 lower-case hex digits. The first column is the model to replace, the
  // second the posed one to use for it.
  static const Pattern original(R"(world/(?:models|static/all)/[0-9a-f]{64}\.qzs)");
  static const Pattern posed(R"(world/posed-v086/[0-9a-f]{64}\.qzs)");
  if (IsLonger(text, longestGeometry)) throw FormatError("Original world geometry size");
  for (std::string_view line : Lines(text)) {
    const auto fields = Split(line, '\t');
    const auto radius = fields.size() == 3 ? ParseFloat(fields[2]) : std::nullopt;
    // Unlike in the map bounds, a radius of 0 is refused, since Radius uses 0 to say that nothing
    // replaces the model.
    const bool sound = radius && *radius > 0 && *radius <= largestRadius && original.Matches(fields[0]) &&
                       posed.Matches(fields[1]);
    if (!sound || !entries.emplace(fields[0], Entry{std::string(fields[1]), *radius}).second)
      throw FormatError("Original world geometry row");
    // Counted after the insertion: 512 models pass, the 513th throws.
    if (entries.size() > mostGeometries) throw FormatError("Original world geometry count");
  }
  if (entries.empty()) throw FormatError("Empty original world geometry");
}

// The result points either into the caller's text or into this object, so it must not outlive the
// one it came from.
std::string_view QzOriginalWorldGeometry::Resolve(std::string_view model) const {
  const auto found = entries.find(model);
  return found == entries.end() ? model : found->second.posed;
}

float QzOriginalWorldGeometry::Radius(std::string_view model) const {
  const auto found = entries.find(model);
  return found == entries.end() ? 0 : found->second.radius;
}
