/*
 * Turns a held attack, a tap or the automatic attack into steps towards a target and strikes at
 * it. PerformAttack is where they meet: it either sets attackApproachTarget, which
 * CombatApproachDirection then turns into a way to walk, or strikes, through the session or
 * offline on the spot. PollTapCombatV182 calls it by itself once the tapped target is in reach.
 * The chase lives from frame to frame in attackApproachTarget and tapCombatV182, while told and
 * hindrance keep one message from being shown again and again.
 */
#include "control/attacks.h"

#include "actors/actors.h"
#include "actors/attack_rules.h"
#include "audio/audio.h"
#include "audio/fight_sounds.h"
#include "combat/combat.h"
#include "control/combat_policy.h"
#include "control/control.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "session/session.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {
constexpr float probe = 0.6f;   // m ahead that have to be free
constexpr float farthest = 35;  // m
}  // namespace

// ---- Held

void Attacks::PollHeldAttackV138() {
  if (game.offline) return;
  const Control& control = *game.control;
  const bool held =
      (control.ManualAttackPressed() || control.autoAttack.Running()) && !control.ManualMoveDemandV135();
  const int64_t target = held ? control.targets.CombatTarget241() : 0;
  // Holding counts without a target too, unless a peer is selected. BowReady231 stands last
  // because it may show a message, which is only right if nothing else prevents the strike.
  const bool strikes =
      held && !WalksFirst() && (target || !control.selection.ExplicitPeer257()) && BowReady231();
  // Sent each frame while it strikes and once more when that ends; then it is silent until the
  // next strike.
  if (!strikes && !heldInputSentV138) return;
  heldInputSentV138 = strikes;
  game.session->SystemAction("melee_hold_v138",
                             {LowBits(game.state->worldEpoch), strikes, strikes ? LowBits(target) : 0});
}

void Attacks::LetGo() {
  Disarm();
  // The flag is cleared first, so it is gone even when nothing can be sent.
  if (!std::exchange(heldInputSentV138, false) || game.offline || !game.state || !game.state->main) return;
  game.session->SystemAction("melee_hold_v138", {LowBits(game.state->worldEpoch)});
}

// Clearing told lets the same hindrance be shown again at the next attempt. lastAttack stays, so
// tapping anew doesn't shorten the pause between strikes.
void Attacks::Disarm() {
  attackApproachTarget = 0;
  tapCombatV182 = false;
  told = false;
}

// The player reads it once. While the character goes on trying, others' messages stay.
void Attacks::Hindered(std::string_view why) {
  if (!std::exchange(told, true) || hindrance != why) SetMessage(hindrance = why);
}

bool Attacks::BowReady231() {
  const std::string_view fault = game.control->weapon.ArrowFault();
  if (!fault.empty()) Hindered(fault);
  return fault.empty();
}

// This goes out in each frame in which the player steers while a melee clip is set; the serial
// says which strike is meant.
void Attacks::YieldHeldAttackToMovementV135() {
  if (game.offline || !game.control->ManualMoveDemandV135() || !game.skills || game.skills->meleeClip.empty())
    return;
  game.session->SystemAction("melee_move_intent",
                             {LowBits(game.state->worldEpoch), game.skills->meleeSerial});
}

// ---- Walking up

void Attacks::BeginTapCombatV182(int64_t target) {
  if (game.state->main->dead || game.control->farm.Requested()) return;
  attackApproachTarget = target;
  tapCombatV182 = true;
  game.control->StopLockedRun();
}

// To the player, or to the character that acts by itself.
bool Attacks::Allowed() const {
  return game.control->ManualWorldAllowed() || game.control->automation.Acts();
}

int64_t Attacks::Wanted() const {
  const int64_t peer = game.control->selection.ExplicitPeer257();
  return peer ? peer : game.control->targets.Wanted();
}

// A rider who holds the attack strikes from where the mount stands.
bool Attacks::MayApproach(int64_t id) const {
  const Control& control = *game.control;
  const Actor* target = game.actors->Find(id);
  if (!target) return false;
  // Holding the button decides before a tap does. A peer who may be attacked is passed as a
  // monster, since the policy gets only a type to judge by.
  return QzCombatApproachPolicy::CanApproach(
      {.held = control.ManualAttackPressed() ? game.state->main->mountVnum == 0 : tapCombatV182,
       .enabled = Allowed(),
       .manualMovement = control.ManualMoveDemandV135(),
       .farm = control.farm.Requested(),
       .own = game.state->main->id,
       .target = id,
       .alive = !target->state.dead,
       .type = control.selection.LegalPeer257(id) ? ActorType::monster : target->state.type,
       .distance = control.targets.Away(*target),
       .reach = control.weapon.AttackReachFor231(id)});
}

// A blade strikes whoever is near; arrows are for the one that was chosen.
bool Attacks::WalksFirst() const {
  const Control& control = *game.control;
  const int64_t wanted = Wanted(), target = control.targets.CombatTarget241();
  // If A is wanted but B is the combat target, a held blade strikes B and doesn't walk; a bow or a
  // tap goes for A.
  const bool strikes =
      target && (target == wanted || (control.ManualAttackPressed() && !control.weapon.ManualBow244()));
  return !strikes && MayApproach(wanted);
}

Vec3 Attacks::CombatApproachDirection() {
  if (!attackApproachTarget) return Vec3(0);
  // The target is kept, as PollTapCombatV182 needs it to strike, and the walk goes on if it moves
  // away.
  if (tapCombatV182 && InReach(attackApproachTarget)) return Vec3(0);  // it is struck from here
  if (attackApproachTarget != Wanted() || !MayApproach(attackApproachTarget)) {
    attackApproachTarget = 0;
    return Vec3(0);
  }
  // MayApproach has just found this actor, so that test has to stay before this line.
  Vec3 way = game.actors->Find(attackApproachTarget)->node->Position() - game.local;
  way.y = 0;
  const Vec3 direction = Normalized(way);
  // Looks no further than the target: at 0.3 m only those 0.3 m have to be free, not the whole
  // probe.
  if (!game.map->MovementBlocked(game.local, game.local + direction * std::min(probe, glm::length(way))))
    return direction;
  // Not Disarm, which would clear told and let the message come back at every new try.
  attackApproachTarget = 0;
  tapCombatV182 = false;
  Hindered(LL("Akadály van a célpont előtt. Kerüld meg az akadályt.",
              "Something is in front of the target. Walk around it."));
  return Vec3(0);
}

bool Attacks::InReach(int64_t target) const {
  return game.control->targets.MeleeTarget241(target, game.control->weapon.AttackReachFor231(target));
}

void Attacks::PollTapCombatV182() {
  if (!tapCombatV182) return;
  const Control& control = *game.control;
  const Targets& targets = control.targets;
  const int64_t target = attackApproachTarget;
  // Steering, another target or too great a distance ends the tap for good; it has to be tapped
  // again.
  if (!Allowed() || control.ManualMoveDemandV135() || targets.Wanted() != target ||
      !targets.MeleeTarget241(target, farthest))
    return Disarm();
  // Can be called each frame, since PerformAttack keeps the interval itself.
  if (InReach(target)) PerformAttack();
}

// ---- Striking

float Attacks::InputInterval() const {
  // The rate of the strike that is going on counts if it is valid, otherwise the one that follows
  // from the character's attack speed.
  const QzSkills* skills = game.skills.get();
  const bool strikes =
      skills && !skills->meleeClip.empty() && QzMountCombatClock::RateValid(skills->meleeRate);
  return QzMountCombatClock::InputInterval(
      strikes ? skills->meleeRate : QzMountCombatClock::AttackRate(game.state->main->attackSpeed));
}

void Attacks::PerformAttack() {
  Control& control = *game.control;
  const double now = game.GetEngine().clock.Now();
  if (control.ManualMoveDemandV135() || !Allowed() || game.state->main->dead ||
      control.selection.SelectedNpc() || now - lastAttack < InputInterval())
    return;
  // Setting out uses up an interval like a strike does, so the choice between walking and striking
  // isn't made anew each frame.
  if (WalksFirst()) {
    attackApproachTarget = Wanted();
    lastAttack = now;
    return;
  }
  const int64_t peer = control.selection.ExplicitPeer257(), target = control.targets.CombatTarget241();
  // With a peer selected, nobody else is struck in his place.
  if (peer && (target != peer || !control.casting.PollSkillTerrain(false))) return;
  if (!BowReady231() || !control.CommitAttackOriginV138()) return;
  // Set before the outcome is known, so a refused strike is also tried again only after an
  // interval.
  lastAttack = now;
  if (game.offline)
    StrikeOffline(target);
  else
    Strike(target);
}

void Attacks::Strike(int64_t target) {
  if (game.session->SystemAction("melee_combo", {LowBits(game.state->worldEpoch), LowBits(target)})) {
    told = false;
    // Another message that has been put up since is left alone.
    if (game.ui->messageText == hindrance) SetMessage("");  // it doesn't hinder any more
    return game.combat->PollMeleePresentation(true);        // it is seen in this frame
  }
  // The strike or the cast before goes on.
  if (game.skills && (!game.skills->meleeClip.empty() || game.skills->castRemainingMs > 0)) return;
  const std::string why = game.session->ReadActionStatus();
  Hindered(why.empty() ? LL("A támadás most nem indítható.", "You can't attack now.") : why);
}

// Only turns the character and plays the clip and the sound; nothing is sent or hurt.
void Attacks::StrikeOffline(int64_t target) {
  if (const Actor* actor = game.actors->Find(target); actor && actor->node)
    game.control->Turn(
        QzMorvCombatPolicy::Facing(actor->node->Position() - game.local, game.control->Facing()));
  const Actor* own = game.actors->Own();
  // Attack stands last because it starts the clip. If it can't, the mount and the sound stay still
  // too.
  if (!own || !own->model || own->model->ActionPlaying() || !own->model->Attack(0)) return;
  if (own->mount) own->mount->Attack(0);
  game.audio->fight->PlayMeleeSound(*own);
}
