/*
 * Checks the small rules behind effects with fixed numbers: how long a frame and an effect may
 * last, how many may run at once, where they hang and how their curves run. Bad input is answered
 * in different ways, by 0, by -1, by no parent or by a thrown message, and the tests pin down
 * which.
 */
#include "effects/effect_rules.h"

#include <gtest/gtest.h>

#include <cmath>

#include "assets/effect_records.h"
#include "effects/effect_budget.h"
#include "effects/effect_curves.h"
#include "effects/effect_material.h"
#include "tests/support/content.h"

TEST(EffectClock, TakesLongFramesInSteps) {
  // A step covers up to 0.2 and a frame up to four of them, so 0.21 takes two and 0.81 none at
  // all. Even 0 takes one.
  const std::pair<float, int> steps[] = {{0, 1},     {0.2f, 1},  {0.21f, 2}, {0.8f, 4},
                                         {0.81f, 0}, {-0.1f, 0}, {NAN, 0}};
  for (const auto& [delta, count] : steps) EXPECT_EQ(QzOmbrelEffectClock::Steps(delta), count) << delta;
  EXPECT_TRUE(QzOmbrelEffectClock::Age(0.8f));
  EXPECT_FALSE(QzOmbrelEffectClock::Age(0.8001f));
  EXPECT_EQ(QzOmbrelEffectClock::PresentationDelta(5, 4), 0);
  EXPECT_EQ(QzOmbrelEffectClock::PresentationDelta(-1, 4), INFINITY);
}

TEST(EffectClock, ShowsWhatIsDue) {
  // State 0 is still to come, 1 is seen and -1 is over or not valid. A cue at 1 lasts about 0.8,
  // so 1.79 shows it and 1.81 doesn't.
  const struct {
    double cue, elapsed;
    int state;
  } cases[] = {{1, 0.9, 0}, {1, 1, 1}, {1, 1.79, 1}, {1, 1.81, -1}, {31, 40, -1}, {-1, 0, -1}, {1, NAN, -1}};
  for (const auto& [cue, elapsed, state] : cases)
    EXPECT_EQ(QzOmbrelEffectClock::VisualState(cue, elapsed), state) << cue << ' ' << elapsed;
}

TEST(EffectBudget, LimitsEachKindByItself) {
  QzEffectBudget budget;
  for (int i = 0; i < 6; ++i) EXPECT_TRUE(budget.TryAcquire(QzEffectClass::Ambient));
  EXPECT_FALSE(budget.TryAcquire(QzEffectClass::Ambient));
  EXPECT_TRUE(budget.TryAcquire(QzEffectClass::Skill));
  budget.Release(QzEffectClass::Ambient);
  EXPECT_TRUE(budget.Available(QzEffectClass::Ambient));
  // Nothing of this kind was acquired, and the count may not fall below 0.
  budget.Release(QzEffectClass::Buff);
  EXPECT_EQ(budget.Count(QzEffectClass::Buff), 0);
  budget.ConfigureImpacts(100);
  EXPECT_EQ(budget.Limit(QzEffectClass::Impact), 32);
  budget.ConfigureImpacts(2);
  EXPECT_EQ(budget.Limit(QzEffectClass::Impact), 8);
}

TEST(EffectRules, RefuseParticlesThatTheGameDoesNotKnow) {
  EXPECT_EQ(QzItemEffectPolicy::BatchVertices(3, 128, 3, 10), 2304);
  const int wrong[][4] = {{2, 128, 1, 4}, {1, 10, 1, 10}, {1, 10, 2, 4}, {4, 10, 1, 4}, {1, 0, 1, 4}};
  for (const auto& [version, maximum, faces, operation] : wrong)
    EXPECT_EQ(FailureOf([&] { QzItemEffectPolicy::BatchVertices(version, maximum, faces, operation); }),
              "Invalid original particle batch.");
  EXPECT_EQ(QzMorvFxBlendPolicy::Blend(6), 10);
  EXPECT_EQ(FailureOf([] { QzMorvFxBlendPolicy::Blend(9); }), "Ismeretlen eredeti effektkeverés.");
}

TEST(EffectParent, IsTheOwnerOrItsBone) {
  const Mat4 world = Transform({10, 0, 0}, noRotation, Vec3(1)),
             bone = Transform({0, 2, 0}, noRotation, Vec3(1));
  QzSkillFxEvent spec;
  spec.position = {0, 0, 1};
  const auto place = [&](std::optional<Mat4> at) {
    const auto parent = QzPcEffectAttachment::TryParent(spec, world, at);
    return parent ? Vec3((*parent)[3]) : Vec3(-1);
  };
  EXPECT_EQ(place(bone), Vec3(10, 0, 1));
  spec.attach = true;
  EXPECT_EQ(place(bone), Vec3(10, 2, 1));
  EXPECT_EQ(place(std::nullopt), Vec3(-1));
  // Without its bone an attached effect has no place, unless follow lets it fall back on the
  // owner.
  spec.follow = true;
  EXPECT_EQ(place(std::nullopt), Vec3(10, 0, 1));
  spec.position.x = NAN;
  EXPECT_EQ(place(bone), Vec3(-1));
}

TEST(EffectCurves, LeadFromKeyToKey) {
  // Two keys at 3 make a jump: exactly at 3 the first one's 1 counts, after it 0.5.
  const std::vector<QzItemFxKey> fade{{1, 0}, {3, 1}, {3, 0.5f}};
  const std::pair<float, float> values[] = {{0, 0}, {2, 0.5f}, {3, 1}, {9, 0.5f}};
  for (const auto& [time, value] : values) EXPECT_EQ(Curve(fade, time), value) << time;
  EXPECT_EQ(Curve({}, 5), 1);

  // 2 m to the right, first bent upwards, then straight back.
  const std::vector<QzItemFxPosition> way{
      {.time = 0, .cz = 100, .kind = 1}, {.time = 1, .x = 200}, {.time = 2}};
  // Halfway, the bend 1 m up weighs a half and the end 2 m away a quarter, which makes 0.5 both
  // ways. The record's z becomes y here, and its centimetres become metres.
  EXPECT_EQ(PositionOn(way, 0.5f), Vec3(0.5f, 0.5f, 0));
  EXPECT_EQ(PositionOn(way, 1.5f), Vec3(1, 0, 0));
}
