/*
 * Checks regular expressions over UTF-8 text: matches of the whole text, groups, repeated search
 * and the refusal of a malformed expression.
 */
#include "engine/text/pattern.h"

#include <gtest/gtest.h>

#include "engine/base/errors.h"

TEST(Pattern, MatchesTheWholeText) {
  // One branch has anchors of its own and the other has none, yet both must cover the whole text.
  // "none\n" would slip through if $ also matched before a last line break.
  const Pattern folder("actors/npcs/[0-9a-f]{4}/|^none$");
  EXPECT_TRUE(folder.Matches("actors/npcs/01af/"));
  for (std::string_view text : {"actors/npcs/01af/x", "xactors/npcs/01af/", "actors/npcs/01af/\n", "none\n"})
    EXPECT_FALSE(folder.Matches(text)) << text;
  EXPECT_TRUE(folder.IsIn("see actors/npcs/01af/wait.gr2"));
}

TEST(Pattern, GivesGroups) {
  const Pattern loot("(.{1,256}?) kapott ([-+0-9., ]{1,40}) aranyat(!)?");
  const auto groups = loot.Match("Őrző kapott 1 200 aranyat");
  ASSERT_TRUE(groups);
  // The group for the exclamation mark takes no part and still gives an empty string, so the
  // others keep their index.
  EXPECT_EQ(*groups, (Pattern::Groups{"Őrző kapott 1 200 aranyat", "Őrző", "1 200", ""}));
  EXPECT_FALSE(loot.Match("Őrző\n kapott 1 aranyat"));
}

TEST(Pattern, FindsAllFromLeftToRight) {
  std::vector<std::string_view> words;
  for (const auto& match : Pattern("[a-z0-9]+").FindAll("hol van a 2. kovacs?")) words.push_back(match[0]);
  EXPECT_EQ(words, (std::vector<std::string_view>{"hol", "van", "a", "2", "kovacs"}));
  // An empty match has to step over both bytes of ő; stepping by one byte would find a fourth.
  EXPECT_EQ(Pattern("x*").FindAll("őx").size(), 3u);  // before ő, the x, at the end
}

TEST(Pattern, RefusesAMalformedOne) { EXPECT_THROW(Pattern("(unclosed"), ArgumentError); }
