/*
 * Does the paging arithmetic of a list: a page number is brought into range, and the selection is
 * kept on what that page shows.
 */
#include "ui/system_window.h"

#include <algorithm>

#include "engine/text/unicode.h"
#include "session/systems_document.h"
#include "ui/panel_gesture.h"

int QzSystemWindowPolicy::Pages(int count, int pageSize) {
  return QzPanelGesturePolicy::Pages(count, pageSize);
}

int QzSystemWindowPolicy::Page(int page, int count, int pageSize) {
  return std::clamp(page, 0, Pages(count, pageSize) - 1);
}

int64_t QzSystemWindowPolicy::Selection(int64_t current, std::span<const int64_t> ids, int page,
                                        int pageSize) {
  if (ids.empty()) return -1;
  const auto size = static_cast<size_t>(std::max(1, pageSize));
  // With 7 ids and a page size of 5, page 1 starts at 5 and shows the last two; a later page is
  // clamped back to it.
  const auto first = size * static_cast<size_t>(Page(page, static_cast<int>(ids.size()), pageSize));
  const auto shown = ids.subspan(first, std::min(size, ids.size() - first));
  return std::ranges::find(shown, current) == shown.end() ? shown.front() : current;
}

std::string_view QzSystemWindowPolicy::Category(const QzCubeRecipe& recipe) { return Trim(recipe.category); }
