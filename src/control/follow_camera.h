#pragma once
#include "actors/mount_camera_anchor.h"

class QzMorvGame;

// Looks at the own character from behind, and comes closer when something stands between.
class FollowCamera {
 public:
  explicit FollowCamera(QzMorvGame& game) : game(game) {}

  void Place() { clearCameraDistance = 0; }  // in a new world; it stays turned as it was
  void Follow();                             // each frame in the world

  float yaw = 0, pitch = 34;  // degrees
  float distance = 12;        // m that the player wants

 private:
  void ShowOwnFigure(bool shows);
  float MountLift();

  QzMorvGame& game;
  QzMountCameraAnchor mountCameraAnchor;
  bool ownFigureShows = true;
  float clearCameraDistance = 0;  // m at which it is; 0: nowhere yet
};
