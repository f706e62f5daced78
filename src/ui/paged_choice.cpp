/*
 * Draws one page of a list and remembers the choice by id, not by index. Draw brings the page into
 * range, settles the choice for it, draws the rows and then the pager, whose press shows in the
 * next Draw.
 */
#include "ui/paged_choice.h"

#include <algorithm>

#include "ui/panels.h"
#include "ui/system_window.h"

std::optional<size_t> PagedChoice::Draw(std::span<const int64_t> ids,
                                        const std::function<bool(size_t, const Rect&, bool)>& draw) {
  // Must come before Selection, since Of corrects `pages.page`.
  const auto [first, end] = pages.Of(ids.size());
  chosen = QzSystemWindowPolicy::Selection(chosen, ids, pages.page, pages.onPage);
  for (size_t row = first; row < end; ++row) {
    const float y = at.rect.y + (at.height + at.gap) * float(row - first);
    if (draw(row, {at.rect.x, y, at.rect.width, at.height}, ids[row] == chosen)) chosen = ids[row];
  }
  at.pager.Draw(pages.page, pages.Count(ids.size()));
  const auto found = std::ranges::find(ids, chosen);
  return found == ids.end() ? std::nullopt : std::optional<size_t>(found - ids.begin());
}

SwipeSurface PagedChoice::Swiped(size_t count) { return pages.Swiped(at.rect, count); }

void PagedChoice::Choose(std::span<const int64_t> ids, int64_t id) {
  const auto found = std::ranges::find(ids, id);
  // With 5 a page, index 7 is on page 1, counted from 0. An unknown id turns to the first page.
  pages.page = found == ids.end() ? 0 : int(found - ids.begin()) / pages.onPage;
  chosen = id;
}

void PagedChoice::Restart() {
  pages.page = 0;
  chosen = -1;
}
