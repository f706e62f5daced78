#pragma once
#include <string_view>

#include "engine/base/math.h"

// Where things stand in windows that follow the safe area, in canvas units.
struct QzVoyage249 {
  // The compass desk: categories at the left, cards in two columns and three rows.
  struct Desk {
    explicit Desk(const Rect& safe);
    Rect Frame, Heading, Close;
    Rect Search, Clear;
    Rect Grid, Prev, Page, Next;
    Rect Pickup, Range;  // of picking up items

    Rect Category(int index) const;  // 0: all
    Rect Card(int index) const;

   private:
    float rail;  // the width at the left
  };

  // Talking with people: their words at the left, the player's answers at the right.
  struct Dialogue {
    explicit Dialogue(const Rect& safe);
    Rect Frame, Title, Close;
    Rect Body;
    Rect Answers, Page;
    Rect Input, Submit;
    Rect Primary, Secondary;

    Rect Choice(int index) const;  // of four
  };

  // What the login form tells the player to do next, or where the login leads.
  static std::string_view LoginHint(std::string_view account, std::string_view password, int channel,
                                    bool english);
  static Rect ValueToggle(const Rect& row);  // between value and percent, in a row of the vitals
};

// The rank page of the character window.
struct QzPcRankPanelLayoutV156 {
  static constexpr Rect Back{282, 216, 162, 42}, Active{458, 216, 177, 42}, Next{647, 216, 177, 42},
      Points{834, 216, 190, 42};
  static constexpr Rect Summary{282, 270, 742, 128}, Progress{296, 380, 714, 6};
  static constexpr Rect Bonus(int index) {
    return {282 + 377 * static_cast<float>(index % 2), 440 + 30 * static_cast<float>(index / 2), 365, 27};
  }
};
