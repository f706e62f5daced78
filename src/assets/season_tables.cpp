/*
 * Fills two tables of the catalogues, the season's wings and its item names, from text. Rows are
 * entered as they are checked, so an error leaves the earlier ones in the tables. The wings must
 * be complete, while the names have just an upper limit.
 */
#include "assets/season_tables.h"

#include <algorithm>
#include <optional>

#include "assets/catalogues.h"
#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "engine/text/utf8.h"

namespace {

constexpr size_t longestRemaps = 65'536, longestName = 256;  // UTF-16 units
constexpr size_t mostNames = 600;

struct QzSeasonNames259 {
  std::optional<std::vector<QzSeasonName259>> entries;
};

// The first '=' parts the name from the file, and the name mustn't be empty: "=x.tga" fails.
bool IsRemap(std::string_view pair) {
  const size_t end = pair.find('=');
  return end != pair.npos && end > 0 &&
         IsHashed(pair.substr(end + 1), seasonWingTextures, fileDigits, {".tga", ".dds"});
}

bool IsName(const std::string& name) { return !name.empty() && !IsLonger(name, longestName); }

}  // namespace

void LoadSeasonWings259(Catalogues& tables, std::string_view text) {
  for (std::string_view line : Lines(text, SkipLines::Empty)) {
    const auto fields = Split(line, '\t');
    const auto id = fields.size() == 4 ? ParseInteger<int32_t>(fields[0]) : std::nullopt;
    // Empty if the field count, the id or the race is wrong, so testing `race` alone makes it
    // right to read *id below.
    const auto race = id ? ParseInteger<int32_t>(fields[1]) : std::nullopt;
    if (!race || !seasonWings.Contains(*id) || !playerRaces.Contains(*race) ||
        !IsHashed(fields[2], seasonWingFolder, fileDigits, {".gr2"}) || IsLonger(fields[3], longestRemaps))
      throw FormatError("Season wing binding");
    if (!std::ranges::all_of(Split(fields[3], '|'), IsRemap)) throw FormatError("Season wing material");
    const std::string key = WingKey(*id, *race);
    if (!tables.seasonWings259.emplace(key, Appearance{std::string(fields[2]), std::string(fields[3])})
             .second)
      throw DuplicateKeyError(key);
  }
  // Keys can't repeat and ids and races are in range, so the right count means that no pair is
  // missing: 3 wings for 8 races would need 24 rows.
  if (tables.seasonWings259.size() != seasonWings.Count() * playerRaces.Count())
    throw FormatError("Season fitted wing catalogue");
}

void LoadSeasonNames259(Catalogues& tables, const std::string& text) {
  const auto document = ReadRecord<QzSeasonNames259>(text);
  if (!document || !document->entries || document->entries->size() > mostNames)
    throw FormatError("Season item names");
  for (const QzSeasonName259& name : *document->entries) {
    if (name.id <= 0 || !IsName(name.hu) || !IsName(name.en)) throw FormatError("Season item name");
    // Here a repeated id is no fault; the later name wins.
    tables.seasonNames259[name.id] = name;
  }
}
