#include "ui/list.h"

#include <algorithm>

#include "engine/gui/gui.h"

namespace {
constexpr float barRoom = 24;  // beside the rows
}

void ScrollList::PlaceRows(const ListRows& rows) {
  tops.assign(1, 0);
  for (size_t row = 0; row < rows.count; ++row)
    tops.push_back(tops.back() + (rows.heightOf ? rows.heightOf(row) : rows.height) + rows.gap);
}

// Rows that come or go above those that the player looks at don't move these. One of them may itself have
// gone far away, so most of them decide.
void ScrollList::StayWithRows(const ListRows& rows) {
  const auto stays = [&](const Shown& s) { return s.row < rows.count && rows.idOf(s.row) == s.id; };
  if (!rows.idOf || scroll.y <= 0 || std::ranges::all_of(shown, stays)) return;
  std::vector<float> moved;
  for (size_t row = 0; row < rows.count && moved.size() < shown.size(); ++row) {
    const auto before = std::ranges::find(shown, rows.idOf(row), &Shown::id);
    if (before != shown.end()) moved.push_back(tops[row] - before->top);
  }
  if (moved.empty()) return;
  const auto middle = moved.begin() + static_cast<ptrdiff_t>(moved.size() / 2);
  std::ranges::nth_element(moved, middle);
  scroll.y += *middle;
}

void ScrollList::Draw(const Rect& viewport, const ListRows& rows,
                      const std::function<void(size_t row, const Rect& rect)>& draw) {
  PlaceRows(rows);
  StayWithRows(rows);
  const float height = tops.back() - rows.gap;
  const float width = viewport.width - (height > viewport.height ? barRoom : 0);
  const gui::ScrollView view(viewport, scroll, {viewport.width, height});
  shown.clear();
  auto row = static_cast<size_t>(std::ranges::upper_bound(tops, scroll.y) - tops.begin() - 1);
  for (; row < rows.count && tops[row] < scroll.y + viewport.height; ++row)
    shown.push_back({row, rows.idOf ? rows.idOf(row) : static_cast<int64_t>(row), tops[row],
                     tops[row + 1] - tops[row] - rows.gap});
  // A press may change the rows, or open another panel, which begins with an empty list.
  for (const Shown& s : std::vector(shown)) {
    const gui::Item item({0, s.top, width, s.height}, s.id);
    draw(s.row, {0, 0, width, s.height});
    if (gui::CurrentEvent() == gui::Event::Used) return;
  }
}
