/*
 * The rules are pure questions about an item and its facts, so they are checked from tables
 * without a client or a server. Of builds a thing from its type, sub type, cell and number,
 * WithSockets adds sockets, and Thing turns into the KnownItem that the rules take.
 */
#include "inventory/item_rules.h"

#include <gtest/gtest.h>

namespace {

// With its facts.
struct Thing {
  QzItemState item;
  QzItemFact fact;
  // The KnownItem only points into this Thing, which has to outlive it. A temporary passed
  // straight to a rule lasts until that call is over.
  operator KnownItem() const { return {&item, &fact}; }
};
// Cells from 3465 on belong to window 2, so 3470 makes a worn thing and the default 0 one in the
// bags.
Thing Of(int type, int sub, int cell = 0, int64_t vnum = 5) {
  return {{.window = cell < 3465 ? 1 : 2, .cell = cell, .vnum = vnum, .count = 1},
          {.size = 1, .type = type, .sub = sub}};
}
// Takes the thing by value, so the sword that the cases share keeps its own empty sockets.
Thing WithSockets(Thing thing, std::vector<int> sockets) {
  thing.item.sockets = std::move(sockets);
  return thing;
}

using namespace ItemType;

TEST(ItemRules, ManyAreOnlyUsedFromBags) {
  struct Case {
    const char* what;
    Thing thing;
    int64_t count;
    bool can;
  };
  const Case cases[] = {
      {"chests", Of(chest, 0), 2, true},        {"one chest", Of(chest, 0), 1, false},
      {"chests to use", Of(use, 4), 2, true},   {"potions", Of(use, 0), 20, false},
      {"fruit", Of(use, 0, 0, 71107), 2, true}, {"worn", Of(chest, 0, 3470), 2, false},
  };
  // Each case is copied because its count is still to be set and the table is const.
  for (Case c : cases) {
    c.thing.item.count = c.count;
    EXPECT_EQ(QzItemActionPolicyV149::CanBulk(c.thing), c.can) << c.what;
  }
  EXPECT_FALSE(QzItemActionPolicyV149::CanBulk({}));
}

TEST(ItemRules, StonesNeedASocketOfTheirKind) {
  struct Case {
    const char* what;
    int stone;
    Thing target;
    int socket;
  };
  const Thing sword = Of(weapon, 0, 1);
  // The result is the index of the first socket that fits, or -1. A silver stone takes an open
  // socket of either kind, 1 or 2, while a gold one needs a 2: in {28430, 1, 2} they get index 1
  // and 2. A fifth socket is never looked at.
  const Case cases[] = {
      {"silver", 0, WithSockets(sword, {28430, 1, 2}), 1},
      {"gold for a golden one", 1, WithSockets(sword, {28430, 1, 2}), 2},
      {"gold for any", 0, WithSockets(sword, {2, 1}), 0},
      {"no gold", 1, WithSockets(sword, {1, 1}), -1},
      {"a broken stone", 2, WithSockets(sword, {1, 2}), -1},
      {"none", 0, WithSockets(sword, {0, 28960}), -1},
      {"the fifth", 0, WithSockets(sword, {0, 0, 0, 0, 1}), -1},
      {"of what is worn", 0, WithSockets(Of(weapon, 0, 3469), {1}), -1},
  };
  for (const Case& c : cases)
    EXPECT_EQ(QzStoneApplyV193::Socket(Of(stone, c.stone), c.target.item), c.socket) << c.what;
  // An open socket isn't enough: shoes take the stone and a necklace with the same socket doesn't.
  EXPECT_FALSE(
      QzStoneApplyV193::CanTarget(Of(stone, 0), WithSockets(Of(armour, ArmourType::necklace, 1), {1})));
  EXPECT_TRUE(QzStoneApplyV193::CanTarget(Of(stone, 0), WithSockets(Of(armour, ArmourType::shoes, 1), {1})));
}

TEST(ItemRules, ToolsKnowTheirTargets) {
  struct Case {
    const char* what;
    Thing tool, target;
    bool can;
  };
  // The flag lets a tool go onto anything but itself. Targets lie in cell 1 and tools in cell 0,
  // so only the case that passes the same thing twice is refused for that.
  Thing any = Of(use, 0);
  any.item.flags = appliesFlag;
  const Case cases[] = {
      {"a bonus for a sword", Of(use, 18), Of(weapon, 0, 1), true},
      {"a bonus for a potion", Of(use, 18), Of(use, 0, 1), false},
      {"a potion for a sword", Of(use, 0), Of(weapon, 0, 1), false},
      {"anything for a potion", any, Of(use, 0, 1), true},
      {"itself", any, any, false},
      {"a body tool for a helmet", Of(use, 18, 0, 71090), Of(armour, ArmourType::helmet, 1), false},
      {"a body tool for armour", Of(use, 18, 0, 71090), Of(armour, ArmourType::body, 1), true},
      {"a roll for a sword", Of(use, 24, 0, 89083), Of(weapon, 0, 1), true},
      {"a roll for arrows", Of(use, 24, 0, 89083), Of(weapon, arrowWeapon, 1), false},
      {"a costume's roll for a sword", Of(use, 24, 0, 89080), Of(weapon, 0, 1), false},
      {"from the body", Of(use, 18, 3470), Of(weapon, 0, 1), false},
  };
  for (const Case& c : cases) EXPECT_EQ(QzBonusApplyV159::CanTarget(c.tool, c.target), c.can) << c.what;
}

TEST(ItemRules, RollsChangeTheirOwnBonusFirst) {
  constexpr int roll = 89083, own = 72;
  const auto plan = [](std::vector<QzAttribute> bonuses) {
    return QzBonusApplyV159::Plan(roll, {.attributes = std::move(bonuses)});
  };
  // Places count from 1. The roll's own bonus is found first, here in place 3 although place 2 is
  // empty; without it, the next free place is taken, so two bonuses give 3. 0 means that five
  // others fill the places, and -1 that no roll is possible.
  EXPECT_EQ(plan({}), 1);
  EXPECT_EQ(plan({{1, 5}, {0, 0}, {own, 5}}), 3);
  EXPECT_EQ(plan({{1, 5}, {2, 5}}), 3);
  EXPECT_EQ(plan({{1, 5}, {2, 5}, {3, 5}, {4, 5}, {5, 5}, {own, 5}}), 0) << "only five are normal ones";
  EXPECT_EQ(plan({{own, 5}, {own, 5}}), -1);
  EXPECT_EQ(QzBonusApplyV159::Plan(27001, {}), -1);
  // With 0 both 4 and 5 may be chosen, with 3 only 4, and with -1 neither. Place 3 is refused even
  // with 0.
  for (const auto& [of, slot, can] :
       {std::tuple(0, 4, true), {0, 5, true}, {3, 4, true}, {3, 5, false}, {-1, 4, false}, {0, 3, false}})
    EXPECT_EQ(QzBonusApplyV159::Choice(of, slot), can) << of << ' ' << slot;
}

}  // namespace
