#pragma once

class QzMorvGame;

// Looks at the own character from behind, and comes closer when something stands between.
class FollowCamera {
 public:
  explicit FollowCamera(QzMorvGame& game) : game(game) {}

  // Who looks there, in degrees; once the player has been in a world, it stays as the player turned it.
  void StandBehind(float facing);
  void Follow();  // each frame in the world

  float yaw = 0, pitch = 34;  // degrees
  float distance = 12;        // m that the player wants

 private:
  void ShowOwnFigure(bool shows);

  QzMorvGame& game;
  bool ownFigureShows = true;
  float clearCameraDistance = 0;  // m at which it is; 0: nowhere yet
};
