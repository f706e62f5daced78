#include "ui/paged_choice.h"

#include <algorithm>

#include "ui/panel_gesture.h"
#include "ui/panels.h"
#include "ui/system_window.h"
#include "ui/windows.h"

namespace {
constexpr Rect rows{282, 266, 310, 296}, pager{282, 574, 310, 44};
}  // namespace

std::optional<size_t> PagedChoice::Draw(std::span<const int64_t> ids,
                                        const std::function<bool(size_t, const Rect&, bool)>& draw) {
  const int count = static_cast<int>(ids.size());
  page = QzSystemWindowPolicy::Page(page, count, onPage);
  chosen = QzSystemWindowPolicy::Selection(chosen, ids, page, onPage);
  const int first = page * onPage;
  for (int i = first; i < std::min(count, first + onPage); ++i) {
    const float y = rows.y + (rowHeight + gap) * static_cast<float>(i - first);
    const auto row = static_cast<size_t>(i);
    if (draw(row, {rows.x, y, rows.width, rowHeight}, ids[row] == chosen)) chosen = ids[row];
  }
  SystemPager(pager, page, count, onPage);
  const auto found = std::ranges::find(ids, chosen);
  return found == ids.end() ? std::nullopt : std::optional<size_t>(found - ids.begin());
}

SwipeSurface PagedChoice::Swiped(size_t count) {
  const int pages = QzSystemWindowPolicy::Pages(static_cast<int>(count), onPage);
  return {.rect = rows, .pages = pages, .turn = [this, pages](int step) {
            page = QzPanelGesturePolicy::Page(page, step, pages);
          }};
}

void PagedChoice::Choose(std::span<const int64_t> ids, int64_t id) {
  const auto place = std::ranges::find(ids, id) - ids.begin();
  page = static_cast<int>(place) / onPage;
  chosen = id;
}

void PagedChoice::Restart() {
  page = 0;
  chosen = -1;
}
