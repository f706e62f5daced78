#include "control/control.h"

#include "control/follow_camera.h"
#include "control/own_movement.h"
#include "control/touch_controls.h"

Control::Control(QzMorvGame& game)
    : Room(game),
      selection(game),
      weapon(game),
      targets(game),
      casting(game),
      death(game),
      camera(std::make_unique<FollowCamera>(game)),
      touches(std::make_unique<TouchControls>(game, *camera)),
      movement(std::make_unique<OwnMovement>(game)) {}
Control::~Control() = default;

void Control::ReadPreferences() { touches->ReadPreferences(); }

void Control::PlacePlayer() {
  movement->Place();
  camera->Place(movement->localFacing);
}

void Control::ForgetWorld() {
  LetGo();
  selection.Forget();
}

void Control::Poll() {
  selection.Poll();
  death.ObserveOwnDeathV171();
}

bool Control::ManualAttackPressed() const {
  const int64_t peer = selection.ExplicitPeer257();
  return touches->AttackHeld() && !selection.SelectedNpc() && (!peer || selection.LegalPeer257(peer));
}

void Control::Act() {
  touches->ProcessControls();
  movement->Movement(touches->Joystick());
  casting.PollSkillTerrain(false);
}

void Control::Follow() { camera->Follow(); }
void Control::Look(float yaw, float pitch) {
  camera->yaw = yaw;
  camera->pitch = pitch;
}

void Control::DrawHud() { touches->ControlsGUI(); }
void Control::DrawOverPanels() { touches->CarriedControlsGUI(); }
bool Control::OwnsPointer() const { return touches->OwnsPointer(); }
void Control::PanelControlsChanged(std::string_view next) { touches->PanelControlsChanged(next); }

void Control::LetGo() {
  touches->ResetTouchControls();
  movement->Stop();
}

Vec2 Control::ServerPlace() const { return movement->ServerPlace(); }
float Control::Facing() const { return movement->localFacing; }
bool Control::Walking() const { return movement->localMoving; }
void Control::PutPlayer(Vec2 serverPlace, float facing) {
  movement->SnapTo(serverPlace.x, serverPlace.y);
  movement->localFacing = facing;
}
float Control::Yaw() const { return camera->yaw; }
