/*
 * Fills the shared catalogues with the name, picture and kind of items, keyed by item number, from
 * tab-separated tables and one structured document. The strict readers gather or check their whole
 * input before they touch `tables`, so a throw leaves it as it was; the two lenient ones pass over
 * lines that don't fit. An entry that is already there is overwritten, so the order of the calls
 * decides which table wins. ReadItemIconsV069 changes just the picture of items that are present,
 * so it has to run after the tables that bring them.
 */
#include "assets/item_tables.h"

#include <algorithm>
#include <set>
#include <vector>

#include "assets/catalogues.h"
#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"

namespace {

// UTF-16 units
constexpr size_t longestIcons = 2'097'152, longestDisplay = 16'384;
constexpr size_t longestName = 100, longestKind = 40, longestDisplayIcon = 120;
constexpr size_t mostIcons = 5'000;
constexpr int greatestDisplayShape = 65'535, tallestItem = 3;  // cells

constexpr std::string_view iconsV104 = "items/icons/v104/", iconsV110 = "items/icons/v110/",
                           iconsV118 = "items/icons/v118/";

// The length is an inclusive limit: a name of exactly `longest` units passes. Blank text and
// control characters are refused.
bool IsLabel(std::string_view text, size_t longest) {
  return !IsBlank(text) && !IsLonger(text, longest) && !HasControl(text);
}

// One matching folder is enough. Callers pass different lists: a treasury offer may point into the
// v118 folder, a row of the icon table may not.
bool IsIcon(std::string_view path, std::initializer_list<std::string_view> folders) {
  return std::ranges::any_of(folders, [&](std::string_view folder) {
    return IsHashed(path, folder, fileDigits, {".tga", ".png", ".dds", ".jpg", ".jpeg"});
  });
}

// Both limits are inclusive, and a missing number stays missing, so a caller tests once for text
// that didn't parse and for a value out of range. With the limits 1 and 3, "3" passes and "4"
// gives none.
std::optional<int32_t> Within(std::optional<int32_t> number, int32_t least, int32_t most) {
  return number && least <= *number && *number <= most ? number : std::nullopt;
}

// Judges one offer by itself; that no number comes twice is checked in ReadTreasury.
bool IsSound(const QzTreasuryOffer& offer) {
  return offer.id > 0 && offer.price > 0 && 1 <= offer.category && offer.category <= treasuryCategories &&
         IsLabel(offer.name, longestName) && IsLabel(offer.kind, longestKind) &&
         IsIcon(offer.icon, {iconsV118, iconsV110, iconsV104});
}

}  // namespace

void ReadItems(Catalogues& tables, std::string_view text) {
  for (std::string_view line : Lines(text)) {
    const auto fields = Split(line, '\t');
    // Further fields are ignored. A line with fewer than four, or with no number in front, is
    // passed over without an error.
    if (fields.size() < 4) continue;
    if (const auto id = ParseInteger<int64_t>(fields[0]))
      tables.items[*id] = {std::string(fields[1]), std::string(fields[2]), std::string(fields[3])};
  }
}

// The fields of a row are number, name, picture, kind, shape and height. One bad row refuses the
// whole table.
void ReadItemDisplayV062(Catalogues& tables, std::string_view text) {
  if (IsLonger(text, longestDisplay)) throw ArgumentError("Item display overlay extent");
  std::set<int32_t> seen;
  // Rows wait here until the last check has passed; writing straight to `tables` would leave half
  // an overlay behind after a throw.
  Catalogues rows;
  for (std::string_view line : SplitWords(text, "\r\n")) {
    const auto fields = Split(line, '\t');
    const auto id = fields.size() == 6 ? ParseInteger<int32_t>(fields[0]) : std::nullopt;
    const auto shape = id ? Within(ParseInteger<int32_t>(fields[4]), 0, greatestDisplayShape) : std::nullopt;
    const auto size = id ? Within(ParseInteger<int32_t>(fields[5]), 1, tallestItem) : std::nullopt;
    // The order matters: a shape exists only if there were six fields and a number, so `*id` and
    // the later fields are read only after that test. The insertion both records the number and
    // finds a repeated one.
    if (!shape || !size || std::ranges::find(displayItemsV062, *id) == displayItemsV062.end() ||
        !seen.insert(*id).second || !IsLabel(fields[1], longestName) || !IsLabel(fields[3], longestKind) ||
        !IsInFolder(fields[2], displayIconFolder) || fields[2].find('\\') != std::string_view::npos ||
        IsLonger(fields[2], longestDisplayIcon))
      throw ArgumentError("Item display overlay row");
    rows.items[*id] = {std::string(fields[1]), std::string(fields[2]), std::string(fields[3])};
    // Shape 0 is allowed in the file but adds no entry.
    if (*shape > 0) rows.shapes.push_back({*id, 0, *shape});
  }
  // Every number seen is in the list and none came twice, so equal counts mean that no item of the
  // list lacks its row.
  if (seen.size() != displayItemsV062.size()) throw ArgumentError("Incomplete display overlay");
  for (auto& [id, item] : rows.items) tables.items[id] = std::move(item);
  // Shapes are appended, not replaced: what `tables` already held stays in front of the new ones.
  tables.shapes.insert(tables.shapes.end(), rows.shapes.begin(), rows.shapes.end());
}

void ReadItemIconsV069(Catalogues& tables, std::string_view text) {
  for (std::string_view line : Lines(text)) {
    const auto fields = Split(line, '\t');
    const auto id = fields.size() == 2 ? ParseInteger<int64_t>(fields[0]) : std::nullopt;
    // The end stands both for a malformed line and for an unknown item, so the second field is
    // read only when the line has two.
    const auto item = id ? tables.items.find(*id) : tables.items.end();
    if (item != tables.items.end() && IsInFolder(fields[1], "items/icons/v069/"))
      item->second.icon = fields[1];
  }
}

// The fields are number, name, kind, picture and height. The item and its height go to separate
// maps, both held back until the whole table has passed.
size_t ReadItemIcons(Catalogues& tables, std::string_view text) {
  if (IsLonger(text, longestIcons)) throw FormatError("Item icon table extent");
  Catalogues rows;
  for (std::string_view line : Lines(text, SkipLines::Empty)) {
    const auto fields = Split(line, '\t');
    const auto id = fields.size() == 5 ? ParseDigits<int32_t>(fields[0]) : std::nullopt;
    const auto size = id ? Within(ParseDigits<int32_t>(fields[4]), 1, tallestItem) : std::nullopt;
    // The size comes first because it implies a number that can be read. The count is tested
    // before the row is added, so 5,000 rows pass and one more throws. Emplacing the height fails
    // for a repeated number, which refuses the table too.
    if (!size || *id < 1 || rows.items.size() == mostIcons || !IsLabel(fields[1], longestName) ||
        !IsLabel(fields[2], longestKind) || !IsIcon(fields[3], {iconsV110, iconsV104}) ||
        !rows.itemHeights.emplace(*id, *size).second)
      throw FormatError("Invalid item icon table row");
    // Picture and kind change places here: the file has the kind first, the entry has the picture
    // first.
    rows.items[*id] = {std::string(fields[1]), std::string(fields[3]), std::string(fields[2])};
  }
  if (rows.items.empty()) throw FormatError("Empty item icon table");
  for (auto& [id, item] : rows.items) tables.items[id] = std::move(item);
  for (const auto& [id, height] : rows.itemHeights) tables.itemHeights[id] = height;
  // Moving the entries out emptied their values but kept their keys, so the size is still the
  // number of rows.
  return rows.items.size();
}

void ReadTreasury(Catalogues& tables, const std::string& text) {
  auto document = ReadRecord<QzTreasuryCatalogue>(text);
  std::set<int> ids;
  if (document)
    for (const QzTreasuryOffer& offer : document->offers) ids.insert(offer.id);
  // The null test has to stay first, as the rest reads the document. A repeated number makes the
  // set smaller than the list, so both sizes must equal the fixed count.
  if (!document || document->schema != treasurySchema || document->offers.size() != treasuryOffers ||
      ids.size() != treasuryOffers || !std::ranges::all_of(document->offers, IsSound))
    throw FormatError("Invalid original treasury catalogue");
  for (const QzTreasuryOffer& offer : document->offers)
    tables.items[offer.id] = {offer.name, offer.icon, offer.kind};
  // Comes last, because the loop above still reads the offers that are moved away here.
  tables.treasury = std::move(document->offers);
}
