/*
 * Owns the parts of the fight and calls them in a fixed order. Act notices a change of character,
 * Witness lets the parts take in what has happened, and PresentPosed shows strikes, impacts and
 * arrows. ForgetWorld resets the parts that hold something of the current world, but leaves
 * effects, melee and traces as they are.
 */
#include "combat/combat.h"

#include "actors/actors.h"
#include "combat/arrows.h"
#include "combat/contacts.h"
#include "combat/damage_numbers.h"
#include "combat/exp_orbs.h"
#include "combat/gain_effects.h"
#include "combat/hit_flashes.h"
#include "combat/hurt_reactions.h"
#include "combat/incoming_contacts.h"
#include "combat/melee_catalogue.h"
#include "combat/melee_presentation.h"
#include "combat/presentation_effects.h"
#include "combat/pushes.h"
#include "combat/remote_motions.h"
#include "combat/skill_buffs.h"
#include "combat/skill_show.h"
#include "combat/stone_effects.h"
#include "combat/swept_combat.h"
#include "combat/weapon_traces.h"
#include "game/game.h"
#include "session/world_document.h"

// Members are built in the order of the header, not of this list. There effects stands before
// stones and orbs, which are given a reference to it, and so it is also destroyed after them.
Combat::Combat(QzMorvGame& game)
    : Room(game),
      skills(std::make_unique<SkillShow>(game)),
      arrows(std::make_unique<Arrows>(game)),
      flashes(std::make_unique<HitFlashes>(game)),
      reactions(std::make_unique<HurtReactions>(game)),
      effects(std::make_unique<PresentationEffects>(game)),
      stones(std::make_unique<StoneEffects>(game, *effects)),
      melee(std::make_unique<MeleeTables>()),
      swept(std::make_unique<SweptCombat>(game)),
      contacts(std::make_unique<Contacts>(game)),
      incoming(std::make_unique<IncomingContacts>(game)),
      strikes(std::make_unique<MeleePresentation>(game)),
      others(std::make_unique<RemoteMotions>(game)),
      numbers(std::make_unique<DamageNumbers>(game)),
      pushes(std::make_unique<Pushes>(game)),
      gains(std::make_unique<GainEffects>(game)),
      traces(std::make_unique<WeaponTraces>(game)),
      buffs(std::make_unique<SkillBuffs>(game)),
      orbs(std::make_unique<ExpOrbs>(game, *effects)) {}
// Defined here because the header only declares the parts, and a unique_ptr needs the whole type
// to delete one.
Combat::~Combat() = default;

void Combat::ForgetWorld() {
  flashes->Reset();
  reactions->Reset();
  stones->Reset();
  numbers->Reset();
  pushes->Reset();
  gains->Reset();
  swept->ResetSweptCombat();
  skills->Reset();
  arrows->ResetArrows();
  buffs->Reset();
  orbs->ResetGather();
  contacts->Reset();
  incoming->ResetIncomingV154();
  strikes->Reset();
  others->Reset();
}

void Combat::PollMeleePresentation(bool immediate) { strikes->PollMeleePresentation(immediate); }

// Another character has another fight, even in the same world.
void Combat::Act() {
  const int64_t player = game.state->main->id;
  // The new id is stored in the same step, so the reset runs once for each change. It comes before
  // CombatPushes, which then works for the new character.
  if (std::exchange(owner, player) != player) ForgetWorld();
  pushes->CombatPushes();
}

void Combat::Witness() {
  others->PresentRemoteMotions();
  stones->PollCombat222();
  pushes->PollPush223();
  numbers->ObserveDamage();
  reactions->PresentHitReactions();
  gains->ObservePointEffects();
  gains->ObserveGradeEffects267();
  orbs->PollGather223();
  buffs->SynchronizeSkillBuffs();
}

void Combat::PresentPosed() {
  if (game.WorldShows()) PresentFight();
  // Runs even while the world doesn't show, unlike PresentFight.
  traces->WeaponTraceLate();
}

void Combat::PresentFight() {
  skills->PresentTimelines();
  const Actor* own = game.actors->Own();
  // Guards every later use of own in this method: the motion is sampled anew only if this holds,
  // TellMeleeFrame agrees and a strike was presented.
  const bool fights = !game.offline && own && own->model && !own->state.dead;
  if (fights) {
    swept->SweptCombatLate();
    incoming->IncomingContactsLateV154();
  }
  flashes->PresentQueuedImpactsV138();
  // What began meanwhile is seen in this frame.
  if (fights && swept->TellMeleeFrame() && strikes->PollMeleePresentation(true))
    own->model->SampleMotionNowV133();
  // Outside the test of fights, so the shots of others still fly when the player is dead.
  arrows->ArrowsLate();
}

void Combat::DrawLabels() { numbers->DamageGUI(); }
