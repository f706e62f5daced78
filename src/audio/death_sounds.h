#pragma once
#include <cstdint>
#include <string>
#include <unordered_map>

#include "audio/voices.h"
#include "models/player_deaths.h"

// How players are heard who die: the own death in the ears, others where they fall.
class DeathSounds {
 public:
  DeathSounds(QzMorvGame& game, SoundFiles& files);

  void PlayerDeathAudioLateV171(float loudness);  // each frame
  void Reset();

 private:
  QzMorvGame& game;
  Voices voices;
  std::unordered_map<int64_t, QzPlayerDeathCursorV171> cursors;  // of those who are dying, by actor
};
