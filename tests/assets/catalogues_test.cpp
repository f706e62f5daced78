#include "assets/catalogues.h"

#include <gtest/gtest.h>

#include "tests/support/content.h"

namespace {

struct Tables : testing::Test {
  Content content;
  Catalogues catalogues;

  Tables() {
    for (const char* file : {"items/mob-names.tsv", "actors/catalog.txt", "items/catalog.tsv",
                             "appearance/catalog.tsv", "appearance/items.tsv", "skills/morv-names.tsv",
                             "attachments/v2/wings.tsv", "attachments/v2/auras.tsv", "items/icons-v069.tsv"})
      content.Write(file, "\n");
    content.Open();
  }
};

}  // namespace

TEST_F(Tables, PassOverRowsOfAnotherShape) {
  content.Write("items/mob-names.tsv", "101\tVadkutya\r\n102\tFarkas\tx\nname\tid\n");
  content.Write("actors/catalog.txt", "  101 actors/a/ more\n101 actors/b/\n102\n");
  content.Write("items/catalog.tsv",
                "5000000000\tKard\ticon.png\tWEAPON\n7\tx\ty\n8\tPajzs\tshield.png\tARMOR\textra\n");
  content.Write("items/icons-v069.tsv",
                "8\titems/icons/v069/8.png\n9\titems/icons/v069/9.png\n"
                "5000000000\titems/icons/v069/../x.png\n");
  content.Write("appearance/catalog.tsv",
                "W\t0\t1234\tsword.gr2\nB\t1\t12\tbody.gr2\tskin\nB\tx\t13\tbody.gr2\n");
  content.Write("appearance/items.tsv", "11 2  3\r\n1 2\n");
  catalogues.Load(content.assets);

  EXPECT_EQ(catalogues.mobNames, (std::unordered_map<int32_t, std::string>{{101, "Vadkutya"}}));
  EXPECT_EQ(catalogues.actorPaths, (std::unordered_map<int32_t, std::string>{{101, "actors/b/"}}));
  EXPECT_EQ(catalogues.items.size(), 2u);
  EXPECT_EQ(catalogues.items.at(5000000000).icon, "icon.png");
  EXPECT_EQ(catalogues.items.at(8).icon, "items/icons/v069/8.png");
  EXPECT_EQ(catalogues.appearances.at("W:1234").file, "sword.gr2");
  EXPECT_EQ(catalogues.appearances.at("B:1:12").overrides, "skin");
  EXPECT_EQ(catalogues.shapes, (std::vector<std::array<int64_t, 3>>{{11, 2, 3}}));
}

TEST_F(Tables, KnowSkillsByNameIconAndMotion) {
  content.Write("skills/morv-names.tsv",
                "1\tVágás\t1.5e1\n2\tDöfés\t0\ticons.png\t32\t0\t64\t48\n"
                "3\tCsapás\t2\ticons.png\t0\t0\t32\t32\twarrior\tslash\n4\tx\ty\n");
  catalogues.Load(content.assets);
  EXPECT_EQ(catalogues.skillNames.size(), 3u);
  EXPECT_EQ(catalogues.skillDurations.at(1), 15);
  EXPECT_EQ(catalogues.skillIcons.at(2).crop, (Rect{32, 0, 32, 48}));
  EXPECT_EQ(catalogues.skillMotions, (std::unordered_map<std::string, int32_t>{{"warrior:slash", 3}}));

  content.Write("skills/morv-names.tsv", "2\tDöfés\t0\ticons.png\t32\t0\t64\tx\n");
  EXPECT_NE(FailureOf([&] { catalogues.Load(content.assets); }), "");
}

TEST_F(Tables, BeginAnewAtEachTry) {
  content.Write("items/mob-names.tsv", "101\tVadkutya\n");
  std::filesystem::remove(content.Path("attachments/v2/auras.tsv"));
  EXPECT_NE(FailureOf([&] { catalogues.Load(content.assets); }), "");
  content.Write("attachments/v2/auras.tsv", "5 aura.qza\n");
  content.Write("items/mob-names.tsv", "102\tFarkas\n");
  catalogues.Load(content.assets);
  EXPECT_EQ(catalogues.mobNames.size(), 1u);
  EXPECT_EQ(catalogues.auras.at(5), "aura.qza");
}
