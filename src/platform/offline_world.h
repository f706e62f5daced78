#pragma once
#include "engine/scene/routine.h"

class QzMorvGame;

// A small fixed world without a server, to try out drawing and interface in. Nothing done in it is sent
// anywhere.
class OfflineWorld {
 public:
  explicit OfflineWorld(QzMorvGame& game) : game(game) {}

  Routine Offline();         // enters it
  void OfflineUiFixtures();  // what the player carries and can do; once the world is loaded

 private:
  QzMorvGame& game;
};
