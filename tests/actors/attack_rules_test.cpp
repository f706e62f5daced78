/*
 * Checks rules of combat with plain values: how far a weapon reaches, who may walk to a target,
 * and how soon the next attack may be asked for. The tests call static functions, so no scene or
 * session has to run.
 */
#include "actors/attack_rules.h"

#include <gtest/gtest.h>

#include "models/weapon_types.h"
#include "session/world_document.h"

TEST(AttackRules, OnlyBowsReachFarther) {
  // An actual reach of 4000 cm gives 40 with a bow of race 5 but falls back to 2.8 with a sword.
  // One that isn't actual is converted even for the sword.
  const struct {
    int centimetres;
    bool actual;
    int subtype, race;
    float reach;
  } cases[] = {
      {200, true, oneHandSword, 0, 2}, {4000, true, oneHandSword, 0, 2.8f}, {4000, true, bow, 5, 40},
      {4000, true, bow, 2, 2.8f},      {4000, false, oneHandSword, 0, 40},  {50, true, bow, 1, 2.8f},
      {10'001, true, bow, 1, 2.8f},
  };
  for (const auto& [centimetres, actual, subtype, race, reach] : cases)
    EXPECT_FLOAT_EQ(QzCombatEquipment231::Range(centimetres, actual, subtype, race), reach) << centimetres;
}

TEST(AttackRules, WhoAttacksWalksToATargetOutOfReach) {
  using Attack = QzCombatApproachPolicy::Attack;
  const Attack attack{
      .held = true, .enabled = true, .own = 1, .target = 2, .alive = true, .distance = 10, .reach = 3};
  // Changes one member in a copy of an attack that may walk, so a refusal can come from that
  // member alone.
  const auto with = [&](auto member, auto value) {
    Attack changed = attack;
    changed.*member = value;
    return QzCombatApproachPolicy::CanApproach(changed);
  };
  EXPECT_TRUE(QzCombatApproachPolicy::CanApproach(attack));
  EXPECT_TRUE(with(&Attack::type, ActorType::stone));
  EXPECT_TRUE(with(&Attack::distance, 35.f));
  EXPECT_FALSE(with(&Attack::distance, 35.01f));
  EXPECT_FALSE(with(&Attack::distance, 3 - 0.15f));
  EXPECT_FALSE(with(&Attack::type, ActorType::player));
  EXPECT_FALSE(with(&Attack::target, int64_t{1}));
  for (const auto member : {&Attack::manualMovement, &Attack::farm}) EXPECT_FALSE(with(member, true));
  for (const auto member : {&Attack::held, &Attack::enabled, &Attack::alive})
    EXPECT_FALSE(with(member, false));
}

TEST(AttackRules, FasterWeaponsMayAskSooner) {
  // A rate of 2 halves the interval of 0.09, while 0.5 and 12 both fall back to 0.09.
  EXPECT_FLOAT_EQ(QzMountCombatClock::InputInterval(2), 0.045f);
  EXPECT_FLOAT_EQ(QzMountCombatClock::InputInterval(0.5f), 0.09f);
  EXPECT_FLOAT_EQ(QzMountCombatClock::InputInterval(12), 0.09f);
  EXPECT_FLOAT_EQ(QzMountCombatClock::AttackRate(100), 1);
  EXPECT_FLOAT_EQ(QzMountCombatClock::AttackRate(1101), 0);
}
