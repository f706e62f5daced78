/*
 * Reads the registry of map copies from text and finds the copy that holds a place. Parse checks
 * the header, turns each row into an Entry, whose constructor refuses unsound rectangles, and then
 * refuses overlaps. Because of that, at most one parsed instance holds a given place, and Select
 * can take the first it finds.
 */
#include "assets/map_instances.h"

#include <algorithm>
#include <cmath>

#include "engine/base/errors.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "engine/text/utf8.h"

namespace {

using Entry = QzMapInstanceRegistry::Entry;

constexpr size_t longestText = 16384, longestName = 128, mostInstances = 64;
constexpr int64_t mostChunks = 4096;
constexpr double farthest = 100'000'000;  // cm
constexpr std::string_view header = "QZMAPINSTANCES\t1";

// Admits digits and dots alone, so a sign, an exponent or a word such as "inf" gives none: "200.5"
// is handed on to be parsed, "2e2" is not.
std::optional<float> ParseCell(std::string_view text) {
  const bool plain = text.find_first_not_of("0123456789.") == std::string_view::npos;
  return plain ? ParseFloat(text) : std::nullopt;
}

// The fields are name, x, y, columns, rows and cell size. Only their form is checked here; the
// ranges are left to the constructor.
Entry ParseInstance(std::string_view line) {
  const auto fields = Split(line, '\t');
  if (fields.size() != 6) throw InvalidDataError("Hibás pályapéldánysor.");
  const auto x = ParseDigits<int32_t>(fields[1]), y = ParseDigits<int32_t>(fields[2]);
  const auto columns = ParseDigits<int32_t>(fields[3]), rows = ParseDigits<int32_t>(fields[4]);
  const auto cell = ParseCell(fields[5]);
  if (!x || !y || !columns || !rows || !cell) throw InvalidDataError("Hibás pályapéldánysor.");
  return {fields[0], *x, *y, *columns, *rows, *cell};
}

bool IsNameCharacter(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
}

}  // namespace

Entry::Entry(std::string_view name, int baseX, int baseY, int columns, int rows, float cell)
    : Name(name), BaseX(baseX), BaseY(baseY), Columns(columns), Rows(rows), Cell(cell) {
  // The product is taken in 64 bits, since 100,000 x 100,000 would overflow an int and could slip
  // under the limit. The ends use the members set above: base 25,600 with 4 columns of 200 cm
  // cells ends at 25,600 + 4 x 25,600 = 128,000.
  const bool sound = rows > 0 && columns > 0 && baseX >= 0 && baseY >= 0 && SafeName(name) &&
                     int64_t{columns} * rows <= mostChunks && std::isfinite(cell) && cell > 0 &&
                     EndX() <= farthest && EndY() <= farthest;
  if (!sound) throw InvalidDataError("Hibás pályapéldány.");
}

std::string Entry::Id() const { return Name + '@' + std::to_string(BaseX) + ',' + std::to_string(BaseY); }

// Strict comparisons let neighbours touch: one that ends at 25,600 and one that begins there don't
// overlap.
bool Entry::Overlaps(const Entry& other) const {
  return other.BaseX < EndX() && other.EndX() > BaseX && other.BaseY < EndY() && other.EndY() > BaseY;
}

// The position is left out, since a copy differs from its map in just that. Cell sizes must be
// exactly equal.
bool Entry::SameGeometry(const Entry& other) const {
  return Name == other.Name && Columns == other.Columns && Rows == other.Rows && Cell == other.Cell;
}

// Letters, digits and underscores of ASCII only. The name becomes part of content paths, so a
// slash or a dot must not get in.
bool QzMapInstanceRegistry::SafeName(std::string_view name) {
  return !name.empty() && name.size() <= longestName && std::ranges::all_of(name, IsNameCharacter);
}

std::vector<Entry> QzMapInstanceRegistry::Parse(std::string_view text) {
  if (text.empty() || IsLonger(text, longestText)) throw InvalidDataError("Hiányos pályapéldány-jegyzék.");
  const auto lines = SplitWords(text, "\r\n");
  // The header and 1 to 64 instances, so 2 to 65 lines.
  if (lines.size() < 2 || lines.size() > mostInstances + 1 || lines[0] != header)
    throw InvalidDataError("Ismeretlen pályapéldány-jegyzék.");

  std::vector<Entry> instances;
  for (std::string_view line : std::span(lines).subspan(1)) {
    Entry instance = ParseInstance(line);
    if (std::ranges::any_of(instances, [&](const Entry& other) { return other.Overlaps(instance); }))
      throw InvalidDataError("Átfedő pályapéldányok.");
    instances.push_back(std::move(instance));
  }
  return instances;
}

// The result points into `instances`, which must outlive it.
const Entry* QzMapInstanceRegistry::Select(std::span<const Entry> instances, std::span<const Entry> canonical,
                                           double x, double y) {
  auto instance = std::ranges::find_if(instances, [&](const Entry& each) { return each.Contains(x, y); });
  if (instance == instances.end()) return nullptr;
  // The whole instance is compared, not just the place: a map that covers any part of it rules it
  // out.
  const bool covered =
      std::ranges::any_of(canonical, [&](const Entry& map) { return map.Overlaps(*instance); });
  return covered ? nullptr : &*instance;
}
