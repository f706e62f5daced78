/*
 * Pins down the exact text that numbers are written as and the exact text that is read as a
 * number. Writing is checked with the separators of a language and with a given count of decimals;
 * reading gives an optional, where nullopt stands for refused text.
 */
#include "engine/text/numbers.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

TEST(Numbers, AreWrittenForEachReader) {
  EXPECT_EQ(Whole(0, englishNumbers), "0");
  EXPECT_EQ(Whole(-1234567, englishNumbers), "-1,234,567");
  EXPECT_EQ(Whole(-123456, englishNumbers), "-123,456");
  // The smallest int64_t has no positive counterpart, so negating it before writing would
  // overflow. Hungarian groups are joined by a no-break space.
  EXPECT_EQ(Whole(std::numeric_limits<int64_t>::min(), hungarianNumbers),
            "-9\u00a0223\u00a0372\u00a0036\u00a0854\u00a0775\u00a0808");
  EXPECT_EQ(AtMost(1.5, 1, hungarianNumbers), "1,5");
  EXPECT_EQ(TwoDigits(7), "07");
  EXPECT_EQ(TwoDigits(123), "123");
}

// Halves go away from zero in the decimal form that a reader sees. As a double 1.005 lies slightly
// below itself, so rounding the binary value would give 1.00 instead of 1.01. A result of zero
// loses its minus sign, as -0.04 shows.
TEST(Numbers, RoundAsTheirDecimalsShow) {
  const struct {
    double value;
    int decimals;
    std::string_view fixed, atMost;
  } cases[] = {
      {0.15, 1, "0.2", "0.2"}, {2.5, 0, "3", "3"},         {999.95, 1, "1000.0", "1000"},
      {-0.04, 1, "0.0", "0"},  {-0.25, 1, "-0.3", "-0.3"}, {0.00005, 4, "0.0001", "0.0001"},
      {12, 2, "12.00", "12"},  {1.005, 2, "1.01", "1.01"}, {0.1 + 0.2, 4, "0.3000", "0.3"},
  };
  for (const auto& [value, decimals, fixed, atMost] : cases) {
    EXPECT_EQ(Fixed(value, decimals), fixed);
    EXPECT_EQ(AtMost(value, decimals), atMost);
  }
  EXPECT_EQ(Fixed(16.65f, 1), "16.7");  // not the 16.6499996 that the float becomes as a double
  EXPECT_EQ(Fixed(1e300, 0).size(), 301u);
  EXPECT_EQ(Fixed(std::nan(""), 1), "NaN");
}

TEST(Numbers, AreReadStrictlyOrTolerantly) {
  EXPECT_EQ(ParseDigits<int32_t>("007"), 7);
  EXPECT_EQ(ParseDigits<int32_t>("2147483647"), 2147483647);
  // 2147483648 is one past the largest int32_t, and the last text is an Arabic digit, so a digit
  // here means 0 to 9.
  for (std::string_view text : {"", " 7", "+7", "-7", "7x", "2147483648", "٧"})
    EXPECT_EQ(ParseDigits<int32_t>(text), std::nullopt) << text;

  EXPECT_EQ(ParseInteger<int32_t>(" -12\r"), -12);
  // This is 2^53 + 1, which a double cannot hold; reading by way of one would give an even
  // neighbour.
  EXPECT_EQ(ParseInteger<int64_t>("+9007199254740993"), 9007199254740993);
  EXPECT_EQ(ParseInteger<uint32_t>("4294967295"), 4294967295);
  for (std::string_view text : {"", "+", "+-1", "- 1", "1.0", "0x10"})
    EXPECT_EQ(ParseInteger<int32_t>(text), std::nullopt) << text;

  EXPECT_EQ(ParseDouble(" -1.25e2 "), -125);
  EXPECT_EQ(ParseFloat("+.5"), 0.5f);
  // Too small for a float becomes zero, while too large is refused below.
  EXPECT_EQ(ParseFloat("1e-60"), 0.f);
  for (std::string_view text : {"", ".", "1,5", "nan", "inf", "1e400", "0x1p3", "1e"})
    EXPECT_EQ(ParseDouble(text), std::nullopt) << text;
  EXPECT_EQ(ParseFloat("1e60"), std::nullopt);
}
