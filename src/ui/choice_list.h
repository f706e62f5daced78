#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string_view>

#include "ui/language_pick.h"
#include "ui/list.h"

// What a list of the standard window says while it has no rows.
struct NoRows {
  std::string_view empty{};  // there are none
  bool known = true;         // false: nobody has told yet whether there are any
  std::string_view waiting = LL("A szerver adataira várunk…", "Waiting for the server…");
};

// A list in which one thing is chosen, at first its first. It stays chosen while others come, go and change
// places. When it goes itself, nothing is, so that no button of the details suddenly means another thing.
//
//   ChoiceList list;  // a member of the panel
//
//   const auto id = [&](size_t i) { return letters[i].id; };
//   const auto chosen = list.Draw({282, 213, 310, 412}, {.count = letters.size(), .idOf = id},
//                                 {.empty = LL("Nincs leveled.", "You have no letters."), .known = told},
//                                 [&](size_t i, const Rect& row, bool chosen) {
//                                   SystemRowText(row, letters[i].title, "", "", 0, chosen);
//                                   return UiHitAreaV158(row);
//                                 });
//   if (chosen) DrawLetter(letters[*chosen]);
class ChoiceList {
 public:
  std::optional<int64_t> chosen;  // by its id; none: the first will be

  // `draw` is true when its row is pressed. None is chosen in a pass in which anything was pressed, because
  // that may have changed the rows.
  std::optional<size_t> Draw(const Rect& viewport, const ListRows& rows, const NoRows& none,
                             const std::function<bool(size_t row, const Rect& rect, bool chosen)>& draw);

 private:
  std::optional<size_t> Find(const ListRows& rows);

  ScrollList list;
  size_t found = 0;  // where it was in the last pass
};
