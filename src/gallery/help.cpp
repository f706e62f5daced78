/*
 * Holds a conversation with the helper, from the welcome through answers and a handoff to the
 * staff, and ends with two questions in Hungarian. The entries share one conversation until
 * InHungarian starts it over, so the handoff entries must keep their order. Two clocks matter:
 * Wait counts game time, while the desk needs real time.
 */
#include <chrono>
#include <thread>

#include "gallery/moments.h"
#include "game/game.h"
#include "support/helper.h"
#include "support/support.h"
#include "ui/panels.h"

namespace {

constexpr double answered = 45;  // s, by the staff

void Ask(QzMorvGame& game, const char* question) {
  game.support->helper->HelpAsk272(question);
  Wait(game, 0.5);
}

// The desk answers in its own time, however fast the frames are.
void WaitForDesk(QzMorvGame& game) {
  // Gives up quietly after 500 rounds, which is at least 5 s of real sleep. The short Wait draws
  // frames in between, so the game goes on while the desk works.
  for (int i = 0; i < 500 && game.support->helper->Busy(); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    Wait(game, 0.01);
  }
}

// SaveMoments puts English back before each entry, so an entry that asks in Hungarian has to call
// this itself. The language is set before StartOver, so that the new conversation begins in it.
void InHungarian(QzMorvGame& game) {
  game.language = "hu";
  Wait(game, 0.5);
  game.support->helper->StartOver();
  Wait(game, 0.5);
}

const Moment moments[] = {
    {"help-hud",
     [](QzMorvGame& game) {
       while (!game.panel.empty()) TryCloseJourneyPanel();
     }},
    {"help-welcome", [](QzMorvGame&) { OpenPanel(Helper::panel); }, 0.5},
    {"help-answer", [](QzMorvGame& game) { Ask(game, "where do i get a hrose"); }},
    {"help-person", [](QzMorvGame& game) { Ask(game, "Where is Kloé?"); }, 2},
    {"help-choices", [](QzMorvGame& game) { Ask(game, "what do wild dogs drop"); }},
    {"help-handoff", [](QzMorvGame& game) { Ask(game, "my sword has vanished since this morning"); }},
    {"help-review", [](QzMorvGame& game) { Press(game, "Request staff"); }, 0.5},
    {"help-saved",
     [](QzMorvGame& game) {
       Press(game, "Confirm handoff");
       WaitForDesk(game);
     },
     0.5},
    {"help-replied",
     [](QzMorvGame& game) {
       Wait(game, answered);
       WaitForDesk(game);
     },
     0.5},
    {"help-magyarul",
     [](QzMorvGame& game) {
       game.support->helper->ShowCases(false);
       InHungarian(game);
       Ask(game, "hol van a kovacs");
     },
     2},
    {"help-fejlodes",
     [](QzMorvGame& game) {
       InHungarian(game);
       Ask(game, "Hol fejlődjek?");
     }},
};

}  // namespace

std::span<const Moment> HelpMoments() { return moments; }
