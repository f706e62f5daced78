#pragma once
#include <optional>

#include "control/owned_movement.h"
#include "control/run_intent.h"
#include "engine/base/math.h"

class QzMorvGame;

// Moves the own character at once, inside the window that the server allows, and tells the server.
class OwnMovement {
 public:
  explicit OwnMovement(QzMorvGame& game) : game(game) {}

  void Place();                   // where the server has the player, in a new world
  void SnapTo(float x, float y);  // in the same one
  void Movement(Vec2 stick);      // each frame in the world
  void Stop() { runIntent.Reset(); }

  Vec2 ServerPlace() const;  // cm in the server's world
  float localFacing = 0;     // degrees, 0..360
  bool localMoving = false;  // in this frame

 private:
  std::optional<QzMovementWindow> TakeCorrections();
  bool Acts() const;
  bool WayIsFree(Vec3 way) const;
  void Step(Vec3 direction, const std::optional<QzMovementWindow>& window);
  void Report(const QzMovementWindow& window, Vec3 before);
  void SetHeight();

  QzMorvGame& game;
  QzOwnedMovement ownedMovement;
  QzRunIntent runIntent;
  bool untold = false;  // the player has moved since the server was told, or still moves by what it was told
  double lastMove = 0;  // s; when it was told, or corrected the place
};
