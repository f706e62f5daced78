#include "inventory/transfer_plan.h"

#include <gtest/gtest.h>

#include "inventory/equipment_move.h"
#include "session/item_facts.h"

namespace {

using Plan = QzInventoryTransferPlan;
using Step = Plan::Step;

constexpr int potion = 27001, sword = 19;

Plan::Item Potions(int cell, int64_t count) {
  return {{.window = 1, .cell = cell, .vnum = potion, .count = count, .flags = stacksFlag}, 1};
}
Plan::Item Sword(int cell) { return {{.window = 1, .cell = cell, .vnum = sword, .count = 1}, 2}; }

constexpr BagsNow before{.owner = 3, .epoch = 7, .revision = 5, .available = true, .time = 100};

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
  Plan::Item bonus = Potions(1, 20), full = Potions(1, 200'000);
  bonus.state.attributes = {{1, 500}};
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
  one->SetAmount(1);
  EXPECT_EQ(one->Amount(), 1);
}

TEST(TransferPlan, EndsWithAWordWhateverTheServerAnswers) {
  struct Answer {
    double after;  // s
    int revision;
    Plan::Rows rows;
  };
  struct Case {
    const char* what;
    int target;
    int64_t amount;
    std::vector<Answer> answers;
    Step end;
  };
  const Plan::Rows bag{Potions(0, 50), Potions(1, 10), Sword(2)};
  const Case cases[] = {
      {"moved", 6, 50, {{0.3, 5, bag}, {0.6, 6, {Potions(6, 50), Potions(1, 10), Sword(2)}}}, Step::Complete},
      {"in another order", 6, 50, {{0.6, 6, {Sword(2), Potions(1, 10), Potions(6, 50)}}}, Step::Complete},
      {"split",
       6,
       20,
       {{0.6, 6, {Potions(0, 30), Potions(6, 20), Potions(1, 10), Sword(2)}}},
       Step::Complete},
      {"merged", 1, 50, {{0.6, 6, {Potions(1, 60), Sword(2)}}}, Step::Complete},
      {"merged in part", 1, 5, {{0.6, 6, {Potions(0, 45), Potions(1, 15), Sword(2)}}}, Step::Complete},
      {"late", 6, 50, {{5, 6, bag}, {9.9, 7, {Potions(6, 50)}}}, Step::Complete},
      {"not yet", 6, 50, {{9.9, 6, bag}}, Step::Waiting},
      {"never", 6, 50, {{5, 6, bag}, {10, 7, bag}}, Step::Stopped},
      {"too late", 6, 50, {{10, 6, bag}, {10.3, 7, {Potions(6, 50)}}}, Step::Stopped},
      {"nobody knows what is there", 6, 50, {{0.6, 6, {}}, {10, 6, {}}}, Step::Stopped},
      {"another amount", 6, 20, {{0.6, 6, {Potions(0, 31), Potions(6, 19)}}, {10, 6, {}}}, Step::Stopped},
      {"an old document", 6, 50, {{0.6, 5, {Potions(6, 50)}}}, Step::Waiting},
  };
  for (const Case& c : cases) {
    auto plan = To(bag, 0, c.target);
    ASSERT_TRUE(plan->SetAmount(c.amount)) << c.what;
    ASSERT_TRUE(plan->Approve(before, bag)) << c.what;
    EXPECT_FALSE(plan->Approve(before, bag)) << "a second request: " << c.what;
    plan->Sent(true);
    for (const Answer& answer : c.answers) {
      BagsNow now = before;
      now.time += answer.after;
      now.revision = answer.revision;
      plan->Poll(now, answer.rows);
    }
    EXPECT_EQ(plan->Phase(), c.end) << c.what;
    EXPECT_EQ(plan->Reason().empty(), c.end == Step::Waiting) << c.what;
  }
}

TEST(TransferPlan, StopsWhenAnythingElseHasChanged) {
  struct Case {
    const char* what;
    void (*change)(BagsNow& now);
  };
  const Case cases[] = {
      {"another character", [](BagsNow& now) { now.owner = 4; }},
      {"another world", [](BagsNow& now) { now.epoch = 8; }},
      {"death", [](BagsNow& now) { now.available = false; }},
  };
  const Plan::Rows bag{Potions(0, 50)};
  for (const Case& c : cases) {
    BagsNow now = before;
    c.change(now);
    auto early = To(bag, 0, 6), late = early;
    EXPECT_FALSE(early->Approve(now, bag)) << c.what;
    EXPECT_EQ(early->Phase(), Step::Stopped) << c.what;
    late->Approve(before, bag);
    now.revision = 6;
    late->Poll(now, {Potions(6, 50)});
    EXPECT_EQ(late->Phase(), Step::Stopped) << c.what;
  }
  auto plan = To(bag, 0, 6);
  EXPECT_FALSE(plan->Approve(before, {Potions(0, 49)})) << "somebody took one";
  plan = To(bag, 0, 6);
  plan->Approve(before, bag);
  plan->Sent(false);
  EXPECT_EQ(plan->Phase(), Step::Stopped);
}

TEST(EquipmentMove, IsDoneWhenTheThingIsSeenThere) {
  const QzItemState helmet{.window = 1, .cell = 4, .vnum = 12200, .count = 1, .attributes = {{1, 500}}};
  const auto at = [&](int window, int cell) {
    QzItemState there = helmet;
    there.window = window;
    there.cell = cell;
    return there;
  };
  QzItemState other = at(2, 3466), old = at(1, 4);
  other.attributes.clear();
  old.vnum = 12201;
  struct Case {
    const char* what;
    std::vector<QzItemState> items;
    double after;
    std::string_view end;
  };
  const Case cases[] = {
      {"worn", {at(2, 3466)}, 0.5, "A felszerelés mozgatását a szerver visszaigazolta."},
      {"the old one came off", {at(2, 3466), old}, 0.5, "A felszerelés mozgatását a szerver visszaigazolta."},
      {"not yet", {at(1, 4)}, 7.9, ""},
      {"never", {at(1, 4)}, 8, "Nem érkezett egyértelmű visszaigazolás. A kérést nem ismételtem meg."},
      {"something else is worn",
       {other},
       8,
       "Nem érkezett egyértelmű visszaigazolás. A kérést nem ismételtem meg."},
  };
  for (const Case& c : cases) {
    QzEquipmentMoveV150 move(before, helmet, 3466);
    BagsNow now = before;
    now.time += c.after;
    move.Poll(now, {.revision = 6, .items = c.items});
    EXPECT_EQ(move.Message(), c.end) << c.what;
  }
}

}  // namespace
