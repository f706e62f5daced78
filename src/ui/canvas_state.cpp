/*
 * Steadies the canvas around a change of the screen. One observer holds the last frame while the
 * screen merely gets lower during or shortly after keyboard use; the other compares frames from
 * pass to pass and blocks gestures after a change.
 */
#include "ui/canvas_state.h"

#include <cmath>

#include "ui/safe_area.h"

namespace {

constexpr double keyboardGoes = 0.35, settling = 0.2;  // s
constexpr float sameSize = 2;                          // pixels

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
  const bool changed = initialized && frame != previous;
  initialized = true;
  previous = frame;
  // A change with the finger down waits until it is up, then blocks 0.2 s more: first seen up at
  // 5.0, it blocks until 5.2.
  if (changed)
    waitRelease = pointer || released;
  else if (!waitRelease || pointer || released)
    return false;
  else
    waitRelease = false;
  blockedUntil = now + settling;
  return changed;
}
