#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <span>

#include "engine/base/math.h"

struct SwipeSurface;

// A list of the standard window in pages, with the details of what is chosen beside it. Only what the page
// shows can be chosen, at first its first.
class PagedChoice {
 public:
  PagedChoice(int onPage, float rowHeight, float gap) : onPage(onPage), rowHeight(rowHeight), gap(gap) {}

  // Draws the rows of those things, and below them the buttons to other pages. `draw` is true when its row is
  // pressed. Gives the index of what is chosen; none: there is nothing.
  std::optional<size_t> Draw(std::span<const int64_t> ids,
                             const std::function<bool(size_t row, const Rect& rect, bool chosen)>& draw);
  SwipeSurface Swiped(size_t count);
  void Choose(std::span<const int64_t> ids, int64_t id);  // and turns to its page
  void Restart();

 private:
  const int onPage;
  const float rowHeight, gap;
  int page = 0;
  int64_t chosen = -1;  // by its id; -1: nothing
};
