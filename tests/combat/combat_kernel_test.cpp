/*
 * Checks the version of the combat kernel and its contact test, which sweeps a moving round body
 * past a weapon's line. The table holds places on both sides of the limit, so a changed radius or
 * a lost sweep shows up.
 */
#include "combat/combat_kernel.h"

#include <gtest/gtest.h>

TEST(CombatKernel, IsTheOneThatTheClientKnows) { EXPECT_NO_THROW(QzOmbrelCombat::RequireVersion()); }

// A weapon of 10 cm that lies along x from 1 m to 2 m, and a body of 30 cm that goes from one place to
// another.
TEST(CombatKernel, FindsWhatIsTouchedOnTheWay) {
  // The two radii add up to 0.4 m: a body 0.39 m away touches and one 0.41 m away doesn't, unless
  // the extra reach of 0.5 m is added. When flat is set, the height is left out.
  const struct {
    const char* what;
    Vec3 from, to;
    float extra;
    bool flat, touches;
  } cases[] = {
      {"stands beside it", {1.5f, 0, 0.39f}, {1.5f, 0, 0.39f}, 0, false, true},
      {"stands too far off", {1.5f, 0, 0.41f}, {1.5f, 0, 0.41f}, 0, false, false},
      {"stands there for a rider", {1.5f, 0, 0.41f}, {1.5f, 0, 0.41f}, 0.5f, false, true},
      {"stands behind its tip", {2.41f, 0, 0}, {2.41f, 0, 0}, 0, false, false},
      {"jumps over it within a frame", {1.5f, 0, -2}, {1.5f, 0, 2}, 0, false, true},
      {"passes behind its hilt", {0.5f, 0, -2}, {0.5f, 0, 2}, 0, false, false},
      {"goes along beside it", {0, 0, 0.39f}, {3, 0, 0.39f}, 0, false, true},
      {"goes along too far off", {0, 0, 0.41f}, {3, 0, 0.41f}, 0, false, false},
      {"is higher up", {1.5f, 2, 0}, {1.5f, 2, 0}, 0, false, false},
      {"is higher up, which doesn't count", {1.5f, 2, 0}, {1.5f, 2, 0}, 0, true, true},
  };
  for (const auto& [what, from, to, extra, flat, touches] : cases)
    EXPECT_EQ(QzOmbrelCombat::Contact({1, 0, 0}, {2, 0, 0}, 0.1f, from, to, 0.3f, flat, extra), touches)
        << what;
  // A weapon end that isn't a number touches nothing, even with the body right at the other end.
  const Vec3 nowhere(NAN);
  EXPECT_FALSE(QzOmbrelCombat::Contact({1, 0, 0}, nowhere, 0.1f, {1, 0, 0}, {1, 0, 0}, 0.3f, false, 0));
}
