#pragma once
#include "control/pinch_zoom.h"
#include "control/run_lock.h"
#include "engine/base/math.h"

class FollowCamera;
class QzMorvGame;
struct Touch;

// What fingers, mouse and keys ask of the own character and of the camera.
class TouchControls {
 public:
  TouchControls(QzMorvGame& game, FollowCamera& camera) : game(game), camera(camera) {}

  void ProcessControls();  // each frame in the world
  void ControlsGUI();
  void ResetTouchControls();

  Vec2 joystick{0};  // x right, y up; of length 0..1

 private:
  void PollPinch();
  void UsePointer();
  void UseTouch(const Touch& touch);
  void Begin(const Touch& touch, Vec2 point);
  void Steer(const Touch& touch, Vec2 point);
  void Turn(const Touch& touch, Vec2 point);
  void ReleaseStick();
  void RunLatchGUI();

  bool WorldPoint(Vec2 point) const;  // nothing of the interface lies there
  bool RunLockVisible() const;

  QzMorvGame& game;
  FollowCamera& camera;
  int joystickFinger = -1;  // that holds the stick; -1: none
  QzRunLatch runLatch;
  int cameraFinger = -1;  // that turns the camera; -1: none
  Vec2 cameraLast{0};     // where it was, on the canvas
  QzPinchZoom cameraPinch;
};
