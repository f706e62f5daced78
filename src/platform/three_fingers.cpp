/*
 * Opens the settings panel once three still fingers have rested on the open world for 1.5 seconds.
 * Poll must be called repeatedly, as it measures from the first call at which Rest holds, and a
 * break clears the count.
 */
#include "platform/three_fingers.h"

#include <algorithm>

#include "control/control.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {
constexpr double hold = 1.5;  // s
}

bool ThreeFingers::Rest() const {
  const Control& control = *game.control;
  const auto touches = game.GetEngine().input.Touches();
  return game.WorldShows() && !game.state->main->dead && touches.size() == 3 && !control.HoldsButton() &&
         std::ranges::all_of(touches, [&](const Touch& touch) {
           const Vec2 point = ScreenToUI(touch.position);
           const bool onPanel = !game.panel.empty() && PanelBounds().Contains(point);
           return touch.phase == TouchPhase::Stationary && control.WorldPoint(point) && !onPanel;
         });
}

void ThreeFingers::Poll() {
  if (!Rest()) return escapeHoldAt.reset();
  const double now = game.GetEngine().clock.Now();
  if (!escapeHoldAt) escapeHoldAt = now;
  if (now - *escapeHoldAt < hold) return;
  // Starts a new hold, so the next poll doesn't open the panel again.
  escapeHoldAt = now;
  OpenPanel("Beállítások");
}
