/*
 * Follows a lone finger each frame and remembers whether it has strayed too far to be a tap.
 */
#include "ui/browse_tap.h"

#include <cmath>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "ui/kit.h"

namespace {

constexpr float tapMoves = 12;  // units; what moves so far isn't a tap

bool IsPoint(Vec2 p) { return std::isfinite(p.x) && std::isfinite(p.y); }

}  // namespace

void QzBrowseTap245::Down(Vec2 point) {
  start = point;
  moved = false;
}

void QzBrowseTap245::Move(Vec2 point) {
  // Once set it stays set, even when the finger returns; a NaN distance would compare as false,
  // hence IsPoint.
  moved = moved || !IsPoint(point) || glm::distance(point, start) >= tapMoves;
}

void BrowsePoll245() {
  UiKit& kit = UiKit::Now();
  QzBrowseTap245& tap = kit.browseTap245;
  const auto touches = kit.GetEngine().input.FreeTouches();
  if (touches.size() != 1) {
    // A second finger spoils the tap for the one that remains, too.
    tap.moved = !touches.empty();
    return;
  }
  const Vec2 point = ScreenToUI(touches[0].position);
  if (touches[0].phase == TouchPhase::Began) tap.Down(point);
  tap.Move(point);
}
