#pragma once
#include <vector>

#include "engine/base/handle.h"

class QzMorvGame;
class QzMorvWeaponTrace;
struct Actor;

// Who leaves a trace with the blade: the player, and those who strike near by.
class WeaponTraces {
 public:
  explicit WeaponTraces(QzMorvGame& game) : game(game) {}
  void WeaponTraceLate();  // each frame, once all are posed

 private:
  std::vector<const Actor*> Armed() const;

  QzMorvGame& game;
  std::vector<Handle<QzMorvWeaponTrace>> weaponTraceLive;  // drawn in the last frame
};
