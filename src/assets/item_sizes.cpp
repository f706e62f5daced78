/*
 * Reads ranges of item ids and their heights from tab-separated lines, then looks up heights by
 * id. Unusable lines are skipped, but a table without one usable line throws.
 */
#include "assets/item_sizes.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/base/find.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"

namespace {
constexpr int widestSpan = 65'535, tallest = 3;
}

ItemSizes::ItemSizes(std::string_view table) {
  for (std::string_view line : Lines(table)) {
    const auto fields = Split(line, '\t');
    if (fields.size() < 3) continue;
    const auto first = ParseInteger<int64_t>(fields[0]);
    const auto span = ParseInteger<int32_t>(fields[1]), height = ParseInteger<int32_t>(fields[2]);
    if (first && span && height && *first > 0 && *span >= 0 && *span <= widestSpan && *height >= 1 &&
        *height <= tallest)
      ranges.push_back({*first, *span, *height});
  }
  if (ranges.empty()) throw FormatError("Missing PC item sizes");
}

// The span includes its end: first 100 with span 5 covers 100 to 105. An item outside the ranges
// has height 1.
int ItemSizes::Height(int64_t item) const {
  const auto* range =
      FindIf(ranges, [item](const Range& r) { return item >= r.first && item - r.first <= r.span; });
  return range ? range->height : 1;
}
