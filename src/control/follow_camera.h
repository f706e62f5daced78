#pragma once
#include "actors/mount_camera_anchor.h"

class QzMorvGame;

// Looks at the own character from behind, and comes closer when something stands between.
class FollowCamera {
 public:
  explicit FollowCamera(QzMorvGame& game) : game(game) {}

  // In a new world. In the first one it looks over the shoulder of somebody who faces there, in degrees; in
  // later ones it stays as the player turned it.
  void Place(float facing);
  void Follow();  // each frame in the world

  float yaw = 0, pitch = 34;  // degrees
  float distance = 12;        // m that the player wants

 private:
  void ShowOwnFigure(bool shows);
  float MountLift();

  QzMorvGame& game;
  QzMountCameraAnchor mountCameraAnchor;
  bool ownFigureShows = true;
  bool placed = false;            // in a first world
  float clearCameraDistance = 0;  // m at which it is; 0: nowhere yet
};
