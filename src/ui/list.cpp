#include "ui/list.h"

#include <algorithm>
#include <cmath>

#include "engine/base/find.h"
#include "engine/gui/gui.h"

namespace {
constexpr float barRoom = 24;  // beside the rows
constexpr float nearEnd = 60;  // units; who reads there sees what comes
}  // namespace

// Only rows that differ have to be gone through.
void ScrollList::PlaceRows(const ListRows& rows) {
  tops.clear();
  if (!rows.heightOf) return;
  tops.push_back(0);
  for (size_t row = 0; row < rows.count; ++row) tops.push_back(tops.back() + rows.heightOf(row) + rows.gap);
}

float ScrollList::TopOf(size_t row, const ListRows& rows) const {
  return rows.heightOf ? tops[row] : static_cast<float>(row / rows.columns) * (rows.height + rows.gap);
}

size_t ScrollList::RowAt(float y, const ListRows& rows) const {
  if (!rows.heightOf) return static_cast<size_t>(y / (rows.height + rows.gap)) * rows.columns;
  return static_cast<size_t>(std::ranges::upper_bound(tops, y) - tops.begin() - 1);
}

// Rows that come or go above those that the player looks at don't move these. One of them may itself have
// gone far away, so most of them decide.
void ScrollList::StayWithRows(const ListRows& rows) {
  const auto stays = [&](const Shown& s) { return s.row < rows.count && rows.idOf(s.row) == s.id; };
  if (!rows.idOf || scroll.y <= 0 || std::ranges::all_of(shown, stays)) return;
  std::vector<float> moved;
  for (size_t row = 0; row < rows.count && moved.size() < shown.size(); ++row) {
    if (const auto* before = FindIn(shown, rows.idOf(row), &Shown::id))
      moved.push_back(TopOf(row, rows) - before->top);
  }
  if (moved.empty()) return;
  const auto middle = moved.begin() + static_cast<ptrdiff_t>(moved.size() / 2);
  std::ranges::nth_element(moved, middle);
  scroll.y += *middle;
}

void ScrollList::Draw(const Rect& viewport, const ListRows& rows,
                      const std::function<void(size_t row, const Rect& rect)>& draw) {
  const auto idOf = [&](size_t row) { return rows.idOf ? rows.idOf(row) : static_cast<int64_t>(row); };
  PlaceRows(rows);
  const float height = TopOf(rows.count + rows.columns - 1, rows) - rows.gap;
  const int64_t newest = rows.count > 0 ? idOf(rows.count - 1) : -1;
  if (rows.followsEnd && newest != last && scroll.y >= end - nearEnd)
    scroll.y = height;
  else
    StayWithRows(rows);
  last = newest;
  end = height - viewport.height;

  const float width = viewport.width - (end > 0 ? barRoom : 0);
  const float step = (width + rows.between) / static_cast<float>(rows.columns);
  const gui::ScrollView view(viewport, scroll, {viewport.width, height});
  shown.clear();
  for (size_t row = RowAt(scroll.y, rows); row < rows.count; ++row) {
    const float top = TopOf(row, rows);
    if (top >= scroll.y + viewport.height) break;
    shown.push_back({row, idOf(row), top, TopOf(row + rows.columns, rows) - top - rows.gap});
  }
  // A press may change the rows, or open another panel, which begins with an empty list.
  for (size_t i = 0; i < shown.size(); ++i) {
    const Shown s = shown[i];
    // It begins at a whole unit, so that what is on it comes to pixels as anywhere else.
    const float left = step * static_cast<float>(s.row % rows.columns), whole = std::floor(left);
    const Rect rect{left - whole, 0, step - rows.between, s.height};
    const gui::Item item({whole, s.top, rect.Right(), rect.height}, s.id);
    draw(s.row, rect);
    if (gui::CurrentEvent() == gui::Event::Used) return;
  }
}
