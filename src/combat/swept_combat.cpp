/*
 * Follows the own melee strike and reports whom the weapon touches. Serial, clip, age and rate
 * come from the skills document, and between its reports the age runs on with the engine clock.
 * Each frame the stretch of the clip since the last look is tested against the bodies nearby, and
 * a touch counts only once the session has taken it. The same clock yields the steps by which the
 * clip moves its root.
 */
#include "combat/swept_combat.h"

#include <algorithm>

#include "actors/actors.h"
#include "combat/combat.h"
#include "combat/combat_kernel.h"
#include "combat/contacts.h"
#include "combat/hit_frame.h"
#include "combat/melee_catalogue.h"
#include "control/control.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "session/session.h"
#include "session/skills_document.h"
#include "session/world_document.h"

namespace {

constexpr int sweepRules = 68;
constexpr float sight = 12;  // m, in which bodies are followed
constexpr float usualReach = 3, giantReach = 5, splashReach = 10;
constexpr int giant = 2493;         // race
constexpr size_t mostVictims = 16;  // of a group
constexpr float latest = 0.5f;      // s of the clip after its end, in which a slow frame may still look at it

}  // namespace

// Clearing the flag makes the next frame ask the session for swept melee again.
void SweptCombat::ResetSweptCombat() {
  enabled = false;
  strike = {};
  defenders.clear();
}

// The server repeats what runs, and how long already.
void SweptCombat::ObserveSweptMelee(const QzSkills& skills) {
  // A new serial rebuilds the whole strike, which also forgets its victims and the ages reached so
  // far. The same serial keeps them and only renews the clock. If the clip changes under the same
  // serial, the strike stops until the next one.
  if (strike.serial != skills.meleeSerial)
    strike = {.serial = skills.meleeSerial,
              .clip = game.combat->melee->FindClip(skills.meleeClip),
              .facing = skills.actionAngle};
  else if (strike.clip && strike.clip->clip != skills.meleeClip)
    strike.clip = nullptr;
  strike.observed = game.GetEngine().clock.Now();
  strike.nativeAge = static_cast<float>(skills.meleeAgeMs) / 1000;
  strike.rate = skills.meleeRate;
}

// Real seconds since the strike began, not yet seconds of the clip.
float SweptCombat::SecondsSince() const {
  return strike.nativeAge + static_cast<float>(game.GetEngine().clock.Now() - strike.observed);
}
// Told an age of 0.3 s, 0.1 s ago, at rate 1.5, the clip stands at 0.6 s.
float SweptCombat::SweptNow() const { return std::max(0.0f, strike.rate * SecondsSince()); }

// A newer one may have begun that hasn't been observed yet, and the server tells of the last one long after.
bool SweptCombat::Runs() const {
  // Callers cut the time to the clip's duration, so the extra time only lets them finish its tail.
  // With a clip of 1 s, a frame that jumps from 0.9 to 1.2 still covers 0.9 to 1.
  return enabled && strike.clip && game.skills && game.skills->meleeSerial == strike.serial &&
         SweptNow() <= strike.clip->duration + latest;
}

// Leaves rootAge as it is, so until that moves on, each call measures from the same point. The
// step carries the age that it reaches.
std::optional<SweptCombat::RootStep> SweptCombat::NextRootStep() const {
  if (!Runs() || strike.clip->mounted) return {};
  const float until = std::min(strike.clip->duration, SweptNow());
  if (until <= strike.rootAge) return {};
  const Vec3 way =
      QzSweptCombat::RootAt(*strike.clip, until) - QzSweptCombat::RootAt(*strike.clip, strike.rootAge);
  // The clip's x is mirrored, as it is for the weapon in Touched, and height is dropped, so the
  // step stays level.
  return RootStep{until, Euler(0, strike.facing, 0) * Vec3(-way.x, 0, way.z)};
}

void SweptCombat::SweptCombatLate() {
  const int32_t epoch = LowBits(game.state->worldEpoch);
  // Asked again each frame until the session agrees once; after that the call is skipped.
  enabled = enabled || game.session->SystemAction("melee_swept", {epoch, sweepRules});
  if (!Runs()) return;
  const float until = std::min(strike.clip->duration, SweptNow());
  // Also ends the work once the clip has been covered to its end, since the time stays at its
  // duration from then on.
  if (until <= strike.age) return;
  for (const auto& [id, view] : game.actors->All()) Sweep(view, until);
  const int frame = game.GetEngine().clock.Frame();
  // A body that wasn't posed in this frame, such as one out of sight, is forgotten. When it
  // returns it starts afresh instead of from an old pose.
  std::erase_if(defenders, [&](const auto& each) { return each.second.PosedIn() != frame; });
  // Set only after all actors have been swept, because each of them needs the old age as the start
  // of the stretch.
  strike.age = until;
}

void SweptCombat::Sweep(const Actor& view, float until) {
  using namespace ActorType;
  const QzActorSnapshot& actor = view.state;
  const bool foe =
      actor.type == monster || actor.type == stone || game.control->selection.LegalPeer257(actor.id);
  if (!foe || !view.model || actor.dead || glm::distance(view.node->Position(), game.local) > sight) return;
  const QzDefendingBody* known = game.combat->TryDefendingBody(view);
  if (!known) return;
  MovingBody& body = defenders[actor.id];
  // Posed before the groups are looked at, so the body is kept up to date even while no group can
  // touch it.
  if (!body.Pose(*known, view, game.GetEngine().clock.Frame())) return;
  for (size_t group = 0; group < strike.clip->groups.size(); ++group) {
    if (!MayTouch(view, group, until)) continue;
    if (const int touched = Touched(body, strike.clip->groups[group], until); touched >= 0)
      Touch(view, group, body.Center(touched));
  }
}

bool SweptCombat::MayTouch(const Actor& view, size_t number, float until) const {
  const QzSweepGroup& group = strike.clip->groups[number];
  const auto& victims = strike.victims[number];
  const Vec3 way = view.node->Position() - game.local;
  const float reach = group.splash ? splashReach : view.state.race == giant ? giantReach : usualReach;
  // The stretch only has to overlap the group's time: for a group from 0.40 to 0.55, a slow frame
  // from 0.35 to 0.60 still counts. The reach is measured level, without height, and nobody is
  // touched twice by one group.
  return until >= group.start && strike.age <= group.end && victims.size() < mostVictims &&
         !victims.contains(view.state.id) && glm::length(Vec2(way.x, way.z)) < reach;
}

// Where the weapon was since the last frame.
int SweptCombat::Touched(const MovingBody& body, const QzSweepGroup& group, float until) const {
  // Brings samples from the clip into the world. It uses the facing of the strike, not where the
  // player looks now.
  const Mat4 holder = Transform(game.local, Euler(0, strike.facing, 0), {-1, 1, 1});
  const float extra = QzOmbrelCombat::MountedExtraRange(strike.clip->subtype, strike.clip->mounted);
  for (const QzSweepSample& sample : group.samples) {
    // A splash ignores the stretch and tests all its samples; MayTouch has already checked its
    // time.
    if (!group.splash && (sample.t < strike.age || sample.t > until)) continue;
    // The sample's radius is divided by 100 to match the world's metres: 25 becomes 0.25.
    const int touched =
        body.TouchedBy({TransformPoint(holder, sample.A()), TransformPoint(holder, sample.B()),
                        sample.radius / 100, !group.splash, extra});
    if (touched >= 0) return touched;
  }
  return -1;
}

// What the server refuses may be found again in the next frame.
void SweptCombat::Touch(const Actor& victim, size_t number, Vec3 body) {
  const auto group = static_cast<int32_t>(number);
  const std::vector<int32_t> contact{LowBits(game.state->worldEpoch), strike.serial, group,
                                     LowBits(victim.state.id)};
  if (!game.session->SystemAction("melee_contact", contact)) return;
  // Noted only after the session has taken the contact. The entry bars a second touch and counts
  // towards the 16 of the group.
  strike.victims[number].insert(victim.state.id);
  // The effect sits halfway between the player and the centre of the touched part: from (0, 0, 0)
  // and (2, 1, 0) comes (1, 0.5, 0).
  const Mat4 frame = QzPcHitEffect::ContactFrameV170(game.local, victim.node->Position(), victim.state.race,
                                                     (game.local + body) / 2.0f);
  game.combat->contacts->PresentAcceptedContact(victim, {strike.serial, group, frame},
                                                strike.clip->groups[number].hittingType);
}

bool SweptCombat::TellMeleeFrame() const {
  // Nothing is sent before swept melee is enabled and a strike has been observed, as the serial is
  // 0 or less until then.
  return enabled && strike.serial > 0 &&
         game.session->SystemAction("melee_frame", {LowBits(game.state->worldEpoch), strike.serial});
}
