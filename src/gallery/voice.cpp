/*
 * Shows the voice controls: off, the menu of the speaker, talking to everyone, the settings panel,
 * and an attempt to talk to the party. A made-up hum takes the place of a real microphone, so that
 * there is something to send.
 */
#include <cmath>

#include "engine/engine.h"
#include "engine/sound/sound.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "ui/panels.h"

namespace {

// Somebody hums into the microphone.
Samples Humming() {
  Samples humming{1, 32'000, {}};
  // 30 s at 32,000 values a second make 960,000 values. A step of 0.03 radians gives 0.03 * 32,000
  // / 2π, a tone of about 153 Hz.
  for (int i = 0; i < 30 * humming.rate; ++i)
    humming.values.push_back(0.05f * std::sin(0.03f * static_cast<float>(i)));
  return humming;
}

const Moment moments[] = {
    {"voice-off", [](QzMorvGame&) {}},
    {"voice-menu",
     [](QzMorvGame& game) {
       Press(game, "speaker");
       Press(game, "Everyone");
       Wait(game, 0.5);
       Press(game, "speaker");
     }},
    {"voice-talk",
     [](QzMorvGame& game) {
       // The sound is in place before the microphone is switched on, so that talking has it from
       // the start.
       game.GetEngine().sound.SetMicrophone(Humming());
       Press(game, "microphone");
       Press(game, "Everyone");
     },
     0.5},
    {"voice-panel", [](QzMorvGame&) { OpenPanel("Beállítások"); }, 0.3},
    {"voice-refused",
     [](QzMorvGame& game) {
       // The settings panel of the step before is closed first, with time to vanish, as the
       // microphone button is pressed next.
       TryCloseJourneyPanel();
       Wait(game, 0.5);
       Press(game, "microphone");
       Press(game, "Party");
     }},
};

}  // namespace

std::span<const Moment> VoiceMoments() { return moments; }
