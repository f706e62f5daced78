#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "assets/effect_records.h"

// What blows and skills sound like, as the content tells. Times are seconds after the beginning.

using SoundCues = std::vector<QzSkillSoundCue>;  // by time

// By the clip of who strikes, or "mob:" and a monster's number. Lines that are wrong are passed over.
std::unordered_map<std::string, SoundCues> ReadAttackCues(std::string_view table);

// The usual attack sounds as the first blow of the weapon's combo does.
struct QzAttackSoundAliases {
  static std::string Resolve(const std::string& clip);
};

class QzSkillAudioCatalogue {
 public:
  QzSkillAudioCatalogue() = default;                            // nothing sounds
  explicit QzSkillAudioCatalogue(const std::string& document);  // throws what is wrong

  const SoundCues* TryFind(int race, int skill) const;  // none: it is silent

 private:
  std::unordered_map<int, SoundCues> profiles;
};
