/*
 * Runs the readers of item tables on short texts and on practice files and looks at what they
 * leave in a Catalogues. The readers add to the object they are given, so the order of the calls
 * decides which table has the last word. Refusals are tried on a new Catalogues for each case, so
 * that nothing is left over from the case before.
 */
#include "assets/item_tables.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "assets/catalogues.h"
#include "tests/support/content.h"

namespace {

const std::string hash(64, 'a');

std::string IconRow(const std::string& id, const std::string& icon, const std::string& size = "2") {
  return id + "\tKard\tWEAPON\t" + icon + '\t' + size + '\n';
}

TEST(ItemTables, LaterOnesReplaceWhatEarlierOnesTold) {
  Catalogues tables;
  // The first id is beyond 32 bits and must be kept whole. The rows of 7 and 8 have three and five
  // columns instead of four, and 978123 is there to be renamed by the next table.
  ReadItems(tables,
            "5000000000\tKard\ticon.png\tWEAPON\n7\tx\ty\n8\tPajzs\tshield.png\tARMOR\textra\n"
            "978123\tRégi\told.png\tQUEST\n");
  // Puts a 12 where a QUEST row had 0; that row has to turn up in shapes as {978123, 0, 12}.
  ReadItemDisplayV062(tables, Spoilt(PracticeFile("items/catalog-v062.tsv"), "QUEST\t0", "QUEST\t12"));
  // The last path climbs with .. and is passed over without a failure: 5000000000 still has
  // icon.png at the end.
  ReadItemIconsV069(tables,
                    "8\titems/icons/v069/8.png\n9\titems/icons/v069/9.png\n"
                    "5000000000\titems/icons/v069/../x.png\n");
  EXPECT_EQ(ReadItemIcons(tables, IconRow("8", "items/icons/v104/" + hash + ".tga")), 1u);

  EXPECT_EQ(tables.items.size(), 2u + 8u);
  EXPECT_EQ(tables.items.at(5000000000).icon, "icon.png");
  EXPECT_EQ(tables.items.at(978123).name, "Kalóznapló");
  EXPECT_EQ(tables.shapes, (std::vector<std::array<int64_t, 3>>{{978123, 0, 12}}));
  EXPECT_EQ(tables.items.at(8).type, "WEAPON");
  EXPECT_EQ(tables.itemHeights.at(8), 2);
}

TEST(ItemTables, RefuseIconsThatAreNotAsTheyMustBe) {
  const std::string sound = "items/icons/v110/" + hash + ".png";
  // The sound path has a hash of 64 letters. The cases depart from a good row by a blank line, a
  // repeated row, id 0, size 4, another folder, a capital ending and a hash of 65 letters.
  const std::pair<std::string, const char*> cases[] = {
      {"\n", "Empty item icon table"},
      {IconRow("1", sound) + "\r\n", "Invalid item icon table row"},
      {IconRow("1", sound) + IconRow("1", sound), "Invalid item icon table row"},
      {IconRow("0", sound), "Invalid item icon table row"},
      {IconRow("1", sound, "4"), "Invalid item icon table row"},
      {IconRow("1", "items/icons/v118/" + hash + ".png"), "Invalid item icon table row"},
      {IconRow("1", "items/icons/v110/" + hash + ".PNG"), "Invalid item icon table row"},
      {IconRow("1", "items/icons/v110/a" + hash + ".png"), "Invalid item icon table row"},
  };
  for (const auto& [text, failure] : cases) {
    Catalogues tables;
    EXPECT_EQ(FailureOf([&, &text = text] { ReadItemIcons(tables, text); }), failure) << text;
    // In the third case the first row is good and still leaves no item, so nothing may be stored
    // before the whole text has been checked.
    EXPECT_TRUE(tables.items.empty());
  }
}

TEST(ItemTables, KnowExactlyTheItemsOfTheJournal) {
  const std::string file = PracticeFile("items/catalog-v062.tsv");
  const auto refusal = [&](const char* what, const char* with) {
    Catalogues tables;
    return FailureOf([&] { ReadItemDisplayV062(tables, Spoilt(file, what, with)); });
  };
  EXPECT_EQ(refusal("978261", "978260"), "Item display overlay row");
  EXPECT_EQ(refusal("978261", "978262"), "Item display overlay row");
  EXPECT_EQ(refusal("journal.png", "../journal.png"), "Item display overlay row");
  EXPECT_EQ(refusal("\t1\n", "\t4\n"), "Item display overlay row");
  // Emptying the first line leaves its line break, so the file is one row short, which is another
  // failure than a wrong row.
  EXPECT_EQ(refusal(file.substr(0, file.find('\n')).c_str(), ""), "Incomplete display overlay");
}

TEST(ItemTables, NameOnlyPicturesThatThereAre) {
  Catalogues tables;
  ReadItems(tables, PracticeFile("items/catalog.tsv"));
  // Without this an empty table would pass the loop below.
  EXPECT_FALSE(tables.items.empty());
  for (const auto& [vnum, item] : tables.items)
    EXPECT_TRUE(std::filesystem::exists(PracticeFolder() + '/' + item.icon)) << vnum << ' ' << item.name;
}

TEST(ItemTables, TheTreasuryHas65Offers) {
  const std::string file = PracticeFile("systems/treasury-v118.json");
  Catalogues tables;
  ReadTreasury(tables, file);
  EXPECT_EQ(tables.treasury.size(), 65u);
  EXPECT_EQ(tables.items.at(tables.treasury.back().id).name, tables.treasury.back().name);

  for (const auto& [what, with] :
       std::vector<std::pair<const char*, const char*>>{{"\"id\":1100001", "\"id\":1100000"},
                                                        {"\"category\":5", "\"category\":6"},
                                                        {"\"price\":50", "\"price\":0"},
                                                        {"v118/", "v119/"},
                                                        {"\"schema\":1", "\"schema\":2"}}) {
    Catalogues others;
    EXPECT_EQ(FailureOf([&, what = what, with = with] { ReadTreasury(others, Spoilt(file, what, with)); }),
              "Invalid original treasury catalogue")
        << with;
    EXPECT_TRUE(others.items.empty());
  }
}

}  // namespace
