#pragma once
#include <string>

class QzMorvGame;
struct QzItemState;
struct Rect;

// What the player reads of the thing that a tool will be used on.
struct BonusReview {
  std::string text;
  bool ready;  // false: it is still on its way, so nothing is confirmed yet

  static BonusReview Of(QzMorvGame& game, const QzItemState& tool, const QzItemState& target);
};

void ApplyIcon193(const QzMorvGame& game, const QzItemState& item, const Rect& rect);  // on a dark tile
