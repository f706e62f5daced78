/*
 * Checks small rules of the bags: how a cell number splits into bag and page, how pages turn in
 * pairs, how high an item is, and how a bonus becomes text. The expected values stand in tables,
 * and the functions are called directly on plain numbers and strings. Cell numbers run on from one
 * bag to the next, so a change to the size of one bag shifts those after it.
 */
#include <gtest/gtest.h>

#include "assets/item_sizes.h"
#include "inventory/bag_layout.h"
#include "inventory/bonus_text.h"
#include "tests/support/content.h"

namespace {

TEST(BagRules, NumberTheCellsThroughAllBags) {
  struct Case {
    int cell, bag, page;
  };
  // A page has 45 cells. Bag 0 has 5 pages and ends at 224; bag 1 has 8 and ends at 225 + 359 =
  // 584.
  const Case cases[] = {{-1, -1, -1}, {0, 0, 0},   {224, 0, 4},  {225, 1, 0},
                        {584, 1, 7},  {585, 2, 0}, {3464, 9, 7}, {3465, -1, -1}};
  for (const Case& c : cases) {
    EXPECT_EQ(QzInventorySlots::BagOf(c.cell), c.bag) << c.cell;
    EXPECT_EQ(QzInventorySlots::Page(c.cell), c.page) << c.cell;
  }
  using Layout = QzMorvInventoryLayout;
  for (int bag = 0; bag < QzInventorySlots::bags; ++bag)
    for (const int page : {0, Layout::Pages(bag) - 1}) {
      const int cell = Layout::Cell(bag, page, 44);
      EXPECT_EQ(QzInventorySlots::BagOf(cell), bag) << cell;
      EXPECT_EQ(QzInventorySlots::Page(cell), page) << cell;
    }
  EXPECT_EQ(Layout::Cell(0, 5, 0), -1);
  EXPECT_EQ(Layout::Cell(10, 0, 0), -1);
  // Special bags count from 0 at bag 1: 225 + 8 * 360 + 7 * 45 + 44 = 3464.
  EXPECT_EQ(QzSpecialInventoryV194::Cell(8, 7, 44), 3464);
  EXPECT_EQ(QzSpecialInventoryV194::Cell(-1, 0, 0), -1);
}

TEST(BagRules, TurnTwoPagesAtOnce) {
  using Layout = QzPcInventoryLayout;
  struct Case {
    int page, step, after;
  };
  // Pairs begin at pages 0, 2 and 4. Page 3 belongs to the pair at 2, so one step on gives 4; a
  // step back from page 1 stops at 0.
  for (const Case& c : {Case{3, 1, 4}, {4, 1, 4}, {1, -1, 0}, {0, 0, 0}, {4, -1, 2}})
    EXPECT_EQ(Layout::Turn(c.page, c.step, 5), c.after) << c.page << ' ' << c.step;
  EXPECT_EQ(Layout::VisiblePage(3, 0, 5), 2);
  EXPECT_EQ(Layout::VisiblePage(4, 1, 5), -1) << "the last has no neighbour";
}

TEST(BagRules, AskToSortOnlySpecialBags) {
  EXPECT_EQ(QzSpecialInventoryV194::SortCommand(2, 1), "/command_inv_extend 2 1");
  EXPECT_EQ(QzSpecialInventoryV194::SortCommand(9, 0), "");
  EXPECT_EQ(QzSpecialInventoryV194::SortCommand(0, 2), "");
}

TEST(ItemSizes, TakeTheFirstRange) {
  // A row holds an item, how many more follow it, and their height: 10 and 9 cover 10 to 19, so
  // the later row for 12 loses. Height 4 isn't taken, which leaves item 20 with 1.
  const ItemSizes sizes("10\t9\t2\r\nno\t0\t1\n0\t0\t3\n12\t0\t3\n20\t0\t4\n");
  for (const auto& [item, height] : {std::pair(9, 1), {10, 2}, {12, 2}, {19, 2}, {20, 1}})
    EXPECT_EQ(sizes.Height(item), height) << item;
  EXPECT_EQ(FailureOf([] { ItemSizes("1\t1\n"); }), "Missing PC item sizes");
}

TEST(BonusText, PutsTheValueIntoItsLabel) {
  struct Case {
    int type;
    int64_t value;
    const char *label, *text;
  };
  // Every placeholder takes the same value, whatever its sign, width or precision. Types 200 and
  // 201 don't use the label, and for 200 the value 2003 shows as 3 while 3000 stays.
  const Case cases[] = {
      {1, 12500, "Max. TP +%d", "Max. TP +12\u00a0500"},
      {17, 10, "Erő: %+5.1f%%, %s", "Erő: 10%, 10"},
      {15, 5, " |cffc0ffeeKritikus ésély|r +%d%%", "Kritikus esély +5%"},
      {200, 2003, "x", "Boost +3"},
      {200, 3000, "", "Boost +3000"},
      {201, -5, "", "Booster +-5"},
      {99, 1000, "", "Ismeretlen bónusz (99): 1\u00a0000"},
  };
  for (const Case& c : cases) EXPECT_EQ(QzBonusText::Format(c.type, c.value, c.label), c.text);
}

TEST(BonusText, FindsLabelsAnywhereInTheFile) {
  BonusLabels labels;
  // The text needn't be complete JSON. A label is cut at a tab, and the keys 0, 2000 and 12345 are
  // left out.
  QzBonusText::ReadLabels(R"([{"1" : "Max. \"TP\" +%d\tx", "0":"a", "2000":"b"}, "12345":"c", "7":"d")",
                          labels);
  EXPECT_EQ(labels, (BonusLabels{{1, "Max. \"TP\" +%d"}, {7, "d"}}));
  // The bad escape ends the reading, but the label before it is already in the map.
  EXPECT_NE(FailureOf([&] { QzBonusText::ReadLabels(R"("8":"e" "9":"\q" "10":"f")", labels); }), "");
  EXPECT_TRUE(labels.contains(8));
  EXPECT_FALSE(labels.contains(10));
}

}  // namespace
