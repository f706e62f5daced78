#pragma once
#include <array>
#include <cstdint>
#include <mutex>
#include <span>

#include "audio/voice_policy.h"

// What somebody has said, on its way to the ears. It waits for a moment before it begins, so that the next
// frame may come a little late. Wherever speech is missing, it fades: a jump would click.
class QzVoicePcmQueue {
 public:
  // `follows`: on what came last. Where there is no room for it, it comes instead of all that waits.
  void Add(std::span<const int16_t> samples, bool follows);
  void Read(std::span<float> to);  // on the audio thread

 private:
  static constexpr int late = QzVoicePolicy::rate * 8 / 100;       // that a frame may be
  static constexpr int readAhead = QzVoicePolicy::rate * 8 / 100;  // by a source that begins
  static constexpr int room = 4 * QzVoicePolicy::frame;

  float Next();

  std::mutex gate;
  std::array<float, room> data{};
  int read = 0, count = 0;      // samples
  bool primed = false;          // a whole frame has come
  int wait = readAhead + late;  // from then on
  float heard = 0;              // last
};
