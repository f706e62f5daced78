/*
 * Goes through the market of players' shops: first buying at the stalls of others, then planning,
 * opening and renaming a shop of one's own, up to its safebox. The moments share one game, so the
 * panel, the purchase or the plan left by one is what the next begins with. Buttons are pressed by
 * their text, while fields are tapped at fixed places on the canvas through GuiProbe.
 */
#include "commerce/player_shops.h"

#include <algorithm>

#include "commerce/city_stalls.h"
#include "commerce/commerce.h"
#include "commerce/market.h"
#include "commerce/own_shop_offers.h"
#include "companions/practice_world.h"
#include "control/control.h"
#include "engine/engine.h"
#include "engine/gui/gui_probe.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "ui/panels.h"

namespace {

constexpr double serverAnswers = 1, reading = 1, stallsCome = 3, serverChecks = 7,
                 buyersCome = 15;  // s

// Stands beside the Visit that takes a name. Here `which` counts from 0 in the order of the
// stalls' container and must be below its size, as std::next doesn't check: 6 opens the seventh
// stall.
void Visit(QzMorvGame& game, size_t which) {
  DropPanel();
  const auto& stalls = game.commerce->market->stalls->All();
  game.commerce->market->stalls->OpenCityShop197(std::next(stalls.begin(), ptrdiff_t(which))->first);
}

// On the canvas
constexpr Vec2 priceField{600, 290}, titleField{500, 174}, amountField{140, 415};

// The frame has to run between making the probe and the tap, because it tells the probe where the
// canvas lies. The tap comes before the text so that the field is the one typed into.
void Type(QzMorvGame& game, Vec2 field, std::string_view text) {
  GuiProbe screen(game.GetEngine());
  game.GetEngine().Frame();
  screen.Tap(field);
  screen.Type(text);
}

// Takes one thing from its price to the plan. The price is typed as it is given, as plain digits.
void Plan(QzMorvGame& game, std::string_view yang) {
  Press(game, "Set a price");
  Type(game, priceField, yang);
  Press(game, "Add it to the plan");
}

const Moment moments[] = {
    {"market",
     [](QzMorvGame& game) {
       DismissNews(game);
       game.control->Look(0, 14);
     },
     stallsCome},
    {"market-stalls",
     [](QzMorvGame& game) {
       game.control->PutPlayer({villageX + 350, villageY - 1000}, 180);
       game.control->Look(0, 22);
     },
     1},
    {"market-list", [](QzMorvGame&) { OpenPanel("Játékosboltok"); }, serverAnswers},
    {"market-shop", [](QzMorvGame& game) { Visit(game, 6); }, serverAnswers},
    {"market-item", [](QzMorvGame& game) { Press(game, "Pearl necklace+4"); }},
    {"market-review", [](QzMorvGame& game) { Press(game, "Review purchase"); }, reading},
    {"market-bought", [](QzMorvGame& game) { Press(game, "Confirm · send one request"); }, serverAnswers},
    {"market-uncertain",
     [](QzMorvGame& game) {
       // Repeats the path of the earlier purchase in one setter, since its steps have had their
       // pictures. The waits stand where the next button depends on the server's answer or on a
       // review that is read first.
       Visit(game, 5);
       Wait(game, serverAnswers);
       Press(game, "Next ›");
       Press(game, "Soul stone");
       Press(game, "Review purchase");
       Wait(game, reading);
       Press(game, "Confirm · send one request");
       Wait(game, serverAnswers);
       Press(game, "Back");
     }},
    {"market-no-shop",
     [](QzMorvGame& game) {
       // The 7 s pass before the panel opens; the moment's own wait then gives the panel its
       // second for the answer.
       Wait(game, serverChecks);
       OpenPanel("Offline bolt");
     },
     serverAnswers},
    {"market-plan", [](QzMorvGame& game) { Press(game, "Create a shop"); }},
    {"market-price",
     [](QzMorvGame& game) {
       Press(game, "Set a price");
       Type(game, priceField, "1200");
     }},
    {"market-planned",
     [](QzMorvGame& game) {
       // The moment before has already typed 1200, so just the last step is left for that price.
       // Plan then adds 90 and 2500000, which makes three prices before the title is typed.
       Press(game, "Add it to the plan");
       Plan(game, "90");
       Plan(game, "2500000");
       Type(game, titleField, "Bájos holmik");
     }},
    {"market-confirm", [](QzMorvGame& game) { Press(game, "Review the plan for your shop"); }, reading},
    {"market-own",
     [](QzMorvGame& game) {
       Press(game, "Confirm");
       // The way back to the shop belongs to the answer, so this wait must stay between the two
       // presses.
       Wait(game, serverAnswers);
       Press(game, "Back to the shop");
     },
     serverAnswers},
    {"market-own-item",
     [](QzMorvGame& game) {
       GuiProbe screen(game.GetEngine());
       game.GetEngine().Frame();
       screen.Tap({400, 250});
     }},
    {"market-rename",
     [](QzMorvGame& game) {
       OpenPanel("Offline bolt");
       Wait(game, serverAnswers);
       Press(game, "Rename");
     }},
    {"market-safe",
     [](QzMorvGame& game) {
       // The shop is left standing for 15 s so that buyers have time to come. With the two answers
       // after it, the waits come to 17 s before an amount is typed.
       Wait(game, buyersCome);
       OpenPanel("Offline bolt");
       Wait(game, serverAnswers);
       Press(game, "Shop safebox");
       Wait(game, serverAnswers);
       Type(game, amountField, "90");
     }},
    {"market-purse", [](QzMorvGame&) { OpenPanel("Leltár"); }},
};

}  // namespace

std::span<const Moment> PlayerShopMoments() { return moments; }
