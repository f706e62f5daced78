#pragma once
#include "engine/base/math.h"

class QzMorvGame;

// Under the right thumb. For the dead it calls them back.
class AttackButton {
 public:
  explicit AttackButton(QzMorvGame& game) : game(game) {}

  void Draw() const;

 private:
  void PremiumAttackArt(const Rect& rect, bool pressed) const;
  void DrawCombo(const Rect& art) const;
  void RestartGUI(const Rect& rect) const;

  QzMorvGame& game;
};
