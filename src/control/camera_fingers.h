#pragma once
#include "control/pinch_zoom.h"
#include "engine/base/math.h"

class FollowCamera;
class QzMorvGame;
struct Touch;

// Fingers on the open world: one turns the camera or taps on something, two zoom.
class CameraFingers {
 public:
  CameraFingers(QzMorvGame& game, FollowCamera& camera) : game(game), camera(camera) {}

  float cameraSensitivity = 1;  // the player's choice

  void Pinch(std::span<const QzPinchZoom::Touch> touches);  // each frame
  bool Pinched(int finger) const { return cameraPinch.Owns(finger); }

  void Take(const Touch& touch, Vec2 point);  // a finger that goes down there; the first one counts
  bool Turn(const Touch& touch, Vec2 point);  // true: it has tapped
  bool Held() const { return cameraFinger >= 0; }
  bool CameraGestureBlocksClick() const;  // the player turns or zooms, or did so just now
  void Reset();

 private:
  void BlockClicks(double time);
  double Now() const;

  QzMorvGame& game;
  FollowCamera& camera;
  int cameraFinger = -1;  // -1: none
  Vec2 cameraLast{0};     // where it was, on the canvas
  Vec2 tapStart{0};
  double swipeStart = 0;  // s
  bool stays = false;     // about where it began, so that it may still tap
  QzPinchZoom cameraPinch;
  double cameraClickBlockedUntil = 0;  // s
};
