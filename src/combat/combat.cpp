#include "combat/combat.h"

#include "combat/damage_numbers.h"
#include "combat/hit_flashes.h"
#include "combat/hurt_reactions.h"
#include "combat/skill_show.h"
#include "core/game.h"
#include "core/world_load.h"

Combat::Combat(QzMorvGame& game)
    : Room(game),
      skills(std::make_unique<SkillShow>(game)),
      flashes(std::make_unique<HitFlashes>(game)),
      reactions(std::make_unique<HurtReactions>(game)),
      numbers(std::make_unique<DamageNumbers>(game)) {}
Combat::~Combat() = default;

void Combat::ForgetWorld() {
  flashes->Reset();
  reactions->Reset();
  numbers->Reset();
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
