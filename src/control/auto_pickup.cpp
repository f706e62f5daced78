/*
 * Keeps automatic pickup going: while the character's switch is on, the poll asks the server for a
 * pickup again and again, and the server does the rest. The HUD button and the one on the system
 * pages both end in ToggleAutoPickup(), which changes the stored switch that the poll reads at its
 * next call.
 */
#include "control/auto_pickup.h"

#include "control/control.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "platform/platform.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr double tickPause = 0.1;  // s between two requests
constexpr float withRange = 300, rangeWidth = 98, rangeGap = 6;

// Of what is picked up, as far as the server has told it.
std::string_view PickupRangeHint200(const QzSystems* systems) {
  if (!systems || !systems->pickup.settingsKnown)
    return LL(" · a hatókört a szerver ellenőrzi", " · range is checked by the server");
  return systems->pickup.plusEnabled ? LL(" · bővített hatókör", " · extended range")
                                     : LL(" · normál hatókör", " · normal range");
}

}  // namespace

bool AutoPickup::Ready() const { return !game.offline && game.InWorld() && !game.state->main->dead; }

void AutoPickup::PersistentPickupPoll239() {
  const double now = game.GetEngine().clock.Now();
  // The pause is the cheapest test and comes first. nextTick moves on only when a request goes
  // out, so after a hindrance has passed the next frame may send at once.
  if (now < nextTick || !game.WorldShows() || game.platform->Away() || !wanted.On() || !Ready() ||
      !game.control->automation.AutoPickupAllowed())
    return;
  nextTick = now + tickPause;
  game.session->SystemAction("auto_pickup_tick", {LowBits(game.state->worldEpoch)});
}

void AutoPickup::ToggleAutoPickup() {
  const bool ready = Ready();
  // Switching on needs a living character in the world, switching off doesn't. On() is read again
  // below because Set() stores nothing when no character plays.
  wanted.Set(!wanted.On() && ready);
  if (wanted.On())
    SetMessage(std::string(LL("Automatikus felszedés bekapcsolva", "Auto pickup enabled")) +
               std::string(PickupRangeHint200(game.systems.get())));
  else if (ready)
    SetMessage(LL("Automatikus felszedés kikapcsolva.", "Auto pickup disabled."));
  else
    SetMessage(LL("Az automatikus felszedéshez élő karakterrel lépj be a pályára.",
                  "Enter the world with a living character to enable auto pickup."));
}

void AutoPickup::AutoPickupGUI() {
  const Rect r = game.hud->HudRect("pickup");
  const HudTint tint = game.hud->PaintHud("pickup", r);
  if (Texture* art = ContentImage("ui/premium-v109/pickup.png")) gui::Picture(r, art, gui::Fit::Inside);
  if (wanted.On()) ReadableVitalText({r.x - 8, r.Bottom(), r.width + 16, 17}, "AUTO", 11);
  if (UiHitAreaV158(r)) ToggleAutoPickup();
}

void AutoPickup::AutoPickupSystemButton(const Rect& rect) {
  const bool on = wanted.On(), allowed = !PanelGestureBlocksClick(), ranged = rect.width >= withRange;
  // From a width of 300 the row is shared with the range button: 300 - 98 - 6 leaves 196 for the
  // switch.
  const Rect own{rect.x, rect.y, ranged ? rect.width - rangeWidth - rangeGap : rect.width, rect.height};
  const std::string text =
      Phrase(LL("Tárgyfelszedő: {}", "Auto pickup: {}"), on ? LL("BE", "ON") : LL("KI", "OFF"));
  // A switch that is on stays usable even when Ready() fails, so that it can be turned off.
  if (SystemTab(own, text, on, allowed && (on || Ready()))) ToggleAutoPickup();
  if (ranged && SystemTab({rect.Right() - rangeWidth, rect.y, rangeWidth, rect.height},
                          LL("Hatókör", "Range"), false, allowed))
    OpenPanel("Tárgyfelszedő beállításai");
}
