#pragma once
#include <cstdint>
#include <span>
#include <string_view>

#include "engine/base/math.h"

struct QzCubeRecipe;

// The standard system window: header, a list of five rows, what is chosen at the right, footer.
struct QzSystemWindowLayout {
  static constexpr Rect Frame{260, 85, 790, 615}, Header{282, 151, 742, 54}, Right{604, 266, 420, 356},
      Footer{282, 638, 742, 47};
  static constexpr int rows = 5;
  static constexpr Rect Row(int index) {  // empty: there is none
    return index < 0 || index >= rows ? Rect{} : Rect{282, 266 + 59.0f * static_cast<float>(index), 310, 53};
  }
};

// Rules of its lists.
struct QzSystemWindowPolicy {
  static int Pages(int count, int pageSize);
  static int Page(int page, int count, int pageSize);
  // The current id where the page shows it, else the page's first; -1: there is none.
  static int64_t Selection(int64_t current, std::span<const int64_t> ids, int page, int pageSize);
  // Under which the exchange lists a recipe, which it is a view of; empty: under none.
  static std::string_view Category(const QzCubeRecipe& recipe);
};
