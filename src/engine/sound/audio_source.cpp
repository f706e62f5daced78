/*
 * Ties a clip to at most one voice and pushes the component's settings into it. Play builds a
 * fresh voice, and LateUpdate applies the settings again while that plays or pauses, but drops it
 * once it has ended or the clip has changed.
 */
#include "engine/sound/audio_source.h"

#include "engine/engine.h"
#include "engine/scene/node.h"
#include "engine/sound/sound.h"
#include "engine/sound/voice.h"

AudioSource::AudioSource() = default;
AudioSource::~AudioSource() = default;

void AudioSource::Play() {
  voice.reset();
  if (!clip || !Active()) return;
  voice = std::make_unique<Voice>(GetEngine().sound.GetMixer(), clip->Shared());
  Apply();
  voice->Play();
}

void AudioSource::Stop() { voice.reset(); }

void AudioSource::Pause() {
  if (HoldsClip()) voice->Pause();
}

void AudioSource::Resume() {
  if (HoldsClip() && voice->Paused())
    voice->Play();
  else if (!IsPlaying())
    Play();
}

bool AudioSource::IsPlaying() const { return HoldsClip() && voice->Playing(); }

// Compares addresses. That is enough because the voice shares ownership of its content, so another
// clip's content can't take the same address meanwhile.
bool AudioSource::HoldsClip() const { return voice && clip && voice->Content() == clip->Shared().get(); }

void AudioSource::LateUpdate() {
  if (!voice) return;
  if (HoldsClip() && (voice->Paused() || voice->Playing()))
    Apply();
  else
    voice.reset();
}

void AudioSource::Apply() {
  voice->SetVolume(volume);
  voice->SetLoop(loop);
  if (positional)
    voice->Place(GetNode().Position(), nearest, farthest);
  else
    voice->PlaceInEars();
}
