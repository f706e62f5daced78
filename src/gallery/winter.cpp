/*
 * Goes through the winter event: the doors of the calendar, the workshop of Mikulás where gifts
 * are looked at and one is exchanged for socks, and a ride in the sleigh. Each part starts from
 * what the last one left open, and the waits give answers, figures and the ride the time they
 * need. Labels are matched by their text, prices and numbering included, so a change of those has
 * to be followed here.
 */
#include "control/control.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "ui/panels.h"

namespace {

constexpr std::string_view santa = "Mikulás";
constexpr double answers = 1.2, figureComes = 1, reading = 1;  // s
// Also in seconds. The roofs step takes 3 off its 7 and so lasts 4.
constexpr double newDay = 21, takeOff = 6, roofs = 7, clouds = 20;

// Opens today's door and then waits for the next day, so that calls in a row each find a new door.
void OpenDoor(QzMorvGame& game) {
  OpenPanel("Adventi kalendárium");
  Wait(game, reading);
  Press(game, "OPEN GIFT");
  Wait(game, newDay);
}

// A gift of the workshop, under its tab.
void Choose(QzMorvGame& game, std::string_view tab, std::string_view gift) {
  // The tab comes first, because the gift is listed under it.
  Press(game, tab);
  Press(game, gift);
}

const Moment moments[] = {
    {"winter-calendar", [](QzMorvGame&) { OpenPanel("Adventi kalendárium"); }, reading},
    {"winter-door-opened", [](QzMorvGame& game) { Press(game, "OPEN GIFT"); }, answers},
    {"winter-calendar-later",
     [](QzMorvGame& game) {
       // The first door was opened in the step before, which didn't wait for the day to end. With
       // this wait the loop opens six more doors, for days 2 to 7, and takes at least 21 + 6 * (1
       // + 21) = 153 s.
       Wait(game, newDay);
       for (int day = 2; day <= 7; ++day) OpenDoor(game);
       OpenPanel("Adventi kalendárium");
     },
     reading},
    {"winter-mikulas",
     [](QzMorvGame& game) {
       // The calendar is still open from the step before and would lie over the conversation.
       TryCloseJourneyPanel();
       Visit(game, santa);
     }},
    {"winter-workshop", [](QzMorvGame& game) { Press(game, "1.   Let me see the workshop!"); }, answers},
    {"winter-sparkler", [](QzMorvGame& game) { Press(game, "Sparkler"); }, figureComes},
    {"winter-candy", [](QzMorvGame& game) { Choose(game, "Weapons", "Candy sword"); }, figureComes},
    {"winter-coat", [](QzMorvGame& game) { Choose(game, "Costumes", "Santa's coat"); }, figureComes},
    {"winter-cap", [](QzMorvGame& game) { Press(game, "Santa's cap"); }, figureComes},
    {"winter-aura", [](QzMorvGame& game) { Choose(game, "Auras", "Snowfall"); }, 3},
    {"winter-wings", [](QzMorvGame& game) { Choose(game, "Wings", "Wings of dawn"); }, figureComes},
    {"winter-pet", [](QzMorvGame& game) { Choose(game, "Pets", "Rudi the reindeer calf"); }, figureComes},
    {"winter-mount", [](QzMorvGame& game) { Choose(game, "Mounts", "Santa's reindeer"); }, figureComes},
    {"winter-confirm",
     [](QzMorvGame& game) {
       Wait(game, reading);
       Press(game, "EXCHANGE  ·  90 socks");
     },
     reading},
    {"winter-received", [](QzMorvGame& game) { Press(game, "CONFIRM  ·  90 socks"); }, answers},
    {"winter-sleigh",
     [](QzMorvGame& game) {
       // The conversation is started afresh, since the workshop has taken its place.
       Visit(game, santa);
       Press(game, "2.   I'd love a sleigh ride in the clouds.");
       Wait(game, answers);
       Press(game, "1.   I drive!");
       // Turns the view once the ride has been chosen, so that the following steps look at it from
       // there.
       game.control->Look(140, 14);
     },
     takeOff},
    {"winter-above-the-roofs", [](QzMorvGame&) {}, roofs - 3},
    {"winter-clouds", [](QzMorvGame&) {}, clouds},
};

}  // namespace

std::span<const Moment> WinterMoments() { return moments; }
