/*
 * Checks the rules for showing the player's own skill without drawing anything. A witness takes
 * down the skill when it is requested, is told which cast the server made of it, and gives it out
 * for that cast serial alone. The other tests cover how long a skill lasts and how far a running
 * cast has got.
 */
#include <gtest/gtest.h>

#include "combat/skill_timing.h"
#include "combat/skill_visual_witness.h"
#include "session/skills_document.h"

namespace {

constexpr int64_t own = 7, world = 3;
constexpr int sword = 5;

QzSkills Document() {
  QzSkills skills{.worldEpoch = world, .castSerial = 10, .ready = true};
  // The target is larger than a signed 32-bit number can hold, so a narrowed copy on the way would
  // show in the test.
  skills.skills = {{.id = sword, .grade = 5, .canUse = true, .target = 4'000'000'000}};
  return skills;
}

}  // namespace

TEST(SkillVisual, IsKeptFromTheRequestUntilTheCastIsShown) {
  QzOwnSkillVisualWitnessV128 witness;
  const QzSkills skills = Document();
  // Serial 10 is the last cast before the request. Nothing can be read until Accept tells that 10
  // became 11 with the same skill.
  witness.Stage(own, world, &skills, sword, 10);
  EXPECT_FALSE(witness.Read(own, world, sword, 10));
  witness.Accept(own, world, sword, 10, 11, sword);
  const auto visual = witness.Read(own, world, sword, 11);
  ASSERT_TRUE(visual);
  // The document's grade 5 is read as 4, since the visual counts grades from zero.
  EXPECT_EQ(visual->grade, 4);
  EXPECT_EQ(visual->target, 4'000'000'000);
  EXPECT_FALSE(witness.Read(own, world, sword, 12));
  EXPECT_FALSE(witness.Read(own, world + 1, sword, 11));
  // Staging again drops the accepted cast, so serial 11 can't be read any more.
  witness.Stage(own, world, &skills, sword, 10);  // the next one
  EXPECT_FALSE(witness.Read(own, world, sword, 11));
}

TEST(SkillVisual, IsNothingWhenTheServerDidSomethingElse) {
  // The first six cases spoil the document before it is staged, the last two spoil the answer: a
  // serial that stays at 10, or a cast of another skill.
  const struct {
    void (*change)(QzSkills&);
    int after = 11, castId = sword;
  } cases[] = {{[](QzSkills& s) { s.ready = false; }},
               {[](QzSkills& s) { s.worldEpoch = world + 1; }},
               {[](QzSkills& s) { s.castSerial = 9; }},
               {[](QzSkills& s) { s.skills[0].canUse = false; }},
               {[](QzSkills& s) { s.skills[0].grade = 6; }},
               {[](QzSkills& s) { s.skills[0].id = sword + 1; }},
               {[](QzSkills&) {}, 10},
               {[](QzSkills&) {}, 11, sword + 1}};
  for (const auto& each : cases) {
    QzOwnSkillVisualWitnessV128 witness;
    QzSkills skills = Document();
    each.change(skills);
    witness.Stage(own, world, &skills, sword, 10);
    witness.Accept(own, world, sword, 10, each.after, each.castId);
    EXPECT_FALSE(witness.Read(own, world, sword, each.after)) << &each - cases;
  }
}

TEST(SkillTiming, IsThatOfTheClass) {
  // Whether there is a duration depends on the first two numbers together: 5 has one for 4 but
  // none for 1 or 8. A missing one becomes 0 here and fails the comparison.
  EXPECT_FLOAT_EQ(QzSkillTimingV143::TryDuration(4, 5, 0).value_or(0), 0.8f);
  EXPECT_FLOAT_EQ(QzSkillTimingV143::TryDuration(7, 107, 3).value_or(0), 1.001f);
  EXPECT_FLOAT_EQ(QzSkillTimingV143::TryDuration(3, 107, 5).value_or(0), 1.667f);
  EXPECT_FALSE(QzSkillTimingV143::TryDuration(1, 5, 0));
  EXPECT_FALSE(QzSkillTimingV143::TryDuration(8, 5, 0));
  EXPECT_FALSE(QzSkillTimingV143::TryDuration(0, 7, 0));
}

TEST(SkillCastClock, CountsOnlyACastThatRuns) {
  const QzSkills running{.castId = sword, .castAgeMs = 300, .castDurationMs = 1500, .castGrade = 5};
  const auto cast = QzSkillCastClockV143::TryGet(running, sword);
  ASSERT_TRUE(cast);
  EXPECT_FLOAT_EQ(cast->age, 0.3f);
  EXPECT_FLOAT_EQ(cast->duration, 1.5f);
  EXPECT_FALSE(QzSkillCastClockV143::TryGet(running, sword + 1));
  // A duration of 399 or 6001 ms is out of range. An age equal to the duration means that the cast
  // is over, and a negative one is refused too.
  for (const auto& [duration, age] : {std::pair(399, 0), {6001, 0}, {1500, 1500}, {1500, -1}}) {
    QzSkills other = running;
    other.castDurationMs = duration;
    other.castAgeMs = age;
    EXPECT_FALSE(QzSkillCastClockV143::TryGet(other, sword)) << duration << ' ' << age;
  }
}
