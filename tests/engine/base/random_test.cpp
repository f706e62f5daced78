/*
 * Checks the range of the random numbers and that a seed fixes their sequence.
 */
#include "engine/base/random.h"

#include <gtest/gtest.h>

#include <limits>
#include <set>

TEST(Random, ReachesBothEndsAndNothingBeyond) {
  Random random(1);
  std::set<int> seen;
  // Both ends count, so there are 29 values; 2000 draws practically never miss one.
  for (int i = 0; i < 2000; ++i) seen.insert(random.Whole(-2, 26));
  EXPECT_EQ(seen.size(), 29u);
  EXPECT_EQ(*seen.begin(), -2);
  EXPECT_EQ(*seen.rbegin(), 26);

  // This range holds 2^32 values, a number that itself does not fit into 32 bits.
  constexpr int lowest = std::numeric_limits<int>::min(), highest = std::numeric_limits<int>::max();
  bool negative = false, positive = false;
  for (int i = 0; i < 100; ++i) (random.Whole(lowest, highest) < 0 ? negative : positive) = true;
  EXPECT_TRUE(negative && positive);
  EXPECT_EQ(random.Whole(7, 7), 7);
}

TEST(Random, RepeatsItselfFromTheSameSeed) {
  Random one(9), same(9), other(10);
  bool differs = false;
  for (int i = 0; i < 100; ++i) {
    const float value = one.Fraction();
    EXPECT_TRUE(value >= 0 && value < 1);
    EXPECT_EQ(same.Fraction(), value);
    differs |= other.Fraction() != value;
  }
  EXPECT_TRUE(differs);
}
