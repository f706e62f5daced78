/*
 * Plays one clip through one OpenAL source, in one of two ways. A whole clip's samples go into a
 * single buffer that its voices share, and OpenAL keeps track of the playing. A streamed clip has
 * four small buffers that go round between `idle` and the source's queue: Play and Pause set
 * `running`, and Refill, called by the mixer before each block, does the reading, queueing and
 * starting. That state is shared between threads and needs the mixer's gate.
 */
#include "engine/sound/voice.h"

#include <AL/al.h>
#include <AL/alext.h>
#include <AL/efx.h>

#include <algorithm>
#include <cmath>

#include "engine/base/log.h"

namespace {

// What a streamed clip has ready: 80 ms, so that a late audio thread isn't heard.
constexpr int blocksAhead = 4, blocksPerSecond = 50;

// m. A sound comes from a body, not from a point: who walks through it isn't thrown from ear to ear.
constexpr float bodySize = 1;

void Fill(unsigned buffer, int channels, int rate, std::span<const float> values) {
  alBufferData(buffer, channels == 1 ? AL_FORMAT_MONO_FLOAT32 : AL_FORMAT_STEREO_FLOAT32, values.data(),
               ALsizei(values.size_bytes()), rate);
}

unsigned MakeBuffer() {
  unsigned id = 0;
  alGenBuffers(1, &id);
  return id;
}

int Number(unsigned source, ALenum what) {
  int value = 0;
  alGetSourcei(source, what, &value);
  return value;
}

}  // namespace

// The mixer's context must be current already, as MakeBuffer asks for none; the Voice constructor
// sees to that.
MixerBuffer::MixerBuffer(std::shared_ptr<Mixer> mixer, const Samples& samples)
    : id(MakeBuffer()), mixer(std::move(mixer)) {
  Fill(id, samples.channels, samples.rate, samples.values);
}

MixerBuffer::~MixerBuffer() {
  mixer->Use();
  alDeleteBuffers(1, &id);
}

Voice::Voice(std::shared_ptr<Mixer> ofMixer, std::shared_ptr<Clip::Content> ofClip)
    : mixer(std::move(ofMixer)), clip(std::move(ofClip)) {
  ++mixer->voices;
  mixer->Use();
  // Clears an older error, so that the check below speaks of this source only.
  alGetError();
  alGenSources(1, &source);
  if (alGetError() != AL_NO_ERROR) {
    // The voice stays usable but silent: Playing is false, and an AudioSource lets go of it at the
    // frame's end.
    source = 0;
    LogWarning("SOUND_DROPPED reason=too_many_at_once");
    return;
  }
  alSourcef(source, AL_SOURCE_RADIUS, bodySize);

  if (clip->streamed) {
    for (int i = 0; i < blocksAhead; ++i) buffers.push_back(MakeBuffer());
    // All are idle at first, so the first Refill after Play fills them all.
    idle = buffers;
    mixer->AddStreamed(*this);
  } else {
    // The first voice moves the samples out of the clip; they are freed once the buffer has them,
    // and later voices find the buffer.
    if (!clip->buffer) clip->buffer = std::make_shared<MixerBuffer>(mixer, std::exchange(clip->samples, {}));
    alSourcei(source, AL_BUFFER, int(clip->buffer->id));
  }
}

Voice::~Voice() {
  --mixer->voices;
  if (!source) return;
  // Before anything is deleted: it waits for the gate, and after it no Refill can touch this
  // voice.
  if (clip->streamed) mixer->RemoveStreamed(*this);
  mixer->Use();
  // The source goes first, since OpenAL doesn't delete a buffer that a source still uses.
  alDeleteSources(1, &source);
  alDeleteBuffers(ALsizei(buffers.size()), buffers.data());
}

void Voice::Play() {
  paused = false;
  if (clip->streamed) {
    std::lock_guard hold(mixer->gate);
    // Only a wish; the next Refill starts the source, or goes on with a paused one.
    running = true;
  } else if (source) {
    mixer->Use();
    alSourcePlay(source);
  }
}

void Voice::Pause() {
  if (!Playing()) return;
  paused = true;
  // Kept until the source is paused. Otherwise a Refill already under way could start it again.
  std::unique_lock hold(mixer->gate);
  running = false;
  mixer->Use();
  alSourcePause(source);
}

bool Voice::Playing() const {
  if (!source || paused) return false;
  if (clip->streamed) {
    std::lock_guard hold(mixer->gate);
    return running;
  }
  mixer->Use();
  return Number(source, AL_SOURCE_STATE) == AL_PLAYING;
}

void Voice::SetVolume(float volume) {
  mixer->Use();
  alSourcef(source, AL_GAIN, std::clamp(volume, 0.0f, 1.0f));
}

void Voice::SetLoop(bool on) {
  // OpenAL's own looping would repeat the queued blocks and not the clip, so ReadBlock does it for
  // streams.
  if (clip->streamed) {
    std::lock_guard hold(mixer->gate);
    loop = on;
  } else {
    mixer->Use();
    alSourcei(source, AL_LOOPING, on);
  }
}

void Voice::PlaceInEars() {
  mixer->Use();
  alSourcei(source, AL_SOURCE_SPATIALIZE_SOFT, clip->channels == 1);  // the two of a pair stay where they are
  // Position 0 relative to the listener is in the ears, and without rolloff distance doesn't
  // count.
  alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
  alSource3f(source, AL_POSITION, 0, 0, 0);
  alSourcef(source, AL_ROLLOFF_FACTOR, 0);
  // Takes away the shading that an earlier Place may have left.
  alSourcei(source, AL_DIRECT_FILTER, AL_FILTER_NULL);
}

void Voice::Place(Vec3 position, float nearest, float farthest) {
  mixer->Use();
  const Vec3 at = mixer->ToMixer(position);
  alSourcei(source, AL_SOURCE_SPATIALIZE_SOFT, AL_TRUE);
  alSourcei(source, AL_SOURCE_RELATIVE, AL_FALSE);
  alSource3f(source, AL_POSITION, at.x, at.y, at.z);
  alSourcef(source, AL_ROLLOFF_FACTOR, 1);
  alSourcef(source, AL_REFERENCE_DISTANCE, nearest);
  alSourcef(source, AL_MAX_DISTANCE, farthest);
  mixer->ShadeFromBehind(source, position);
}

void Voice::Refill() {
  if (!running) return;
  // Blocks that have been heard come back to be filled again.
  for (int heard = Number(source, AL_BUFFERS_PROCESSED); heard > 0; --heard) {
    unsigned buffer = 0;
    alSourceUnqueueBuffers(source, 1, &buffer);
    idle.push_back(buffer);
  }
  while (!idle.empty() && !readOut) {
    ReadBlock();
    Fill(idle.back(), clip->channels, clip->rate, block);
    alSourceQueueBuffers(source, 1, &idle.back());
    idle.pop_back();
  }
  // All idle means that the clip was read out and its last block heard. Otherwise the source is
  // started if it isn't playing: at first, after a pause, or when the blocks came too late.
  if (idle.size() == buffers.size())
    running = false;
  else if (Number(source, AL_SOURCE_STATE) != AL_PLAYING)
    alSourcePlay(source);
}

void Voice::ReadBlock() {
  // Keeps the clip's destructor from taking the stream away during a read.
  std::lock_guard hold(clip->gate);
  const int channels = clip->channels;
  // 20 ms, in whole frames: 44100 stereo gives 882 frames, 1764 floats. The zeros stay as silence
  // if the stream is gone.
  block.assign(size_t(clip->rate / blocksPerSecond * channels), 0);
  size_t filled = 0;
  // A short clip may fit in more than once. Of 500 mono frames at 48000, a block of 960 takes 500,
  // begins anew and takes 460; without a loop it ends after the 500.
  while (filled < block.size() && !readOut) {
    if (position == 0 && clip->stream.restart) clip->stream.restart();
    const size_t left = size_t(clip->frames - position) * size_t(channels);
    const auto part = std::span(block).subspan(filled, std::min(block.size() - filled, left));
    if (clip->stream.read) clip->stream.read(part);
    filled += part.size();
    position += int64_t(part.size()) / channels;
    if (position < clip->frames) continue;
    position = 0;
    readOut = !loop;
  }
  // The last block is cut to what was read, so no silence is added to the clip's end.
  block.resize(filled);
}
