/*
 * Counts how often the loader runs: twice in the first four moments, while it fails, once more
 * when it succeeds, and not again afterwards.
 */
#include "assets/lazy_catalogue.h"

#include <gtest/gtest.h>

TEST(LazyCatalogue, IsReadOnceAndTriedAgainAfterAFailure) {
  int tries = 0;
  bool there = false;
  LazyCatalogue<int> catalogue("PENDING", [&] {
    ++tries;
    return there ? 7 : throw FormatError("damaged");
  });
  for (double now : {0.0, 0.4, 0.6, 1.4}) EXPECT_FALSE(catalogue.Get(now));
  EXPECT_EQ(tries, 2);
  there = true;
  for (double now : {1.7, 1.8}) {
    ASSERT_TRUE(catalogue.Get(now));
    EXPECT_EQ(*catalogue.Get(now), 7);
  }
  EXPECT_EQ(tries, 3);
}
