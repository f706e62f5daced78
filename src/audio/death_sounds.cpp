/*
 * Plays the sounds of players' death clips at the moments their playback passes them. Each frame
 * goes through the players nearby, moves a cursor for each one dying and plays the cues it
 * returns. The cursors are carried over into a new map, so those of players who have risen or gone
 * away vanish by themselves.
 */
#include "audio/death_sounds.h"

#include "actors/actor.h"
#include "audio/near_players.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "models/model_kit.h"
#include "models/original_model.h"
#include "session/world_document.h"

namespace {

constexpr float hearing = 40;     // m
constexpr size_t mostDying = 12;  // figures in a frame

}  // namespace

DeathSounds::DeathSounds(QzMorvGame& game, SoundFiles& files)
    : game(game),
      voices(game, files,
             {.node = "Eredeti karakter-halálhang",
              .warning = "QZ_PLAYER_DEATH_SOUND_PENDING source=",
              .count = 8,
              .nearest = 2,
              .farthest = hearing,
              .mostClips = 18,
              .mostSamples = 1'048'576,
              .keepsAll = true}) {}

void DeathSounds::PlayerDeathAudioLateV171(float loudness) {
  voices.Poll(loudness);
  const QzPlayerDeathCatalogueV171* deaths = game.models->playerDeaths.Get(game.GetEngine().clock.Now());
  if (!deaths) return;
  std::unordered_map<int64_t, QzPlayerDeathCursorV171> dying;
  for (const Actor* actor : NearPlayers(game, hearing)) {
    const QzMorvOriginalModel& model = *actor->model;
    const ClipPlayer& playback = model.Playback();
    // Until the sampled revision has caught up with the playback's, the motion's times may still
    // belong to the clip before.
    if (!actor->state.dead || !model.DeathMotionStarted() ||
        playback.SampledPlaybackRevision() != playback.PlaybackRevision())
      continue;
    const auto* death = deaths->Playback(actor->state.race, model.BasePath(), model.DeathClip());
    if (!death) continue;
    // Checked after the other conditions, so only figures with a death sound count towards the
    // twelve. Those beyond lose their cursors too.
    if (dying.size() == mostDying) break;
    // The old cursor is copied, or a fresh one made, and Collect then works on the copy that is
    // kept for the next frame.
    QzPlayerDeathCursorV171& cursor = dying[actor->state.id] = cursors[actor->state.id];
    for (const QzPlayerDeathCueV171* cue : cursor.Collect(
             death, playback.PlaybackRevision(), playback.MotionTotalSeconds(), playback.MotionDuration()))
      voices.PlayInHalf(actor->state.id == game.state->main->id, cue->path, actor->node->Position());
  }
  cursors = std::move(dying);
}

void DeathSounds::Reset() {
  cursors.clear();
  voices.StopTransient();
}
