#pragma once
#include <optional>

#include "engine/base/math.h"

class QzMorvGame;
struct QzSkill;

// The skills that are cast, in an arc around the attack button.
class SkillBar {
 public:
  explicit SkillBar(QzMorvGame& game) : game(game) {}

  void SkillHUD() const;
  std::optional<int> SkillAt(Vec2 point) const;  // that is cast there

 private:
  int Count() const;
  void DrawSlot(const QzSkill& skill, const Rect& rect) const;

  QzMorvGame& game;
};
