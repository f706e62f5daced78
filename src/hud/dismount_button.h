#pragma once
#include "engine/base/math.h"

class QzMorvGame;

// Beside the experience while the player rides: the way down.
class DismountButton {
 public:
  explicit DismountButton(QzMorvGame& game) : game(game) {}

  void MountContextGUI() const;

 private:
  QzMorvGame& game;
};

struct QzMountHudPlacement {
  static Rect Between(const Rect& experience, const Rect& automatic, const Rect& safe);  // empty: no room
};
