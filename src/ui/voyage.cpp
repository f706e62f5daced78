/*
 * Works out where everything in two windows goes, the desk and the dialogue, and picks the hint
 * for signing in. Each window is centred in the safe area and limited in size, and its other
 * rectangles are measured from that frame. Nothing is drawn here.
 */
#include "ui/voyage.h"

#include <algorithm>

#include "engine/text/unicode.h"
#include "ui/ui.h"

namespace {

constexpr int categories = 6, answers = 4;
constexpr float cardGap = 10, categoryGap = 6, answerGap = 7;
constexpr float tallestCategory = 58, tallestAnswer = 80;

constexpr std::string_view ChannelsHu[] = {
    "Belépés erre a csatornára: CH 01", "Belépés erre a csatornára: CH 02",
    "Belépés erre a csatornára: CH 03", "Belépés erre a csatornára: CH 04",
    "Belépés erre a csatornára: CH 05"};
constexpr std::string_view ChannelsEn[] = {"Entering channel CH 01", "Entering channel CH 02",
                                           "Entering channel CH 03", "Entering channel CH 04",
                                           "Entering channel CH 05"};

Rect Centred(const Rect& safe, float width, float height) {
  Vec2 center = safe.Center();
  return {center.x - width / 2, center.y - height / 2, width, height};
}

}  // namespace

// The rail is reckoned from Frame, which therefore has to be declared before it. A safe area of
// 1280 by 720 gives a frame of 1256 by 700 and a rail of 244, its upper limit.
QzVoyage249::Desk::Desk(const Rect& safe)
    : Frame(Centred(safe, std::min(safe.width - 24, 1320.0f), std::min(safe.height - 20, 764.0f))),
      rail(std::clamp(0.202f * Frame.width, 174.0f, 244.0f)) {
  const float left = Frame.x, top = Frame.y, right = Frame.Right(), bottom = Frame.Bottom();
  Heading = {left + 19, top + 7, Frame.width - 104, 52};
  Close = {right - 67, top + 10, 49, 48};

  // The 43 are the 25 between rail and cards and the 18 that stay free at the right edge, where
  // Clear and Next end as well.
  const float cards = left + rail + 25, width = Frame.width - rail - 43;
  Search = {cards, top + 70, width - 57, 48};
  Clear = {right - 66, top + 70, 48, 48};
  Grid = {cards, top + 132, width, Frame.height - 215};
  const float turn = std::min(0.27f * width, 150.0f);
  Prev = {cards, bottom - 64, turn, 48};
  Next = {right - 18 - turn, bottom - 64, turn, 48};
  // What the two buttons leave, less a gap of 5 on either side.
  Page = {cards + 5 + turn, bottom - 64, width - 2 * turn - 10, 48};

  Pickup = {left + 16, bottom - 125, rail - 5, 49};
  Range = {left + 16, bottom - 65, rail - 5, 48};
}

Rect QzVoyage249::Desk::Category(int index) const {
  // The 241 are 70 above the first button, five gaps of 6, the 125 from Pickup down to the bottom,
  // and 16 in between. So even in a low frame the last category ends above Pickup.
  const float height = std::min((Frame.height - 241) / categories, tallestCategory);
  return {Frame.x + 16, Frame.y + 70 + (height + categoryGap) * static_cast<float>(index), rail - 5, height};
}

Rect QzVoyage249::Desk::Card(int index) const {
  // Two columns and three rows, so six cards fill the grid: index 3 is at the right of the middle
  // row. A grid 485 high gives cards of 155.
  const float width = (Grid.width - cardGap) / 2, height = (Grid.height - 2 * cardGap) / 3;
  return {Grid.x + (width + cardGap) * static_cast<float>(index % 2),
          Grid.y + (height + cardGap) * static_cast<float>(index / 2), width, height};
}

QzVoyage249::Dialogue::Dialogue(const Rect& safe)
    : Frame(Centred(safe, std::min(safe.width - 32, 1180.0f), std::min(safe.height - 30, 624.0f))) {
  const float top = Frame.y, bottom = Frame.Bottom();
  Title = {Frame.x + 25, top + 12, Frame.width - 130, 48};
  Close = {Frame.Right() - 70, top + 12, 52, 48};

  const float half = 0.52f * Frame.width;
  // Not a std::clamp, because the upper bound falls below 320 in frames narrower than 654. At 1180
  // the words get 613.6 and the answers 534.4.
  const float words = half < 320 ? 320 : std::min(half, Frame.width - 334);
  Body = {Frame.x + 20, top + 91, words - 34, Frame.height - 115};

  const float x = Frame.x + words + 10, width = Frame.Right() - 22 - x;
  Answers = {x, top + 130, width, Frame.height - 231};
  // Page and Submit share one place, and Answers, Input and Primary overlap, so these can't be
  // shown together.
  Page = Submit = {x, bottom - 75, width, 48};
  Input = {x, top + 138, width, 52};
  Primary = {x, top + 138, width, 54};
  Secondary = {x, top + 206, width, 54};
}

Rect QzVoyage249::Dialogue::Choice(int index) const {
  // An Answers area 393 high would give 93 to each of the four, and the limit makes that 80.
  const float height = std::min((Answers.height - (answers - 1) * answerGap) / answers, tallestAnswer);
  return {Answers.x, Answers.y + (height + answerGap) * static_cast<float>(index), Answers.width, height};
}

std::string_view QzVoyage249::LoginHint(std::string_view account, std::string_view password, int channel,
                                        bool english) {
  // Asks for what is missing first. An account of nothing but spaces counts as missing, while such
  // a password counts as given.
  if (IsBlank(account)) return LL("Először add meg a fiókneved.", "Start with your account name.", english);
  if (password.empty())
    return LL("Add meg ennek a fióknak a jelszavát.", "Enter the password for this account.", english);
  // A channel out of range gets the nearest text: 0 reads CH 01 and 9 reads CH 05.
  const auto index = static_cast<size_t>(std::clamp(channel, 1, 5) - 1);
  return LL(ChannelsHu[index], ChannelsEn[index], english);
}

// Leaves 68 free between the toggle and the right end of the row.
Rect QzVoyage249::ValueToggle(const Rect& row) { return {row.Right() - 207, row.y + 8, 139, 46}; }
