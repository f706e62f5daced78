/*
 * Follows the nursery journal, the pirate chronicle and Yonah's lessons, pressing what a player
 * would press and waiting for the server between steps. Entries that do nothing but wait show the
 * same screen once the answer has come. The later lesson pictures are not played: Tell puts
 * made-up progress into the systems document.
 */
#include "gallery/moments.h"
#include "game/game.h"
#include "quests/quests.h"
#include "session/systems_document.h"
#include "ui/panels.h"

namespace {

constexpr double serverAnswers = 1.5;  // s

// How far the lessons are. Learning it all would take minutes.
void Tell(QzMorvGame& game, QzJournalYonah lessons) {
  // These two flags are set for each caller, so an entry names only what differs. Fields it leaves
  // out keep their defaults: the passed quiz gives phase 4 and nothing else.
  lessons.ready = lessons.valid = true;
  // Replaces the lessons as a whole; the other systems stay as the latest document had them.
  Pretend(game, [&](QzSystems& systems) { systems.journals.yonah = lessons; });
}

void Confirm(QzMorvGame& game) {
  Wait(game, 1);  // it is read first
  Press(game, "Confirm");
}

const Moment moments[] = {
    {"journals-waiting", [](QzMorvGame&) { OpenPanel(Quests::nursery); }},
    {"journals-nursery", [](QzMorvGame&) {}, serverAnswers},
    {"journals-review", [](QzMorvGame& game) { Press(game, "Choose this one"); }, 1},
    {"journals-sent", [](QzMorvGame& game) { Confirm(game); }},
    {"journals-confirmed", [](QzMorvGame&) {}, serverAnswers},
    {"journals-companion", [](QzMorvGame& game) { Press(game, "Back to the journal"); }, serverAnswers},
    {"journals-offered", [](QzMorvGame& game) { Press(game, "Next ›"); }, serverAnswers},
    {"journals-capture", [](QzMorvGame& game) { Press(game, "Dragon capture ›"); }},
    {"journals-trial",
     [](QzMorvGame& game) {
       Press(game, "Begin the trial");
       Confirm(game);
       // The answer must come before the way back is pressed. The trial's result is passed over
       // here, and the picture is of the journal.
       Wait(game, serverAnswers);
       Press(game, "Back to the journal");
     }},
    {"journals-chronicle", [](QzMorvGame&) { OpenPanel("Kalóz krónika"); }, serverAnswers},
    {"journals-claim", [](QzMorvGame& game) { Press(game, "Claim reward"); }},
    {"journals-claimed",
     [](QzMorvGame& game) {
       // Confirms the claim that the entry before opened, so the two cannot be parted.
       Confirm(game);
       Wait(game, serverAnswers);
       Press(game, "Back to the journal");
       Press(game, "›");
     },
     serverAnswers},
    {"journals-lessons-far", [](QzMorvGame&) { OpenPanel("Yonah precizitása"); }, serverAnswers},
    {"journals-lesson",
     [](QzMorvGame& game) {
       Press(game, "Talk to Yonah");
       Wait(game, serverAnswers);
       // The choice is pressed by its whole label, number and spaces included, so a new wording in
       // the talk must be copied here.
       Press(game, "1.   I'd like to study in your workshop.");
     },
     serverAnswers},
    {"journals-lesson-read", [](QzMorvGame& game) { Tell(game, {.page = 3}); }},
    {"journals-quiz", [](QzMorvGame& game) { Tell(game, {.phase = 1, .correct = 2, .question = 8}); }},
    {"journals-quiz-warning", [](QzMorvGame& game) { Tell(game, {.phase = 2, .mistakes = 2}); }},
    {"journals-quiz-passed", [](QzMorvGame& game) { Tell(game, {.phase = 4}); }},
};

}  // namespace

std::span<const Moment> JournalMoments() { return moments; }
