/*
 * Shows what other actors do, as the server's motion events tell it. Each frame the inbox first
 * takes in the new events and then offers those that are due to PlayRemoteMotion. That either
 * finishes an event or leaves it for the next frame, for instance while the model or the mount
 * isn't there. Strikes are played here; other motions of players go to the skill code.
 */
#include "combat/remote_motions.h"

#include <algorithm>

#include "actors/actors.h"
#include "actors/attack_rules.h"
#include "actors/mounts.h"
#include "audio/audio.h"
#include "audio/fight_sounds.h"
#include "combat/combat.h"
#include "combat/incoming_contacts.h"
#include "combat/mount_strike.h"
#include "combat/skill_show.h"
#include "combat/stone_effects.h"
#include "engine/engine.h"
#include "game/game.h"
#include "models/original_model.h"

namespace {

constexpr double earliest = -20, oldest = 1.5;  // s; some are announced before they begin
constexpr float farthestSound = 20;             // m; of a blow
constexpr size_t mostPending = 64;
constexpr int firstCombo = 13, lastCombo = 21;  // the first is the usual attack

}  // namespace

void QzRemoteMotionInbox::Observe(const std::vector<QzActorMotionSnapshot>& events, int64_t own, double now) {
  // Taken before the loop because serials may come in any order: with 4 seen, the events 7 and 5
  // are both looked at, although 7 raises the mark first.
  const int64_t seen = watermark;
  for (const QzActorMotionSnapshot& event : events) {
    if (event.serial <= seen) continue;
    // Raised for refused events too, so a repeated one isn't judged again.
    watermark = std::max<int64_t>(watermark, event.serial);
    const double age = static_cast<double>(event.ageMs) / 1000;
    const auto known = pending.find(event.actor);
    if (!QzCombatApproachPolicy::RemoteAction(event.func) || event.actor <= 0 || event.actor == own ||
        age < earliest || age > oldest ||
        (known != pending.end() && known->second.event.serial > event.serial))
      continue;
    // A new actor in a full inbox takes the place of the event that was observed longest ago.
    if (known == pending.end() && pending.size() >= mostPending)
      pending.erase(
          std::ranges::min_element(pending, {}, [](const auto& each) { return each.second.observed; }));
    // The start is kept instead of the age, which would go stale. An age of -2 s gives a start two
    // seconds ahead.
    pending.insert_or_assign(event.actor, Motion{event, now - age, now});
  }
}

void QzRemoteMotionInbox::Present(double now,
                                  const std::function<bool(const QzActorMotionSnapshot& motion)>& play) {
  std::erase_if(pending, [&](const auto& each) {
    QzActorMotionSnapshot motion = each.second.event;
    const double age = now - each.second.born;
    motion.ageMs = static_cast<int64_t>(age * 1000);
    // An event that hasn't begun yet is kept without being played.
    return age > oldest || (age >= 0 && play(motion));
  });
}

void RemoteMotions::PresentRemoteMotions() {
  const double now = game.GetEngine().clock.Now();
  remoteMotions.Observe(game.state->actorMotionEvents, game.state->main->id, now);
  remoteMotions.Present(now,
                        [this](const QzActorMotionSnapshot& motion) { return PlayRemoteMotion(motion); });
}

// True means that the event is done with, not that something was seen; false has it tried again.
bool RemoteMotions::PlayRemoteMotion(const QzActorMotionSnapshot& motion) const {
  const Actor* view = game.actors->Find(motion.actor);
  if (!view || !view->model || !HasItsMount(*view)) return false;
  QzMorvOriginalModel& model = *view->model;
  // The dead and those who are being knocked down drop the strike instead of making up for it
  // later.
  if (view->state.dead || model.KnockMotionActive223()) return true;
  using namespace MotionFunction;
  const bool strikes =
      motion.func == attack || (motion.func == combo && motion.arg >= firstCombo && motion.arg <= lastCombo);
  // What isn't a strike is dropped for everyone but players.
  if (!strikes)
    return view->state.type != ActorType::player || game.combat->skills->PlayRemoteSkill(motion, *view);
  const float age = static_cast<float>(motion.ageMs) / 1000;
  const bool usual = motion.func == attack || motion.arg == firstCombo;
  // Stones have an effect with their usual attack, and get no sound, contacts or mount here.
  if (usual && view->state.type == ActorType::stone) {
    model.Attack(age);
    game.combat->stones->StoneAttack222(*view, age);
    return true;
  }
  // Set before playing, as neither call below is given a rate; the mount gets the same one.
  model.AttackRate = QzMountCombatClock::AttackRate(view->state.attackSpeed);
  if (!(usual ? model.Attack(age) : model.RemoteCombo(motion.arg, age))) return false;
  game.combat->incoming->TrackIncomingV154(*view);
  if (glm::distance(view->node->Position(), game.local) <= farthestSound)
    game.audio->fight->PlayMeleeSound(*view);
  PlayMountStrike(game, *view, usual ? firstCombo : motion.arg, model.AttackRate, age);
  return true;
}
