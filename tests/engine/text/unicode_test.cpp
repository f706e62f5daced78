/*
 * Checks the text functions that must work beyond ASCII: search forms, composition, comparison
 * without case, sort keys, white space and classes of characters.
 */
#include "engine/text/unicode.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <vector>

// Accents go from Cyrillic letters too, so й becomes и, while the Hangul syllables come out
// composed although they can be taken apart. A byte that is no UTF-8 turns into U+FFFD.
TEST(Unicode, FindsWordsWhateverTheirAccentsAndCase) {
  const struct {
    std::string_view text, form;
  } cases[] = {
      {"Hol fejlődjek?", "hol fejlodjek?"},
      {"ÁRVÍZTŰRŐ tükörfúrógép", "arvizturo tukorfurogep"},
      {"u\u030Bz", "uz"},              // the accent as a character of its own
      {"Жёлтый 한국", "желтыи 한국"},  // letters of other scripts stay whole
      {"a\xFFo", "a\uFFFDo"},
  };
  for (const auto& [text, form] : cases) EXPECT_EQ(SearchForm(text), form);
}

TEST(Unicode, ChangesBetweenForms) {
  EXPECT_EQ(Composed("o\u030B e\u0301"), "ő é");
  EXPECT_EQ(Composed("Kő 🐺 한"), "Kő 🐺 한");
}

TEST(Unicode, ComparesWithoutCase) {
  EXPECT_EQ(LowerCase("ŐRÜLT Őz Iı"), "őrült őz iı");  // also on a Turkish phone
  EXPECT_TRUE(SameIgnoringCase("Őrző", "őRZŐ"));
  EXPECT_FALSE(SameIgnoringCase("Őrző", "Orzo"));
  EXPECT_FALSE(SameIgnoringCase("Őrző", "Őrzők"));
  EXPECT_TRUE(ContainsIgnoringCase("Tűzsárkány", "SÁRKÁNY"));

  // The map takes two keys for the same when neither is less than the other, so the comparison
  // must treat Zsófi and ZSÓFI as equal and still tell a prefix from the longer name.
  std::map<std::string, int, LessIgnoringCase> peers{{"Zsófi", 1}, {"Ádám", 2}};
  EXPECT_EQ(peers.count("ZSÓFI"), 1u);
  EXPECT_EQ(peers.count("Zsófia"), 0u);
}

TEST(Unicode, SortsNamesAsReadersExpect) {
  std::vector<std::string> names{"Üst", "zászló", "Uszony", "öv",   "Ostor", "Ág",
                                 "agy", "ozora",  "Utazó",  "Őrkő", "agyar", "Ágy"};
  // Á sorts among the A, so Ágy stands between agy and agyar, while Ö and Ő come after all of O:
  // Őrkő follows ozora. The stable sort keeps names with equal keys in the order given above.
  std::stable_sort(names.begin(), names.end(),
                   [](const auto& a, const auto& b) { return AlphabeticalKey(a) < AlphabeticalKey(b); });
  EXPECT_EQ(names, (std::vector<std::string>{"Ág", "agy", "Ágy", "agyar", "Ostor", "ozora", "Őrkő", "öv",
                                             "Uszony", "Utazó", "Üst", "zászló"}));
}

TEST(Unicode, TrimsAllKindsOfWhiteSpace) {
  EXPECT_EQ(Trim("\u00A0\t Két szó\u2003\r\n"), "Két szó");
  EXPECT_EQ(Trim(" \u3000 "), "");
  EXPECT_TRUE(IsBlank("\u2028\n"));
  EXPECT_FALSE(IsBlank("\u200B"));  // a joiner is no space
  EXPECT_EQ(CollapseWhiteSpace("  egy\r\n\u00A0két  három "), "egy két három");
}

TEST(Unicode, KnowsWhatNamesMayNotHold) {
  // 0x85 is a control character above ASCII, and 0xA0, the no-break space, comes right after the
  // end of that range.
  EXPECT_TRUE(IsControl('\t') && IsControl(0x85) && !IsControl('a') && !IsControl(0xA0));
  // These are the zero-width joiner and the right-to-left override, both invisible; 0x151 is ő.
  EXPECT_TRUE(IsFormat(0x200D) && IsFormat(0x202E) && !IsFormat(0x151));
}
