/*
 * Lists two gallery moments of the control layout: one applies a preset, the other resets the
 * layout, clears the message and opens a panel.
 */
#include "gallery/moments.h"
#include "game/game.h"
#include "hud/hud.h"
#include "ui/notices.h"
#include "ui/panels.h"

namespace {

const Moment moments[] = {
    {"layout-left-hand", [](QzMorvGame& game) { game.hud->ApplyControlPreset(true); }},
    {"layout-editor",
     [](QzMorvGame& game) {
       game.hud->layout.Reset();
       SetMessage("");
       OpenPanel("Elrendezés");
     }},
};

}  // namespace

std::span<const Moment> ArrangingMoments() { return moments; }
