/*
 * Finds the name to show for the map the player is on. A catalogue read from the assets binds each
 * map to a destination, whose name in the systems document comes first, then the catalogue's own.
 * Without a catalogue or a row for the map, a short built-in table answers, and after it a general
 * word. The result goes through QzEnglish222::Ui last.
 */
#include "hud/map_names.h"

#include <algorithm>
#include <set>

#include "assets/native_assets.h"
#include "assets/world_files.h"
#include "engine/base/find.h"
#include "engine/base/require.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"
#include "game/game.h"
#include "session/systems_document.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

constexpr int schema = 120;
constexpr size_t mostRows = 512, longestDocument = 1'048'576;

struct QzMapNameCoverage {
  int schema = 0;
  std::vector<QzMapNameRow> rows;
};

constexpr struct {
  std::string_view key, name;
} knownMaps[] = {{"kelvor2_map_a1", "Főváros"},
                 {"kelvor2_map_b1", "Főváros"},
                 {"kelvor2_map_c1", "Főváros"},
                 {"kelvor2_map_a3", "Javorn"},
                 {"kelvor2_map_b3", "Borkel"},
                 {"kelvor2_map_c3", "Barlok"},
                 {"kelvor2_map_milgyo", "Sötétség temploma"},
                 {"kelvor2_map_n_flame_01", "Tűzföld"},
                 {"kelvor2_map_n_snowm_01", "Solvar-hegy"},
                 {"kelvor2_map_n_desert_01", "Yorvel-sivatag"}};

std::string_view Display(std::string_view key) {
  const auto* known = FindIn(knownMaps, key, [](const auto& map) { return map.key; });
  return known ? known->name : LL("Térkép", "Map");
}

// Kind 0 is bound by a key that isn't blank, kind 1 by an id above 0; a row of another kind is
// unsound.
bool IsSound(const QzMapNameRow& row) {
  const bool bound = row.kind == 0 ? !Trim(row.key).empty() : row.kind == 1 && row.id > 0;
  return bound && MapNameSafe(row.map) && !Trim(row.name).empty();
}

}  // namespace

QzTravelMapNames::QzTravelMapNames(std::string_view document) {
  // The size is checked before the text is parsed, and counts UTF-16 units rather than bytes.
  Require(Utf16Length(document) <= longestDocument, "Map name catalogue size");
  auto read = ReadRecord<QzMapNameCoverage>(std::string(document));
  Require(read && read->schema == schema && read->rows.size() <= mostRows, "Map name catalogue");
  Require(!read->rows.empty(), "Empty map name catalogue");
  std::set<std::string_view> maps;
  for (const QzMapNameRow& row : read->rows)
    Require(IsSound(row) && maps.insert(row.map).second, "Map name binding");
  rows = std::move(read->rows);
}

// A row of kind 1 with id 7 takes the name of the dungeon whose id is 7; if there is none, or its
// name is blank, the row's own name serves. The answer is a view into the systems, the rows or
// `otherwise`, and lasts no longer than its source.
std::string_view QzTravelMapNames::Resolve(std::string_view map, const QzSystems* systems,
                                           std::string_view otherwise) const {
  const auto* row = FindIn(rows, map, &QzMapNameRow::map);
  if (!row) return otherwise;
  if (systems)
    for (const QzDestination& place : row->kind == 0 ? systems->teleports : systems->dungeons)
      if ((row->kind == 0 ? place.key == row->key : place.id == row->id) && !Trim(place.name).empty())
        return place.name;
  return row->name;
}

MapNames::MapNames(QzMorvGame& game)
    : game(game), travelMapNames("QZ_MAP_NAMES_REJECTED", [&game] {
        return QzTravelMapNames(game.assets->Text("world/map-names-v120.json"));
      }) {}

std::string_view MapNames::CurrentMapDisplayName() {
  const std::string_view map = game.map->MapName, usual = Display(map);
  const QzTravelMapNames* names = travelMapNames.Get(game.GetEngine().clock.Now());
  // `names` is null when there is no catalogue to use; the built-in name then stands.
  return QzEnglish222::Ui(names ? names->Resolve(map, game.systems.get(), usual) : usual);
}
