/*
 * Checks that the effects for a new grade or a gained point appear once for each event, and that a
 * grade catalogue with a fault is refused as a whole. What shines is read from the shared effect
 * budget, which counts effects that are still running. The expected number therefore only grows,
 * and the steps have to follow each other before the first effect ends.
 */
#include <gtest/gtest.h>

#include "assets/catalogues.h"
#include "assets/fixed_effects.h"
#include "combat/gain_effects.h"
#include "effects/skill_effects.h"
#include "tests/combat/fight.h"
#include "tests/support/content.h"

namespace {
int Shining() { return QzMorvSkillEffects::Budget().Count(QzEffectClass::Skill); }
}  // namespace

TEST(Gains, ShineOnceAndNeverLate) {
  Fight fight;
  const int64_t player = fight.game.state->main->id;
  int shown = 0;
  const auto grade = [&](int64_t serial, int tier, int ageMs) {
    fight.Tell([&](QzWorldSnapshot& state) {
      state.gradeEffectEvents267 = {{.serial = serial, .actor = player, .tier = tier, .ageMs = ageMs}};
    });
    return Shining();
  };
  // Serial 2 shines once; its repeat and the lower serial 1 don't. Tier 6 shows nothing, and
  // neither does an age of 801 ms, while 800 ms is still in time.
  EXPECT_EQ(grade(2, 5, 100), ++shown);
  EXPECT_EQ(grade(2, 5, 100), shown);
  EXPECT_EQ(grade(1, 5, 100), shown);
  EXPECT_EQ(grade(3, 6, 100), shown);
  EXPECT_EQ(grade(4, 1, 801), shown);
  EXPECT_EQ(grade(5, 1, 800), ++shown);

  fight.Tell([&](QzWorldSnapshot& state) {
    state.pointEffectEvents = {{.serial = 1, .actor = player, .point = 1},
                               {.serial = 2, .actor = 99, .point = 1}};
  });
  EXPECT_EQ(Shining(), ++shown);

  // With another main character the count of serials starts afresh, so serial 1 shines again.
  fight.Tell([](QzWorldSnapshot& state) {  // another character's first one
    state.main->id = 77;
    state.gradeEffectEvents267 = {{.serial = 1, .actor = 3, .tier = 1}};
  });
  EXPECT_EQ(Shining(), ++shown);
}

TEST(GradeEffects, AreTakenWholeOrNotAtAll) {
  const std::string good = PracticeFile(std::string(gradeCatalogue));
  EXPECT_EQ(FailureOf([&] { ParseGradeEffects(good); }), "");
  EXPECT_EQ(FailureOf([&] { ParseGradeEffects(Spoilt(good, "267", "268")); }),
            "Missing verified grade visuals");
  EXPECT_EQ(FailureOf([&] { ParseGradeEffects(Spoilt(good, "\"id\":2", "\"id\":3")); }),
            "Invalid grade visual");
}
