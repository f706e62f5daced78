/*
 * Gives the steps of nearby players and their mounts a sound. A checked catalogue ties a race or
 * mount number and a clip to timed cues; each frame the cursors pick the cues that have come up in
 * a figure's playback, and the voices play them where it stands. Figures come in order of
 * importance, so the frame's limits drop the least important ones.
 */
#include "audio/motion_sounds.h"

#include "actors/actor.h"
#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "assets/native_assets.h"
#include "audio/near_players.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "models/original_model.h"
#include "session/world_document.h"

namespace {

constexpr float hearing = 50;                    // m
constexpr int mostWalking = 9, mostStarted = 8;  // figures and sounds in a frame

// The id is judged by its kind, and a kind that is neither onFoot nor mount is refused. The clip
// must be a run or a walk in one of the known folders: "models/x/run.gr2" passes,
// "models/x/wait.gr2" doesn't.
bool IsOfWalking(const ClipSoundProfile& profile) {
  constexpr IdRange mounts{1, 2'000'000};
  constexpr std::string_view folders[] = {"models/", "actors/", "appearance/motions-v1/"};
  const std::string& clip = profile.clip;
  const bool known = profile.kind == QzMotionSoundCatalogue::onFoot
                         ? playerRaces.Contains(profile.id)
                         : profile.kind == QzMotionSoundCatalogue::mount && mounts.Contains(profile.id);
  return known && (clip.ends_with("/run.gr2") || clip.ends_with("/walk.gr2")) &&
         std::ranges::any_of(folders, [&](auto folder) { return clip.starts_with(folder); });
}

const ClipSoundTable::Rules rules{.name = "Motion audio",
                                  .twice = "Duplicate motion audio",
                                  .schema = 123,
                                  .mostProfiles = 10'000,
                                  .mostCues = 32,
                                  .latestCue = 30,
                                  .loops = true,
                                  .profile = IsOfWalking,
                                  .path = QzMotionSoundCatalogue::Path};

}  // namespace

QzMotionSoundCatalogue::QzMotionSoundCatalogue(const std::string& document) : table(document, rules) {}

bool QzMotionSoundCatalogue::Path(std::string_view path) {
  return IsHashed(path, "audio/motion-v123/", fileDigits, {".wav"});
}

// The ready line is logged after the table has been built, so a document that throws never reports
// itself as ready.
MotionSounds::MotionSounds(QzMorvGame& game, SoundFiles& files)
    : game(game),
      catalogue("QZ_V123_MOTION_CATALOG_PENDING",
                [&game] {
                  QzMotionSoundCatalogue sounds(game.assets->Text("audio/motion-v123/catalog.json"));
                  LogInfo("QZ_V123_MOTION_AUDIO_READY profiles=" + std::to_string(sounds.Count()));
                  return sounds;
                }),
      voices(game, files,
             {.node = "Eredeti mozgáshang",
              .warning = "QZ_V123_MOTION_SOUND_PENDING source=",
              .count = 4,
              .nearest = 2,
              .farthest = hearing,
              .mostClips = 24,
              .mostSamples = 2'097'152}),
      cursors({.late = 0.08, .gap = 0.25}) {}

void MotionSounds::Prepare() { catalogue.Get(game.GetEngine().clock.Now()); }

void MotionSounds::MotionAudioLate(float loudness) {
  const double now = game.GetEngine().clock.Now();
  // This comes before the catalogue is asked for, so that sounds already playing follow the
  // loudness even while there is no catalogue.
  voices.Poll(loudness);
  const QzMotionSoundCatalogue* sounds = catalogue.Get(now);
  if (!sounds) return;
  int walking = 0, started = 0;
  for (const Actor* actor : NearPlayers(game, hearing)) {
    const QzActorSnapshot& state = actor->state;
    // A rider is heard by the mount's model, clip and number; the rider's own clip isn't looked
    // at.
    const bool own = state.id == game.state->main->id, rides = state.mountVnum != 0;
    const QzMorvOriginalModel* model = rides ? actor->mount.Get() : actor->model.Get();
    if (state.dead || !model || !model->LocomotionPlaying()) continue;
    const ClipPlayer& playback = model->Playback();
    // The figure hasn't yet been posed by the clip it has just turned to, so its cues would be
    // read at a time that belongs to the clip before.
    if (playback.SampledPlaybackRevision() != playback.PlaybackRevision()) continue;
    // Only figures that really move get counted, even if the catalogue has nothing for them. The
    // tenth ends the loop.
    if (++walking > mostWalking) break;
    const auto* profile =
        rides ? sounds->TryFind(QzMotionSoundCatalogue::mount, static_cast<int>(state.mountVnum),
                                playback.PlaybackClip())
              : sounds->TryFind(QzMotionSoundCatalogue::onFoot, state.race, playback.PlaybackClip());
    // The order of the tests matters: Accept isn't asked once eight sounds have started, nor for
    // those on foot. What is over the limit is dropped, not kept for the next frame.
    for (const ClipSoundCue* cue : cursors.Collect(state.id, profile, playback))
      if (started < mostStarted && (!rides || mounts.Accept(cue->path, now)))
        started += voices.PlayInHalf(own, cue->path, actor->node->Position());
  }
  cursors.EndFrame();
}

// The frequency limit is cleared along with the cursors, so that times from before can't hold back
// the first steps afterwards.
void MotionSounds::ResetMotionAudio() {
  cursors.Reset();
  mounts.Reset();
  voices.StopTransient();
}
