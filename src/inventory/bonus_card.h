#pragma once
#include <string_view>

#include "engine/base/math.h"

class QzMorvGame;
struct QzItemState;

// Stands beside the bags while a tool waits for its target, which the player then taps on in the bags, and
// confirms here.
class BonusCard {
 public:
  explicit BonusCard(QzMorvGame& game) : game(game) {}
  void BonusChoiceGUIV193(float left, float across);  // in the column there

 private:
  Rect Row(float y, float height, float from = 0) const;
  void ApplyStep193(float y, int number, std::string_view text, bool active) const;
  void Choose(const QzItemState& tool) const;
  void ReviewRoll() const;
  void BonusReviewGUIV193(const QzItemState& tool);

  QzMorvGame& game;
  float x = 0, width = 0;
  Vec2 bonusReviewScrollV163{0};
};
