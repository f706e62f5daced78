/*
 * Checks how UTF-8 text is measured and cut in UTF-16 units, and how broken bytes are repaired.
 * Fixed cases pin the exact results, and random bytes check the rules that must hold for whatever
 * comes in.
 */
#include "engine/text/utf8.h"

#include <gtest/gtest.h>

#include <random>

TEST(Utf8, CountsUnitsAsTheServerDoes) {
  const struct {
    std::string_view text;
    size_t units;
  } cases[] = {{"", 0}, {"abc", 3}, {"ő", 1}, {"…", 1}, {"🐺", 2}, {"Kő 🐺!", 6}};
  for (const auto& [text, units] : cases) {
    EXPECT_EQ(Utf16Length(text), units) << text;
    for (int copies : {7, 1000}) {  // long enough for whole blocks, with every alignment of the rest
      std::string many;
      for (int i = 0; i < copies; ++i) many += text;
      EXPECT_EQ(Utf16Length(many), units * copies) << text;
    }
  }
}

// With 3 units allowed, one is left after Kő, but the wolf needs two, so it is left out whole
// instead of being halved.
TEST(Utf8, CutsBetweenCharacters) {
  const struct {
    size_t most;
    std::string_view cut;
  } cases[] = {{0, ""}, {1, "K"}, {2, "Kő"}, {3, "Kő"}, {4, "Kő🐺"}, {5, "Kő🐺!"}, {9, "Kő🐺!"}};
  for (const auto& [most, cut] : cases) EXPECT_EQ(Utf16Cut("Kő🐺!", most), cut) << most;
}

// A sequence that begins well and breaks off becomes one U+FFFD. Where the second byte already
// rules the sequence out, each byte gets its own: F4 90 80 80 would lie past U+10FFFF and gives
// four.
TEST(Utf8, RepairsEachBrokenSequenceOnce) {
  const struct {
    std::string_view bytes, text;
  } cases[] = {
      {"k\xC5\x91", "kő"},
      {"\xEF\xBB\xBFx", "\uFEFFx"},            // the byte-order mark stays
      {"a\x80z", "a\uFFFDz"},                  // a follower alone
      {"\xC5", "\uFFFD"},                      // cut off
      {"\xE2\x80z", "\uFFFDz"},                // cut off inside the text
      {"\xC0\xAF", "\uFFFD\uFFFD"},            // needlessly long
      {"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},  // half of a pair
      {"\xF4\x90\x80\x80", "\uFFFD\uFFFD\uFFFD\uFFFD"},
  };
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(RepairUtf8(std::string(bytes)), text);
    // Repair leaves sound text as it is, so the comparison tells what IsUtf8 has to answer.
    EXPECT_EQ(IsUtf8(bytes), bytes == text);
  }
}

TEST(Utf8, MakesSoundTextOfAnyBytes) {
  // The fixed seed repeats the same bytes on each run, so a failure can be reproduced.
  std::mt19937 random(5);
  for (int round = 0; round < 20000; ++round) {
    std::string bytes(random() % 12, '\0');
    // Two bytes in three get their high bit set, which makes leading bytes and followers meet
    // often.
    for (char& byte : bytes) byte = static_cast<char>(random() % 3 ? 0x80 | random() : random());
    const std::string text = RepairUtf8(bytes);
    ASSERT_TRUE(IsUtf8(text));
    ASSERT_EQ(IsUtf8(bytes), bytes == text);
    ASSERT_LE(Utf16Length(Utf16Cut(text, 3)), 3u);
  }
}
