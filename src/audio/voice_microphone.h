#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <span>

#include "audio/voice_policy.h"

class Engine;
class Recording;

// What the player says, in frames that are no louder than anybody else's.
class VoiceMicrophone {
 public:
  explicit VoiceMicrophone(Engine& engine);
  ~VoiceMicrophone();

  bool Start();  // false: there is none
  void Stop();   // keeps nothing of what was said

  bool Records() const;
  bool Works();                        // false: it is gone, or has told nothing since it was started
  float Peak() const { return peak; }  // of the last frame, 0..1

  std::span<const int16_t> TakeFrame();  // empty: nothing new was said yet

 private:
  int Waiting();  // samples
  void Level();

  Engine& engine;
  std::unique_ptr<Recording> recording;
  double started = 0;  // s
  bool told = false;   // anything
  int read = 0;        // where the next frame begins in the recording
  float peak = 0, gain = 0;
  std::array<float, QzVoicePolicy::frame> captured{};
  std::array<int16_t, QzVoicePolicy::frame> levelled{};
};
