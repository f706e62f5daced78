/*
 * Feeds rows of text and spoilt practice files to the catalogue readers and checks what lands in a
 * Catalogues object. The row readers skip lines of another shape and add the rest to the tables,
 * while the starter and wing loaders refuse a faulty file with a fixed message. Each test fills
 * its own tables, so the order of the tests does not matter.
 */
#include "assets/catalogues.h"

#include <gtest/gtest.h>

#include "tests/support/content.h"

namespace {

TEST(Catalogues, PassOverRowsOfAnotherShape) {
  Catalogues tables;
  ReadMobNames(tables, "101\tVadkutya\r\n102\tFarkas\tx\nname\tid\n");
  // The second row for 101 replaces the first, and words after the path are dropped.
  ReadActors(tables, "  101 actors/a/ more\n101 actors/b/\n102\n");
  ReadAppearances(tables, "W\t0\t1234\tsword.gr2\nB\t1\t12\tbody.gr2\tskin\nB\tx\t13\tbody.gr2\n");
  ReadShapes(tables, "11 2  3\r\n1 2\n");
  ReadAuras(tables, " 5 aura.qza\n6\n");

  EXPECT_EQ(tables.mobNames, (std::unordered_map<int32_t, std::string>{{101, "Vadkutya"}}));
  EXPECT_EQ(tables.actorPaths, (std::unordered_map<int32_t, std::string>{{101, "actors/b/"}}));
  EXPECT_EQ(tables.appearances.size(), 2u);
  EXPECT_EQ(tables.appearances.at("W:1234").file, "sword.gr2");
  // Keys for B carry the second column and those for W do not: B 1 12 becomes B:1:12, but W 0 1234
  // becomes W:1234.
  EXPECT_EQ(tables.appearances.at("B:1:12").overrides, "skin");
  EXPECT_EQ(tables.shapes, (std::vector<std::array<int64_t, 3>>{{11, 2, 3}}));
  EXPECT_EQ(tables.auras, (std::unordered_map<int32_t, std::string>{{5, "aura.qza"}}));
}

TEST(Catalogues, KnowSkillsByNameIconAndMotion) {
  Catalogues tables;
  ReadSkills(tables,
             "1\tVágás\t1.5e1\n2\tDöfés\t0\ticons.png\t32\t0\t64\t48\n"
             "3\tCsapás\t2\ticons.png\t0\t0\t32\t32\twarrior\tslash\n4\tx\ty\n");
  EXPECT_EQ(tables.skillNames.size(), 3u);
  EXPECT_EQ(tables.skillDurations.at(1), 15);
  // The file gives the edges 32, 0, 64 and 48, so the width is 64 - 32 = 32 and the height 48 - 0
  // = 48.
  EXPECT_EQ(tables.skillIcons.at(2).crop, (Rect{32, 0, 32, 48}));
  EXPECT_EQ(tables.skillMotions, (std::unordered_map<std::string, int32_t>{{"warrior:slash", 3}}));
  // Unlike the row with the duration y, which is passed over, a wrong crop edge in a full icon row
  // raises an error.
  EXPECT_NE(FailureOf([&] { ReadSkills(tables, "2\tDöfés\t0\ticons.png\t32\t0\t64\tx\n"); }), "");
}

// Runs a reader over a practice file with one thing changed.
template <class Read>
std::string Refusal(Read read, const char* file, const char* what, const char* with) {
  // Fresh tables for each call keep a refused file from affecting the next.
  Catalogues tables;
  return FailureOf([&] { read(tables, Spoilt(PracticeFile(file), what, with)); });
}

TEST(Catalogues, StartersAreComplete) {
  const auto refusal = [](const char* what, const char* with) {
    return Refusal(LoadStarterChoices, "items/starter-v058.tsv", what, with);
  };
  EXPECT_EQ(refusal("\n", "\n \r\n"), "");
  EXPECT_EQ(refusal("body\t979100\t1000\n", ""), "STARTER_CATALOGUE_INCOMPLETE");
  EXPECT_EQ(refusal("979101", "979100"), "STARTER_CATALOGUE");
  EXPECT_EQ(refusal("body", "hair"), "STARTER_CATALOGUE");
  EXPECT_EQ(refusal("\t1000\n", "\t0\n"), "STARTER_CATALOGUE");
}

TEST(Catalogues, WingsFitEachRace) {
  const auto refusal = [](const char* what, const char* with) {
    return Refusal(LoadWings267, "ui/qz67/wings.json", what, with);
  };
  EXPECT_EQ(refusal("267", "268"), "Fitted wing catalogue");
  for (const auto& [what, with] :
       std::vector<std::pair<const char*, const char*>>{{"\"id\":85337", "\"id\":85338"},
                                                        {"\"race\":7", "\"race\":8"},
                                                        {"\"bones\":43", "\"bones\":42"},
                                                        {"practice/", "practice2/"},
                                                        {".dds", ".tga"},
                                                        {"\"animationSeconds\":2", "\"animationSeconds\":20"},
                                                        {"\"sourceSha256\":\"", "\"sourceSha256\":\"A"}})
    EXPECT_EQ(refusal(what, with), "Fitted wing binding") << with;
  // The key joins id and race, so the wings for race 1 now collide with those for race 0, and the
  // message is that key.
  EXPECT_EQ(refusal("\"race\":1", "\"race\":0"), "85320:0") << "two for one race";

  Catalogues tables;
  LoadWings267(tables, PracticeFile("ui/qz67/wings.json"));
  EXPECT_TRUE(tables.fittedWings267.contains("85337:7"));
}

}  // namespace
