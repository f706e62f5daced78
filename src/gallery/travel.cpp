#include <algorithm>

#include "gallery/moments.h"
#include "game/game.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/panels.h"

namespace {

constexpr double serverAnswers = 1, worldLoads = 6;  // s

void Select(QzMorvGame& game, int type) {
  const auto being = std::ranges::find(game.state->actors, type, &QzActorSnapshot::type);
  game.session->Target(being->id);
}

// How it looks while the server has other things to do.
void Tell(QzMorvGame& game, void (*change)(QzSystems& systems)) {
  auto systems = std::make_shared<QzSystems>(*game.systems);
  change(*systems);
  game.StandInDocuments().systems = systems;
}

const Moment moments[] = {
    {"travel-waiting",
     [](QzMorvGame& game) {
       OpenPanel("Teleport");
       Tell(game, [](QzSystems& systems) { systems.teleports.clear(); });
     }},
    {"travel-maps", [](QzMorvGame& game) { Press(game, "Javorn"); }, serverAnswers},
    {"travel-closed", [](QzMorvGame& game) { Press(game, "Mount Solvar"); }},
    {"travel-catacombs", [](QzMorvGame& game) { Press(game, "Catacombs"); }},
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
       DropPanel();
       Select(game, ActorType::stone);
     },
     serverAnswers},
    {"travel-target-waiting", [](QzMorvGame& game) { Press(game, "Drops"); }},
    {"travel-target-drops", [](QzMorvGame&) {}, serverAnswers},
    {"travel-target-chosen", [](QzMorvGame& game) { Press(game, "Golden stone"); }},
    {"travel-under-way",
     [](QzMorvGame& game) {
       OpenPanel("Teleport");
       Press(game, "Javorn");
       Tell(game, [](QzSystems& systems) { systems.teleportPending = true; });
     }},
    {"travel-blocked",
     [](QzMorvGame& game) {
       Wait(game, serverAnswers);
       Press(game, "Jungle Empire");
       Press(game, "Travel here");
     },
     worldLoads},
    {"travel-blocked-leaving", [](QzMorvGame& game) { Press(game, "Return to capital"); }},
    {"travel-cove",
     [](QzMorvGame& game) {
       Wait(game, worldLoads);
       OpenPanel("Teleport");
       Press(game, "Javorn");
       Press(game, "Travel here");
     },
     worldLoads},
};

}  // namespace

std::span<const Moment> TravelMoments() { return moments; }
