#pragma once
#include <memory>
#include <string_view>

#include "audio/answer_sounds.h"
#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "game/room.h"

class DeathSounds;
class FightSounds;
class MobSounds;
class MotionSounds;
class Music;
class QzAudioListenerV174;
class QzMorvSystemAudioV158;
class RainSound;
class SoundFiles;
class VoiceHud;

// What one hears. Each call is one line where something happens, and never fails: a sound that can't be
// played is logged once.
class Audio : public Room {
 public:
  explicit Audio(QzMorvGame& game);
  ~Audio() override;

  float musicVolume = 0, effectVolume = 0;  // 0..1, as the player set them

 private:
  const std::unique_ptr<SoundFiles> files;

 public:
  const std::unique_ptr<FightSounds> fight;  // audio/fight_sounds.h
  const std::unique_ptr<MobSounds> mobs;     // audio/mob_sounds.h

  const std::unique_ptr<VoiceHud> voice;  // audio/voice_hud.h

  void PlaySystemSoundV158(std::string_view path);  // of the interface, by its content path
  // Whoever asks the server for one of these says so, and its answer is heard.
  QzLoginSoundV158 login;
  QzRefineSoundV158 refine;

  Vec3 Ears() const;  // where one hears from

  void ReadPreferences() override;
  void ForgetWorld() override;
  void Rest() override;
  void Resume() override { audioPaused = false; }
  void Poll() override;
  void Witness() override;
  void ReadDocuments() override;
  void PresentPosed() override;
  void DrawHud() override;
  void DrawOverPanels() override;
  std::vector<OverlayRow> Overlays() override;

 private:
  float Loudness() const { return audioPaused ? 0 : effectVolume; }
  void PrepareWorld();
  void ResetOriginalCombatAudio();

  bool audioPaused = false;
  const std::unique_ptr<MotionSounds> steps;
  const std::unique_ptr<DeathSounds> deaths;
  const std::unique_ptr<QzMorvSystemAudioV158> system;
  const std::unique_ptr<Music> music;
  const std::unique_ptr<RainSound> rain;
  Handle<QzAudioListenerV174> listener;  // none until a world is heard
};
