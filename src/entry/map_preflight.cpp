/*
 * Finds the map that holds a character's saved place and checks that the files of its chunk are
 * there in full size. Inspect tries the maps of the index first, then the instances, and hands the
 * first match to Tile. Failures come back as a Result with a reason, not as exceptions.
 */
#include "entry/map_preflight.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/text/split.h"
#include "engine/text/unicode.h"

namespace {

using Result = QzCharacterMapPreflight::Result;
using Reader = QzCharacterMapPreflight::Reader;

constexpr size_t longestIndex = 65536, mostMaps = 512;  // bytes, lines
constexpr struct {
  const char* name;
  size_t size;  // bytes
} chunkFiles[] = {{"height.raw", 34322}, {"tile.raw", 66564}, {"attr.atr", 65542}};

Result Refusal(std::string reason, std::string map = {}) {
  return {.PositionKnown = true, .Map = std::move(map), .Reason = std::move(reason)};
}

// An index over the limits is refused whole, while a line that is no safe name is merely left out.
// The names become parts of paths, so this filter must stay ahead of the reads.
std::vector<std::string> MapNames(const Reader& read) {
  const std::string index = read("world/maps/index.txt");
  const auto lines = SplitWords(index, "\r\n");
  if (index.size() > longestIndex || lines.size() > mostMaps) throw InvalidDataError("World map index");
  std::vector<std::string> names;
  for (const std::string_view line : lines)
    if (const std::string_view name = Trim(line); QzMapInstanceRegistry::SafeName(name))
      names.emplace_back(name);
  return names;
}

}  // namespace

Result QzCharacterMapPreflight::Inspect(int x, int y, const Reader& read) {
  // Both zero stands for an unknown place: entering is allowed, but PositionKnown stays false. One
  // zero alone is an ordinary coordinate.
  if (x == 0 && y == 0)
    return {.CanEnter = true, .Reason = "A mentett pálya helyzete nem ismert; belépéskor ellenőrizzük."};
  if (x < 0 || y < 0) return Refusal("Érvénytelen mentett pályahelyzet. Nem küldtünk belépési kérést.");

  std::vector<std::string> names;
  try {
    names = MapNames(read);
  } catch (const std::exception&) {
    return Refusal("A pályacsomag ellenőrzése nem sikerült. Nem küldtünk belépési kérést.");
  }
  // Handed to each metadata read and then to Select, so the instances have to come after the loop.
  std::vector<QzMapInstanceRegistry::Entry> seen;
  const auto find = [&](const std::string& name, const QzMapInstanceRegistry::Entry* instance) {
    return QzMapMetadata::Read(read("world/maps/" + name + "/terrain.qzm"), name, x, y, instance, seen);
  };
  // The try is inside the loop, so one unreadable map doesn't keep the others from being tried.
  for (const std::string& name : names) try {
      if (const auto map = find(name, nullptr)) return Tile(*map, x, y, read);
    } catch (const std::exception&) {  // then it is another map
    }
  try {
    const auto instances = QzMapInstanceRegistry::Parse(read("world/maps/instances-v056.txt"));
    const auto* instance = QzMapInstanceRegistry::Select(instances, seen, x, y);
    // An instance counts only if the index names its map as well.
    if (instance && std::ranges::find(names, instance->Name) != names.end())
      if (const auto map = find(instance->Name, instance)) return Tile(*map, x, y, read);
  } catch (const std::exception&) {  // then nobody has the place
  }
  return Refusal(
      "Ehhez a karakterhez még hiányzik a Morv-pályacsomag. Másik karaktert választhatsz; ezt nem "
      "teleportáljuk el. Tesztpozíció: " +
      std::to_string(x) + ", " + std::to_string(y) + ".");
}

// The try spans the whole function, so a missing file, a wrong size or an absent chunk ends in the
// same refusal, which still names the map.
Result QzCharacterMapPreflight::Tile(const QzMapMetadata& map, int x, int y, const Reader& read) try {
  const int chunk = map.ChunkAt(x, y);
  if (!map.present[chunk]) throw InvalidDataError("Missing chunk");
  // Chunks are numbered row by row: with 4 columns, chunk 6 is column 2, row 1.
  const std::string folder = map.ChunkFolder(chunk % map.place.Columns, chunk / map.place.Columns);
  for (const auto& [name, size] : chunkFiles)
    if (read(folder + name).size() != size) throw InvalidDataError(name);
  return {.PositionKnown = true,
          .CanEnter = true,
          .Map = map.place.Name,
          .Reason = "A mentett pályarész erőforrásai elérhetők."};
} catch (const std::exception&) {
  return Refusal("A karakter pályarésze hiányos vagy sérült. A helyét nem módosítottuk.", map.place.Name);
}
