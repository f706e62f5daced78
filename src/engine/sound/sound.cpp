/*
 * Connects clips, mixer, sound card and microphone for one engine. With a card, its thread asks
 * the mixer for samples; without one, BeginFrame renders as many as the clock says have passed, so
 * voices move on and end all the same.
 */
#include "engine/sound/sound.h"

#include <algorithm>

#include "engine/device/files.h"
#include "engine/engine.h"
#include "engine/sound/mixer.h"
#include "engine/sound/mpeg.h"
#include "engine/sound/sound_card.h"
#include "engine/sound/wave.h"

namespace {

constexpr double longestStep = 1;  // s; a program that stood still goes on where it stopped

std::unique_ptr<Clip> Load(const std::string& path) {
  std::string file = ReadFile(path);
  // Whatever doesn't begin like a WAVE file is tried as MPEG, which throws if it isn't that
  // either.
  if (file.starts_with("RIFF")) return std::make_unique<Clip>(path, ReadWave(file));
  return ReadMpeg(path, std::move(file));
}

}  // namespace

Sound::Sound(Engine& engine, bool audible)
    : engine(engine), audible(audible), mixer(std::make_shared<Mixer>(rate)) {
  if (audible) card = SoundCard::Open(*mixer, rate);
}

// The card was declared after the mixer and so goes first; its callback holds only a plain pointer
// to the mixer.
Sound::~Sound() = default;

void Sound::BeginFrame() {
  heard.clear();
  if (card && !card->Works()) {
    card.reset();                          // its thread mixes until then
    card = SoundCard::Open(*mixer, rate);  // the next best one
  }
  if (card) return;

  // The fraction of a frame is carried over. At 144 pictures a second 333.33 frames are due: 333
  // are rendered, as 666 floats, and 0.33 waits for the next time.
  unheard += std::clamp(engine.clock.Delta(), 0.0, longestStep) * rate;
  heard.resize(size_t(unheard) * 2);
  unheard -= double(heard.size() / 2);
  mixer->Render(heard);
}

void Sound::SetListener(Vec3 position, Quat rotation, bool mirrored) {
  mixer->SetListener(position, rotation, mirrored);
}

ClipLoading Sound::LoadClip(std::string path) {
  return LoadClip([path = std::move(path)] { return Load(path); });
}

ClipLoading Sound::LoadClip(std::function<std::unique_ptr<Clip>()> make) {
  // When the clock isn't live, loading takes the same number of frames in each run.
  return {std::move(make), !engine.clock.Live()};
}

std::unique_ptr<Recording> Sound::Record(double seconds, int atRate) {
  std::unique_ptr<Microphone> microphone;
  // A script goes before the real microphone and works without a sound card.
  if (script)
    microphone = MakeScriptedMicrophone(*script, atRate, engine.clock);
  else if (audible)
    microphone = OpenCardMicrophone(atRate);
  if (!microphone) return nullptr;
  return std::make_unique<Recording>(std::move(microphone), atRate, int(seconds * atRate));
}

void Sound::SetMicrophone(Samples said) { script = std::move(said); }
