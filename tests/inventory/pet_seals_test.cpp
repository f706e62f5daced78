/*
 * A catalogue is read from lines of two numbers, and anything out of order is refused as a whole.
 */
#include "inventory/pet_seals.h"

#include <gtest/gtest.h>

#include "tests/support/content.h"

TEST(PetSeals, AreRangesInTheirOrder) {
  // Both ends belong to a range, and Windows line ends and blank lines do no harm.
  const QzPetSealCatalogue seals("100\t200\r\n\n201\t300\n500\t500\n");
  for (const auto& [item, is] :
       {std::pair(99, false), {100, true}, {200, true}, {300, true}, {301, false}, {500, true}, {501, false}})
    EXPECT_EQ(seals.Contains(item), is) << item;
  // In the first table 200 would belong to two ranges.
  for (const char* table : {"100\t200\n200\t300", "0\t5", "5\t4", "1\t2\t3", "1\t2000001", "a\t2"})
    EXPECT_EQ(FailureOf([&] { QzPetSealCatalogue{table}; }), "Invalid seal interval") << table;
  EXPECT_EQ(FailureOf([] { QzPetSealCatalogue{"\n"}; }), "Empty seal catalogue");
}
