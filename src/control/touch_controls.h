#pragma once
#include <string_view>
#include <vector>

#include "control/camera_fingers.h"
#include "control/control_carry.h"
#include "control/five_fingers.h"
#include "control/stick.h"
#include "control/world_picking.h"
#include "ui/confirmation.h"

// What fingers, mouse and keys ask of the own character and of the camera.
class TouchControls {
 public:
  TouchControls(QzMorvGame& game, FollowCamera& camera)
      : game(game), camera(camera), stick(game), buttons(game), fingers(game, camera), picking(game) {}

  void ReadPreferences();
  void ProcessControls();  // each frame in the world
  void ControlsGUI();
  void CarriedControlsGUI();  // over an open panel
  void PanelControlsChanged(std::string_view next);
  void ResetTouchControls();
  void StopLockedRun() { stick.Unlock(); }

  Vec2 Joystick() const { return stick.joystick; }
  bool AttackHeld();                  // the button or its key
  bool WorldAllowed();                // no panel keeps the player from acting
  bool OwnsMouse() const;             // the interface gets no press of it
  bool HoldsButton() const;           // or the stick
  bool WorldPoint(Vec2 point) const;  // nothing of the interface lies there

 private:
  void PollPinch();
  void UsePointer();
  void UseTouch(const Touch& touch);
  void Begin(const Touch& touch, Vec2 point);
  void LetLostFingersGo(const Input& input);
  void PollInventoryHeldControls();
  bool InventoryCarryActive();
  bool MayCarry(std::string_view panel) const;  // it leaves the walk alone, and so does all else
  bool BeginHeldInput229(int finger, Vec2 point);
  void BeginAttack();
  void Pick(Vec2 pixel);

  QzMorvGame& game;
  FollowCamera& camera;
  Stick stick;
  QzTouchButtonPolicy attackTouch;
  QzFiveFingers257 buttons;
  Reading hud;  // a finger that comes as the world appears was meant for what covered it
  CameraFingers fingers;
  std::vector<QzPinchZoom::Touch> cameraTouches;  // of this frame
  WorldPicking picking;
  QzInventoryControlCarry inventoryCarry;
};
