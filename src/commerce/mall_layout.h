/*
 * Works out where the parts of the mall stand and how many cards and category rows fit, from the
 * safe area alone. The constructor settles it all, and Card() and Category() then give the place
 * of a single entry.
 */
#pragma once
#include <algorithm>

#include "engine/base/math.h"

// The item mall fills the safe area: categories at the left, offers as cards beside them.
struct QzMallLayoutV155 {
  explicit QzMallLayoutV155(const Rect& safe) {
    // 42 is the left margin of 24 plus a gap of 18, and 66 adds the right margin. A safe width of
    // 1280 gives a sidebar of 230.4 and 983.6 for the offers.
    const float aside = std::clamp(safe.width * 0.18f, 210.0f, 270.0f), left = safe.x + aside + 42,
                wide = safe.width - aside - 66, top = safe.y + 116;
    header = {safe.x + 24, safe.y + 18, safe.width - 48, 76};
    close = {safe.Right() - 72, safe.y + 26, 48, 48};
    balance = {safe.Right() - 350, safe.y + 28, 258, 48};
    sidebar = {safe.x + 24, top, aside, safe.height - 206};
    sort = {left + wide - 218, top, 218, 48};
    search = {left, top, wide - 236, 48};
    grid = {left, safe.y + 188, wide, safe.height - 278};
    footer = {left, safe.Bottom() - 75, wide, 52};
    // The counts need grid and sidebar set first. For 1280 × 720 they come to 3 columns, 2 rows
    // and 7 categories. The 1 taken off keeps a row for the membership.
    columns = std::clamp(static_cast<int>(wide / 248), 2, 4);
    rows = std::clamp(static_cast<int>((grid.height + gap) / 228), 2, 3);
    pageSize = columns * rows;
    categories = std::max(2, static_cast<int>((sidebar.height - 104) / 48) - 1);
  }

  Rect Card(int index) const {
    const float width = (grid.width - gap * static_cast<float>(columns - 1)) / static_cast<float>(columns),
                height = (grid.height - gap * static_cast<float>(rows - 1)) / static_cast<float>(rows);
    // Cards fill row by row: with 3 columns, index 4 is the second card of the second row.
    return {grid.x + (width + gap) * static_cast<float>(index % columns),
            grid.y + (height + gap) * static_cast<float>(index / columns), width, height};
  }
  Rect Category(int row) const {  // the one after the last belongs to the membership
    return {sidebar.x + 10, sidebar.y + 54 + 48 * static_cast<float>(row), sidebar.width - 20, 44};
  }

  static constexpr float gap = 14;
  Rect header, close, balance, sidebar, sort, search, grid, footer;
  int columns, rows, pageSize;
  int categories;  // rows on a page of theirs
};
