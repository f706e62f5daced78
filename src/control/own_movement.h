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
  // Each frame in the world. `led`: where something else than the stick leads; zero: nowhere.
  void Movement(Vec2 stick, Vec3 led = Vec3(0));
  void Stop() { runIntent.Reset(); }
  // The server knows where the player is, so that a strike begins there. False: not yet.
  bool CommitAttackOriginV138();

  Vec2 ServerPlace() const;  // cm in the server's world
  float localFacing = 0;     // degrees, 0..360
  bool localMoving = false;  // in this frame

 private:
  std::optional<QzMovementWindow> TakeCorrections();
  bool Acts() const;
  void EndFinishedStrike();
  void CombatRootMovement();
  Vec3 FreeWay(Vec3 way, float piece) const;
  float OwnBaseRun() const;  // m/s at a speed of 100
  void Step(Vec3 direction, const std::optional<QzMovementWindow>& window);
  void Report(const QzMovementWindow& window, Vec3 before);
  bool Tell(Vec3 before);
  double SinceLastMove() const;
  void SetHeight();

  QzMorvGame& game;
  QzOwnedMovement ownedMovement;
  QzRunIntent runIntent;
  bool untold = false;  // the player has moved since the server was told, or still moves by what it was told
  double lastMove = 0;  // s; when it was told, or corrected the place
};
