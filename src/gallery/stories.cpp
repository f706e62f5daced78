/*
 * Plays through conversations of quests, from a letter and a riddle to the smith and a message
 * carried to a brother. Answers are pressed by their numbered text, so the moments have to follow
 * the order in which the server tells the story. The last two replace the phone's reader of pages,
 * to show one that is still loading and one that is incomplete.
 */
#include "control/control.h"
#include "engine/engine.h"
#include "engine/gui/gui_probe.h"
#include "engine/modules/local_module.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "ui/panels.h"

namespace {

constexpr double serverAnswers = 1.5, letterComes = 13, bannerShows = 6, worldLoads = 6;  // s

// The field is tapped at a fixed place, so the page that asks for an answer must be open. The
// frame before it tells the probe where the canvas lies.
void Write(QzMorvGame& game, std::string_view text) {
  GuiProbe screen(game.GetEngine());
  game.GetEngine().Frame();
  screen.Tap({900, 212});
  screen.Type(text);
}

// What the phone makes of the server's pages from now on.
void ReadPagesAs(const QzMorvGame& game, const char* page) {
  // The handler keeps the pointer, not a copy, so `page` must live as long as the handler may be
  // called; the literals given here do. The module found must be a LocalModule, as the cast
  // doesn't check it.
  std::static_pointer_cast<LocalModule>(game.GetEngine().modules.Find("hu.skelna.mobile.MorvAssetsNative"))
      ->On("questPage", [page](PhoneObject, std::string_view) { return std::string(page); });
}

const Moment moments[] = {
    {"stories-new-letter", [](QzMorvGame&) {}, letterComes},
    {"stories-journal", [](QzMorvGame&) { OpenPanel("Küldetések"); }},
    {"stories-letter", [](QzMorvGame& game) { Press(game, "Open quest"); }, serverAnswers},
    {"stories-marker",
     [](QzMorvGame& game) {
       // The letter has to be finished before the camera turns, so that the world is seen.
       Press(game, "Finish");
       game.control->Look(-60, 25);
     },
     bannerShows},
    {"stories-greeting", [](QzMorvGame& game) { Visit(game, "Juli néni"); }},
    {"stories-thing", [](QzMorvGame& game) { Press(game, "1.   I have this yellowed letter."); },
     serverAnswers},
    {"stories-thing-details", [](QzMorvGame& game) { Press(game, "Inspect item ›"); }},
    {"stories-riddle",
     [](QzMorvGame& game) {
       // The item's details are still open from the moment before, so the conversation is returned
       // to first. The answer is typed here and sent by the next moment.
       Press(game, "‹ Back to conversation");
       Press(game, "Continue  ›");
       Wait(game, serverAnswers);
       Write(game, "Sun");
     }},
    {"stories-chest", [](QzMorvGame& game) { Press(game, "Send answer"); }, serverAnswers},
    {"stories-chest-more", [](QzMorvGame& game) { Press(game, "Next  ›"); }},
    {"stories-smith",
     [](QzMorvGame& game) {
       // Ends the conversation that is still open before walking to the next person.
       Press(game, "7.   Cancel");
       Visit(game, "Kovács");
     }},
    {"stories-smithy", [](QzMorvGame& game) { Press(game, "1.   Could you improve something?"); },
     serverAnswers},
    {"stories-message",
     [](QzMorvGame& game) {
       DropPanel();
       Visit(game, "Pista bácsi");
       Press(game, "1.   What do you see on that chessboard?");
     },
     serverAnswers},
    {"stories-cart", [](QzMorvGame& game) { Press(game, "2.   “You don't dare to move!”"); }, serverAnswers},
    {"stories-reply",
     [](QzMorvGame& game) {
       Press(game, "1.   I'll get on the cart.");
       // Getting on the cart loads another place, and Gáspár can be visited once that is done.
       Wait(game, worldLoads);
       Visit(game, "Gáspár");
       Press(game, "1.   I have a message from your brother.");
     },
     serverAnswers},
    {"stories-loading",
     [](QzMorvGame& game) {
       Press(game, "2.   I'll look around first.");
       // Replaced after the last answer and before the visit, so that the visit's page is the
       // first to be reported as pending. Nothing here puts the former reader back.
       ReadPagesAs(game, R"({"supported": true, "pending": true})");
       Visit(game, "Gáspár");
     }},
    {"stories-incomplete", [](QzMorvGame& game) { ReadPagesAs(game, "{}"); }, serverAnswers},
};

}  // namespace

std::span<const Moment> StoryMoments() { return moments; }
