/*
 * Gathers the sounds of blows, skills, effects and potions and passes them on to the sources for
 * fights. Blows, skills and effects become lists of cues, which are prepared and handed to the
 * timelines together with their age. Present then lets the timelines play what is due through
 * PlayOriginalCombatAudio, while potions go there directly. Where one hears from is asked anew for
 * each sound, so a moving listener is taken into account.
 */
#include "audio/fight_sounds.h"

#include "actors/actors.h"
#include "actors/attack_rules.h"
#include "assets/native_assets.h"
#include "audio/audio.h"
#include "audio/mob_sounds.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "game/game.h"
#include "session/world_document.h"

void FightSounds::PlayOriginalCombatAudio(const std::string& path, Vec3 place, bool own) {
  combat.PlayOriginal(path, place, own, game.audio->Ears());
}

void FightSounds::ReadAttackSounds() {
  if (attackCues) return;
  // The empty table is put in place before reading, so a failure is logged once and not tried
  // again at every blow, and the table can be used afterwards in either case.
  attackCues.emplace();
  try {
    attackCues = ReadAttackCues(game.assets->Text("audio/original-v020/timeline.tsv"));
  } catch (const std::exception& failure) {
    LogWarning("QZ_MORV_ATTACK_AUDIO_PENDING " + KindOf(failure));
  }
}

void FightSounds::PlayMeleeSound(const Actor& attacker) {
  const QzActorSnapshot& state = attacker.state;
  const bool player = state.type == ActorType::player || &attacker == game.actors->Own();
  // Polymorphed players and actors whose current clip has cues in MobSounds are left to that
  // class; otherwise their blow would be heard twice.
  if (!attacker.model || (player && QzPolymorph245::Active(state)) ||
      game.audio->mobs->HasActorSoundsV153(attacker))
    return;
  ReadAttackSounds();
  const ClipPlayer& playback = attacker.model->Playback();
  const bool monster = state.type == ActorType::monster;
  // A monster of race 101 is looked up as "mob:101", everyone else by the clip being played.
  const auto known = attackCues->find(monster ? "mob:" + std::to_string(state.race)
                                              : QzAttackSoundAliases::Resolve(playback.PlaybackClip()));
  if (known == attackCues->end() || !QzMountCombatClock::RateValid(playback.PlaybackRate())) return;
  Begin(SoundTimelines::Of::Strike, attacker, known->second,
        playback.PlaybackAge(game.GetEngine().clock.Now()), playback.PlaybackRate());
}

void FightSounds::SkillAudioTimeline(const Actor& caster, int skill, float age) {
  const SoundCues* cues = skillAudio.TryFind(caster.state.race, skill);
  Begin(SoundTimelines::Of::Skill, caster, cues ? *cues : SoundCues(), age);  // also ends the last one's
}

void FightSounds::OriginalEffectSounds(const Actor& actor, const std::vector<QzSkillSoundCue>& sounds,
                                       float age) {
  if (!sounds.empty()) Begin(SoundTimelines::Of::Effect, actor, sounds, age);
}

void FightSounds::Begin(SoundTimelines::Of what, const Actor& actor, const SoundCues& cues, float age,
                        float rate) {
  for (const QzSkillSoundCue& cue : cues) combat.Prepare(cue.path);
  timelines.Begin(what, actor, cues, age, rate);
}

void FightSounds::ObservePotionSoundsV152() {
  const QzWorldSnapshot& state = *game.state;
  // One sound for each potion reported. As an own sound it passes at any distance, so the place
  // may be zero.
  for (int i = potions.Observe(state.main->id, state.worldEpoch, state.potionSoundEvents); i > 0; --i)
    PlayOriginalCombatAudio("audio/items-v152/eat-potion.wav", Vec3(0), true);
}

void FightSounds::Present(float loudness) {
  combat.Poll(loudness);
  timelines.Present(
      [this](const std::string& path, Vec3 place, bool own) { PlayOriginalCombatAudio(path, place, own); });
}

void FightSounds::Reset() {
  // Both are needed: the timelines hold cues still to come, the sources those already sounding.
  timelines.Reset();
  combat.StopTransient();
}
