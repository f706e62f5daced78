#pragma once
#include <array>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/sound/clip.h"
#include "engine/sound/mixer.h"

// A clip's samples as the mixer keeps them.
class MixerBuffer {
 public:
  MixerBuffer(std::shared_ptr<Mixer> mixer, const Samples& samples);
  ~MixerBuffer();
  const unsigned id;

 private:
  std::shared_ptr<Mixer> mixer;
};

struct Clip::Content {
  const int channels, rate;
  const int64_t frames;
  const bool streamed;

  Samples samples{};                      // until the first playing
  std::shared_ptr<MixerBuffer> buffer{};  // from then on

  std::mutex gate{};  // of the stream, which the audio thread reads
  ClipStream stream{};
};

// One playing of a clip.
class Voice {
 public:
  Voice(std::shared_ptr<Mixer> mixer, std::shared_ptr<Clip::Content> clip);
  ~Voice();

  void Play();  // also goes on after Pause
  void Pause();
  bool Playing() const;
  bool Paused() const { return paused; }
  const Clip::Content* Content() const { return clip.get(); }

  void SetVolume(float volume);
  void SetLoop(bool on);
  void PlaceInEars();
  void Place(Vec3 position, float nearest, float farthest);

  void Refill();  // of a streamed clip; the mixer calls it with its gate held

 private:
  void ReadBlock();

  std::shared_ptr<Mixer> mixer;
  std::shared_ptr<Clip::Content> clip;
  unsigned source = 0;
  bool paused = false;

  // Of a streamed clip, under the mixer's gate:
  std::vector<unsigned> buffers, idle;  // idle: not waiting to be heard
  std::vector<float> block;
  int64_t position = 0;  // frame that is read next
  bool running = false, loop = false, readOut = false;
};
