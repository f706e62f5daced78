/*
 * Checks three pieces of equipment logic with plain values and no running game. The book is built
 * from JSON text, drops holes in its lists and refuses data that breaks its rules. The comparison
 * turns two pieces into lines of before and after. The receipt remembers how things stood when an
 * upgrade was asked for, and judges each later state against that.
 */
#include <gtest/gtest.h>

#include "development/cube_upgrade.h"
#include "development/equipment_book.h"
#include "development/equipment_change.h"
#include "engine/json/record.h"
#include "tests/support/content.h"

namespace {

// The smallest piece that the book accepts, with its six values, so that a test can spoil one
// thing at a time.
QzEquipment273 Piece(int id) { return {.id = id, .type = 1, .values = std::vector<int>(6)}; }

// Whoever made the file may have left holes in it.
TEST(EquipmentBook, PassesOverEmptyRecipesAndMaterials) {
  // Of the five recipes, null and {} are dropped and three stay. Materials may be null, which
  // means none. A target needn't be among the items: 11 and 12 are reached by recipes, but Find
  // doesn't know them.
  const EquipmentBook book(R"({"schema": 273, "items": [{"id": 10, "type": 1, "values": [0,0,0,0,0,0]}],
    "recipes": [null, {"source": 10, "target": 12}, {},
                {"source": 9, "target": 10, "materials": [null, {"vnum": 5, "count": 2}, {}]},
                {"source": 10, "target": 11, "materials": null}]})");
  ASSERT_EQ(book.RecipesFrom(10).size(), 2U);
  EXPECT_EQ(book.RecipesFrom(10)[0].target, 12) << "in the file's order";
  ASSERT_EQ(book.RecipesFrom(9)[0].materials.size(), 1U);
  EXPECT_EQ(book.RecipesFrom(9)[0].materials[0].vnum, 5);
  EXPECT_TRUE(book.RecipesFrom(11).empty());
  EXPECT_TRUE(book.Find(10));
  EXPECT_FALSE(book.Find(11));
}

TEST(EquipmentBook, RefusesWhatIsntSound) {
  // Each book breaks one rule: an id used twice, five values instead of six, id 0, another schema,
  // or 20,001 recipes.
  QzEquipmentBook273 twice{273, {Piece(10), Piece(10)}, {}}, few{273, {Piece(10)}, {}},
      none{273, {Piece(0)}, {}}, other{272, {}, {}}, many{273, {}, {}};
  few.items[0].values.pop_back();
  many.recipes.resize(20'001);
  for (const QzEquipmentBook273& book : {twice, few, none, other, many})
    EXPECT_EQ(FailureOf([&] { EquipmentBook{WriteRecord(book)}; }).empty(), false) << book.items.size();
}

// Reduces a change to what the test compares; the operators let the test framework compare whole
// lists and print them readably.
struct Line {
  int bonus;
  double before, after;
  bool operator==(const Line&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Line& line) {
  return out << line.bonus << ": " << line.before << " to " << line.after;
}

TEST(EquipmentChanges, AreWhatIsDifferent) {
  constexpr int weapon = 1, armour = 2;
  // A weapon's last two ranges are averaged and the last value is added: (10 + 20) / 2 + 3 = 18
  // becomes (30 + 40) / 2 + 5 = 40. The range before works the same, (8 + 12) / 2 + 5 = 15, but
  // one from 0 to 0 stays 0 without the addition. Bonuses of one kind are summed, so 60 + 40
  // equals the old 100 and gives no line.
  const QzEquipment273 sword{.type = weapon, .values = {0, 0, 0, 10, 20, 3}, .applies = {{7, 5}, {1, 100}}},
      better{.type = weapon, .values = {0, 8, 12, 30, 40, 5}, .applies = {{1, 60}, {1, 40}, {53, 9}}},
      damaged{.type = weapon, .values = {0, 0, 0, 10}}, vest{.type = armour, .values = {3, 20, 0, 0, 0, 4}};
  struct Case {
    const char* about;
    const QzEquipment273 *old, *next;
    std::vector<Line> lines;
  };
  // The vest gives 20 + 2 × 4 = 28 and, from its first value, 3. Missing values count as 0, so the
  // damaged weapon has (10 + 0) / 2 = 5.
  const Case cases[] = {{"a better one", &sword, &better, {{0, 18, 40}, {0, 0, 15}, {7, 5, 0}, {53, 0, 9}}},
                        {"in an empty place", nullptr, &vest, {{0, 0, 28}, {0, 0, 3}}},
                        {"with too few values", nullptr, &damaged, {{0, 0, 5}}},
                        {"another kind", &vest, &sword, {}},
                        {"nothing", &sword, nullptr, {}}};
  for (const Case& c : cases) {
    std::vector<Line> lines;
    for (const QzChange273& change : QzChange273::Compare(c.old, c.next))
      lines.push_back({change.applyId, change.before, change.after});
    EXPECT_EQ(lines, c.lines) << c.about;
  }
}

TEST(CubeUpgrades, AreKnownByTheBags) {
  using Outcome = QzCubeReceipt278::Outcome;
  const QzCubeReceipt278 asked{.owner = 7,
                               .world = 2,
                               .source = 19,
                               .target = 310,
                               .sourceBefore = 1,
                               .npc = 5,
                               .cubeRevision = 3,
                               .inventoryRevision = 8,
                               .deadline = 30};
  const QzCubeReceipt278::Now done{.player = 7,
                                   .world = 2,
                                   .npc = 5,
                                   .phase = 3,
                                   .cubeRevision = 4,
                                   .inventoryRevision = 9,
                                   .source = 0,
                                   .target = 1,
                                   .time = 2};
  // Changes a single field of the finished state, so each result below has one cause.
  const auto with = [&](auto member, auto value) {
    QzCubeReceipt278::Now now = done;
    now.*member = value;
    return asked.Observe(now);
  };
  using Now = QzCubeReceipt278::Now;
  EXPECT_EQ(asked.Observe(done), Outcome::Upgraded);
  EXPECT_EQ(with(&Now::phase, 2), Outcome::Open);
  // A missing result leaves the receipt open, not over; it ends when the deadline of 30 has passed
  // or the world is another.
  EXPECT_EQ(with(&Now::target, 0), Outcome::Open) << "it failed";
  EXPECT_EQ(with(&Now::inventoryRevision, 8), Outcome::Open) << "the bags are old";
  EXPECT_EQ(with(&Now::time, 31.0), Outcome::Over);
  EXPECT_EQ(with(&Now::world, 3), Outcome::Over);
}

}  // namespace
