#pragma once
#include "engine/base/math.h"

class QzMorvGame;
struct QzActorSnapshot;

// Whom the player has selected or fights, at the top: who it is, how much life is left, and a button that
// lets go of it.
class TargetPlate {
 public:
  explicit TargetPlate(QzMorvGame& game) : game(game) {}

  Rect Draw(const Rect& affects) const;  // which lie at the top, too; gives where it lies

 private:
  bool Hidden(const Rect& frame) const;
  void Target247(const QzActorSnapshot& target, const Rect& frame) const;
  void DrawTarget(const QzActorSnapshot& target, const Rect& frame) const;
  void Dismiss() const;
  void PlayerTargetHUDV166(const QzActorSnapshot& player, const Rect& frame) const;
  bool HealthKnown(const QzActorSnapshot& target) const;
  bool HasHealth(const QzActorSnapshot& player) const;

  QzMorvGame& game;
};
