#pragma once
#include <algorithm>

#include "engine/base/math.h"

// The chronicle fills the safe area: the days' cards at the left, a free one above a premium one, and what
// has been chosen at the right.
struct QzChronicleLayout223 {
  explicit QzChronicleLayout223(const Rect& safe) {
    const float wide = std::clamp(safe.width * 0.27f, 300.0f, 390.0f), left = safe.x + 24,
                right = safe.Right() - 24;
    header = {left, safe.y + 18, right - left, 76};
    close = {header.Right() - 48, header.y + 7, 48, 48};
    footer = {left, safe.Bottom() - 68, header.width, 48};
    detail = {right - wide, header.y + 98, wide, footer.y - header.y - 112};
    cards = {left, detail.y, detail.x - left - 18, detail.height};
    columns = cards.width >= 720 ? 3 : 2;
    pages = (columns + days - 1) / columns;
  }

  Rect Card(int column, bool premium) const {
    const float width = (cards.width - gap * static_cast<float>(columns - 1)) / static_cast<float>(columns),
                height = (cards.height - between) / 2;
    return {cards.x + (width + gap) * static_cast<float>(column), cards.y + (premium ? height + between : 0),
            width, height};
  }

  static constexpr int days = 7;
  static constexpr float gap = 12, between = 14;
  Rect header, close, footer, detail, cards;
  int columns, pages;
};
