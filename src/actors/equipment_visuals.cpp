/*
 * Reads two tables of text, one of models and textures for bodies, hair and weapons, the other of
 * the body shape for each item. LoadEquipmentV110 checks their lengths, then has ReadBinding and
 * ReadShape fill maps of its own row by row, each field being checked on the way. Only when both
 * are complete and not empty does it touch the catalogues, so a FormatError from any row leaves
 * them as they were.
 */
#include "actors/equipment_visuals.h"

#include <algorithm>

#include "assets/catalogues.h"
#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "engine/text/utf8.h"

namespace {

constexpr size_t longestBindings = 4'194'304, longestShapes = 1'048'576, longestPath = 511;  // UTF-16 units
constexpr size_t mostBindings = 5'000, mostShapes = 20'000;
constexpr int greatestItem = 2'000'000, greatestShape = 200'000, bothHands = 2;

using Fields = std::vector<std::string_view>;

bool Safe(std::string_view path, std::string_view folder) {
  // The length is given because the last refused character is a NUL, where a plain literal would
  // end.
  constexpr std::string_view refused{":\\\r\n\t\0", 6};
  return IsInFolder(path, folder) && !IsLonger(path, longestPath) && path.find_first_of(refused) == path.npos;
}

int Number(std::string_view text, int greatest) {
  const auto number = ParseDigits<int32_t>(text);
  if (!number || *number > greatest) throw FormatError("Equipment display number");
  return *number;
}

bool IsModel(std::string_view path, bool weapon) {
  return (Safe(path, "appearance/models/v110/") || Safe(path, "appearance/models/v259/")) &&
         (path.ends_with(".gr2") || (weapon && path.ends_with(".qzs")));
}

bool AreTextures(std::string_view remaps) {
  // Pairs look like "old=appearance/textures/new", with | between them. Empty pairs pass, so a row
  // may have no textures at all, but a pair with no = or with two is refused.
  return std::ranges::all_of(Split(remaps, '|'), [](std::string_view pair) {
    if (pair.empty()) return true;
    const Fields sides = Split(pair, '=');
    return sides.size() == 2 && !sides[0].empty() && Safe(sides[1], "appearance/textures/");
  });
}

void ReadBinding(std::string_view line, std::unordered_map<std::string, Appearance>& bindings) {
  const Fields fields = Split(line, '\t');
  // The count is checked before the row is added: 5,000 rows fit and the next one throws.
  if (fields.size() != 5 || bindings.size() == mostBindings ||
      (fields[0] != "B" && fields[0] != "H" && fields[0] != "W"))
    throw FormatError("Equipment display row");
  const bool weapon = fields[0] == "W";
  // For a weapon this is the hand, up to 2; for a body or hair it is the race of the wearer.
  const int side = Number(fields[1], weapon ? bothHands : playerRaces.last);
  const std::string id = std::to_string(Number(fields[2], greatestItem));
  if (!IsModel(fields[3], weapon)) throw FormatError("Equipment model path");
  if (!AreTextures(fields[4])) throw FormatError("Equipment material path");
  // Item 1200 for race 3 becomes "B:3:1200", as a weapon just "W:1200". The hand is no part of the
  // key, so one weapon can't have two rows that differ only by hand.
  const std::string key = weapon ? "W:" + id : std::string(fields[0]) + ':' + std::to_string(side) + ':' + id;
  if (!bindings.emplace(key, Appearance{std::string(fields[3]), std::string(fields[4]), side}).second)
    throw FormatError("Duplicate equipment display");
}

void ReadShape(std::string_view line, std::unordered_map<int32_t, int32_t>& shapes) {
  const Fields fields = Split(line, '\t');
  if (fields.size() != 2 || shapes.size() == mostShapes) throw FormatError("Body shape row");
  const int item = Number(fields[0], greatestItem), shape = Number(fields[1], greatestShape);
  // Item 0 is refused with the same message as a duplicate; shape 0 is allowed.
  if (item == 0 || !shapes.emplace(item, shape).second) throw FormatError("Duplicate body shape");
}

}  // namespace

void LoadEquipmentV110(Catalogues& tables, std::string_view bindings, std::string_view shapes) {
  if (IsLonger(bindings, longestBindings) || IsLonger(shapes, longestShapes))
    throw FormatError("Equipment display extent");
  std::unordered_map<std::string, Appearance> newBindings;
  std::unordered_map<int32_t, int32_t> newShapes;
  for (std::string_view line : Lines(bindings, SkipLines::Empty)) ReadBinding(line, newBindings);
  for (std::string_view line : Lines(shapes, SkipLines::Empty)) ReadShape(line, newShapes);
  if (newBindings.empty() || newShapes.empty()) throw FormatError("Empty equipment display");
  LogInfo("QZ_PC_EQUIPMENT_V110_READY bindings=" + std::to_string(newBindings.size()) +
          " shapes=" + std::to_string(newShapes.size()));
  // Bindings are laid over the older ones, and those with other keys stay. The shapes below
  // replace the whole table.
  for (auto& [key, binding] : newBindings) tables.appearances[key] = std::move(binding);
  tables.bodyShapes = std::move(newShapes);
}
