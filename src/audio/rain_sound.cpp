/*
 * Fades a looping rain sound in and out with the weather. Poll starts the load when rain first
 * shows, asks again each frame until the clip is there, and from then on only moves the volume
 * towards its goal.
 */
#include "audio/rain_sound.h"

#include "audio/sound_files.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/wave.h"
#include "game/game.h"
#include "world/weather.h"
#include "world/world.h"

namespace {

constexpr char file[] = "audio/weather/rain.wav";
constexpr float quiet = 0.16f, loud = 0.5f;  // of the player's loudness
// At full loudness a downpour takes 0.5 / 0.4 = 1.25 s to fade in, light rain 0.16 / 0.4 = 0.4 s.
constexpr float change = 0.4f;               // each s

}  // namespace

RainSound::~RainSound() = default;

void RainSound::Poll(float loudness) {
  const Weather& weather = *game.world->weather;
  const bool falls = weather.Mode != Weather::clear && game.WorldShows();
  if (falls && !clip && !failed) Load();
  if (!source) return;
  const float wanted = falls ? loudness * (weather.Pours() ? loud : quiet) : 0;
  source->volume =
      MoveTowards(source->volume, wanted, change * static_cast<float>(game.GetEngine().clock.Delta()));
  // The source pauses only once the fade has reached 0, not when the rain ends.
  if (source->volume <= 0 && source->IsPlaying()) source->Pause();
  if (source->volume > 0 && !source->IsPlaying()) source->Resume();
}

void RainSound::Rest() {
  if (!source) return;
  source->volume = 0;
  source->Pause();
}

void RainSound::Load() try {
  // None means that another file was read in this frame; the next Poll tries again. ReadWave
  // replaces the default decoder, so the limits for short sounds don't apply.
  if (!loading) loading = files.Begin(file, false, ReadWave);
  if (!loading || !loading->Ended()) return;
  clip = std::exchange(loading, nullptr)->Take();
  source = game.GetNode().AddChild("Qz eső hangja").Add<AudioSource>();
  source->clip = *clip;
  source->loop = true;
  source->volume = 0;
} catch (const std::exception& failure) {
  // Poll checks this, so a broken file is tried and logged once, not each frame.
  failed = true;
  LogWarning("QZ_RAIN_AUDIO_UNAVAILABLE " + KindOf(failure));
}
