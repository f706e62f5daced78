/*
 * Checks what a clip is made of and keeps it in a Content that voices share and that may outlive
 * the Clip. Both constructors go through MakeContent, so the same limits hold for whole and for
 * streamed clips.
 */
#include "engine/sound/clip.h"

#include "engine/base/errors.h"
#include "engine/sound/voice.h"

namespace {

constexpr int lowestRate = 8000, highestRate = 192000;

std::shared_ptr<Clip::Content> MakeContent(int channels, int rate, int64_t frames, bool streamed) {
  if (channels != 1 && channels != 2) throw ArgumentError("A clip has 1 or 2 channels");
  if (rate < lowestRate || rate > highestRate)
    throw ArgumentError("A clip has 8000 to 192000 samples a second");
  if (frames < 1) throw ArgumentError("A clip has at least one sample");
  return std::shared_ptr<Clip::Content>(new Clip::Content{channels, rate, frames, streamed});
}

}  // namespace

Clip::Clip(std::string name, Samples samples) : name(std::move(name)) {
  // Only keeps the division below from failing on 0 channels; MakeContent still gets the number as
  // it was and refuses it.
  const int channels = std::max(samples.channels, 1);
  if (samples.values.size() % size_t(channels) != 0)
    throw ArgumentError("A clip has as many samples for each channel");
  content = MakeContent(samples.channels, samples.rate, int64_t(samples.values.size()) / channels, false);
  content->samples = std::move(samples);
}

Clip::Clip(std::string name, int channels, int rate, int64_t frames, ClipStream stream)
    : name(std::move(name)), content(MakeContent(channels, rate, frames, true)) {
  content->stream = std::move(stream);
}

Clip::~Clip() {
  // Waits for a block that is being read, since Voice::ReadBlock holds the same gate. Later blocks
  // find no function to call and stay silent.
  std::lock_guard hold(content->gate);
  content->stream = {};
}

int Clip::Channels() const { return content->channels; }
int Clip::Rate() const { return content->rate; }
int64_t Clip::Frames() const { return content->frames; }
