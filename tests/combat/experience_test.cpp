#include <gtest/gtest.h>

#include "assets/fixed_effects.h"
#include "combat/exp_flight.h"
#include "combat/exp_orb.h"
#include "effects/effects.h"
#include "engine/scene/node.h"
#include "tests/combat/fight.h"
#include "tests/support/content.h"

TEST(Experience, AlwaysFindsTheVictor) {
  const QzExpSpec222 spec = ParseCombatPresentation(PracticeFile(std::string(presentationCatalogue))).exp;
  for (float away : {0.f, 0.5f, 3.f, 12.f})
    for (uint32_t seed = 0; seed < 50; ++seed) {
      QzGatherFlight222 flight(spec, {away, 1, 0}, seed);
      while (!flight.Arrived && !flight.Expired) flight.Step({away, 1, 0});
      EXPECT_TRUE(flight.Arrived) << away << " m, " << seed;
      EXPECT_LT(flight.Age, 4);
    }
}

TEST(Experience, FliesOnceFromTheFallen) {
  Fight fight;
  const auto flying = [&] { return fight.game.GetNode().FindBelow<QzMorvGather222>().size(); };
  const int64_t own = fight.game.state->main->id;
  const auto gain = [&](QzWorldSnapshot& state) {
    state.gatherEvents222 = {{.serial = 1'000'001, .from = own + 1, .to = own, .type = 1},
                             {.serial = 1'000'002, .from = own + 1, .to = own, .type = 2},
                             {.serial = 1'000'003, .from = own + 1, .to = own, .type = 1, .ageMs = 2100}};
  };
  fight.Tell(gain, 3);
  EXPECT_EQ(flying(), 1u);
  EXPECT_EQ(QzMorvSkillEffects::Budget().Count(QzEffectClass::Gather222), 1);
  EXPECT_TRUE(fight.Until([&] { return flying() == 0; }));
  fight.Frames(1);
  EXPECT_EQ(QzMorvSkillEffects::Budget().Count(QzEffectClass::Gather222), 0);
  EXPECT_EQ(QzMorvSkillEffects::Budget().Count(QzEffectClass::Skill), 1);  // it bursts
}
