/*
 * Answers whether the character may act by itself, from what is open and the state of the player.
 * WorldAllowed() holds the common conditions, MayAct() adds that no item move is waiting, and
 * AutomationAllowed() adds that no NPC is selected. It stores nothing, so the answers hold just
 * for the moment of the call.
 */
#include "control/automation.h"

#include <algorithm>

#include "control/control.h"
#include "control/control_carry.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "inventory/item_moves.h"
#include "platform/platform.h"
#include "session/shop_document.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/kit.h"

namespace {
constexpr std::string_view functionPanels[] = {"Rendszerek", "Speciális funkciók", "Egyszerű irányítás",
                                               "Special functions"};

// Other players' questions don't: anybody could stop a fight with one.
bool Stops(const Overlays& overlays) { return overlays.HoldPlayer() && !overlays.Hides(); }
}  // namespace

bool Automation::AutoPanelAllowedV155() const {
  return game.WorldShows() && !game.state->main->dead && !game.platform->HoldsThePlayer() &&
         !game.platform->Away() && !Stops(game.ui->overlays);
}

bool Automation::WorldAllowed(std::string_view panel) const {
  return game.InWorld() && !game.state->main->dead && !game.platform->HoldsThePlayer() &&
         !Stops(game.ui->overlays) && !(game.shop && game.shop->open) &&
         !(game.systems && game.systems->exchange.open) &&
         (panel.empty() || QzInventoryControlCarry::Passive(panel));
}

// What the server does with a thing that is being moved must not meet other changes of the bags.
bool Automation::MayAct(std::string_view panel) const {
  return WorldAllowed(panel) && !game.items->moves->MoveWaits();
}

bool Automation::AutomationAllowed() const {
  return !game.control->selection.SelectedNpc() && MayAct(game.panel);
}

bool Automation::AutoPickupAllowed() const {
  const bool functions = std::ranges::find(functionPanels, game.panel) != std::end(functionPanels);
  // On the pages of functions the panel is passed as empty, because its own name would have to be
  // a passive one. A selected NPC doesn't matter there either.
  return functions ? MayAct("") : AutomationAllowed();
}

// Attacking goes by the looser rule, which ignores the open panel; farming needs the strict one
// and a run that the server calls active.
bool Automation::Acts() const {
  const Control& control = *game.control;
  return (control.autoAttack.Running() && AutoPanelAllowedV155()) ||
         (control.farm.Counted().active && AutomationAllowed());
}
