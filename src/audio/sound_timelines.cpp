/*
 * Keeps a list of running timelines, each with its cues, and plays those cues as their times come.
 * Begin adds a timeline, Present walks all of them each frame, and one is dropped when its cues
 * are used up or GoesOn says that its cause has ended.
 */
#include "audio/sound_timelines.h"

#include "actors/actors.h"
#include "effects/effect_rules.h"
#include "engine/engine.h"
#include "game/game.h"

namespace {
constexpr double latestCue = 0.12;  // s; an effect's may be as late as the effect itself
}

void SoundTimelines::Begin(Of what, const Actor& actor, std::vector<QzSkillSoundCue> cues, float age,
                           float rate) {
  const int64_t id = actor.state.id;
  // A new strike or skill replaces the actor's one before of the same kind, while effects may
  // overlap.
  if (what != Of::Effect)
    std::erase_if(timelines, [&](const Timeline& each) { return each.what == what && each.actor == id; });
  timelines.push_back({what, id, actor.node, actor.model, actor.model->Playback().PlaybackRevision(),
                       std::move(cues), game.GetEngine().clock.Now() - double{age}, rate});
}

bool SoundTimelines::GoesOn(const Timeline& timeline) const {
  if (!timeline.body) return false;
  if (timeline.what == Of::Effect) return true;
  const Actor* actor = game.actors->Find(timeline.actor);
  if (!actor || actor->node != timeline.body || actor->state.dead) return false;
  // A strike also ends when the model is exchanged or its playback gets a new revision; a skill
  // outlasts both.
  return timeline.what == Of::Skill ||
         (timeline.model && actor->model == timeline.model && timeline.model->Loaded() &&
          timeline.model->Playback().PlaybackRevision() == timeline.revision);
}

// The list is being changed during the walk, so `play` must not call Begin or Reset.
void SoundTimelines::Present(const std::function<void(const std::string&, Vec3, bool)>& play) {
  const double now = game.GetEngine().clock.Now();
  std::erase_if(timelines, [&](Timeline& each) {
    const double latest = each.what == Of::Effect ? double{QzOmbrelEffectClock::MaximumCatchup} : latestCue;
    if (!GoesOn(each)) return true;
    for (; each.next < each.cues.size(); ++each.next) {
      const QzSkillSoundCue& cue = each.cues[each.next];
      // At rate 2 a cue at 0.6 s is due 0.3 s after the start. State 0 leaves it waiting, 1 plays
      // it, and others pass over it.
      const int state = QzOmbrelEffectClock::VisualState(cue.time / each.rate, now - each.start, latest);
      // The cues behind this one aren't looked at, so they must be in order of time.
      if (state == 0) return false;
      if (state == 1) play(cue.path, each.body->Position(), each.actor == game.state->main->id);
    }
    return true;
  });
}
