/*
 * Records into a ring and hands the speech out in frames of 3200 samples, turning loud ones down.
 * TakeFrame asks Waiting how much is new, copies a frame, moves on and levels it. The span it
 * returns points into levelled, so it holds only until the next TakeFrame, Start or Stop.
 */
#include "audio/voice_microphone.h"

#include <algorithm>
#include <cmath>

#include "engine/engine.h"
#include "engine/sound/sound.h"

namespace {

constexpr int frame = QzVoicePolicy::frame, mostWaiting = 4 * frame;  // samples
constexpr double patience = 3;                                        // s, until it tells something
constexpr double loudness = 0.0355656;                                // that speech is brought down to
constexpr float meter = 12;
constexpr int change = QzVoicePolicy::rate / 100;  // samples from one gain to the next, or they would click

}  // namespace

VoiceMicrophone::VoiceMicrophone(Engine& engine) : engine(engine) {}
VoiceMicrophone::~VoiceMicrophone() = default;

bool VoiceMicrophone::Start() {
  Stop();
  recording = engine.sound.Record(1, QzVoicePolicy::rate);
  started = engine.clock.Now();
  return recording != nullptr;
}

void VoiceMicrophone::Stop() {
  recording.reset();
  told = false;
  read = 0;
  peak = gain = 0;
  captured.fill(0);
  levelled.fill(0);
}

bool VoiceMicrophone::Records() const { return recording && recording->Running(); }

// The recording's place is 0 again each second, so that alone says nothing.
bool VoiceMicrophone::Works() {
  if (!Records()) return false;
  told = told || recording->Position() > 0;
  return told || engine.clock.Now() - started <= patience;
}

int VoiceMicrophone::Waiting() {
  const int length = recording->Length(), position = recording->Position();
  // Adding the length keeps this from going negative past the ring's end: with length 32000, read
  // 30400 and position 1600, 3200 are waiting.
  const int waiting = (length + position - read) % length;
  if (waiting <= mostWaiting) return waiting;
  read = (position + length - frame) % length;  // nobody wants to hear the rest any more
  return frame;
}

std::span<const int16_t> VoiceMicrophone::TakeFrame() {
  // read moves on only after a successful copy, so a failed one is tried again at the same place.
  if (Waiting() < frame || !recording->Copy(read, captured)) return {};
  read = (read + frame) % recording->Length();
  Level();
  return levelled;
}

void VoiceMicrophone::Level() {
  double power = 0;
  for (const float sample : captured) power += std::pow(std::clamp<double>(sample, -1, 1), 2);
  const double strength = std::sqrt(power / frame);
  peak = static_cast<float>(std::min(strength * meter, 1.0));
  // Speech is only ever turned down: a strength of 0.0711312 gets a gain of 0.5, while anything at
  // or below the limit keeps 1.
  const auto wanted = static_cast<float>(strength > loudness ? loudness / strength : 1);
  // A gain of 0 marks the first frame after Stop, which has nothing to glide from.
  const float before = gain > 0 ? gain : wanted;
  gain = wanted;
  for (int i = 0; i < frame; ++i) {
    const float at = std::lerp(before, wanted, std::min(static_cast<float>(i) / change, 1.0f));
    const double sample = std::nearbyint(double(at) * captured[size_t(i)] * 32767);
    levelled[size_t(i)] = static_cast<int16_t>(std::clamp(sample, -32768.0, 32767.0));
  }
}
