#pragma once
#include "actors/studio_orbit.h"

class QzMorvGame;

// Fingers on the stage that a figure shows on: one leads the camera around it, two bring it nearer.
class StageFingers {
 public:
  explicit StageFingers(QzMorvGame& game) : game(game) {}

  void Enter();                  // from the front again
  void Stand(const Rect& area);  // in each interface pass that shows it
  void Poll();                   // each frame

  QzOrbit258 orbit;

 private:
  void Follow();

  QzMorvGame& game;
  Rect stage;
  int shownFrame = -1;  // in which it was last drawn
  float pinch = 0;      // units between two fingers; 0: they don't pinch
};
