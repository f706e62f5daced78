/*
 * Fixes how text is cut into fields, words and lines, and which empty pieces survive.
 */
#include "engine/text/split.h"

#include <gtest/gtest.h>

using Pieces = std::vector<std::string_view>;

TEST(Split, KeepsEmptyFields) {
  EXPECT_EQ(Split("a\t\tb\t", '\t'), (Pieces{"a", "", "b", ""}));
  EXPECT_EQ(Split("", '\t'), (Pieces{""}));
  EXPECT_EQ(SplitWords(" 101\t \tactors/dog/ "), (Pieces{"101", "actors/dog/"}));
  EXPECT_EQ(SplitWords("a\r\n\r\nb\n", "\r\n"), (Pieces{"a", "b"}));
}

// Empty drops just the line that holds nothing at all, so the lone \r still gives an empty piece.
// Trimmed drops that one too, and White also the line with a space.
TEST(Split, SkipsTheLinesThatATableCallsBlank) {
  constexpr std::string_view text = "a\r\n\n\r\n \nb";
  EXPECT_EQ(Lines(text, SkipLines::None), (Pieces{"a", "", "", " ", "b"}));
  EXPECT_EQ(Lines(text, SkipLines::Empty), (Pieces{"a", "", " ", "b"}));
  EXPECT_EQ(Lines(text, SkipLines::Trimmed), (Pieces{"a", " ", "b"}));
  EXPECT_EQ(Lines(text, SkipLines::White), (Pieces{"a", "b"}));
}
