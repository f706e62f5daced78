#pragma once
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "audio/combat_audio.h"
#include "audio/fight_tables.h"
#include "audio/potion_sounds.h"
#include "audio/sound_timelines.h"

// What is heard of those who strike, cast and drink. `age`: s since it began.
class FightSounds {
 public:
  FightSounds(QzMorvGame& game, SoundFiles& files) : game(game), combat(game, files), timelines(game) {}

  void PlayMeleeSound(const Actor& attacker);  // who has just begun to strike
  void SkillAudioTimeline(const Actor& caster, int skill, float age);
  void OriginalEffectSounds(const Actor& actor, const std::vector<QzSkillSoundCue>& sounds, float age);
  // `own`: made by the player's character, and heard without a place.
  void PlayOriginalCombatAudio(const std::string& path, Vec3 place, bool own);

  void LoadSkillSounds(const std::string& document) { skillAudio = QzSkillAudioCatalogue(document); }
  void ReadAttackSounds();  // once; without them blows are silent

  void ObservePotionSoundsV152();
  void Present(float loudness);  // each frame
  void Reset();                  // nothing of it goes on

 private:
  void Begin(SoundTimelines::Of what, const Actor& actor, const SoundCues& cues, float age, float rate = 1);

  QzMorvGame& game;
  QzMorvCombatAudio combat;
  SoundTimelines timelines;
  QzPotionSoundPolicyV152 potions;
  QzSkillAudioCatalogue skillAudio;
  std::optional<std::unordered_map<std::string, SoundCues>> attackCues;  // none: not read yet
};
