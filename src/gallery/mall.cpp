/*
 * Shops in the mall: looks through categories, tries things on, buys one, then takes it out of the
 * storage. Choose and Visit find offers by their English labels, which works because SaveMoments
 * sets English before each entry. The purchase has to come before the storage entries, since they
 * withdraw the same outfit. The last entry opens the storage again with another password.
 */
#include "commerce/commerce.h"
#include "engine/engine.h"
#include "engine/gui/gui_probe.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "ui/panels.h"

namespace {

constexpr double serverAnswers = 1.2, reading = 1, modelComes = 1;  // s

// Smaller screens have more pages of them.
void Choose(QzMorvGame& game, std::string_view category) {
  // Turns pages only while the category is not on the screen. From the second page the first turn
  // brings back the first; where that turn changes nothing, the second goes one page on. No more
  // pages are tried than that.
  GuiProbe screen(game.GetEngine());
  for (const char* turn : {"‹", "›"}) {
    // A frame is drawn before each look, so that the controls are those left by the last turn.
    game.GetEngine().Frame();
    const GuiItem* row = screen.FindControl(category);
    // The label must match in full, because a control found for the text may carry other words
    // too.
    if (!row || row->text != category) screen.Press(turn);
  }
  Press(game, category);
}

// Takes a category and an offer. The Visit with one name, in moments.cpp, walks to a person
// instead.
void Visit(QzMorvGame& game, std::string_view category, std::string_view offer) {
  Choose(game, category);
  Press(game, offer);
}

void Confirm(QzMorvGame& game, std::string_view text) {
  Wait(game, reading);
  Press(game, text);
}

// The field is pressed before typing so that the text goes into it, and the button comes last.
void Unlock(QzMorvGame& game, std::string_view password) {
  Press(game, "Enter storage password…");
  GuiProbe(game.GetEngine()).Type(password);
  Press(game, "Open storage");
}

const Moment moments[] = {
    {"mall-waiting", [](QzMorvGame&) { OpenPanel("Itemshop"); }},
    {"mall-offers", [](QzMorvGame&) {}, serverAnswers},
    {"mall-renewed", [](QzMorvGame& game) { Press(game, "Refresh"); }},
    {"mall-category", [](QzMorvGame& game) { Choose(game, "Costume Outfits"); }, serverAnswers},
    {"mall-worn", [](QzMorvGame& game) { Press(game, "Hussar gala"); }, modelComes},
    {"mall-order", [](QzMorvGame& game) { Press(game, "Item details"); }},
    {"mall-description", [](QzMorvGame& game) { Press(game, "Full item details"); }},
    {"mall-buying",
     [](QzMorvGame& game) {
       // The entry before left the full description open, and the purchase is confirmed from the
       // order review.
       Press(game, "‹ Back to order review");
       Confirm(game, "Confirm purchase");
     }},
    {"mall-bought", [](QzMorvGame&) {}, serverAnswers},
    {"mall-not-worn", [](QzMorvGame& game) { Visit(game, "Boosts", "Life Fruit"); }, modelComes},
    {"mall-ridden",
     [](QzMorvGame& game) {
       Press(game, "‹ Back to offers");
       // This entry waits 2 s, twice as long as the others that show a model.
       Visit(game, "LIMITED ITEMS", "Shadow dragon");
     },
     2 * modelComes},
    {"mall-too-dear", [](QzMorvGame& game) { Press(game, "Item details"); }},
    {"mall-held",
     [](QzMorvGame& game) {
       Press(game, "‹ Back to offers");
       Visit(game, "Costume Weapons", "Golden bow");
     },
     modelComes},
    {"mall-wings",
     [](QzMorvGame& game) {
       Press(game, "Close");
       Visit(game, "Wings", "Wings of ice");
       // Press draws a frame before each of the six, so they count as separate presses.
       for (int i = 0; i < 6; ++i) Press(game, "›");
     },
     modelComes},
    {"mall-storage-closed", [](QzMorvGame&) { OpenPanel("Tárgypiac-raktár"); }},
    {"mall-storage-password", [](QzMorvGame&) {}, serverAnswers},
    {"mall-storage", [](QzMorvGame& game) { Unlock(game, "1234"); }, serverAnswers},
    {"mall-storage-chosen", [](QzMorvGame& game) { Press(game, "Hussar gala"); }},
    {"mall-storage-taking", [](QzMorvGame& game) { Press(game, "Withdraw entire stack"); }},
    {"mall-storage-taken", [](QzMorvGame&) {}, serverAnswers},
    {"mall-storage-wrong-password",
     [](QzMorvGame& game) {
       // The storage was opened with the first password, so it is closed and opened afresh, with a
       // wait after each for the server.
       DropPanel();
       Wait(game, serverAnswers);
       OpenPanel("Tárgypiac-raktár");
       Wait(game, serverAnswers);
       Unlock(game, "4321");
     },
     serverAnswers},
};

}  // namespace

std::span<const Moment> MallMoments() { return moments; }
