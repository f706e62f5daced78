#pragma once
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/handle.h"

// Samples are -1..1; those of the left and the right ear take turns.
struct Samples {
  int channels = 1;  // 1 or 2
  int rate = 0;      // a second, of each channel
  std::vector<float> values;
};

// Sound that is made while it is heard. Both are called on the audio thread.
struct ClipStream {
  std::function<void(std::span<float>)> read;  // fills all of it
  std::function<void()> restart{};             // the clip begins anew: at Play, and each time it repeats
};

// A sound that sources play. Its maker owns it; a source whose clip is gone is silent.
class Clip : public Tracked {
 public:
  // An ArgumentError for other than 1 or 2 channels, 8000 to 192000 samples a second, and whole frames.
  Clip(std::string name, Samples samples);
  // Heard through one source at a time.
  Clip(std::string name, int channels, int rate, int64_t frames, ClipStream stream);
  ~Clip() override;  // afterwards the stream isn't called any more

  const std::string name;

  int Channels() const;
  int Rate() const;
  int64_t Frames() const;                                      // samples of each channel
  double Length() const { return double(Frames()) / Rate(); }  // s

  struct Content;  // for the mixer, which may still need it for a moment
  const std::shared_ptr<Content>& Shared() const { return content; }

 private:
  std::shared_ptr<Content> content;
};
