/*
 * Owns the game's sound parts and drives them from the frame. Poll runs what sounds everywhere,
 * such as music, rain and system sounds; PresentPosed runs fights, steps, mobs and deaths, which
 * are heard only while the world shows. ReadDocuments turns a refinement's result into a sound.
 * Two ways lead to silence: ForgetWorld drops what belongs to a world, and Rest quiets everything.
 */
#include "audio/audio.h"

#include "audio/death_sounds.h"
#include "audio/fight_sounds.h"
#include "audio/mob_sounds.h"
#include "audio/motion_sounds.h"
#include "audio/music.h"
#include "audio/rain_sound.h"
#include "audio/sound_files.h"
#include "audio/system_audio.h"
#include "audio/voice_hud.h"
#include "audio/world_listener.h"
#include "development/development.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "game/settings.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/overlays.h"

// Most parts take `*files`, so it has to be declared before them in the class: members are
// initialised in the order of their declaration, not of this list.
Audio::Audio(QzMorvGame& game)
    : Room(game),
      files(std::make_unique<SoundFiles>(game)),
      fight(std::make_unique<FightSounds>(game, *files)),
      mobs(std::make_unique<MobSounds>(game, *files)),
      voice(std::make_unique<VoiceHud>(game)),
      steps(std::make_unique<MotionSounds>(game, *files)),
      deaths(std::make_unique<DeathSounds>(game, *files)),
      system(std::make_unique<QzMorvSystemAudioV158>(game, *files)),
      music(std::make_unique<Music>(game)),
      rain(std::make_unique<RainSound>(game, *files)) {}
// Stands here because deleting the parts needs their full types, which the includes above bring
// in.
Audio::~Audio() = default;

void Audio::ReadPreferences() {
  const Preferences& preferences = game.GetEngine().preferences;
  musicVolume = settings::musicVolume.Read(preferences);
  effectVolume = settings::effectVolume.Read(preferences);
}

void Audio::PlaySystemSoundV158(std::string_view path) { system->Play(path); }

// The listener is made at the first frame that is heard; until then the player's own place has to
// do.
Vec3 Audio::Ears() const { return listener ? listener->Centre() : game.local; }

void Audio::Poll() {
  music->PollMusic(audioPaused ? 0 : musicVolume);
  system->Poll(Loudness());
  rain->Poll(Loudness());
  voice->Poll(audioPaused);
  PlaySystemSoundV158(login.Observe(game.Stage(), game.GetEngine().clock.Now()));
  if (game.Loading()) PrepareWorld();
}

void Audio::Witness() { fight->ObservePotionSoundsV152(); }

void Audio::ReadDocuments() {
  if (!game.systems || !game.state || !game.state->main) return;
  const QzWorldSnapshot& state = *game.state;
  // Observe forgets the request as it answers, so a result that is skipped below for its receipt
  // is not offered here again.
  const std::string_view answer =
      refine.Observe(state.main->id, state.worldEpoch, game.systems->refine, game.GetEngine().clock.Now());
  // What has become better is heard when it is shown.
  if (!answer.empty() && game.development->ShowsReceipt(game.systems->refine)) return;
  PlaySystemSoundV158(answer);
}

// What is seen in this frame is heard with it.
void Audio::PresentPosed() {
  const bool heard = game.WorldShows() && Loudness() > 0;
  if (heard && !listener) listener = game.GetNode().Add<QzAudioListenerV174>();
  // Comes before the early return, so that the listener also learns when nothing is to be heard.
  if (listener) listener->Configure(game.view.Get(), game.local, heard);
  if (!heard) return ResetOriginalCombatAudio();
  fight->Present(Loudness());
  steps->MotionAudioLate(Loudness());
  mobs->ActorSoundsLateV174(Loudness());
  deaths->PlayerDeathAudioLateV171(Loudness());
}

void Audio::DrawHud() { voice->DrawButtons(); }
void Audio::DrawOverPanels() { voice->DrawOverPanels(); }
std::vector<OverlayRow> Audio::Overlays() { return {voice->Menu()}; }

void Audio::ResetOriginalCombatAudio() {
  deaths->Reset();
  mobs->ResetActorSoundsV153();
  fight->Reset();
  steps->ResetMotionAudio();
}

// Nobody waits for tables that are read behind the picture of a world on its way.
void Audio::PrepareWorld() {
  fight->ReadAttackSounds();
  mobs->Prepare();
  steps->Prepare();
}

void Audio::ForgetWorld() {
  ResetOriginalCombatAudio();
  login.Reset();
  refine.Reset();
}

// Sets the volumes to 0 at once instead of waiting for the next Poll, and audioPaused keeps that
// Poll from raising the music again. Requests under way are dropped, so their answers make no
// sound later.
void Audio::Rest() {
  audioPaused = true;
  login.Reset();
  refine.Reset();
  system->Poll(0);
  music->PollMusic(0);
  rain->Rest();
  voice->Suspend();
  ResetOriginalCombatAudio();
}
