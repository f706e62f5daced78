/*
 * Draws a list and keeps the choice by id, so that it survives rows changing places. The row is
 * found before drawing; a press then changes the id, which the next pass looks up.
 */
#include "ui/choice_list.h"

#include "engine/gui/gui.h"
#include "ui/windows.h"

std::optional<size_t> ChoiceList::Find(const ListRows& rows) {
  if (found < rows.count && rows.idOf(found) == chosen) return found;
  // Leaves found at the match, so a row that hasn't moved costs one comparison in the next pass.
  for (found = 0; found < rows.count; ++found)
    if (rows.idOf(found) == chosen) return found;
  return {};
}

std::optional<size_t> ChoiceList::Draw(
    const Rect& viewport, const ListRows& rows, const NoRows& none,
    const std::function<bool(size_t row, const Rect& rect, bool chosen)>& draw) {
  if (rows.count == 0)
    Text({viewport.x + 10, viewport.y + 13, viewport.width - 20, 90}, none.known ? none.empty : none.waiting,
         17);
  else if (!chosen)
    chosen = rows.idOf(0);
  const std::optional<size_t> row = Find(rows);
  list.Draw(viewport, rows, [&](size_t i, const Rect& rect) {
    const int64_t id = rows.idOf(i);
    if (draw(i, rect, i == row)) chosen = id;
  });
  return gui::CurrentEvent() == gui::Event::Used ? std::nullopt : row;
}
