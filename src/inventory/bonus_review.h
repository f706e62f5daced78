#pragma once
#include <string>

class QzMorvGame;
struct QzItemState;

// What the player reads of the thing that a tool will be used on.
struct BonusReview {
  std::string text;
  bool ready;  // false: it is still on its way, so nothing is confirmed yet

  static BonusReview Of(QzMorvGame& game, const QzItemState& tool, const QzItemState& target);
};
