/*
 * Plays Uriel's trials from the invitation to the last card, stage by stage: riddle, wheel, die,
 * cups and cards. The stage told by the systems' document decides what is pressed next, and PlayTo
 * repeats this until the wanted stage is reached, however many rounds that takes. The right riddle
 * answer and the right cup are worked out from the same rules and data that the game uses, so
 * these two steps don't depend on luck.
 */
#include "companions/trial_list.h"
#include "development/trial_motions.h"
#include "development/trial_rules.h"
#include "engine/gui/gui_probe.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "session/systems_document.h"
#include "ui/panels.h"
#include "ui/phrase.h"

namespace {

namespace Step = TrialStep;

constexpr double outcome = 7;  // s that the longest is seen for

const QzTrialState& Told(const QzMorvGame& game) { return game.systems->trial; }

void TalkToUriel(QzMorvGame& game) { TalkTo(game, "Uriel", "Put me to the test!"); }

void Begin(const QzMorvGame& game) {
  Wait(game, 1);  // it is read first
  Press(game, "Start a new round · 5 seals");
}

void Answer(const QzMorvGame& game) {
  // Places in the interface's coordinates: the answers lie 57 apart from 427 down, so the answer
  // with index 2 is tapped at 427 + 2 * 57 = 541. A change of the panel's layout has to be
  // followed here.
  constexpr float first = 427, next = 57;
  const int right = practiceRiddles[Told(game).question].right;
  GuiProbe(game.GetEngine()).Tap({653, first + next * static_cast<float>(right)});
}

// Follows the swaps of this round to find where the cup chosen at the start has ended up. Slots
// count from 0 and labels from 1: if it now stands in slot 2, "Cup 3" is pressed.
void ChooseCup(const QzMorvGame& game) {
  const QzTrialState& told = Told(game);
  const std::vector<int> slots = TrialCupGame::Slots(TrialCups(told.round), told.swaps);
  Press(game, Phrase("Cup {}", slots[size_t(told.initial)] + 1));
}

// The die may fail, so this can take several rounds.
void PlayTo(QzMorvGame& game, int step) {
  // The stage is tested before anything is pressed, so nothing happens if the game is there
  // already. A stage without a case of its own begins a new round, which is also the way on after
  // a failed one.
  while (Told(game).stage != step) {
    switch (Told(game).stage) {
      case Step::quiz:
        Answer(game);
        break;
      case Step::wheel:
        Press(game, "Spin the wheel");
        break;
      case Step::die:
        Press(game, "Roll the die");
        break;
      case Step::cups:
        // The cups have to finish moving before one can be chosen.
        Wait(game, TrialCupGame::lasts);
        ChooseCup(game);
        break;
      default:
        Begin(game);
    }
    // Lets the outcome play to its end, so that the next turn of the loop reads the new stage and
    // doesn't press the same thing twice.
    Wait(game, outcome);
  }
}

const Moment moments[] = {
    {"trials-invitation", [](QzMorvGame&) { OpenPanel("Uriel próbái"); }},
    {"trials-before", TalkToUriel, 1},
    {"trials-riddle", [](QzMorvGame& game) { Begin(game); }, 2.5},
    {"trials-right-answer", [](QzMorvGame& game) { Answer(game); }, 1},
    {"trials-wheel", [](QzMorvGame& game) { PlayTo(game, Step::wheel); }},
    {"trials-wheel-turns", [](QzMorvGame& game) { Press(game, "Spin the wheel"); }, 2},
    {"trials-wheel-stops", [](QzMorvGame&) {}, 2.9},
    {"trials-die", [](QzMorvGame& game) { PlayTo(game, Step::die); }, 2},
    {"trials-die-rolls", [](QzMorvGame& game) { Press(game, "Roll the die"); }, 1.1},
    {"trials-die-lies", [](QzMorvGame&) {}, 1.2},
    {"trials-cups-move", [](QzMorvGame& game) { PlayTo(game, Step::cups); }, outcome},
    {"trials-cups-stand", [](QzMorvGame&) {}, TrialCupGame::lasts},
    {"trials-cup-lifted", [](QzMorvGame& game) { ChooseCup(game); }, 1.8},
    {"trials-cups-begin", [](QzMorvGame&) {}, 2.5},
    {"trials-cards", [](QzMorvGame& game) { PlayTo(game, Step::cards); }},
    {"trials-card-turns", [](QzMorvGame& game) { Press(game, "Card 3"); }, 1},
    {"trials-end",
     [](QzMorvGame& game) {
       Wait(game, 1);  // it is seen first
       Press(game, "Card 10");
     },
     4},
};

}  // namespace

std::span<const Moment> TrialMoments() { return moments; }
