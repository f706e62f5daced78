/*
 * Measures the screen once a frame and converts between its pixels and canvas units. Frame holds
 * the scale and the corner; Safe, Full, ToUI and Matrix are derived from it, and Offset and Place
 * use the safe area to push HUD elements to its edges. The rest works on the running game through
 * UiKit: CurrentUICanvas caches the frame, PollUICanvasGeometry notices a change and asks for the
 * held control to be let go, and PrepareUICanvas does so in the next interface pass before it sets
 * the matrix.
 */
#include "ui/canvas.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "engine/gui/placement.h"
#include "engine/input/input.h"
#include "ui/buttons.h"
#include "ui/kit.h"
#include "ui/panels.h"
#include "ui/safe_area.h"

namespace {
constexpr Vec2 canvas{1280, 720};
}

QzCanvasLayout::Frame::Frame(Vec2 screen, const Rect& safe)
    : screenWidth(IsLength(screen.x) ? screen.x : canvas.x),
      screenHeight(IsLength(screen.y) ? screen.y : canvas.y),
      safeX(0),
      safeY(0),
      safeWidth(screenWidth),
      safeHeight(screenHeight) {
  const Rect inside = IsArea(safe) ? Common(safe, {0, 0, screenWidth, screenHeight}) : Rect();
  // Less than a pixel either way counts as no safe area, which also keeps scale, a divisor
  // elsewhere, above 0.
  if (inside.width >= 1 && inside.height >= 1)
    safeX = inside.x, safeY = inside.y, safeWidth = inside.width, safeHeight = inside.height;
  // A screen of 2400 x 1080, all of it safe, gives min(1.875, 1.5) = 1.5; the canvas is then 1920
  // pixels wide and x is 240.
  scale = std::min(safeWidth / canvas.x, safeHeight / canvas.y);
  x = safeX + std::max(0.0f, safeWidth - canvas.x * scale) / 2;
  // safeY counts from the bottom and y from the top, hence the subtraction from screenHeight.
  y = screenHeight - safeY - safeHeight + std::max(0.0f, safeHeight - canvas.y * scale) / 2;
}

Vec2 QzCanvasLayout::Frame::ToUI(Vec2 point) const {
  // The point comes with y from the bottom, so it is flipped here; Matrix needs no flip.
  return {(point.x - x) / scale, (screenHeight - point.y - y) / scale};
}

Mat4 QzCanvasLayout::Frame::Matrix() const { return Transform({x, y, 0}, noRotation, {scale, scale, 1}); }

Rect QzAndroidCanvas::Safe(const QzCanvasLayout::Frame& f) {
  // On a fully safe screen of 2400 x 1080 this gives x = -160 and width 1600.
  return {(f.safeX - f.x) / f.scale, (f.screenHeight - f.safeY - f.safeHeight - f.y) / f.scale,
          f.safeWidth / f.scale, f.safeHeight / f.scale};
}

Rect QzAndroidCanvas::Full(const QzCanvasLayout::Frame& f) {
  return {-f.x / f.scale, -f.y / f.scale, f.screenWidth / f.scale, f.screenHeight / f.scale};
}

namespace {

enum class Side { Low, Middle, High, None };  // left or top, centred, right or bottom, not moved
constexpr float bottomStrip = 66;

struct Anchoring {
  std::string_view element;
  bool prefix;  // also what begins with it
  Side across, down;
};

// The first that fits holds: "skillPlus" isn't one of the skills.
constexpr Anchoring anchorings[] = {
    {"joystick", false, Side::Low, Side::High},    {"runLock", false, Side::Low, Side::High},
    {"statPlus", false, Side::Low, Side::High},    {"skillPlus", false, Side::Low, Side::High},
    {"vitals", false, Side::Low, Side::High},      {"chat", false, Side::Middle, Side::High},
    {"attack", false, Side::High, Side::High},     {"pickup", false, Side::High, Side::High},
    {"character", false, Side::High, Side::High},  {"inventory", false, Side::High, Side::High},
    {"settings", false, Side::High, Side::High},   {"skill", true, Side::High, Side::High},
    {"minimap", false, Side::High, Side::Low},     {"mapLabel", false, Side::High, Side::Low},
    {"friends", false, Side::Low, Side::Low},      {"rail", false, Side::Low, Side::Low},
    {"whisper", false, Side::Low, Side::Low},      {"mount", false, Side::Low, Side::Low},
    {"affects", false, Side::Low, Side::Low},      {"system", true, Side::Low, Side::Low},
    {"autoAttack", false, Side::None, Side::High}, {"autoattack", false, Side::None, Side::High},
    {"quick", true, Side::None, Side::High},       {"help272", false, Side::Low, Side::Low},
    {"progress273", false, Side::Low, Side::Low},
};

// With start -160, length 1600 and a canvas of 1280, Low shifts by -160, Middle by 0 and High by
// 160.
float Shift(Side side, float start, float length, float canvasLength) {
  switch (side) {
    case Side::Low:
      return start;
    case Side::Middle:
      return start + (length - canvasLength) / 2;
    case Side::High:
      return start + length - canvasLength;
    case Side::None:
      break;
  }
  return 0;
}

}  // namespace

Vec2 QzAndroidCanvas::Offset(std::string_view element, const Rect& safe) {
  for (const Anchoring& a : anchorings)
    if (a.prefix ? element.starts_with(a.element) : element == a.element)
      return {Shift(a.across, safe.x, safe.width, canvas.x), Shift(a.down, safe.y, safe.height, canvas.y)};
  return {0, 0};
}

Rect QzAndroidCanvas::Place(std::string_view element, const Rect& box, const Rect& safe) {
  const Vec2 shift = Offset(element, safe);
  const float width = std::min(box.width, safe.width), height = std::min(box.height, safe.height);
  // The inner max keeps the upper limit from falling below the lower one, which std::clamp doesn't
  // allow, even by rounding.
  return {std::clamp(box.x + shift.x, safe.x, std::max(safe.x, safe.Right() - width)),
          std::clamp(box.y + shift.y, safe.y, std::max(safe.y, safe.Bottom() - height)), width, height};
}

Rect QzAndroidCanvas::Bottom(const Rect& safe) {
  return {safe.x, safe.Bottom() - bottomStrip, safe.width, bottomStrip};
}

// ---- The canvas of the running game

const QzCanvasLayout::Frame& CurrentUICanvas() {
  UiKit& kit = UiKit::Now();
  CanvasState& state = kit.canvas;
  // All callers in a frame get the same measurements; the reference points into the state that a
  // later frame overwrites.
  if (state.canvasFrameNumber == kit.Frame()) return state.cachedCanvas;
  const Input& input = kit.GetEngine().input;
  const auto& touchable = kit.questions.SurfaceTouch249;
  state.cachedCanvas = state.displayPolicyV139.Observe(
      Vec2(input.ScreenSize()), touchable ? touchable() : input.SafeArea(), KeyboardOpen(), kit.Clock());
  state.canvasFrameNumber = kit.Frame();
  return state.cachedCanvas;
}

Rect SafeCanvas() { return QzAndroidCanvas::Safe(CurrentUICanvas()); }
Rect FullCanvas() { return QzAndroidCanvas::Full(CurrentUICanvas()); }

float Hairline() {
  const float scale = CurrentUICanvas().scale;
  // A scale of 1.5 rounds to 2 pixels, 1.33 units; at 0.4 it is still 1 pixel, 2.5 units.
  return std::max(1.0f, std::round(scale)) / scale;
}

Rect InsideHairline(const Rect& r) {
  const float line = Hairline();
  return {r.x + line, r.y + line, r.width - 2 * line, r.height - 2 * line};
}

// While the on-screen keyboard is up, the canvas keeps to a screen that is taller than the real one. Both
// have their upper edge in common.
Vec2 ScreenToUI(Vec2 point) {
  const QzCanvasLayout::Frame& frame = CurrentUICanvas();
  // If the canvas keeps to a height of 1080 and the real screen has 700, 380 is added: y counts
  // from the bottom, and only so the upper edges meet.
  const float hidden = frame.screenHeight - static_cast<float>(UiKit::Now().GetEngine().input.ScreenSize().y);
  return frame.ToUI({point.x, point.y + hidden});
}

bool CanvasInputBlocked() {
  UiKit& kit = UiKit::Now();
  return kit.canvas.gestureEpoch.Blocks(kit.Clock()) || kit.overlays.AllCovered();
}

void PrepareUICanvas() {
  CanvasState& state = UiKit::Now().canvas;
  // The exchange clears the request, so that the control is let go once for each change.
  if (std::exchange(state.canvasClearHotControl, false)) gui::ReleaseHotControl();
  gui::SetCanvas(CurrentUICanvas().Matrix());
}

void PollUICanvasGeometry() {
  UiKit& kit = UiKit::Now();
  const Input& input = kit.GetEngine().input;
  const bool pointer = !input.Touches().empty() || input.GetMouse().Held();
  if (!kit.canvas.gestureEpoch.Observe(CurrentUICanvas(), pointer, input.GetMouse().Released(), kit.Clock()))
    return;
  // Only noted here and carried out by PrepareUICanvas, within an interface pass.
  kit.canvas.canvasClearHotControl = true;
  ResetPanelGesture();
  for (const auto& letGo : kit.canvas.whenItChanges) letGo();
}
