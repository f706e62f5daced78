// What a model does once: strikes, reactions, knock-backs and death.
#include "assets/model_library.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/text/numbers.h"
#include "models/model_kit.h"
#include "models/original_model.h"
#include "models/rider_motions.h"

constexpr float longestKnockAge = 2;                 // s
constexpr double deathRetry = 0.5, shakeTime = 0.1;  // s

// What a rider would do there is done on foot, as far as the model has it.
void QzMorvOriginalModel::StandOnBoard(const std::string& file, ClipStart& how) const {
  // Looks for the first candidate for which the model has a length above 0 and sets it as the clip
  // to play instead. The name that was asked for is still the one given to Begin. If there is no
  // such candidate, the request stays as it was.
  const ModelLibrary& library = kit.Library();
  for (const std::string& clip : QzRiderMotionPolicy::BoardCandidates(file, combatRace, combatSubtype)) {
    if (!(library.MotionSeconds(handle, clip) > 0)) continue;
    how.instead = clip;
    // Without a length of its own, the request takes that of the replaced file: for a rider's
    // strike of 0.9 s it asks for 0.9 s, even if the clip on foot lasts 1.2 s.
    if (how.duration <= 0) how.duration = library.MotionSeconds(handle, file);
    return;
  }
}

// Strikes, reactions, knock-backs and death all begin here. The kind changes only when a clip has
// started, so that after a failed try it still fits what plays. If the try leaves nothing playing,
// EndOnce goes back to a loop.
MotionStart QzMorvOriginalModel::StartOnce(const std::string& file, OneShot kind, ClipStart how) {
  if (handle && QzMountedPoseBasis::Board(combatMount)) StandOnBoard(file, how);
  const MotionStart start = clips.Begin(file, how, Now());
  if (start == MotionStart::Started) {
    acting.oneShot = kind;
    acting.loopFor.reset();
    // Forgetting its waiting clip makes npcIdle propose one again once this is over; otherwise it
    // would believe that the old one still plays.
    if (acting.npcIdle) acting.npcIdle->Interrupted();
  } else if (clips.PlaybackClip().empty()) {
    EndOnce();
  }
  return start;
}

void QzMorvOriginalModel::EndOnce() {
  clips.EndOnce();
  // This has to come before Moving, or ShowLoop could take the old loop for still playing and
  // start none.
  acting.loopFor.reset();
  Moving(acting.moving);
}

bool QzMorvOriginalModel::OneShotPlaying() const { return clips.OncePlaying(Now()); }

bool QzMorvOriginalModel::ActionPlaying() const {
  return OneShotPlaying() && acting.oneShot != OneShot::HitReaction;
}

bool QzMorvOriginalModel::HitReactionPlaying() const {
  return OneShotPlaying() && acting.oneShot == OneShot::HitReaction;
}

bool QzMorvOriginalModel::StrikePlaying() const {
  return OneShotPlaying() && acting.oneShot == OneShot::Strike && !acting.dying;
}

bool QzMorvOriginalModel::Play(const std::string& file, bool loop, float duration) {
  return PlayAtAge(file, loop, duration, 0);
}

bool QzMorvOriginalModel::PlayAtAge(const std::string& file, bool loop, float duration,
                                    float elapsedSeconds) {
  return StartOnce(file, OneShot::Action, {.loop = loop, .duration = duration, .age = elapsedSeconds}) ==
         MotionStart::Started;
}

// ---- Strikes

bool QzMorvOriginalModel::Attack(float elapsedSeconds) {
  const std::string bowClip =
      QzPcCombatPresentation::BowAttackClip(combatRace, combatSubtype, combatMount != 0);
  // A bow clip is the whole list, so that no general strike is tried if it can't start.
  const auto candidates = bowClip.empty()
                              ? QzPcCombatPresentation::AttackCandidates(root, folders.weaponAttackRoot)
                              : std::vector{bowClip};
  for (const std::string& file : candidates) {
    const MotionStart start = StartOnce(file, OneShot::Strike, {.rate = AttackRate, .age = elapsedSeconds});
    // Only a missing file leads on to the next candidate. An expired one ends the search, because
    // the strike itself would be over by now.
    if (start == MotionStart::Missing) continue;
    if (start == MotionStart::Expired) return false;
    AttackDuration = clips.OnceDuration();
    LogInfo("QZ_MORV_MELEE_STARTED source=" + file + " duration=" + Fixed(AttackDuration, 3));
    return true;
  }
  return false;
}

bool QzMorvOriginalModel::Melee(const std::string& file, float rate, float age) {
  return StartOnce(file, OneShot::Strike, {.rate = rate, .age = age}) == MotionStart::Started;
}

bool QzMorvOriginalModel::RemoteCombo(int motionIndex, float elapsedSeconds) {
  // An index out of range is refused outright and doesn't fall back on Attack.
  if (motionIndex < firstRemoteCombo || motionIndex > lastRemoteCombo) return false;
  const QzRemoteComboCatalogue* combos = kit.remoteCombos.Get(Now());
  if (const std::string* clip =
          combos ? combos->TryFind(combatRace, combatSubtype, combatMount != 0, motionIndex) : nullptr) {
    const MotionStart start = StartOnce(*clip, OneShot::Strike, {.rate = AttackRate, .age = elapsedSeconds});
    if (start == MotionStart::Started) AttackDuration = clips.OnceDuration();
    // An expired combo returns false here. Only a missing file, or a combo that the catalogue
    // doesn't have, goes on to the usual strike below.
    if (start != MotionStart::Missing) return start == MotionStart::Started;
  }
  return Attack(elapsedSeconds);
}

bool QzMorvOriginalModel::ReleaseEquipmentMelee231() {
  if (!StrikePlaying()) return false;
  EndOnce();
  return true;
}

bool QzMorvOriginalModel::ReleaseFinishedMeleeV138(const std::string& nativeClip) {
  // The named clip must still be the one that plays, so that a late call for another strike ends
  // nothing.
  return !nativeClip.empty() && nativeClip == clips.PlaybackClip() && ReleaseEquipmentMelee231();
}

// ---- What befalls it

bool QzMorvOriginalModel::HitReaction(const std::string& file, float age) {
  // A new reaction may take the place of an earlier one, but not of a strike or another action.
  if (acting.dying || ActionPlaying()) return false;
  return StartOnce(file, OneShot::HitReaction, {.age = age}) == MotionStart::Started;
}

void QzMorvOriginalModel::BattleShake() {
  // Shakes don't add up: each call moves the end to 0.1 s from now.
  if (!acting.dying) battleShakeUntil = Now() + shakeTime;
}

bool QzMorvOriginalModel::Knock223(const std::string& flying, const std::string& recover, float age) {
  // A strike gives way to a knock-back; other actions don't, and a knock-back under way isn't
  // begun again.
  if (acting.dying || acting.knocking223 || (ActionPlaying() && !StrikePlaying())) return false;
  // Both clips must be named before the first begins, as the second follows without a further
  // call. An age of 2 is still taken; the negated test refuses NaN.
  if (flying.empty() || recover.empty() || !(age >= 0 && age <= longestKnockAge)) return false;
  if (StartOnce(flying, OneShot::Action, {.age = age}) != MotionStart::Started) return false;
  acting.knocking223 = true;
  acting.recover223 = recover;
  return true;
}

void QzMorvOriginalModel::TickKnock223() {
  if (!acting.knocking223 || acting.dying || OneShotPlaying()) return;
  // Taking the name out makes sure that the recovery is begun only once. While it plays,
  // knocking223 stays true and keeps Moving from walking; if it can't start, the flag falls at
  // once.
  const std::string recover = std::exchange(acting.recover223, {});
  acting.knocking223 = StartOnce(recover, OneShot::Action, {}) == MotionStart::Started;
}

void QzMorvOriginalModel::CancelKnock223() {
  // Only what was to follow is dropped; the clip that plays now goes on.
  acting.knocking223 = false;
  acting.recover223.clear();
}

bool QzMorvOriginalModel::Death(int race, bool mounted) {
  if (acting.deathStarted) return true;
  CancelKnock223();
  // These are set before the checks below, so that walking, reactions and new loops stop even
  // while no death clip has begun.
  acting.dying = true;
  acting.moving = false;
  if (!handle || Now() < acting.deathRetryAt) return false;
  // Set before the tries, this spaces them out: after a failure at 10 s, calls return false until
  // 10.5 s without asking for the clips again.
  acting.deathRetryAt = Now() + deathRetry;

  for (const std::string& file : DeathClips(race, mounted)) {
    // Whichever it is, sounds know it as the usual one.
    const float seconds = kit.Library().MotionSeconds(handle, file);
    // The usual name is what Begin is asked for, while `instead` carries the file to be shown. The
    // duration is passed along because the file under the usual name may have another length.
    if (StartOnce(UsualDeathIn(root), OneShot::Action, {.duration = seconds, .instead = file}) !=
        MotionStart::Started)
      continue;
    acting.deathStarted = true;
    DeathDuration = clips.OnceDuration();
    LogInfo("QZ_MORV_DEATH_STARTED source=" + file + " played=True duration=" + Fixed(DeathDuration, 3));
    return true;
  }
  return false;
}

const std::string& QzMorvOriginalModel::DeathClip() const {
  // A reference is returned, so the empty text has to outlive the call.
  static const std::string none;
  return acting.deathStarted ? clips.ActualPlaybackClipV174() : none;
}

// To try in order. The usual one comes last, so that a broken file keeps nobody standing.
std::vector<std::string> QzMorvOriginalModel::DeathClips(int race, bool mounted) {
  std::vector<std::string> files;
  const QzPlayerDeathCatalogueV171* players = kit.playerDeaths.Get(Now());
  const QzDeathMotionV169* others = kit.deathMotions.Get(Now());
  // A clip from the players' catalogue rules the others out: the list is then that clip and the
  // usual one. Without it, the other catalogue gives its candidates by a roll of 0 to 99, and if
  // neither is there, the usual one stands alone.
  if (const auto* own = players ? players->Try(race, root, mounted) : nullptr)
    files = {own->clip};
  else if (others)
    files = others->Candidates(race, root, GetEngine().random.Whole(0, 99));
  files.push_back(UsualDeathIn(root));
  return files;
}
