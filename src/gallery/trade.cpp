/*
 * Plays a trade with the actor Anna, from tapping her to accepting the offers, as a table of named
 * steps. The steps build on one another in the table's order: gold is typed into the editor once
 * the trade has been started, and acceptance comes after things were added. Anna and the items are
 * looked up in the game's present state whenever a step needs them.
 */
#include "commerce/trade.h"

#include <algorithm>

#include "actors/actors.h"
#include "commerce/commerce.h"
#include "commerce/handing_over.h"
#include "commerce/offer_editor.h"
#include "control/control.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "session/world_document.h"
#include "social/social.h"
#include "ui/panels.h"

namespace {

constexpr int sword = 13, potion = 1'101'001;

// Anna has to be among the actors, as the search result is dereferenced directly; the reference
// lasts no longer than the list it points into.
const QzActorSnapshot& Anna(const QzMorvGame& game) {
  return *std::ranges::find(game.state->actors, "Anna", &QzActorSnapshot::name);
}
const QzItemState& Find(const QzMorvGame& game, int64_t vnum) {
  return *std::ranges::find(game.inventory->items, vnum, &QzItemState::vnum);
}

const Moment moments[] = {
    {"trade-player",
     [](QzMorvGame& game) {
       DropPanel();
       game.control->selection.PlayerTappedV166(Anna(game));
     },
     1},
    {"trade-duel", [](QzMorvGame& game) { game.social->actions.PlayerActionV166("duel"); }, 1},
    {"trade-hand-over",
     [](QzMorvGame& game) { game.commerce->handingOver->Give(Find(game, potion), Anna(game)); }},
    {"trade-waits", [](QzMorvGame& game) { game.commerce->trade->StartTrade(Anna(game)); }, 0.5},
    {"trade-proposed", [](QzMorvGame&) {}, 2.5},
    {"trade-things", [](QzMorvGame& game) { game.commerce->trade->editor->ChooseItem(); }},
    {"trade-yang", [](QzMorvGame& game) { game.commerce->trade->editor->TypeGold(1500); }},
    {"trade-offers",
     [](QzMorvGame& game) {
       // Both revisions are read at the moment of asking. The cell fills the low 16 bits and its
       // window the bits above, so cell 5 goes out as 5 + carried * 65536.
       game.session->SystemAction("trade_add", {game.systems->exchange.revision, game.inventory->revision,
                                                Find(game, sword).cell | ItemWindow::carried << 16, 0});
       OpenPanel("Kereskedés");
     },
     4},
    {"trade-item", [](QzMorvGame& game) { Press(game, "Storm sword+3"); }},
    {"trade-accepted",
     [](QzMorvGame& game) {
       OpenPanel("Kereskedés");
       game.session->SystemAction("trade_accept", {game.systems->exchange.revision});
     },
     1},
};

}  // namespace

std::span<const Moment> TradeMoments() { return moments; }
