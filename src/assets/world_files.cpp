/*
 * Works out which content file holds a map's buildings, trees and heights when later releases
 * replace some of them. QzWorldScenePatch chooses a base path, hands it to the overlay and hands
 * the result to the patch. Each of them returns its own path if its index lists the map for that
 * kind of file, and otherwise what it was given, so the patch wins over the overlay. Heights
 * consults no index and goes by the map's name alone.
 */
#include "assets/world_files.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "assets/native_assets.h"
#include "assets/original_world.h"
#include "engine/base/errors.h"
#include "engine/json/record.h"

namespace {

// Both bounds are inclusive: 122 maps and a name of 80 characters pass, one more of either is
// refused.
constexpr size_t mostMaps = 122, longestMapName = 80;

constexpr std::string_view patchedScenes[] = {
    "kelvor2_templom",
    "kelvor2_guild_pve",
    "qz_halloween_map",
    "kelvor2_map_farm_01",
    "vorsk_pirate_cave",
    "kelvor2_minotaurusz_01",
    "vorsk_ancient_jungle",
    "vorsk_frosted_kingdom",
    "chamber_of_wisdom_dungeon",
    "vorsk_halloween2020_map",
    "kelvor2_map_mt_th_dungeon_01",
    "vorsk_easter2021_dungeon",
    "kelvor2_map_spiderdungeon_04",
    "kelvor2_map_n_snow_dungeon_01",
    "kelvor2_map_n_flame_dungeon_01",
    "kelvor2_map_whitedragoncave_01",
};

const std::string overlayFolder = "world/maps-v119/", patchFolder = "world/patch-v151/";

struct IndexDocument {
  int schema = 0;
  std::optional<std::vector<QzWorldObjectOverlay::Entry>> maps;
};

}  // namespace

// Neither dot nor slash passes, so a name such as "a/../b" is refused, and one that passes is a
// single step in a path.
bool MapNameSafe(std::string_view map) {
  return !map.empty() && map.size() <= longestMapName && std::ranges::all_of(map, [](char c) {
    return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_';
  });
}

std::string QzWorldObjectOverlay::Objects(std::string_view map, std::string path) {
  return Find(map).objects ? release.folder + std::string(map) + "/objects.qzo" : path;
}

std::string QzWorldObjectOverlay::Forest(std::string_view map, std::string path) {
  return Find(map).forest ? release.folder + std::string(map) + "/forest.qzf" : path;
}

bool QzWorldObjectOverlay::HasObjects(std::string_view map) { return Find(map).objects; }

// The reference stays good as long as the overlay lives, since the index doesn't change once it is
// loaded.
const QzWorldObjectOverlay::Entry& QzWorldObjectOverlay::Find(std::string_view map) {
  if (!loaded) {
    index = Load();
    // Set only after Load has returned: if it throws, the next question reads the index again.
    loaded = true;
  }
  // A map that isn't listed gets this entry, with both flags false, and so counts as not replaced.
  static const Entry untouched;
  const auto found = index.find(map);
  return found == index.end() ? untouched : found->second;
}

QzWorldObjectOverlay::Index QzWorldObjectOverlay::Load() const {
  const auto document = ReadRecord<IndexDocument>(assets.Text(release.folder + "index.json"));
  if (!document || document->schema != release.schema || !document->maps || document->maps->size() > mostMaps)
    throw InvalidOperationError(release.badIndex);
  Index entries;
  for (const Entry& entry : *document->maps) {
    const bool sound = MapNameSafe(entry.map) && (entry.objects || entry.forest);
    // An entry that replaces nothing is as bad as a wrong name, and a map listed twice fails at
    // emplace. One bad entry refuses the whole index.
    if (!sound || !entries.emplace(entry.map, entry).second) throw InvalidOperationError(release.badEntry);
  }
  return entries;
}

QzWorldScenePatch::QzWorldScenePatch(QzMorvNativeAssets& assets)
    : assets(assets),
      overlay(assets, {overlayFolder, 119, "Original object overlay index", "Original object overlay entry"}),
      patch(assets, {patchFolder, 151, "Original world patch index", "Original world patch row"}) {}

bool QzWorldScenePatch::Contains(std::string_view map) {
  return std::ranges::find(patchedScenes, map) != std::end(patchedScenes);
}

bool QzWorldScenePatch::IsolatedRoomMaterials(std::string_view map) {
  return map == "kelvor2_map_whitedragoncave_01" || map == "vorsk_pirate_cave";
}

std::string QzWorldScenePatch::Objects(std::string_view map) {
  const std::string file = std::string(map) + ".qzo";
  // The narrower question comes first: both maps with isolated materials are in patchedScenes too,
  // and Contains would send them to the common folder.
  std::string path = IsolatedRoomMaterials(map) ? "world/patch-v103/maps-material-isolation/" + file
                     : Contains(map)            ? "world/patch-v103/maps/" + file
                                                : QzOriginalDungeonScenes::Objects(map);
  return patch.Objects(map, overlay.Objects(map, std::move(path)));
}

std::string QzWorldScenePatch::Forest(std::string_view map) {
  return patch.Forest(map, overlay.Forest(map, "world/maps/" + std::string(map) + "/forest.qzf"));
}

std::string QzWorldScenePatch::Heights(std::string_view map) {
  if (map == "kelvor2_map_deviltower1" || map == "kelvor2_map_milgyo")
    return "world/height-v119/" + std::string(map) + ".json";
  if (IsolatedRoomMaterials(map)) return "world/patch-v103/room-heights.json";
  if (Contains(map)) return "world/patch-v103/heights.json";
  if (QzOriginalDungeonScenes::Contains(map)) return "world/dungeon-v101/heights.json";
  return "world/height-v079/surfaces.json";
}

// The overlay has a file for each map, the patch one for all.
std::string QzWorldScenePatch::Rows(std::string_view map, const std::string& file) {
  std::string rows;
  if (overlay.HasObjects(map)) rows = assets.Text(overlayFolder + std::string(map) + "/" + file);
  // Keeps the overlay's last row apart from the patch's first if the former has no line end. Where
  // neither replaces the objects, this newline is the whole result.
  rows += '\n';
  if (patch.HasObjects(map)) rows += assets.Text(patchFolder + file);
  return rows;
}
