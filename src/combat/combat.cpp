#include "combat/combat.h"

#include "combat/damage_numbers.h"
#include "combat/hit_flashes.h"
#include "combat/hurt_reactions.h"
#include "combat/melee_catalogue.h"
#include "combat/skill_show.h"
#include "combat/swept_combat.h"
#include "core/game.h"
#include "core/world_load.h"

Combat::Combat(QzMorvGame& game)
    : Room(game),
      skills(std::make_unique<SkillShow>(game)),
      flashes(std::make_unique<HitFlashes>(game)),
      reactions(std::make_unique<HurtReactions>(game)),
      melee(std::make_unique<MeleeTables>()),
      swept(std::make_unique<SweptCombat>(game)),
      numbers(std::make_unique<DamageNumbers>(game)) {}
Combat::~Combat() = default;

void Combat::ForgetWorld() {
  flashes->Reset();
  reactions->Reset();
  numbers->Reset();
  swept->ResetSweptCombat();
}

void Combat::Witness() {
  numbers->ObserveDamage();
  reactions->PresentHitReactions();
}

void Combat::PresentPosed() {
  if (!game.worldLoad->WorldShows()) return;
  flashes->PresentQueuedImpactsV138();
}

void Combat::DrawLabels() { numbers->DamageGUI(); }
