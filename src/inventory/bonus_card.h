#pragma once
#include "engine/base/math.h"

class QzMorvGame;
struct QzItemState;

// Stands beside the bags while a tool waits for its target, which the player then taps on in the bags, and
// confirms here.
class BonusCard {
 public:
  explicit BonusCard(QzMorvGame& game) : game(game) {}
  void BonusChoiceGUIV193();

 private:
  void Choose(const QzItemState& tool) const;
  void ReviewRoll() const;
  void BonusReviewGUIV193(const QzItemState& tool);

  QzMorvGame& game;
  Vec2 bonusReviewScrollV163{0};
};
