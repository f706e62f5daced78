/*
 * Leads through the travel panel, the dungeon panel with its drops, the drops of a selected
 * target, and two journeys, one of which is blocked. Nearly all of it is done by pressing labels,
 * so a step depends on the panel and page that the steps before it left open. Steps that do
 * nothing let time pass, so that an answer or a world can arrive.
 */
#include <algorithm>

#include "engine/gui/gui_probe.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/panels.h"

namespace {

constexpr double serverAnswers = 1, worldLoads = 6;  // s

// Targets the first actor of that type in the list's order; there has to be one, as its id is read
// straight away.
void Select(QzMorvGame& game, int type) {
  const auto being = std::ranges::find(game.state->actors, type, &QzActorSnapshot::type);
  game.session->Target(being->id);
}

// The destination is pressed before the button that sets out, since the button goes by what is
// chosen in the panel.
void SetOut(QzMorvGame& game, std::string_view destination) {
  OpenPanel("Teleport");
  Press(game, destination);
  Press(game, "Travel here");
}

const Moment moments[] = {
    {"travel-maps",
     [](QzMorvGame& game) {
       OpenPanel("Teleport");
       Press(game, "Javorn");
     }},
    {"travel-closed", [](QzMorvGame& game) { Press(game, "Mount Solvar"); }},
    {"travel-catacombs", [](QzMorvGame& game) { Press(game, "Catacombs"); }},
    {"travel-nothing-found",
     [](QzMorvGame& game) {
       // The search field is pressed first so that it has the focus when the text is typed.
       Press(game, "Find a destination…");
       GuiProbe(game.GetEngine()).Type("Xyz");
     }},
    {"travel-dungeons", [](QzMorvGame&) { OpenPanel("Dungeonok"); }},
    {"travel-dungeons-npc",
     [](QzMorvGame& game) {
       Press(game, "Next ›");
       Press(game, "Treasures of Horus");
     }},
    {"travel-drops",
     [](QzMorvGame& game) {
       Press(game, "‹ Previous");
       Press(game, "Possible drops  ›");
     }},
    {"travel-drops-chosen", [](QzMorvGame& game) { Press(game, "Large healing potion"); }},
    {"travel-drops-unknown",
     [](QzMorvGame& game) {
       Press(game, "‹ Back to destinations");
       Press(game, "Ice Hunt");
       Press(game, "Possible drops  ›");
     }},
    {"travel-target",
     [](QzMorvGame& game) {
       // The panel of the steps before has to go, so that the target is seen in the world.
       DropPanel();
       Select(game, ActorType::stone);
     },
     serverAnswers},
    {"travel-target-waiting", [](QzMorvGame& game) { Press(game, "Drops"); }},
    {"travel-target-drops", [](QzMorvGame&) {}, serverAnswers},
    {"travel-target-chosen", [](QzMorvGame& game) { Press(game, "Golden stone"); }},
    {"travel-under-way",
     [](QzMorvGame& game) {
       SetOut(game, "Javorn");
       // Setting out comes first and the panel is opened again afterwards, to show it during the
       // journey. Half a second is well under the 6 s allowed for a world to load; the next step
       // waits for the rest.
       OpenPanel("Teleport");
     },
     0.5},
    {"travel-cove", [](QzMorvGame&) {}, worldLoads},
    {"travel-blocked", [](QzMorvGame& game) { SetOut(game, "Jungle Empire"); }, worldLoads},
    {"travel-blocked-leaving", [](QzMorvGame& game) { Press(game, "Return to capital"); }},
};

}  // namespace

std::span<const Moment> TravelMoments() { return moments; }
