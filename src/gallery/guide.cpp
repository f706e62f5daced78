/*
 * Plays through the guide, the tour and the starter offers as a list of scenes that SaveMoments
 * sets and photographs in order. An entry presses buttons or calls the support code, then gives
 * the seconds to wait before its picture. Many entries go on from the screen the one before left,
 * so moving or removing one changes what the later ones find.
 */
#include "gallery/moments.h"
#include "game/game.h"
#include "support/knowledge_guide.h"
#include "support/support.h"
#include "ui/panels.h"

namespace {

constexpr double serverAnswers = 3.5, figureComes = 1;  // s

// The pause before each press runs on the game clock, so a step has half a second to appear before
// it is left.
void Next(QzMorvGame& game, int steps) {
  for (int i = 0; i < steps; ++i) {
    Wait(game, 0.5);
    Press(game, "Next ›");
  }
}

// The tour entries count their steps from the entry before: 2, 1, 1, 2, 5, 2 and 2 make 15 presses
// from tour-first to tour-chat. A step added to the tour shifts the entries after it.
const Moment moments[] = {
    {"guide-topics", [](QzMorvGame&) { OpenPanel(KnowledgeGuide::panel); }, figureComes},
    {"guide-topic-person",
     [](QzMorvGame& game) {
       game.support->guide->OpenTopic("smith");
       Wait(game, serverAnswers);
     },
     figureComes},
    {"guide-topic-item", [](QzMorvGame& game) { Press(game, "Amber resin"); }, figureComes},
    {"guide-topic-tasks", [](QzMorvGame& game) { game.support->guide->OpenTopic("first_steps"); },
     figureComes},
    {"guide-upgrades", [](QzMorvGame& game) { Press(game, "Equipment upgrades"); }},
    {"guide-upgrade", [](QzMorvGame& game) { Press(game, "Details"); }},
    {"guide-item", [](QzMorvGame& game) { Press(game, "Iron ore"); }, figureComes},
    {"tour-first",
     [](QzMorvGame& game) {
       DropPanel();
       game.support->RestartPlayerTourV165();
     },
     1},
    {"tour-skills", [](QzMorvGame& game) { Next(game, 2); }, 1},
    {"tour-quick-slots", [](QzMorvGame& game) { Next(game, 1); }, 1},
    {"tour-vitals", [](QzMorvGame& game) { Next(game, 1); }, 1},
    {"tour-map", [](QzMorvGame& game) { Next(game, 2); }, 1},
    {"tour-special-bag", [](QzMorvGame& game) { Next(game, 5); }, 1},
    {"tour-points", [](QzMorvGame& game) { Next(game, 2); }, 1},
    {"tour-chat", [](QzMorvGame& game) { Next(game, 2); }, 1},
    {"starter-friends",
     [](QzMorvGame& game) {
       // The tour is still on the screen here, so it is skipped before the offers are switched on.
       Press(game, "Skip");
       game.support->offers = true;
       Wait(game, 4);
     }},
    {"starter-friends-open", [](QzMorvGame& game) { Press(game, "Open ›"); }, 1},
    {"starter-bags",
     [](QzMorvGame& game) {
       Next(game, 3);
       Wait(game, 1);
       Press(game, "Open ›");
     },
     1},
    {"starter-elixir",
     [](QzMorvGame& game) {
       Next(game, 1);
       Wait(game, 1);
       Press(game, "Open ›");
     },
     1},
    {"starter-elixir-works", [](QzMorvGame& game) { Press(game, "Use your own item"); }, 1},
};

}  // namespace

std::span<const Moment> GuideMoments() { return moments; }
