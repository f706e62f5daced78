/*
 * Joins frames in a ring from which the audio thread takes single samples. Add and Read hold gate,
 * and Next counts on that. After running dry, it waits for a whole frame and 0.08 s more.
 */
#include "audio/voice_queue.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int joint = QzVoicePolicy::rate / 200;  // samples within which two waves meet
constexpr float fading = 0.97f, silence = 1e-5f;

}  // namespace

void QzVoicePcmQueue::Add(std::span<const int16_t> samples, bool follows) {
  const int length = static_cast<int>(samples.size());
  if (length < 1 || length > QzVoicePolicy::frame) return;
  const std::lock_guard hold(gate);
  if (count + length > room) {
    count = 0;
    primed = false;
    wait = late;
  }
  const auto sound = [&](int i) { return static_cast<float>(samples[size_t(i)]) / 32768; };
  const float before = count > 0 ? data[size_t((read + count - 1) % room)] : 0;
  // A frame that doesn't follow is bent towards the last sample: after 0.5, one starting at 0.1
  // gets 0.4 added at first, 0.2 after 80 samples and nothing from 160 on.
  const float jump = follows && count > 0 ? 0 : before - sound(0);
  for (int i = 0; i < length; ++i) {
    const float left = std::max(0.0f, 1 - static_cast<float>(i) / joint);
    data[size_t((read + count + i) % room)] = sound(i) + jump * left;
  }
  count += length;
  primed = primed || count >= QzVoicePolicy::frame;
}

void QzVoicePcmQueue::Read(std::span<float> to) {
  const std::lock_guard hold(gate);
  for (float& sample : to) sample = heard = Next();
}

float QzVoicePcmQueue::Next() {
  if (primed && wait > 0) --wait;
  if (!primed || wait > 0) return std::abs(heard) > silence ? heard * fading : 0;
  const float sample = data[size_t(read)];
  read = (read + 1) % room;
  if (--count == 0) {
    primed = false;
    wait = late;
  }
  return sample;
}
