/*
 * Draws the buttons that turn a list's pages, and works out which rows a page holds. Pages count
 * from 0 inside and are shown from 1. A button or swipe moves the page by one step, and Pages::Of
 * corrects it when the list has become shorter.
 */
#include "ui/pager.h"

#include <algorithm>

#include "ui/buttons.h"
#include "ui/language_pick.h"
#include "ui/panel_gesture.h"
#include "ui/panels.h"
#include "ui/phrase.h"
#include "ui/windows.h"

const Pager::Look Pager::standard{PagedButton, [](const Rect& rect, std::string_view text, int size) {
                                    Text(rect, text, size, Anchor::MiddleCenter);
                                  }};

void Pager::Draw(int& page, int pages, std::string_view shown) const {
  const std::string_view back = words == Arrows   ? "‹"
                                : words == Spaced ? LL("‹  Előző", "‹  Previous")
                                                  : LL("‹ Előző", "‹ Previous"),
                         on = words == Arrows   ? "›"
                              : words == Onward ? LL("Tovább ›", "Next ›")
                              : words == Next   ? LL("Következő ›", "Next ›")
                                                : LL("Következő  ›", "Next  ›");
  // Kept from before the buttons, so that a press on the first changes neither the label nor the
  // second in this pass.
  const int now = page;
  if (look.button(previous, back, now > 0)) --page;
  look.label(between, shown.empty() ? Phrase("{} / {}", now + 1, pages) : std::string(shown), size);
  if (look.button(next, on, now + 1 < pages)) ++page;
}

int Pages::Count(size_t count) const { return QzPanelGesturePolicy::Pages(int(count), onPage); }

Pages::Shown Pages::Of(size_t count) {
  // Count is at least 1, so the range is valid for an empty list too, which gives rows 0 to 0.
  page = std::clamp(page, 0, Count(count) - 1);
  const size_t first = size_t(page) * size_t(onPage);
  // The end is exclusive: of 12 rows, 5 a page, page 2 holds 10 to 12.
  return {first, std::min(count, first + size_t(onPage))};
}

SwipeSurface Pages::Swiped(const Rect& rect, size_t count) {
  const int pages = Count(count);
  // Holds `this`, so these Pages must outlive the surface.
  return {.rect = rect, .pages = pages, .turn = [this, pages](int step) {
            page = QzPanelGesturePolicy::Page(page, step, pages);
          }};
}
