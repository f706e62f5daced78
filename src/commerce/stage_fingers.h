#pragma once
#include "actors/studio_orbit.h"

class QzMorvGame;

// A finger on the stage that a figure shows on leads the camera around it.
class StageFingers {
 public:
  explicit StageFingers(QzMorvGame& game) : game(game) {}

  void Enter() { orbit.Reset(); }  // from the front again
  void Stand(const Rect& area);    // in each interface pass that shows it
  void Poll();                     // each frame

  QzOrbit258 orbit;

 private:
  void FollowMouse();

  QzMorvGame& game;
  Rect stage;
  int shownFrame = -1;  // in which it was last drawn
};
