#pragma once
#include "engine/base/math.h"

class QzMorvGame;
struct QzSkill;

// The skills that are cast, in an arc around the attack button.
class SkillBar {
 public:
  explicit SkillBar(QzMorvGame& game) : game(game) {}

  void SkillHUD() const;

 private:
  void DrawSlot(const QzSkill& skill, const Rect& rect) const;

  QzMorvGame& game;
};
