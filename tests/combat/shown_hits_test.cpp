/*
 * Checks when damage told by the server counts as a hit that the client has already shown. A
 * contact is recorded for a victim first. A damage event then uses it up if its time and victim
 * fit.
 */
#include "combat/shown_hits.h"

#include <gtest/gtest.h>

namespace {

constexpr QzContactPresentation::Strike strike{4, 0};
constexpr double contact = 10;  // s

QzDamageEvent Damage(int64_t serial, int64_t victim = 2) { return {.serial = serial, .victim = victim}; }

}  // namespace

TEST(ShownHits, DamageIsKnownByItsTime) {
  // The hit's own time is now less its age: 10.2 with 200 ms is 10.0 and fits, 10 with 60 ms is
  // 9.94 and comes too early. The last case falls at 10.249, inside the window, and is refused for
  // its age alone.
  const struct {
    double now;
    int64_t ageMs;
    bool known;
  } cases[] = {{10, 0, true},     {9.96, 0, true},   {9.94, 0, false}, {10.79, 0, true},
               {10.81, 0, false}, {10.2, 200, true}, {10, 60, false},  {10.5, 251, false}};
  for (const auto& [now, ageMs, known] : cases) {
    QzContactPresentation shown;
    shown.Record(2, strike, contact, true);
    QzDamageEvent hit = Damage(1);
    hit.ageMs = ageMs;
    EXPECT_EQ(shown.Suppress(hit, now), known) << now << ' ' << ageMs;
  }
}

TEST(ShownHits, EachContactStandsForOneHit) {
  QzContactPresentation shown;
  shown.Record(2, strike, contact, true);
  EXPECT_TRUE(shown.Contains(2, strike, contact));
  EXPECT_FALSE(shown.Contains(3, strike, contact));
  EXPECT_FALSE(shown.Suppress(Damage(7, 3), contact)) << "that is somebody else";
  EXPECT_TRUE(shown.Suppress(Damage(7), contact));
  // Serial 7 has taken the contact and keeps it, so a repeat is still known while serial 8 finds
  // nothing left.
  EXPECT_TRUE(shown.Suppress(Damage(7), contact + 0.5)) << "the server repeats it";
  EXPECT_FALSE(shown.Suppress(Damage(8), contact + 0.5)) << "that is another hit";
}

TEST(ShownHits, ABodyThatDidntMoveStillCan) {
  QzContactPresentation shown;
  shown.Record(2, strike, contact, false);
  EXPECT_FALSE(shown.Suppress(Damage(1), contact));
}
