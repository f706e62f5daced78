/*
 * Joins the parts that steer the own character and forwards calls from the rest of the game to
 * them. Act() is the core: it reads the touches, lets farming and attacks decide, moves the
 * character, and then strikes and casts. The stick goes before anything that walks by itself, and
 * LetGo() ends held input, automatic attack and movement together.
 */
#include "control/control.h"

#include <algorithm>
#include <cmath>

#include "combat/combat.h"
#include "control/combat_policy.h"
#include "control/follow_camera.h"
#include "control/own_movement.h"
#include "control/pickup_range.h"
#include "control/touch_controls.h"
#include "control/world_picking.h"
#include "engine/engine.h"
#include "game/game.h"
#include "session/world_document.h"

namespace {
constexpr float leastDemand = 0.12f;  // of the stick's way
constexpr double fightLasts = 3;      // s after a blow
}  // namespace

// The touches are given *camera, so the camera must be declared before them in the class: members
// are initialised in the order of declaration, not of this list.
Control::Control(QzMorvGame& game)
    : Room(game),
      selection(game),
      weapon(game),
      targets(game),
      attacks(game),
      casting(game),
      death(game),
      automation(game),
      autoAttack(game),
      farm(game),
      farmWindow(game),
      pickup(game),
      ground(game),
      nearbyNpcs(game),
      camera(std::make_unique<FollowCamera>(game)),
      touches(std::make_unique<TouchControls>(game, *camera)),
      movement(std::make_unique<OwnMovement>(game)) {}
Control::~Control() = default;

void Control::ReadPreferences() { touches->ReadPreferences(); }

void Control::PlacePlayer() {
  movement->Place();
  camera->Place();
}

void Control::ForgetPlayer() {
  farmWindow.ForgetPlayer();
  nearbyNpcs.ForgetPlayer();
}

// Input and movement are let go first, before the parts forget what they were acting on.
void Control::ForgetWorld() {
  LetGo();
  farm.Forget();
  casting.ForgetWorld();
  ground.Forget();
  selection.Forget();
}

void Control::Poll() {
  if (!game.WorldShows()) LetGo();  // nobody would notice that a finger goes
  selection.Poll();
  death.ObserveOwnDeathV171();
}

// A selected NPC rules out the attack. A peer of 0 means that no player was picked explicitly; one
// who was must be a legal target.
bool Control::ManualAttackPressed() const {
  if (!touches->AttackHeld() || game.state->main->dead || selection.SelectedNpc()) return false;
  const int64_t peer = selection.ExplicitPeer257();
  return !peer || selection.LegalPeer257(peer);
}

bool Control::ManualMoveDemandV135() const {
  return ManualWorldAllowed() && glm::length(touches->Joystick()) > leastDemand;
}
bool Control::ManualWorldAllowed() const { return touches->WorldAllowed(); }

// The order counts: the touches come first because the stick and the attack button are read below,
// and movement runs before the strike, which so starts from the new place. ObserveFight() is last
// and sees what the attacks have done in this call.
void Control::Act() {
  touches->ProcessControls();
  game.combat->PollMeleePresentation(false);
  farm.Poll();
  autoAttack.BindAttack238();
  attacks.PollHeldAttackV138();
  attacks.YieldHeldAttackToMovementV135();
  movement->Movement(touches->Joystick(), Led());
  attacks.PollTapCombatV182();
  if (ManualAttackPressed()) attacks.PerformAttack();
  casting.PollSkillTerrain(false);
  ObserveFight();
}

void Control::ObserveFight() {
  const QzWorldSnapshot& state = *game.state;
  // Blows count when they hit the own character or the wanted target and are younger than 3000 ms.
  // A pressed attack or an approach counts without a blow.
  const bool blow = std::ranges::any_of(state.damageEvents, [&](const QzDamageEvent& hit) {
    return hit.ageMs < 1000 * fightLasts && (hit.victim == state.main->id || hit.victim == targets.Wanted());
  });
  // The end is pushed forward as long as a reason lasts, so Fighting() holds for 3 s after the
  // last call that found one.
  if (blow || ManualAttackPressed() || attacks.Approaches())
    fightsUntil = game.GetEngine().clock.Now() + fightLasts;
}

bool Control::Fighting() const { return game.GetEngine().clock.Now() < fightsUntil; }

// Where the character walks by itself.
Vec3 Control::Led() {
  // Zero leaves the way to the player's stick. Otherwise a requested farm run leads, and the
  // approach of an ordinary attack isn't asked for until that run has ended.
  if (ManualMoveDemandV135()) return Vec3(0);
  return farm.Requested() ? farm.AutoFarmDirection() : attacks.CombatApproachDirection();
}

void Control::Follow() { camera->Follow(); }
void Control::Look(float yaw, float pitch) {
  camera->yaw = yaw;
  camera->pitch = pitch;
}

void Control::UseDocuments() {
  casting.PresentLateCast();
  pickup.PersistentPickupPoll239();
}

void Control::DrawHud() { touches->ControlsGUI(); }

std::vector<PanelRow> Control::Panels() {
  return {nearbyNpcs.Row(), PickupRangePanel(game), farmWindow.Row()};
}

std::vector<OverlayRow> Control::Overlays() { return {farmWindow.Window()}; }

void Control::DrawOverPanels() { touches->CarriedControlsGUI(); }
bool Control::OwnsMouse() const { return touches->OwnsMouse(); }
bool Control::HoldsButton() const { return touches->HoldsButton(); }
bool Control::WorldPoint(Vec2 point) const { return touches->WorldPoint(point); }
void Control::PanelControlsChanged(std::string_view next) { touches->PanelControlsChanged(next); }

// Poll() calls this again and again while the world doesn't show, so it must bear being repeated.
void Control::LetGo() {
  autoAttack.Stop();
  touches->ResetTouchControls();
  movement->Stop();
}

Vec2 Control::ServerPlace() const { return movement->ServerPlace(); }
float Control::Facing() const { return movement->localFacing; }
bool Control::Walking() const { return movement->localMoving; }
// Brings the angle into 0..360: -90 becomes 270, and 725 becomes 5.
void Control::Turn(float degrees) { movement->localFacing = degrees - std::floor(degrees / 360) * 360; }
void Control::StopLockedRun() { touches->StopLockedRun(); }
// Moves the character at once, without walking, and takes the facing as given, so the caller
// passes one that is already in range.
void Control::PutPlayer(Vec2 serverPlace, float facing) {
  movement->SnapTo(serverPlace.x, serverPlace.y);
  movement->localFacing = facing;
}
bool Control::CommitAttackOriginV138() { return movement->CommitAttackOriginV138(); }
float Control::Yaw() const { return camera->yaw; }
const Actor* Control::ActorAt(Vec2 pixel) const { return WorldPicking(game).ActorAt(pixel); }
