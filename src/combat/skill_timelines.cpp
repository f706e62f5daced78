/*
 * Plays the effects of casts when they fall due, with one timeline for each caster. Queueing turns
 * the age of a cast into a start on the engine clock and collects its events, the next one at the
 * back. Each frame the timelines are advanced: due events are popped and played, and a timeline
 * goes when it is empty or its caster is gone, dead or has another body. The events are pointers
 * into the catalogues, whose tables must therefore stay in place while timelines run.
 */
#include "combat/skill_timelines.h"

#include <algorithm>

#include "actors/actors.h"
#include "assets/catalogues.h"
#include "audio/audio.h"
#include "audio/fight_sounds.h"
#include "combat/complete_effect.h"
#include "combat/skill_bank.h"
#include "effects/effect_rules.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "game/game.h"
#include "models/original_model.h"
#include "world/map.h"

namespace {

constexpr int onTarget = 10, onCaster = 1;  // types of events

}  // namespace

void SkillTimelines::QueueGradedSkillEffectsV128(const Actor& caster, const Cast& cast) {
  // A cast refused here leaves an earlier timeline of the same caster running.
  if (!caster.node || !caster.model || caster.state.dead || !QzOmbrelEffectClock::Age(cast.age)) return;
  // At clock 100 a cast aged 0.5 s started at 99.5, so its event at 0.75 s is due at 100.25.
  const double start = game.GetEngine().clock.Now() - double{cast.age};
  game.audio->fight->SkillAudioTimeline(caster, cast.skill, cast.age);
  timelines[caster.state.id] = {caster.node, cast.target, start, SkillEventsV128(caster.state.race, cast)};
}

std::vector<const QzSkillFxEvent*> SkillTimelines::SkillEventsV128(int race, const Cast& cast) const {
  std::vector<const QzSkillFxEvent*> events;
  // A bank entry replaces the general list entirely, even if it has no events. The general list
  // doesn't look at the grade.
  if (const QzSkillBankEntryV128* bank = SkillBankOf(*game.catalogues, race, cast.skill, cast.grade)) {
    for (const QzSkillFxEvent& event : bank->events) events.push_back(&event);
  } else {
    for (const QzSkillFxEvent& event : game.catalogues->skillEffects)
      if (event.skill == cast.skill && event.race == race) events.push_back(&event);
  }
  // Sorting upwards and then reversing lets pop_back take the earliest event, and keeps events of
  // equal time in the order of the table. A stable sort downwards would play those backwards.
  std::ranges::stable_sort(events, {}, &QzSkillFxEvent::time);
  std::ranges::reverse(events);
  return events;
}

void SkillTimelines::Present() {
  for (auto each = timelines.begin(); each != timelines.end();)
    each = Advance(each->first, each->second) ? std::next(each) : timelines.erase(each);
}

bool SkillTimelines::Advance(int64_t id, Timeline& timeline) {
  const Actor* caster = game.actors->Find(id);
  // The node is compared too, because an actor with the same id may have been given a new body
  // since.
  if (!caster || !timeline.body || caster->node != timeline.body || caster->state.dead) return false;
  const double elapsed = game.GetEngine().clock.Now() - timeline.start;
  while (!timeline.events.empty()) {
    const QzSkillFxEvent& event = *timeline.events.back();
    const int state = QzOmbrelEffectClock::VisualState(event.time, elapsed);
    // The events further down the vector are no earlier than this one, so they can wait as well.
    if (state == 0) return true;
    // The reference stays valid after this, as it leads into the catalogue and not into the
    // vector.
    timeline.events.pop_back();
    if (state == 1)
      PlayGradeEventV128(*caster, event, static_cast<float>(elapsed) - event.time, timeline.target);
  }
  return false;
}

void SkillTimelines::PlayGradeEventV128(const Actor& caster, const QzSkillFxEvent& event, float phase,
                                        int64_t target) {
  if (event.eventType != onTarget) return PlayCompleteOriginalEffect(game, caster, event, phase);
  const Actor* victim = target > 0 ? game.actors->Find(target) : nullptr;
  // Logged once for each skill, and only for casts of others. Reset doesn't clear that set.
  if (victim && victim->node && victim->model && !victim->state.dead)
    PlayOnTarget(*victim, event, phase);
  else if (&caster != game.actors->Own() && unknownRemoteSkillTargetsV128.insert(event.skill).second)
    LogInfo("QZ_V128_REMOTE_TARGET_EFFECT_DEFERRED skill=" + std::to_string(event.skill));
}

void SkillTimelines::PlayOnTarget(const Actor& target, const QzSkillFxEvent& event, float phase) {
  // The target takes the caster's place in the call, so a copy is changed to a caster's event
  // without a bone; the catalogue's entry is shared and stays as it is.
  QzSkillFxEvent shown = event;
  shown.eventType = onCaster;
  shown.attach = false;
  shown.independent = !event.follow;
  shown.bone.clear();
  if (event.follow) return PlayCompleteOriginalEffect(game, target, shown, phase);
  const std::optional<Vec3> center = target.model->FlyTargetWorldV129();
  // The event has been popped already, so it is dropped here and not tried again.
  if (!center)
    return LogWarning("QZ_V129_ORIGINAL_TARGET_CENTER_PENDING skill=" + std::to_string(event.skill));
  Node& place = game.map->GetNode().AddChild("Eredeti célponti effekt helye");  // goes with the world
  place.SetPosition(*center);
  place.SetLocalScale({-1, 1, 1});
  place.DestroyAfter(std::max(shortestEffect, longestEffect - phase));
  // This copy keeps the target's model but stands on the fixed node, so the effect stays where the
  // target was hit.
  Actor there = target;
  there.node = place;
  PlayCompleteOriginalEffect(game, there, shown, phase);
}
