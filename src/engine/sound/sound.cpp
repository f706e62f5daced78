#include "engine/sound/sound.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/sound/mixer.h"
#include "engine/sound/sound_card.h"

namespace {

constexpr size_t mostHeard = size_t(Sound::rate) * 2 * 60;  // values kept of a very long frame: a minute
constexpr size_t passedAtOnce = size_t(Sound::rate) * 2;

}  // namespace

Sound::Sound(Engine& engine, bool audible) : engine(engine), mixer(std::make_shared<Mixer>(rate)) {
  if (audible) card = SoundCard::Open(*mixer, rate);
}

Sound::~Sound() = default;

void Sound::BeginFrame() {
  heard.clear();
  if (card && !card->Works()) card = SoundCard::Open(*mixer, rate);  // the next best one
  if (card) return;

  unheard += engine.clock.Delta() * rate;
  auto left = size_t(std::max(unheard, 0.0)) * 2;
  unheard -= double(left / 2);
  while (left > 0) {
    const size_t part = std::min(left, passedAtOnce);
    if (heard.size() >= mostHeard) heard.clear();
    heard.resize(heard.size() + part);
    mixer->Render(std::span(heard).last(part));
    left -= part;
  }
}

void Sound::SetListener(Vec3 position, Quat rotation, bool mirrored) {
  mixer->SetListener(position, rotation, mirrored);
}
