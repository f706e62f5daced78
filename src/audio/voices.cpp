/*
 * Plays short sounds on a fixed set of voices and keeps their clips by path. Play sets up a voice
 * and Begin starts it, or leaves the path in awaited so that Poll tries again. Get does the
 * loading for these and for Prepare, and asks MakeRoom before a clip is kept. Loudness is 0 until
 * Poll first sets it, so Play refuses everything before that.
 */
#include "audio/voices.h"

#include <algorithm>
#include <limits>

#include "audio/sound_files.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "engine/sound/audio_source.h"
#include "game/game.h"

namespace {

constexpr double latest = 0.5;  // s; later than that, a sound doesn't belong to what one sees

size_t SamplesOf(const Clip& clip) { return static_cast<size_t>(clip.Frames() * clip.Channels()); }

}  // namespace

Voices::Voices(QzMorvGame& game, SoundFiles& files, const Kind& kind)
    : game(game), files(files), kind(kind), voices(kind.count) {}
Voices::~Voices() = default;

bool Voices::Busy(size_t voice) const {
  const Voice& asked = voices[voice];
  return !asked.awaited.empty() || (asked.source && asked.source->IsPlaying());
}

Vec3 Voices::Place(size_t voice) const {
  const Voice& asked = voices[voice];
  return asked.source ? asked.source->GetNode().Position() : Vec3(0);
}

bool Voices::Play(size_t number, const std::string& path, const Sounding& how) {
  // Decided before the source is touched, so a sound that can't be played doesn't cut off what
  // this voice is playing.
  if (loudness <= 0 || Get(path, true) == State::Unplayable) return false;
  Voice& voice = voices[number];
  if (!voice.source) voice.source = game.GetNode().AddChild(kind.node).Add<AudioSource>();
  AudioSource& source = *voice.source;
  source.Stop();
  source.GetNode().SetPosition(how.place);
  source.positional = !how.inEars;
  source.nearest = kind.nearest;
  source.farthest = kind.farthest;
  source.volume = loudness * how.volume;
  voice.volume = how.volume;
  voice.asked = game.GetEngine().clock.Now();
  // The length isn't known until the clip is there; Begin then sets the real end.
  voice.ends = std::numeric_limits<double>::infinity();
  return Begin(voice, path);
}

bool Voices::PlayInHalf(bool own, const std::string& path, Vec3 place) {
  // With 8 voices the own half is 0 to 3 and the other 4 to 7. With 5, each half has 2 and voice 4
  // belongs to neither.
  const size_t half = voices.size() / 2, first = own ? 0 : half;
  for (size_t voice = first; voice < first + half; ++voice)
    if (!Busy(voice)) return Play(voice, path, {.place = place, .inEars = own});
  return false;
}

bool Voices::Begin(Voice& voice, const std::string& path) {
  const State state = Get(path, true);
  const double now = game.GetEngine().clock.Now();
  // Asked for at 10.0 s, a sound still loading at 10.4 s goes on waiting, and at 10.6 s it is
  // given up. The limit counts only while it loads; a clip found ready starts at once.
  const bool waits = state == State::OnItsWay && now - voice.asked <= latest;
  if (state == State::Ready) {
    Clip& clip = *sounds[path].clip;
    voice.source->clip = clip;
    voice.source->Play();
    voice.ends = now + clip.Length();
  }
  voice.awaited = waits ? path : std::string();
  return waits || state == State::Ready;
}

void Voices::Prepare(const std::string& path) {
  if (Get(path, false) == State::OnItsWay) prepared.push_back(path);
}

Voices::State Voices::Get(const std::string& path, bool due) {
  Sound& sound = sounds[path];
  sound.used = ++uses;
  if (sound.clip) return State::Ready;
  if (sound.damaged) return State::Unplayable;
  try {
    // If this gives nothing, the sound counts as on its way and the next Get asks again.
    if (!sound.loading) sound.loading = files.Begin(path, due);
    if (!sound.loading || !sound.loading->Ended()) return State::OnItsWay;
    std::unique_ptr<Clip> clip = std::exchange(sound.loading, nullptr)->Take();
    if (!MakeRoom(*clip)) return State::Unplayable;
    sound.clip = std::move(clip);
    return State::Ready;
  } catch (const std::exception& failure) {
    sound.damaged = true;
    LogWarning(kind.warning + path + " reason=" + KindOf(failure));
    return State::Unplayable;
  }
}

bool Voices::Rests(const Clip& clip) const {
  return std::ranges::none_of(voices, [&](const Voice& voice) {
    return voice.source && voice.source->clip.Get() == &clip && voice.source->IsPlaying();
  });
}

bool Voices::MakeRoom(const Clip& clip) {
  for (;;) {
    // The newcomer counts too, though its entry has no clip yet. With mostClips 3 and three kept,
    // the count is 4, so the resting clip with the lowest used goes and the next round counts 3.
    size_t clips = 1, samples = SamplesOf(clip);
    Sound* oldest = nullptr;
    for (auto& [path, sound] : sounds) {
      if (!sound.clip) continue;
      ++clips;
      samples += SamplesOf(*sound.clip);
      if (Rests(*sound.clip) && (!oldest || sound.used < oldest->used)) oldest = &sound;
    }
    if (clips <= kind.mostClips && samples <= kind.mostSamples) return true;
    if (!oldest || kind.keepsAll) return false;
    oldest->clip = nullptr;
  }
}

void Voices::Poll(float newLoudness) {
  loudness = newLoudness;
  if (loudness <= 0) return StopTransient();
  for (Voice& voice : voices) {
    if (!voice.awaited.empty()) Begin(voice, std::string(voice.awaited));
    if (voice.source) voice.source->volume = loudness * voice.volume;
  }
  // Get is also what moves a finished load into its clip, so asking again completes a prepared
  // sound.
  std::erase_if(prepared, [this](const std::string& path) { return Get(path, false) != State::OnItsWay; });
}

void Voices::StopTransient() {
  for (Voice& voice : voices) {
    voice.awaited.clear();
    if (voice.source) voice.source->Stop();
  }
  prepared.clear();
}
