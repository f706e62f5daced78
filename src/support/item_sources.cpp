/*
 * Turns a JSON document into a lookup from an item's number to the rows that tell where it comes
 * from. The constructor checks sizes, texts and cross references before it stores anything, which
 * is why Of can index the rows without a check of its own. Rows are kept once and items refer to
 * them by position, so several items can share a row.
 */
#include "support/item_sources.h"

#include <algorithm>
#include <set>

#include "engine/base/require.h"
#include "engine/json/record.h"
#include "engine/text/unicode.h"
#include "support/guide_book.h"

namespace {

constexpr int schema = 267;
constexpr size_t longestDocument = 3'145'728, mostRows = 4096, mostItems = 10'000, mostRowsEach = 512,
                 longestTitle = 400, longestDetail = 1600, longestSource = 500;

bool IsText(std::string_view text, size_t longest) {
  return IsGuideText(text, longest, "\n") && !IsBlank(text);
}

bool IsSound(const QzGuideSourceRow267& row) {
  return IsText(row.titleHu, longestTitle) && IsText(row.titleEn, longestTitle) &&
         IsText(row.detailHu, longestDetail) && IsText(row.detailEn, longestDetail) &&
         IsText(row.source, longestSource);
}

}  // namespace

bool QzGuideSources267::Valid() const {
  // Plain schema is the field here, so the constant needs the leading colons. A list that is unset
  // fails, while an empty one passes.
  if (schema != ::schema || !rows || rows->size() > mostRows || !items || items->size() > mostItems ||
      !std::ranges::all_of(*rows, IsSound))
    return false;
  const auto isRow = [end = static_cast<int>(rows->size())](int row) { return row >= 0 && row < end; };
  std::set<int> known;
  // A vnum listed twice fails through insert, and an item must name at least one row. With 3 rows
  // the places 0 to 2 pass; -1 and 3 don't.
  return std::ranges::all_of(*items, [&](const QzGuideSourceItem267& item) {
    return item.vnum > 0 && known.insert(item.vnum).second && !item.rows.empty() &&
           item.rows.size() <= mostRowsEach && std::ranges::all_of(item.rows, isRow);
  });
}

ItemSources::ItemSources(const std::string& document) {
  Require(document.size() <= longestDocument, "Item sources size");
  auto read = ReadRecord<QzGuideSources267>(document);
  Require(read && read->Valid(), "Item sources");
  // The rows move over as a whole and keep their order, otherwise the places in byItem would point
  // at the wrong ones.
  rows = std::move(*read->rows);
  for (QzGuideSourceItem267& item : *read->items) byItem.emplace(item.vnum, std::move(item.rows));
}

// The pointers lead into rows and hold only as long as this object lives. They come in the order
// the document gives for the item.
std::vector<const QzGuideSourceRow267*> ItemSources::Of(int64_t item) const {
  std::vector<const QzGuideSourceRow267*> found;
  if (const auto known = byItem.find(item); known != byItem.end())
    for (const int row : known->second) found.push_back(&rows[static_cast<size_t>(row)]);
  return found;
}
