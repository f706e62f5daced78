#include "ui/canvas_state.h"

#include <cmath>

namespace {

constexpr double keyboardGoes = 0.35, settling = 0.2;  // s
constexpr float sameSize = 2;                          // pixels

bool IsLength(float pixels) { return std::isfinite(pixels) && pixels > 0; }

bool Same(const QzCanvasLayout::Frame& a, const QzCanvasLayout::Frame& b) {
  return a.screenWidth == b.screenWidth && a.screenHeight == b.screenHeight && a.safeX == b.safeX &&
         a.safeY == b.safeY && a.safeWidth == b.safeWidth && a.safeHeight == b.safeHeight;
}

}  // namespace

QzCanvasLayout::Frame QzDisplayPolicyV139::Observe(Vec2 screen, const Rect& newSafe, bool keyboard,
                                                   double now) {
  if (!IsLength(screen.x) || !IsLength(screen.y)) return {};
  if (keyboard) releaseAfter = now + keyboardGoes;
  const bool onlyLower = std::abs(screen.x - width) <= sameSize && screen.y <= height + sameSize;
  if (!known || !onlyLower || !(keyboard || now < releaseAfter)) {
    known = true;
    width = screen.x, height = screen.y;
    safe = newSafe;
  }
  return {{width, height}, safe};
}

bool QzCanvasGestureEpoch::Observe(const QzCanvasLayout::Frame& frame, bool pointer, bool released,
                                   double now) {
  const bool changed = initialized && !Same(frame, previous);
  initialized = true;
  previous = frame;
  if (changed)
    waitRelease = pointer || released;
  else if (!waitRelease || pointer || released)
    return false;
  else
    waitRelease = false;
  blockedUntil = now + settling;
  return changed;
}
