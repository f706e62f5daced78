#pragma once
#include <optional>

#include "combat/damage_feed.h"
#include "engine/base/math.h"

class QzMorvGame;

// The numbers that rise above those who are hit.
class DamageNumbers {
 public:
  explicit DamageNumbers(QzMorvGame& game) : game(game) {}

  void ObserveDamage();  // each frame
  void DamageGUI() const;
  void Reset() { damageFeed = {}; }

 private:
  std::optional<Vec2> PlaceOf(const QzDamageEvent& hit) const;  // on the canvas; none: it isn't seen
  void Draw(const QzDamageFeed::Entry& entry) const;

  QzMorvGame& game;
  QzDamageFeed damageFeed;
};
