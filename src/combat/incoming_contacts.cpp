/*
 * Follows monsters' strikes frame by frame and lets the player feel a blow when the weapon's path
 * meets the body. TrackIncomingV154 notes a strike that has a profile. IncomingContactsLateV154
 * drops those that are over, poses the player's spheres, and asks Touches about each one left;
 * Feel then shows the blow. All strikes share untouchableUntil, so a blow from one monster can
 * hold off the others for a while.
 */
#include "combat/incoming_contacts.h"

#include <algorithm>

#include "actors/actor_tables.h"
#include "actors/actors.h"
#include "combat/combat.h"
#include "combat/contacts.h"
#include "combat/hit_frame.h"
#include "combat/hurt_reactions.h"
#include "combat/melee_catalogue.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "game/game.h"

namespace {

constexpr size_t mostMotions = 64;
constexpr float head = 0.12f;       // s before its first frame in which a strike may have touched, too
constexpr double longestGap = 0.3;  // s between two looks at a strike
constexpr float reach = 3;          // m
constexpr int staggers = 2, onceInAStrike = 2;  // hitting and motion types
constexpr int mostFlashes = 3;                  // in a frame

}  // namespace

void IncomingContacts::ResetIncomingV154() {
  motions.clear();
  untouchableUntil = 0;
}

void IncomingContacts::TrackIncomingV154(const Actor& attacker) {
  const QzActorSnapshot& actor = attacker.state;
  if (actor.type != ActorType::monster || actor.dead) return;
  const ClipPlayer& clips = attacker.model->Playback();
  const QzIncomingProfileV154* profile = game.combat->melee->incoming.TryFind(
      game.actorTables->SourceActor267(actor.race), clips.PlaybackClip());
  if (!profile || (motions.size() >= mostMotions && !motions.contains(actor.id))) return;
  // A new strike replaces the actor's last one and clears its touched groups. The look back of
  // 0.12 s stops at zero: begun at 0.5 s it starts from 0.38, at 0.05 s from 0.
  motions.insert_or_assign(
      actor.id, Motion{.profile = profile,
                       .model = attacker.model,
                       .revision = clips.PlaybackRevision(),
                       .prior = std::max(0.0f, static_cast<float>(clips.MotionTotalSeconds()) - head),
                       .last = game.GetEngine().clock.Now()});
}

bool IncomingContacts::GoesOn(const Motion& motion) const {
  if (!motion.model || !motion.model->ActionPlaying()) return false;
  const ClipPlayer& clips = motion.model->Playback();
  // Both revisions must match: the clip is still the tracked one, and the bones were sampled from
  // it, not from the one before.
  return clips.PlaybackRevision() == motion.revision && clips.SampledPlaybackRevision() == motion.revision;
}

void IncomingContacts::IncomingContactsLateV154() {
  // This goes first, because the loop below uses each attacker and its model without checking them
  // again.
  std::erase_if(motions, [&](const auto& each) {
    const Actor* attacker = game.actors->Find(each.first);
    return !attacker || attacker->state.dead || !GoesOn(each.second);
  });
  const Actor& own = *game.actors->Own();
  const QzDefendingBody* body = game.combat->melee->incoming.TryBody(own.state.race);
  if (motions.empty() || !body || !player.Pose(*body, own, game.GetEngine().clock.Frame())) return;
  int flashes = 0;
  for (auto& [id, motion] : motions) {
    const Actor& attacker = *game.actors->Find(id);
    if (Touches(motion, attacker)) Feel(motion, attacker, flashes);
  }
}

// What passes while nothing can touch the player never does.
bool IncomingContacts::Touches(Motion& motion, const Actor& attacker) const {
  // Both times move on even if the look ends early below, so the next one covers just the time
  // since this one.
  const double now = game.GetEngine().clock.Now(), last = std::exchange(motion.last, now);
  const auto age = static_cast<float>(motion.model->Playback().MotionTotalSeconds());
  const float prior = std::exchange(motion.prior, age);
  const Vec3 way = attacker.node->Position() - game.local;
  // An age below the prior one means that the clip's time ran backwards. After a gap of more than
  // 0.3 s too much of the strike would be tested against a single pose.
  if (now < untouchableUntil || age < prior || now - last > longestGap ||
      glm::length(Vec2(way.x, way.z)) >= reach)
    return false;
  const Mat4& holder = attacker.node->LocalToWorld();
  const auto& groups = motion.profile->groups;
  for (size_t i = 0; i < groups.size(); ++i)
    for (const QzSweepSample& sample : groups[i].samples) {
      // Samples from the prior age up to the present one are tested, both ends included. From 0.38
      // to 0.50, one at 0.45 is looked at and one at 0.52 waits for a later frame.
      if (motion.touched[i] || sample.t < prior || sample.t > age) continue;
      if (player.TouchedBy({TransformPoint(holder, sample.A()), TransformPoint(holder, sample.B()),
                            strikeRadius / 100}) < 0)
        continue;
      // With other motion types the group stays open, and its later samples can touch again once
      // the pause is over.
      motion.touched[i] = motion.profile->motionType == onceInAStrike;
      return true;
    }
  return false;
}

void IncomingContacts::Feel(const Motion& motion, const Actor& attacker, int& flashes) {
  const Actor& own = *game.actors->Own();
  Combat& combat = *game.combat;
  // Set before the next strike is looked at, so a pause above zero shuts out the rest of this
  // frame too. With a pause of 0 another monster can still land its blow now.
  untouchableUntil = game.GetEngine().clock.Now() + double{motion.profile->invisible};
  combat.contacts->RecordIncoming();
  if (motion.profile->hittingType == staggers)
    combat.reactions->PresentOriginalReaction(own, 0, &attacker);
  else
    own.model->BattleShake();
  const Mat4 frame = QzPcHitEffect::Frame(attacker.node->Position(), own.node->Position());
  // `flashes` is shared by the whole frame. Only those that really began count, so a failed one
  // leaves room for the next blow.
  if (flashes < mostFlashes && combat.flashes->PresentOriginalImpact(own, frame, 0, std::string(hitFlash)))
    ++flashes;
}
