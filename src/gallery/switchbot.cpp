/*
 * Sets up the switchbot with a piece of equipment and three bonuses, starts it, gives it time to
 * work, then saves two profiles and asks to delete one. Rows and fields are tapped by their place
 * on the canvas and the rest is pressed by its text. The moments build on what earlier ones left
 * open, so their order matters.
 */
#include "engine/gui/gui_probe.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "ui/panels.h"

namespace {

void Tap(QzMorvGame& game, Vec2 place) { GuiProbe(game.GetEngine()).Tap(place); }

// By its place among the rows of what is looked for.
void ChooseBonus(QzMorvGame& game, int row) { Tap(game, {705, 308 + 42 * static_cast<float>(row)}); }

const Moment moments[] = {
    {"switchbot-empty", [](QzMorvGame&) { OpenPanel("Switchbot"); }, 1},
    {"switchbot-equipment", [](QzMorvGame& game) { Press(game, "Add equipment"); }, 0.5},
    {"switchbot-put",
     [](QzMorvGame& game) {
       Press(game, "Emerald armour+6");
       Press(game, "Put selected item");
     },
     1.5},
    {"switchbot-bonuses", [](QzMorvGame& game) { ChooseBonus(game, 1); }, 0.5},
    {"switchbot-goals",
     [](QzMorvGame& game) {
       // The moment before has opened row 1, at y 350, so its bonus is chosen without another tap.
       // Rows 0 and 6, at y 308 and 560, are opened here before theirs.
       Press(game, "Strong against half-humans +20%");
       ChooseBonus(game, 0);
       Press(game, "Max. HP +2,000");
       ChooseBonus(game, 6);
       Press(game, "Chance of critical hits +5%");
     },
     0.5},
    {"switchbot-review", [](QzMorvGame& game) { Press(game, "Start"); }, 1},
    {"switchbot-active", [](QzMorvGame& game) { Press(game, "Confirm start"); }, 2.5},
    {"switchbot-found", [](QzMorvGame&) {}, 20},
    {"switchbot-current",
     [](QzMorvGame& game) {
       Tap(game, {628, 232});
     },
     0.5},
    {"switchbot-no-profiles",
     [](QzMorvGame& game) {
       Press(game, "Back");
       Press(game, "Profiles");
     },
     0.5},
    {"switchbot-profiles",
     [](QzMorvGame& game) {
       for (const char* name : {"Vadászat a ködben", "Céhháború"}) {
         // Tapped again for each name, so that the text goes into the field after the button has
         // been pressed.
         Tap(game, {540, 144});
         GuiProbe(game.GetEngine()).Type(name);
         Press(game, "Save profile");
       }
     },
     0.5},
    {"switchbot-delete-profile", [](QzMorvGame& game) { Press(game, "Delete profile"); }, 1},
};

}  // namespace

std::span<const Moment> SwitchbotMoments() { return moments; }
