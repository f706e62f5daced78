#pragma once
#include <string_view>
#include <vector>

#include "control/camera_fingers.h"
#include "control/control_carry.h"
#include "control/stick.h"
#include "control/world_picking.h"

// What fingers, mouse and keys ask of the own character and of the camera.
class TouchControls {
 public:
  TouchControls(QzMorvGame& game, FollowCamera& camera)
      : game(game), camera(camera), stick(game), fingers(game, camera), picking(game) {}

  void ReadPreferences();
  void ProcessControls();  // each frame in the world
  void ControlsGUI();
  void CarriedControlsGUI();  // over an open panel
  void PanelControlsChanged(std::string_view next);
  void ResetTouchControls();

  Vec2 Joystick() const { return stick.joystick; }
  bool AttackHeld() const;
  bool OwnsPointer() const;  // the interface gets no press of it

 private:
  void PollPinch();
  void UsePointer();
  void UseTouch(const Touch& touch);
  void PollInventoryHeldControls();
  bool InventoryCarryActive();
  bool InventoryCarryContext() const;
  bool WorldPoint(Vec2 point) const;  // nothing of the interface lies there

  QzMorvGame& game;
  FollowCamera& camera;
  Stick stick;
  CameraFingers fingers;
  std::vector<QzPinchZoom::Touch> cameraTouches;  // of this frame
  WorldPicking picking;
  QzInventoryControlCarry inventoryCarry;
};
