#pragma once
#include <cstddef>
#include <string_view>

#include "engine/base/math.h"

struct SwipeSurface;

// The buttons that turn the pages of a list, and between them which one shows.
struct Pager {
  // "‹" and "›"; "‹ Előző" and "Tovább ›"; "‹ Előző" and "Következő ›", which `Spaced` sets further apart
  enum Words { Arrows, Onward, Next, Spaced };
  struct Look {  // those of the standard window, unless said otherwise
    bool (*button)(const Rect& rect, std::string_view text, bool allowed);
    void (*label)(const Rect& rect, std::string_view text, int size);
  };
  static const Look standard;

  Rect previous, between, next;
  Words words = Arrows;
  int size = 14;  // of what stands between
  const Look& look = standard;

  void Draw(int& page, int pages, std::string_view shown = {}) const;  // none: "2 / 5"
};

constexpr Pager SystemPagerAt(const Rect& r) {  // as in most lists of the standard window
  return {{r.x, r.y, 100, 44},
          {r.x + 104, r.y, r.width - 208, 44},
          {r.x + r.width - 100, r.y, 100, 44},
          Pager::Onward};
}

// Which page of a list shows.
struct Pages {
  int onPage;
  int page = 0;

  struct Shown {
    size_t first, end;
  };
  Shown Of(size_t count);  // of so many things; a page that has gone gives way to the last one
  int Count(size_t count) const;
  SwipeSurface Swiped(const Rect& rect, size_t count);  // a finger there turns them
};
