#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <span>

#include "ui/pager.h"

// Where the rows of a list in pages stand, and what turns them.
struct PagedRows {
  Rect rect;  // of a whole page; a finger that swipes there turns it
  float height, gap;
  Pager pager;
};
inline constexpr PagedRows systemRows{{282, 266, 310, 296}, 53, 6, SystemPagerAt({282, 574, 310, 44})};
// Of skills and emotions, six a page.
inline constexpr PagedRows journalRows{
    {282, 229, 358, 294}, 45, 4, {{282, 529, 91, 44}, {379, 529, 164, 44}, {549, 529, 91, 44}}};

// A list in pages, with the details of what is chosen beside it. Only what the page shows can be chosen, at
// first its first.
class PagedChoice {
 public:
  explicit PagedChoice(int onPage = 5, const PagedRows& at = systemRows) : at(at), pages{onPage} {}

  // Draws the rows of those things, and what turns the pages. `draw` is true when its row is pressed. Gives
  // the index of what is chosen; none: there is nothing.
  std::optional<size_t> Draw(std::span<const int64_t> ids,
                             const std::function<bool(size_t row, const Rect& rect, bool chosen)>& draw);
  SwipeSurface Swiped(size_t count);
  void Choose(std::span<const int64_t> ids, int64_t id);  // and turns to its page
  void FirstPage() { pages.page = 0; }
  void Restart();

 private:
  const PagedRows at;
  Pages pages;
  int64_t chosen = -1;  // by its id; -1: nothing
};
