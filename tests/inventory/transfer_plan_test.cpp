/*
 * Follows the move of one item between cells from the choice to the proof that it happened. A
 * selection is made from the rows of the bag and the state of the player, a plan adds the target
 * and the amount, CanSend compares both with the present again, and Arrived looks for the result
 * in a later inventory. The plan keeps what it saw at the beginning, so the later steps can notice
 * a change. The last test does the same for things that are worn.
 */
#include "inventory/transfer_plan.h"

#include <gtest/gtest.h>

#include "inventory/equipment_move.h"
#include "session/item_facts.h"

namespace {

using Plan = QzInventoryTransferPlan;

constexpr int potion = 27001, sword = 19;

// The number after the state is the height in cells: 1 for potions, 2 for the sword below. The
// sword also lacks the flag that lets things stack.
Plan::Item Potions(int cell, int64_t count) {
  return {{.window = 1, .cell = cell, .vnum = potion, .count = count, .flags = stacksFlag}, 1};
}
Plan::Item Sword(int cell) { return {{.window = 1, .cell = cell, .vnum = sword, .count = 1}, 2}; }

// The state in which things are selected. Its revision is 5, so a result counts from revision 6
// on.
constexpr BagsNow before{.owner = 3, .epoch = 7, .revision = 5, .available = true, .time = 100};

// Gives nothing either when the item can't be selected or when it can't go to the target.
std::optional<Plan> To(const Plan::Rows& rows, int from, int target) {
  auto selected = Plan::Selection::Of(before, rows, from);
  return selected ? Plan::Make(std::move(*selected), target) : std::nullopt;
}

TEST(TransferPlan, KnowsWhereThingsFit) {
  struct Case {
    const char* what;
    Plan::Rows rows;
    int from, target;
    int64_t most;  // 0: they don't
  };
  // Both are potions of the same number that could take more by their flag: one is at the limit of
  // 200,000, the other has a bonus.
  Plan::Item bonus = Potions(1, 20), full = Potions(1, 200'000);
  bonus.state.attributes = {{1, 500}};
  // Rows are five cells wide and a page ends after cell 44. A sword at 40 would need 45, on the
  // next page, while at 35 it fills 35 and 40. From 0 to 5 it would cover its own lower half, and
  // at 8 it would need 13, where a potion lies. A stack of 120,000 takes 80,000 more. The sword at
  // 10 and the potion at 15 overlap, so nothing in that bag can be planned, not even elsewhere.
  const Case cases[] = {
      {"an empty cell", {Potions(0, 50)}, 0, 6, 50},
      {"another bag", {Potions(0, 50)}, 0, 225, 0},
      {"what is worn", {Potions(0, 50)}, 0, 3469, 0},
      {"where it is", {Potions(0, 50)}, 0, 0, 0},
      {"the last row", {Sword(0)}, 0, 40, 0},
      {"the row before", {Sword(0)}, 0, 35, 1},
      {"half onto itself", {Sword(0)}, 0, 5, 0},
      {"below another's head", {Sword(0), Potions(13, 1)}, 0, 8, 0},
      {"onto its like", {Potions(0, 150'000), Potions(1, 120'000)}, 0, 1, 80'000},
      {"onto a full stack", {Potions(0, 5), full}, 0, 1, 0},
      {"onto one with a bonus", {Potions(0, 5), bonus}, 0, 1, 0},
      {"onto what doesn't stack", {Sword(0), Sword(1)}, 0, 1, 0},
      {"in a bag that can't be like this", {Potions(0, 5), Sword(10), Potions(15, 1)}, 0, 1, 0},
      {"of a size that nobody knows", {{Potions(0, 5).state, 0}}, 0, 1, 0},
  };
  for (const Case& c : cases) {
    const auto plan = To(c.rows, c.from, c.target);
    EXPECT_EQ(plan ? plan->MaximumAmount() : 0, c.most) << c.what;
  }
}

TEST(TransferPlan, OnlyStacksAreTakenApart) {
  auto some = To({Potions(0, 50)}, 0, 6), one = To({Sword(0)}, 0, 6);
  for (const auto& [amount, allowed] : {std::pair(0, false), {-1, false}, {1, true}, {50, true}, {51, false}})
    EXPECT_EQ(some->SetAmount(amount), allowed) << amount;
  // The amount of a thing that doesn't stack stays 1, whatever SetAmount answers.
  one->SetAmount(1);
  EXPECT_EQ(one->Amount(), 1);
}

TEST(TransferPlan, SeesWhetherTheServerHasDoneIt) {
  struct Case {
    const char* what;
    int target;
    int64_t amount;
    int revision;
    Plan::Rows rows;
    bool arrived;
  };
  const Plan::Rows bag{Potions(0, 50), Potions(1, 10), Sword(2)};
  // What arrived is judged by the amounts in both cells: 20 of 50 must leave 30 and bring 20, and
  // 50 onto 10 must give 60. So 31 and 19 isn't the planned split. Revision 5 is the one that the
  // plan was made from and proves nothing, even with the potions in the right place.
  const Case cases[] = {
      {"moved", 6, 50, 6, {Potions(6, 50), Potions(1, 10), Sword(2)}, true},
      {"in another order", 6, 50, 6, {Sword(2), Potions(1, 10), Potions(6, 50)}, true},
      {"split", 6, 20, 6, {Potions(0, 30), Potions(6, 20), Potions(1, 10), Sword(2)}, true},
      {"merged", 1, 50, 6, {Potions(1, 60), Sword(2)}, true},
      {"merged in part", 1, 5, 6, {Potions(0, 45), Potions(1, 15), Sword(2)}, true},
      {"not yet", 6, 50, 6, bag, false},
      {"nobody knows what is there", 6, 50, 6, {}, false},
      {"another amount", 6, 20, 6, {Potions(0, 31), Potions(6, 19)}, false},
      {"an old document", 6, 50, 5, {Potions(6, 50)}, false},
  };
  for (const Case& c : cases) {
    auto plan = To(bag, 0, c.target);
    ASSERT_TRUE(plan->SetAmount(c.amount)) << c.what;
    // The plan must be fit to send against the very rows it was made from, or its arrival would
    // mean nothing.
    ASSERT_TRUE(plan->CanSend(before, bag)) << c.what;
    EXPECT_EQ(plan->Arrived(c.revision, c.rows), c.arrived) << c.what;
  }
}

TEST(TransferPlan, IsntSentWhenAnythingElseHasChanged) {
  const Plan::Rows bag{Potions(0, 50)};
  const auto plan = To(bag, 0, 6);
  struct Case {
    const char* what;
    void (*change)(BagsNow& now);
  };
  const Case cases[] = {
      {"another character", [](BagsNow& now) { now.owner = 4; }},
      {"another world", [](BagsNow& now) { now.epoch = 8; }},
      {"death", [](BagsNow& now) { now.available = false; }},
  };
  for (const Case& c : cases) {
    // Each case starts from the state of the selection, so just one thing differs at a time.
    BagsNow now = before;
    c.change(now);
    EXPECT_FALSE(plan->CanSend(now, bag)) << c.what;
  }
  // The player's state is the same here; one potion less in the cell is enough to stop the plan.
  EXPECT_FALSE(plan->CanSend(before, {Potions(0, 49)})) << "somebody took one";
}

TEST(EquipmentMove, IsDoneWhenTheThingIsSeenThere) {
  const QzItemState helmet{.window = 1, .cell = 4, .vnum = 12200, .count = 1, .attributes = {{1, 500}}};
  // The same helmet in another place; all else is kept, as the thing is recognised by what it is.
  const auto at = [&](int window, int cell) {
    QzItemState there = helmet;
    there.window = window;
    there.cell = cell;
    return there;
  };
  // One lies in the right place without the bonus, so it isn't the helmet that was moved. The
  // other has a different number and lies where the helmet was, as after an exchange.
  QzItemState other = at(2, 3466), old = at(1, 4);
  other.attributes.clear();
  old.vnum = 12201;
  struct Case {
    const char* what;
    std::vector<QzItemState> items;
    bool arrived;
  };
  const Case cases[] = {{"worn", {at(2, 3466)}, true},
                        {"the old one came off", {at(2, 3466), old}, true},
                        {"not yet", {at(1, 4)}, false},
                        {"something else is worn", {other}, false}};
  for (const Case& c : cases)
    EXPECT_EQ(QzEquipmentMoveV150(helmet, 3466).Arrived({.revision = 6, .items = c.items}), c.arrived)
        << c.what;
}

}  // namespace
