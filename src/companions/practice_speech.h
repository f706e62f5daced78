#pragma once
#include <cstdint>
#include <span>
#include <vector>

// Somebody's voice, without words: what sounds like talk from the next room.
struct PracticeSpeech {
  float pitch = 120;  // Hz
  float throat = 1;   // the shorter, the higher its vowels

  // As many samples as wanted, of QzVoicePolicy::rate a second. `phrase` chooses what is said.
  std::vector<int16_t> Say(int phrase, size_t samples) const;
};
