#pragma once
#include <memory>
#include <string_view>

#include "control/attacks.h"
#include "control/auto_attack.h"
#include "control/auto_farm.h"
#include "control/auto_farm_window.h"
#include "control/auto_pickup.h"
#include "control/automation.h"
#include "control/ground_items.h"
#include "control/nearby_npcs.h"
#include "control/own_death.h"
#include "control/own_weapon.h"
#include "control/selection.h"
#include "control/skill_casting.h"
#include "control/targets.h"
#include "engine/base/math.h"
#include "game/room.h"

class FollowCamera;
class OwnMovement;
class TouchControls;

// What the player does: walks, looks around, selects others, strikes and casts.
class Control : public Room {
 public:
  explicit Control(QzMorvGame& game);
  ~Control() override;

  Selection selection;
  OwnWeapon weapon;
  Targets targets;
  Attacks attacks;
  SkillCasting casting;
  OwnDeath death;
  Automation automation;
  AutoAttack autoAttack;
  AutoFarm farm;
  AutoFarmWindow farmWindow;
  AutoPickup pickup;
  GroundItems ground;

  bool ManualAttackPressed() const;   // the button or its key is held, and somebody may be struck
  bool ManualMoveDemandV135() const;  // the player steers
  bool ManualWorldAllowed() const;    // no panel keeps the player from acting

  void ReadPreferences() override;
  void ForgetWorld() override;
  void ForgetPlayer() override;
  void LetGo() override;  // fingers and keys do nothing until they are used again
  void PlacePlayer();     // in a new world
  void Poll() override;
  void Act() override;
  void Follow();                      // with the camera, each frame in the world, after all that moves
  void Look(float yaw, float pitch);  // the camera's way round and down, degrees

  void Witness() override { ground.Lay(); }
  void UseDocuments() override;  // automatic pickup
  void DrawLabels() override { ground.GroundItemsGUI(); }
  void DrawHud() override;  // the stick and its lock
  std::vector<PanelRow> Panels() override;
  std::vector<OverlayRow> Overlays() override;
  void DrawOverPanels() override;     // what of them is of use there
  bool OwnsMouse() const;             // it is busy in the world, and the interface gets no press
  bool HoldsButton() const;           // or the stick
  bool Fighting() const;              // the player strikes or was struck, just now
  bool WorldPoint(Vec2 point) const;  // nothing of the HUD lies there
  void PanelControlsChanged(std::string_view next);  // that panel opens

  Vec2 ServerPlace() const;  // where the player is by now, in centimetres of the server's world
  float Facing() const;      // the player's, degrees
  void Turn(float degrees);
  void StopLockedRun();
  void PutPlayer(Vec2 serverPlace, float facing);  // where the server says
  bool CommitAttackOriginV138();                   // whether the server knows where the player strikes from
  bool Walking() const;                            // in this frame
  const Actor* ActorAt(Vec2 pixel) const;          // none: nobody is there, or something is in front
  float Yaw() const;                               // of the camera, degrees

 private:
  Vec3 Led();
  void ObserveFight();

  NearbyNpcs nearbyNpcs;
  std::unique_ptr<FollowCamera> camera;
  std::unique_ptr<TouchControls> touches;
  std::unique_ptr<OwnMovement> movement;
  double fightsUntil = 0;  // s
};
