#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "audio/voices.h"

// Which sounds of a fight may be played, and from how far they are heard.
struct QzCombatSoundPolicy {
  static bool Path(std::string_view path);
  static bool Audible(bool own, float distance);  // m; the player's own character is always heard
};

// Blows, skills and potions. While all sources are busy, the own character's sounds may end others'.
class QzMorvCombatAudio {
 public:
  QzMorvCombatAudio(QzMorvGame& game, SoundFiles& files);

  // `ears`: where one hears from. False: it isn't heard.
  bool PlayOriginal(const std::string& path, Vec3 place, bool own, Vec3 ears);
  void Prepare(const std::string& path);
  void Poll(float loudness) { voices.Poll(loudness); }
  void StopTransient() { voices.StopTransient(); }

 private:
  int FreeVoice(bool own) const;  // -1: none

  QzMorvGame& game;
  Voices voices;
  uint32_t owned = 0;  // bits of the sources that play the own character's sounds
};
