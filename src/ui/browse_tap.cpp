#include "ui/browse_tap.h"

#include <cmath>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "ui/kit.h"

namespace {

constexpr float tapMoves = 12;  // units; what moves so far isn't a tap

bool IsPoint(Vec2 p) { return std::isfinite(p.x) && std::isfinite(p.y); }

}  // namespace

void QzBrowseTap245::Reset() {
  finger = -1;
  context.clear();
  moved = false;
}

bool QzBrowseTap245::Owns(int ofFinger, int control, std::string_view inContext) const {
  return finger >= 0 && finger == ofFinger && id == control && context == inContext;
}

void QzBrowseTap245::Down(int newFinger, int control, std::string_view inContext, Vec2 point, bool enabled) {
  if (finger >= 0 || newFinger < 0 || !enabled || !IsPoint(point)) return;
  finger = newFinger;
  id = control;
  context = inContext;
  start = point;
  moved = false;
}

void QzBrowseTap245::Move(Vec2 point) {
  moved = moved || !IsPoint(point) || glm::distance(point, start) >= tapMoves;
}

bool QzBrowseTap245::Up(int ofFinger, int control, std::string_view inContext, Vec2 point, bool inside,
                        bool enabled, bool cancelled) {
  if (finger < 0 || finger != ofFinger || id != control) return false;
  Move(point);
  const bool counts = !cancelled && inside && enabled && !moved && context == inContext;
  Reset();
  return counts;
}

void BrowsePoll245() {
  UiKit& kit = UiKit::Now();
  const auto touches = kit.GetEngine().input.Touches();
  if (touches.size() != 1 || touches[0].phase == TouchPhase::Cancelled) kit.browseTap245.Reset();
}
