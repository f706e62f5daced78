/*
 * Turns the push of one finger, or of the keys, into a direction no longer than 1, and can keep
 * that direction going without either. Take binds a finger to the stick, Steer follows it on each
 * later touch, and Release lets go and stops the walk. The thumb, the latch and the joystick
 * vector are shared by these steps: once the latch holds, the thumb is freed and the direction
 * comes from the latch until a key, a new grip or a reset ends it.
 */
#include "control/stick.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "game/settings.h"
#include "hud/hud.h"
#include "hud/system_tray.h"
#include "ui/ui.h"

namespace {

constexpr float leastReach = 25, reach = 0.46f;  // units; part of the stick's width
constexpr float lockShows = 0.12f;               // of the stick's way

constexpr LinearColor rim{0.4f, 0.29f, 0.12f, 0.72f}, dish{0.012f, 0.014f, 0.012f, 0.75f},
    knob{0.49f, 0.37f, 0.18f, 0.85f};
constexpr LinearColor unlocked{0.04f, 0.08f, 0.09f, 0.85f}, locked{0.32f, 0.25f, 0.07f, 0.95f};
constexpr LinearColor gold{0.95f, 0.77f, 0.38f, 1}, dark{0.04f, 0.08f, 0.09f, 1};
constexpr int captionSize = 12;

// Only longer vectors are cut: keys (1, 1) have length 1.41 and become about (0.71, 0.71), so
// diagonals aren't faster, while (0.3, 0) stays a slow walk. Zero is never divided.
Vec2 Shortened(Vec2 v) {
  const float length = glm::length(v);
  return length > 1 ? v / length : v;
}

}  // namespace

bool Stick::Take(const Touch& touch, Vec2 point) {
  // Several fingers may be at the controls, and the interface hears only one.
  if (Locked() && RunLockRect().Contains(point)) {
    // Unlocking comes before the test for the stick, so a tap on a closed lock stops the run and
    // never grips the stick.
    Reset();
    return UiAcceptedV158(true);
  }
  if (!game.hud->Shown("joystick") || !StickRect().Contains(point) || !thumb.Begin(touch.finger))
    return false;
  runLatch.Reset();
  joystick = {0, 0};
  return true;
}

// A finger that slides onto the lock leaves the character running.
void Stick::Steer(const Touch& touch, Vec2 point, bool mayLock) {
  // The joystick still holds the direction of the step before, which is what gets locked; the way
  // to the lock itself isn't used. A finger lifted on the lock also locks, as this comes before
  // the test for lifting.
  if (mayLock && !game.hud->tray->systemTrayOpen && touch.phase != TouchPhase::Cancelled &&
      RunLockRect().Contains(point) && runLatch.Lock(joystick)) {
    joystick = runLatch.Direction();
    thumb.Reset();
    return;
  }
  const Rect rect = StickRect();
  // At a width of 200 the full way is 92 units, so 46 to the right gives x = 0.5. At a width of 40
  // it would be 18.4, and the minimum of 25 holds. Screen y grows downwards, hence the change of
  // sign below.
  const Vec2 way = (point - rect.Center()) / std::max(leastReach, rect.width * reach);
  joystick = Shortened({way.x, -way.y});
  if (touch.Lifted()) Release();
}

void Stick::LetLostFingerGo(const Input& input) {
  if (thumb.Lost(input)) Release();
}

void Stick::UseKeys(Vec2 keys) {
  if (keys != Vec2(0, 0)) runLatch.Reset();
  // Without keys this sets zero, which is how the character stops when they are let go.
  joystick = Locked() ? runLatch.Direction() : Shortened(keys);
}

void Stick::Release() {
  thumb.Reset();
  joystick = {0, 0};
}

void Stick::Unlock() {
  if (Locked()) Reset();
}

void Stick::Reset() {
  runLatch.Reset();
  Release();
}

Rect Stick::StickRect() const { return game.hud->HudRect("joystick"); }

Rect Stick::RunLockRect() const {
  Rect box = QzRunLockLayout::For(StickRect(), runLockDistance);
  const Vec2 shift = QzAndroidCanvas::Offset("runLock", SafeCanvas());
  box.x -= shift.x;
  box.y -= shift.y;
  return game.hud->HudRect("runLock", box);
}

bool Stick::RunLockVisible() const {
  if (game.hud->Arranging()) return true;
  return !game.hud->tray->systemTrayOpen && (Locked() || (Held() && glm::length(joystick) > lockShows));
}

void Stick::Draw() const {
  const Rect r = StickRect();
  const HudTint tint = game.hud->PaintHud("joystick", r);
  const float opacity = 1 - settings::stickFade.Read(game.GetEngine().preferences) / 100;
  gui::color.a *= std::max(opacity, game.hud->Arranging() ? Hud::leastWhileArranging : 0);
  if (Texture* art = ContentImage("ui/touch-v057/hud_joystick.png")) {
    gui::Picture(r, art);
  } else {
    Round(r, rim);
    Round({r.x + 3, r.y + 3, r.width - 6, r.height - 6}, dish);
  }
  // The knob is 0.27 of the stick wide, so 0.365 centres it; full right puts its edge at 0.365 +
  // 0.32 + 0.27 = 0.955, still within the rim.
  const Vec2 corner =
      Vec2(r.x, r.y) + Vec2(r.width, r.height) * (0.365f + 0.32f * Vec2(joystick.x, -joystick.y));
  Round({corner.x, corner.y, r.width * 0.27f, r.height * 0.27f}, knob);
}

void Stick::RunLatchGUI() {
  if (!RunLockVisible()) return;
  const Rect r = RunLockRect();
  const HudTint tint = game.hud->PaintHud("runLock", r);
  const float middle = r.x + r.width / 2;
  Round(r, Locked() ? locked : unlocked);
  Round({middle - 11, r.y + 5, 22, 27}, gold);
  Round({middle - 7, r.y + 9, 14, 23}, dark);
  Fill({middle - 16, r.y + 23, 32, 23}, gold);
  Round({middle - 3, r.y + 28, 6, 6}, dark);
  Fill({middle - 1, r.y + 32, 2, 7}, dark);
  Txt238({r.x - 15, r.y + 45, r.width + 30, 20},
         Locked() ? LL("Rögzítve", "Locked") : LL("Húzd ide!", "Drag here"), captionSize, Color(),
         Anchor::MiddleCenter);
  if (Locked() && UiHitAreaV158(r)) Reset();
}
