/*
 * Opens SDL's default output and lets its callback fill each buffer with Mixer::Render. The mixer
 * is passed as a plain pointer, so it must outlive the card.
 */
#include "engine/sound/sound_card.h"

#include <SDL.h>

#include <string>

#include "engine/base/log.h"
#include "engine/sound/mixer.h"

namespace {

constexpr int framesAtOnce = 1024;  // 21 ms until a sound is heard

void Play(void* mixer, Uint8* to, int bytes) {
  // SDL counts bytes, the mixer floats: 1024 stereo frames are 8192 bytes or 2048 floats.
  static_cast<Mixer*>(mixer)->Render({reinterpret_cast<float*>(to), size_t(bytes) / sizeof(float)});
}

}  // namespace

std::unique_ptr<SoundCard> SoundCard::Open(Mixer& mixer, int rate) {
  std::unique_ptr<SoundCard> card(new SoundCard);
  SDL_AudioSpec wanted{};
  wanted.freq = rate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = framesAtOnce;
  wanted.callback = Play;
  wanted.userdata = &mixer;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
    card->device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (!card->device) {
    LogWarning(std::string("SOUND_CARD_MISSING reason=") + SDL_GetError());
    return nullptr;
  }
  // A device opens paused; the callback runs from here on.
  SDL_PauseAudioDevice(card->device, 0);
  return card;
}

SoundCard::~SoundCard() {
  // Waits for a running callback, after which the mixer isn't called any more.
  if (device) SDL_CloseAudioDevice(device);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool SoundCard::Works() const { return SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED; }
