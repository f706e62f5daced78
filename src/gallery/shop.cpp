/*
 * Buys from a merchant, then looks at something dearer and at the review of a sale. Apart from the
 * talk and the purchase's confirmation, things are tapped at fixed canvas places, so the moments
 * depend on the panel's layout.
 */
#include "engine/engine.h"
#include "engine/gui/gui_probe.h"
#include "gallery/moments.h"
#include "game/game.h"

namespace {

constexpr double serverAnswers = 1, reading = 1;  // s

void TalkToMerchant(QzMorvGame& game) { TalkTo(game, "Kalmár", "Show me your goods!"); }

// On the canvas
constexpr Vec2 firstOffer{98, 210}, dearArmour{184, 414}, equipment{600, 101}, review{1100, 574},
    selling{1125, 101}, ownThing{1005, 215}, saleReview{730, 568};

// Taps in the order given, which matters where one tap leads to the next: equipment has to come
// before dearArmour.
void Tap(QzMorvGame& game, std::initializer_list<Vec2> points) {
  GuiProbe screen(game.GetEngine());
  game.GetEngine().Frame();  // which tells it where the canvas lies
  for (const Vec2& point : points) screen.Tap(point);
}

const Moment moments[] = {
    {"shop", TalkToMerchant, serverAnswers},
    {"shop-offer", [](QzMorvGame& game) { Tap(game, {firstOffer}); }},
    {"shop-review", [](QzMorvGame& game) { Tap(game, {review}); }},
    {"shop-bought",
     [](QzMorvGame& game) {
       Wait(game, reading);
       Press(game, "Confirm purchase");
     },
     serverAnswers},
    {"shop-too-dear",
     [](QzMorvGame& game) {
       Tap(game, {equipment, dearArmour});
     }},
    {"shop-selling",
     [](QzMorvGame& game) {
       // Ends at the review; no moment here confirms the sale.
       Tap(game, {selling, ownThing, saleReview});
     }},
};

}  // namespace

std::span<const Moment> ShopMoments() { return moments; }
