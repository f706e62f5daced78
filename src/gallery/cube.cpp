/*
 * Leads through an exchange with Sel-Vorong for the pictures: choosing a recipe, reviewing it,
 * confirming it and waiting for the result. The entries of the table that CubeMoments returns rest
 * on the state the earlier ones left, down to the price on the confirming button. The times beside
 * them decide how far the exchange has got when the picture is taken.
 */
#include "engine/gui/gui_probe.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "session/systems_document.h"
#include "ui/panels.h"

namespace {

void TalkToSel(QzMorvGame& game) { TalkTo(game, "Sel-Vorong", "What can you make of my things?"); }

void Review(QzMorvGame& game) {
  Wait(game, 1);  // it is read first
  Press(game, "Review exchange");
}

const Moment moments[] = {
    {"cube-closed", [](QzMorvGame&) { OpenPanel("Átváltó"); }},
    {"cube-recipes", TalkToSel, 1.5},
    {"cube-kinds", [](QzMorvGame& game) { Press(game, "Item type ▾"); }},
    {"cube-swords", [](QzMorvGame& game) { Press(game, "Swords"); }},
    {"cube-missing",
     [](QzMorvGame& game) {
       Press(game, "Next ›");
       Press(game, "Storm sword+8");
     }},
    {"cube-my-equipment",
     [](QzMorvGame& game) {
       Press(game, "Swords");
       Press(game, "All recipes");
       Press(game, "My equipment");
     }},
    {"cube-reviewed", Review, 1},
    {"cube-sent", [](QzMorvGame& game) { Press(game, "Confirm · 6,000 Yang"); }, 0.2},
    {"cube-result", [](QzMorvGame&) {}, 2.5},
    {"cube-nothing-found",
     [](QzMorvGame& game) {
       // The field is found by its place, not by a label, so the point must follow the layout.
       GuiProbe screen(game.GetEngine());
       screen.Tap({727, 236});
       screen.Type("Xyz");
     }},
};

}  // namespace

std::span<const Moment> CubeMoments() { return moments; }
