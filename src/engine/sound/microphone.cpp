/*
 * Collects samples from the sound card or from a script and keeps the latest in a ring. Each
 * Recording::Position call takes what has come since the last one, and Copy then reads from the
 * ring. Both microphones append to the vector they are given, so the ring needn't know which one
 * it has.
 */
#include "engine/sound/microphone.h"

#include <SDL.h>

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/log.h"

namespace {

constexpr int framesAtOnce = 512;

class CardMicrophone final : public Microphone {
 public:
  explicit CardMicrophone(int rate) {
    SDL_AudioSpec wanted{};
    wanted.freq = rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 1;
    wanted.samples = framesAtOnce;
    // Without a callback SDL queues what it records, and Take fetches it from there.
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = SDL_OpenAudioDevice(nullptr, 1, &wanted, nullptr, 0);
    if (device)
      SDL_PauseAudioDevice(device, 0);
    else
      LogWarning(std::string("MICROPHONE_MISSING reason=") + SDL_GetError());
  }
  ~CardMicrophone() override {
    if (device) SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

  void Take(std::vector<float>& to) override {
    const size_t before = to.size(), waiting = SDL_GetQueuedAudioSize(device) / sizeof(float);
    to.resize(before + waiting);
    const Uint32 got = SDL_DequeueAudio(device, to.data() + before, Uint32(waiting * sizeof(float)));
    // Cuts off what was reserved but not delivered.
    to.resize(before + got / sizeof(float));
  }
  bool Works() const override { return device && SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED; }

 private:
  SDL_AudioDeviceID device = 0;
};

class ScriptedMicrophone final : public Microphone {
 public:
  ScriptedMicrophone(const Samples& samples, int rate, const Clock& clock)
      : samples(samples), rate(rate), clock(clock), started(clock.Now()) {}

  void Take(std::vector<float>& to) override {
    // Counted from the start and not from call to call, so that rounding doesn't add up.
    const auto due = int64_t((clock.Now() - started) * rate);
    for (; said < due; ++said) {
      // Picks the nearest earlier frame and its first channel. From 48000 stereo to 16000, sample
      // 5 is frame 15, which is value 30. Dividing before multiplying by the channels keeps the
      // index at a frame's start.
      const auto at = size_t(said * samples.rate / rate * samples.channels);
      if (at >= samples.values.size()) return;
      to.push_back(samples.values[at]);
    }
  }
  bool Works() const override { return true; }

 private:
  const Samples samples;
  const int rate;
  const Clock& clock;
  const double started;
  int64_t said = 0;
};

}  // namespace

std::unique_ptr<Microphone> OpenCardMicrophone(int rate) {
  auto microphone = std::make_unique<CardMicrophone>(rate);
  if (!microphone->Works()) return nullptr;
  return microphone;
}

std::unique_ptr<Microphone> MakeScriptedMicrophone(const Samples& samples, int rate, const Clock& clock) {
  return std::make_unique<ScriptedMicrophone>(samples, rate, clock);
}

Recording::Recording(std::unique_ptr<Microphone> microphone, int rate, int length)
    : microphone(std::move(microphone)), rate(rate), ring(size_t(length)) {}

int Recording::Position() {
  TakeNew();
  return int(position);
}

void Recording::TakeNew() {
  taken.clear();
  microphone->Take(taken);
  for (float sample : taken) {
    ring[position] = sample;
    // When more comes than the ring holds, the newest samples replace the oldest.
    position = (position + 1) % ring.size();
  }
}

// Takes nothing new from the microphone; the ring is as the last Position call left it.
bool Recording::Copy(int from, std::span<float> to) {
  if (!Running() || from < 0 || from >= Length() || to.size() > ring.size()) return false;
  // In a ring of 8, four samples from 6 are those at 6, 7, 0 and 1.
  for (size_t i = 0; i < to.size(); ++i) to[i] = ring[(size_t(from) + i) % ring.size()];
  return true;
}
