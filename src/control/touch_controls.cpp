/*
 * Turns touches, mouse and keys into walking, striking, picking and camera moves. ProcessControls
 * runs the frame: pinches are read first, then lost fingers are dropped, then each touch goes to
 * whatever owns it, and keys steer only a stick that no finger holds. A new finger gets its owner
 * in Begin and keeps it wherever it slides. While a panel is open, the controls are either reset
 * or, if the carry is valid, only what was held before goes on.
 */
#include "control/touch_controls.h"

#include <algorithm>
#include <cmath>

#include "commerce/city_banners.h"
#include "commerce/commerce.h"
#include "commerce/market.h"
#include "control/control.h"
#include "control/follow_camera.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "game/settings.h"
#include "hud/hud.h"
#include "session/world_document.h"
#include "social/social.h"
#include "support/support.h"
#include "ui/kit.h"
#include "ui/ui.h"
#include "world/camera_obstruction.h"

namespace {

constexpr float mouseTurn = 3, mouseTilt = 2;         // degrees for 20 pixels
constexpr float mouseLowest = 15, mouseHighest = 65;  // degrees over the player
constexpr float leastWheel = 0.1f;                    // notches
constexpr double glance = 0.4;                        // s

Vec2 Keys(const Input& input) { return {input.Horizontal(), input.Vertical()}; }

}  // namespace

void TouchControls::ReadPreferences() {
  const Preferences& preferences = game.GetEngine().preferences;
  fingers.cameraSensitivity = settings::cameraSensitivity.Read(preferences);
  stick.runLockDistance = settings::runLockDistance.Read(preferences);
}

void TouchControls::ProcessControls() {
  Input& input = game.GetEngine().input;
  input.multiTouch = true;
  hud.Look(true);
  if (CanvasInputBlocked()) return ResetTouchControls();
  // Under a panel the frame ends here, so no new press, pick or pinch can start from it.
  if (Modal()) return InventoryCarryActive() ? PollInventoryHeldControls() : ResetTouchControls();
  // This must come before the loop over the touches, which leaves out the fingers that the pinch
  // has taken this frame.
  PollPinch();
  LetLostFingersGo(input);
  // The pointer is read only in a frame without touches, so a touch can't act a second time as a
  // click.
  if (input.Touches().empty()) UsePointer();
  for (const Touch& touch : input.Touches())
    if (!fingers.Pinched(touch.finger)) UseTouch(touch);
  if (!stick.Held()) stick.UseKeys(Keys(input));
  if (input.Pressed(Key::Space) && !game.social->whispers.WhisperPanelOpen()) BeginAttack();
  // This stands after the input, so it also undoes what keys or fingers asked for in this frame.
  // The camera's fingers are left alone.
  if (game.state->main->dead) {  // who still may look around
    stick.Reset();
    attackTouch.Reset();
  }
}

void TouchControls::ResetTouchControls() {
  if (!game.control->autoAttack.Running()) game.control->attacks.LetGo();  // else it goes on under panels
  attackTouch.Reset();
  buttons.Clear();
  inventoryCarry.Reset();
  fingers.Reset();
  stick.Reset();
}

void TouchControls::LetLostFingersGo(const Input& input) {
  stick.LetLostFingerGo(input);
  // A finger can vanish without a lifted phase; without this the attack would stay held and no
  // other finger could begin it.
  if (attackTouch.Lost(input)) attackTouch.Reset();
  buttons.DropMissing(input);
}

bool TouchControls::HoldsButton() const {
  return stick.Held() || attackTouch.Pressed() || buttons.Captured();
}

bool TouchControls::OwnsMouse() const { return attackTouch.Owns(QzTouchButtonPolicy::mouse); }

bool TouchControls::WorldAllowed() { return !Modal() || InventoryCarryActive(); }

bool TouchControls::AttackHeld() {
  if (attackTouch.Pressed()) return true;
  // Under a panel the space key isn't read live: only the press carried along from before counts.
  if (Modal()) return InventoryCarryActive() && inventoryCarry.Space();
  return game.GetEngine().input.Held(Key::Space) && !game.social->whispers.WhisperPanelOpen();
}

// The attack button, if the finger is on it.
bool TouchControls::BeginHeldInput229(int finger, Vec2 point) {
  if (game.state->main->dead || !game.hud->Shown("attack") || !game.hud->AttackHit(point)) return false;
  const Selection& selection = game.control->selection;
  // The finger counts as used even if the chosen player can't be attacked. True keeps it from
  // turning the camera or picking what lies behind the button.
  if (const int64_t peer = selection.ExplicitPeer257(); peer && !selection.LegalPeer257(peer)) {
    SetMessage(LL("Ez a játékos most nem támadható. A párbajt mindkét félnek el kell fogadnia.",
                  "This player cannot be attacked now. Both players must accept a duel."));
  } else if (attackTouch.Begin(finger)) {
    BeginAttack();
  }
  return true;
}

void TouchControls::BeginAttack() {
  game.control->attacks.Disarm();
  // A strike begun by hand ends the choice of an NPC.
  game.control->selection.ResetNpcSelection();
}

// Whoever selects somebody doesn't go on striking others.
void TouchControls::Pick(Vec2 pixel) {
  picking.Pick(pixel);
  const Selection& selection = game.control->selection;
  if (!selection.SelectedNpc() && !selection.ExplicitPeer257()) return;
  game.control->attacks.Disarm();
  // The button is let go too, else a finger still on it would keep AttackHeld true after the pick.
  attackTouch.Reset();
}

bool TouchControls::WorldPoint(Vec2 point) const {
  return SafeCanvas().Contains(point) && !game.ui->overlays.Covered(point) &&
         !game.hud->PcHudReserved(point) && !game.control->ground.GroundHitPoint(point) &&
         !game.commerce->market->banners->ShopLabelHit197(point);
}

// All touches are handed over, even those on the interface; the flag tells which of them lie on
// the open world and may pinch.
void TouchControls::PollPinch() {
  cameraTouches.clear();
  for (const Touch& touch : game.GetEngine().input.Touches())
    cameraTouches.push_back({.id = touch.finger,
                             .x = touch.position.x,
                             .y = touch.position.y,
                             .began = touch.phase == TouchPhase::Began,
                             .ended = touch.Lifted(),
                             .eligible = WorldPoint(ScreenToUI(touch.position))});
  fingers.Pinch(cameraTouches);
}

void TouchControls::UsePointer() {
  const Mouse& mouse = game.GetEngine().input.GetMouse();
  const Vec2 point = ScreenToUI(mouse.position);
  const Overlays& overlays = game.ui->overlays;
  // A click that lands on the attack button is spent there, and the test below then doesn't pick
  // with it.
  const bool strikes =
      mouse.Pressed() && !overlays.At(point) && BeginHeldInput229(QzTouchButtonPolicy::mouse, point);
  if (mouse.Pressed() && !strikes && WorldPoint(point) && !fingers.CameraGestureBlocksClick())
    Pick(mouse.position);
  if (mouse.Held(MouseButton::Right)) {
    camera.yaw += mouse.motion.x * mouseTurn;
    // Moving the mouse up raises the camera's pitch less or more only within 15 to 65 degrees:
    // from 60, a motion of -4 would give 68 and stops at 65.
    camera.pitch = std::clamp(camera.pitch - mouse.motion.y * mouseTilt, mouseLowest, mouseHighest);
  }
  // Turning the wheel forward brings the camera nearer: 1 notch takes 1 off the distance before
  // the limits apply. A wheel of 0.05 is ignored.
  if (std::abs(mouse.wheel) > leastWheel && !overlays.Covered(point))
    camera.distance = QzCameraZoomPolicy::Clamp(camera.distance - mouse.wheel);
}

// A finger that the world or its controls have is none of the interface's, which hears the next one. Of the
// dead it only hears who is about to rise. What has just gone keeps taps from what lay below, but not what is
// held: the stick and the attack.
void TouchControls::Begin(const Touch& touch, Vec2 point) {
  const bool dead = game.state->main->dead;
  // Leaving before the claim at the end is what hands the finger to the interface.
  if (game.ui->overlays.At(point) || (dead && game.hud->AttackHit(point))) return;
  const bool held = !dead && (stick.Take(touch, point) || BeginHeldInput229(touch.finger, point));
  if (!held && game.ui->overlays.Covered(point)) return;
  // The order sets who wins: stick, attack, other buttons, then the world. During the first 0.4 s
  // the other buttons don't take a new finger.
  const bool onControl = held || (hud.Age() >= glance && buttons.Begin(touch, point));
  const bool onWorld = !onControl && WorldPoint(point);
  if (onWorld) fingers.Take(touch, point);
  if (onControl || onWorld || dead) game.GetEngine().input.Claim(touch.finger);
}

void TouchControls::UseTouch(const Touch& touch) {
  const Vec2 point = ScreenToUI(touch.position);
  if (touch.phase == TouchPhase::Began) Begin(touch, point);
  // This follows Begin in the same call, so a finger that has just gripped the stick already
  // steers in its first frame.
  if (stick.HeldBy(touch.finger)) stick.Steer(touch, point);
  // Only lifting ends the attack; a finger that slides off the button goes on striking.
  if (attackTouch.Owns(touch.finger) && touch.Lifted()) attackTouch.Reset();
  buttons.Step(touch, point);
  if (fingers.Turn(touch, point)) Pick(touch.position);
}

// ---- Walking on while an inventory panel is open

void TouchControls::PanelControlsChanged(std::string_view next) {
  const bool carried = InventoryCarryActive();
  if (!MayCarry(next)) return ResetTouchControls();
  // The panel is still the old one here. Keys are captured only on the way from the world into a
  // panel; coming from another panel, they count as not held.
  const Vec2 keys = game.panel.empty() ? Keys(game.GetEngine().input) : Vec2(0);
  const bool space = game.panel.empty() && game.GetEngine().input.Held(Key::Space);
  // A carry that is already valid isn't captured again, so going from one panel to the next keeps
  // the first state.
  if (!carried) inventoryCarry.Capture(game.state->main->id, game.state->worldEpoch, keys, space);
  fingers.Reset();
}

bool TouchControls::MayCarry(std::string_view panel) const {
  return !panel.empty() && game.control->automation.WorldAllowed(panel);
}

// The carry is tied to the character and the world it began in; without a known character both are
// passed as 0. It also depends on the panel that is open now.
bool TouchControls::InventoryCarryActive() {
  const bool known = game.state && game.state->main;
  return inventoryCarry.Valid(known ? game.state->main->id : 0, known ? game.state->worldEpoch : 0,
                              MayCarry(game.panel));
}

// What the player holds goes on; nothing new begins.
void TouchControls::PollInventoryHeldControls() {
  const Input& input = game.GetEngine().input;
  LetLostFingersGo(input);
  for (const Touch& touch : input.Touches()) {
    // The false keeps a finger from locking the run while the panel is open; a run locked before
    // goes on.
    if (stick.HeldBy(touch.finger)) stick.Steer(touch, ScreenToUI(touch.position), false);
    if (attackTouch.Owns(touch.finger) && touch.Lifted()) attackTouch.Reset();
  }
  // The live keys serve to let go of carried ones, so the stick gets the result of the carry and
  // not the keys themselves.
  const Vec2 keys = inventoryCarry.ReleaseKeys(Keys(input), input.Held(Key::Space));
  if (!stick.Held()) stick.UseKeys(keys);
}

// ---- On the screen

void TouchControls::ControlsGUI() {
  const bool arranging = game.hud->Arranging(), toured = game.ui->overlays.Context() == Support::tourContext;
  if (Modal() && !InventoryCarryActive() && !arranging && !toured) return;
  stick.Draw();
  if (!Modal() || arranging) stick.RunLatchGUI();
}

// ControlsGUI leaves the lock out under a panel. A locked run that is carried on needs it here, so
// that the player can stop it.
void TouchControls::CarriedControlsGUI() {
  if (Modal() && stick.Locked() && InventoryCarryActive()) stick.RunLatchGUI();
}
