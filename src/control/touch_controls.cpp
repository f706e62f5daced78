#include "control/touch_controls.h"

#include <algorithm>
#include <cmath>

#include "control/follow_camera.h"
#include "core/game.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "hud/hud.h"
#include "session/shop_document.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"
#include "world/camera_obstruction.h"

namespace {

constexpr float leastSensitivity = 0.35f, mostSensitivity = 1.6f;
constexpr float mouseTurn = 3, mouseTilt = 2;         // degrees for 20 pixels
constexpr float mouseLowest = 15, mouseHighest = 65;  // degrees over the player
constexpr float leastWheel = 0.1f;                    // notches

Vec2 Keys(const Input& input) { return {input.Horizontal(), input.Vertical()}; }

}  // namespace

void TouchControls::ReadPreferences() {
  const Preferences& preferences = game.GetEngine().preferences;
  fingers.cameraSensitivity =
      std::clamp(preferences.GetFloat("QzCameraSensitivityV062", 1), leastSensitivity, mostSensitivity);
  stick.runLockDistance = QzRunLockLayout::Factor(preferences.GetFloat("QzRunLockDistanceV089", NAN));
}

void TouchControls::ProcessControls() {
  Input& input = game.GetEngine().input;
  input.multiTouch = true;
  if (CanvasInputBlocked() || PlayerTourBlocksUiV165()) return ResetTouchControls();
  if (Modal()) return InventoryCarryActive() ? PollInventoryHeldControls() : ResetTouchControls();
  PollPinch();
  stick.LetLostFingerGo(input);
  if (input.Touches().empty()) UsePointer();
  for (const Touch& touch : input.Touches())
    if (!fingers.Pinched(touch.finger)) UseTouch(touch);
  if (!stick.Held()) stick.UseKeys(Keys(input));
  if (game.state->main->dead) stick.Reset();
}

void TouchControls::ResetTouchControls() {
  inventoryCarry.Reset();
  fingers.Reset();
  stick.Reset();
}

bool TouchControls::OwnsPointer() const {
  return stick.Held() || fingers.Held() || fingers.CameraGestureBlocksClick();
}

bool TouchControls::AttackHeld() const { return !Modal() && game.GetEngine().input.Held(Key::Space); }

bool TouchControls::WorldPoint(Vec2 point) const {
  return SafeCanvas().Contains(point) && !NoticeHit(point) && !game.hud->PcHudReserved(point);
}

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
  const Touch hand{Stick::mouse, TouchPhase::Moved, mouse.position};
  if (mouse.Pressed() && !NoticeHit(point) && !stick.Take(hand, point) && WorldPoint(point) &&
      !fingers.CameraGestureBlocksClick())
    picking.Pick(mouse.position);
  if (stick.HeldBy(Stick::mouse)) stick.Steer(hand, point);
  if (mouse.Held(MouseButton::Right)) {
    camera.yaw += mouse.motion.x * mouseTurn;
    camera.pitch = std::clamp(camera.pitch - mouse.motion.y * mouseTilt, mouseLowest, mouseHighest);
  }
  if (std::abs(mouse.wheel) > leastWheel)
    camera.distance = QzCameraZoomPolicy::Clamp(camera.distance - mouse.wheel);
}

void TouchControls::UseTouch(const Touch& touch) {
  const Vec2 point = ScreenToUI(touch.position);
  if (touch.phase == TouchPhase::Began && !NoticeHit(point) && !stick.Take(touch, point) && WorldPoint(point))
    fingers.Take(touch, point);
  if (stick.HeldBy(touch.finger)) stick.Steer(touch, point);
  if (fingers.Turn(touch, point)) picking.Pick(touch.position);
}

// ---- Walking on while an inventory panel is open

void TouchControls::PanelControlsChanged(std::string_view next) {
  const bool carried = InventoryCarryActive();
  if (!QzInventoryControlCarry::Passive(next) || !InventoryCarryContext()) return ResetTouchControls();
  const Vec2 keys = game.panel.empty() ? Keys(game.GetEngine().input) : Vec2(0);
  if (!carried) inventoryCarry.Capture(game.state->main->id, game.state->worldEpoch, keys);
  fingers.Reset();
}

// Nobody else asks for the player's attention.
bool TouchControls::InventoryCarryContext() const {
  return game.Stage() == "playing" && game.state->main && !game.state->main->dead &&
         !game.ui->questions.Loading() && !game.ui->questions.QuestOverlayOpen() &&
         !(game.shop && game.shop->open);
}

bool TouchControls::InventoryCarryActive() {
  const bool known = game.state && game.state->main;
  return inventoryCarry.Valid(known ? game.state->main->id : 0, known ? game.state->worldEpoch : 0,
                              QzInventoryControlCarry::Passive(game.panel) && InventoryCarryContext());
}

// What the player holds goes on; nothing new begins.
void TouchControls::PollInventoryHeldControls() {
  const Input& input = game.GetEngine().input;
  stick.LetLostFingerGo(input);
  for (const Touch& touch : input.Touches())
    if (stick.HeldBy(touch.finger)) stick.Steer(touch, ScreenToUI(touch.position), false);
  const Vec2 keys = inventoryCarry.ReleaseKeys(Keys(input));
  if (!stick.Held()) stick.UseKeys(keys);
}

// ---- On the screen

void TouchControls::ControlsGUI() {
  if (Modal() && !InventoryCarryActive()) return;
  stick.Draw();
  if (!Modal()) stick.RunLatchGUI();
}

void TouchControls::CarriedControlsGUI() {
  if (Modal() && stick.Locked() && InventoryCarryActive()) stick.RunLatchGUI();
}
