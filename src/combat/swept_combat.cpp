#include "combat/swept_combat.h"

#include <algorithm>

#include "combat/combat.h"
#include "combat/melee_catalogue.h"
#include "core/game.h"
#include "engine/engine.h"
#include "session/skills_document.h"
#include "session/world_document.h"

void SweptCombat::ResetSweptCombat() {
  owner = epoch = -1;
  strike = {};
}

// The server repeats what runs, and how long already.
void SweptCombat::ObserveSweptMelee(const QzSkills& skills) {
  const QzWorldSnapshot* state = game.state.get();
  if (!state || !state->main) return;
  if (owner != state->main->id || epoch != state->worldEpoch) {
    ResetSweptCombat();
    owner = state->main->id;
    epoch = state->worldEpoch;
  }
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

float SweptCombat::SweptNow() const {
  const auto since = static_cast<float>(game.GetEngine().clock.Now() - strike.observed);
  return std::max(0.0f, strike.rate * (strike.nativeAge + since));
}

std::optional<SweptCombat::RootStep> SweptCombat::NextRootStep() const {
  const bool runs = strike.clip && game.skills && game.skills->meleeSerial == strike.serial;
  if (!runs || strike.clip->mounted) return {};
  const float until = std::min(strike.clip->duration, SweptNow());
  if (until <= strike.rootAge) return {};
  const Vec3 way =
      QzSweptCombat::RootAt(*strike.clip, until) - QzSweptCombat::RootAt(*strike.clip, strike.rootAge);
  return RootStep{until, Euler(0, strike.facing, 0) * Vec3(-way.x, 0, way.z)};
}
