#pragma once
#include <string>
#include <string_view>

#include "audio/voices.h"

// The interface's sounds, and those of what the server answers.
struct QzSystemSoundV158 {
  static bool Path(std::string_view path);
};

class QzMorvSystemAudioV158 {
 public:
  QzMorvSystemAudioV158(QzMorvGame& game, SoundFiles& files);

  void Play(std::string_view path);
  void Poll(float loudness) { voices.Poll(loudness); }

 private:
  Voices voices;
  size_t next = 0;  // whose turn it is when all are busy
};
