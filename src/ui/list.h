#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "engine/base/math.h"

// What a list consists of. What isn't said is as for any list.
struct ListRows {
  size_t count = 0;
  size_t columns = 1;  // above 1 each of them is a card, and all are equally high
  float height = 53;
  std::function<float(size_t row)> heightOf{};  // where they differ; asked about each row in each pass
  float gap = 6;                                // below each
  float between = 8;                            // cards that stand side by side
  std::function<int64_t(size_t row)> idOf{};  // for rows that come, go or change places while they are shown
  bool followsEnd = false;  // as chats do: it begins there, and who reads the last rows sees new ones come
};

// A list that scrolls by finger, bar, wheel and keys. Rows may hold any control, and only those that can be
// seen are drawn. A finger that scrolls presses none. A shop with 300 offers is
//
//   ScrollList list;  // a member of the shop; a panel with only one list can take the router's
//
//   const auto id = [&](size_t i) { return offers[i].id; };
//   list.Draw({282, 213, 742, 412}, {.count = offers.size(), .idOf = id}, [&](size_t i, const Rect& row) {
//     SystemRowText(row, offers[i].name, Phrase("{} Yang", offers[i].price));
//     if (UiHitAreaV158(row)) Buy(offers[i]);
//   });
class ScrollList {
 public:
  Vec2 scroll{0};  // units that are scrolled out at the top

  // `draw` gets the row's rectangle, whose corner is 0, 0; a card's lies less than a unit beside it.
  void Draw(const Rect& viewport, const ListRows& rows,
            const std::function<void(size_t row, const Rect& rect)>& draw);

 private:
  struct Shown {
    size_t row;
    int64_t id;
    float top, height;
  };
  void PlaceRows(const ListRows& rows);
  float TopOf(size_t row, const ListRows& rows) const;
  size_t RowAt(float y, const ListRows& rows) const;
  void StayWithRows(const ListRows& rows);

  std::vector<float> tops;  // of rows that differ in height, and the end of the last
  // In the last pass:
  std::vector<Shown> shown;
  int64_t last = -1;  // the last row's id
  float end = 0;      // as far as one could scroll
};
