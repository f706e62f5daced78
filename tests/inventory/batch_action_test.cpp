/*
 * Checks how a series of stacks is sold, deleted or dropped one at a time. A plan is made from a
 * snapshot and a list of stacks, approved, and then ticked; a tick may give one command, first to
 * prepare a stack and then to confirm it by the token that the server gave. The made-up server
 * here answers through a mutation and a new inventory revision, and the tests disturb one of these
 * to see whether the plan stops, waits or goes on.
 */
#include "inventory/batch_action.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

using Plan = QzBatchAction244;
using Operation = Plan::Operation;
using Step = Plan::Step;

// The state in which plans are made. Its revision equals that of the inventory in Series, so
// nothing has changed when a plan starts.
constexpr BagsNow before{.owner = 3, .epoch = 7, .revision = 5, .available = true, .time = 100};

QzItemState Potions(int cell, int64_t count = 20) {
  return {.window = 1, .cell = cell, .vnum = 27001, .count = count};
}

TEST(BatchAction, TakesOnlyWhatCanGoTogether) {
  struct Case {
    const char* what;
    Operation kind;
    std::vector<QzItemState> stacks;
    bool taken;
  };
  std::vector<QzItemState> twelve, many;
  // Cells 0 to 11 go to the first list, and the other 68 to the second.
  for (int cell = 0; cell < 80; ++cell) (cell < 12 ? twelve : many).push_back(Potions(cell));
  std::vector<QzItemState> thirteen = twelve;
  thirteen.push_back(Potions(12));
  QzItemState worn = Potions(3469);
  worn.window = 2;
  // One unfit stack refuses the whole plan. Twelve is the limit for the ground but not for a sale,
  // and cell 225, in a special bag, may be deleted but not dropped.
  const Case cases[] = {
      {"nothing", Operation::Sell, {}, false},
      {"twelve to the ground", Operation::Drop, twelve, true},
      {"thirteen to the ground", Operation::Drop, thirteen, false},
      {"from a special bag to the ground", Operation::Drop, {Potions(225)}, false},
      {"many", Operation::Sell, many, true},
      {"from a special bag", Operation::Delete, {Potions(225)}, true},
      {"what is worn", Operation::Delete, {worn}, false},
      {"the same twice", Operation::Sell, {Potions(1), Potions(2), Potions(1)}, false},
      {"an empty stack", Operation::Sell, {Potions(1, 0)}, false},
  };
  for (const Case& c : cases) EXPECT_EQ(Plan::Of(before, c.kind, c.stacks).has_value(), c.taken) << c.what;
}

// A server that prepares and takes what it is told to, unless the test interferes.
struct Series {
  explicit Series(Operation kind) : plan(*Plan::Of(before, kind, inventory.items)) {
    plan.Approve(now, inventory);
  }

  // A document each third of a second.
  void Tick() {
    now.time += 0.35;
    // The plan is told the inventory's present revision, so both arguments describe the same
    // moment.
    now.revision = inventory.revision;
    const auto command = plan.Tick(now, inventory, mutation);
    if (!command) return;
    sent.emplace_back(command->action);
    // This tells only whether the request was accepted for sending. What the server made of it
    // comes through the mutation, and is seen in the next tick.
    plan.Result(takes, now.time);
    if (answers) Answer(*command);
  }
  void Run(double seconds = 60) {
    // The limit in seconds ends the loop even if a plan would wait forever.
    for (const double end = now.time + seconds; now.time < end && plan.Running();) Tick();
  }
  void Answer(const Plan::Command& command) {
    // A preparation carries revision, packed position, vnum and count, in this order; a
    // confirmation begins with the token.
    const auto& a = command.arguments;
    if (command.action.find("prepare") != command.action.npos) {
      // Builds a new mutation, so nothing of the former stack is left in it.
      mutation = {.token = ++tokens, .vnum = a[2], .count = a[3], .state = 1};
      mutation.inventoryRevision = a[0];
      mutation.packedPosition = a[1];
      // Sales and deletions are confirmed by the same command, so this number is what tells a
      // prepared sale from a prepared deletion.
      mutation.action244 = command.action.starts_with("item_sell")     ? 101
                           : command.action.starts_with("item_delete") ? 100
                                                                       : 0;
    } else {
      // Only the newest token may be confirmed.
      EXPECT_EQ(a[0], tokens);
      mutation.state = 4;
      ++inventory.revision;
      // The lower 16 bits are the cell and the window stands above them: 65540 is window 1, cell
      // 4.
      std::erase_if(inventory.items,
                    [&](const auto& item) { return item.cell == (mutation.packedPosition & 0xFFFF); });
    }
  }

  // Declared before the plan, as the constructor builds the plan from these items and members are
  // initialised in the order of their declaration.
  QzInventory inventory{.revision = 5, .items = {Potions(9), Potions(4), Potions(7)}};
  BagsNow now = before;
  QzMutation mutation;
  Plan plan;
  int tokens = 0;
  bool takes = true, answers = true;
  std::vector<std::string> sent;
};

TEST(BatchAction, GivesAwayOneStackAfterTheOther) {
  for (const auto& [kind, prepare, confirm] :
       {std::tuple(Operation::Sell, "item_sell_prepare244", "item_multi_confirm244"),
        {Operation::Delete, "item_delete_prepare244", "item_multi_confirm244"},
        {Operation::Drop, "item_drop_prepare", "item_drop_confirm"}}) {
    Series series(kind);
    series.Run();
    EXPECT_EQ(series.plan.Phase(), Step::Complete) << prepare;
    EXPECT_EQ(series.plan.Completed(), 3u);
    EXPECT_EQ(series.sent, (std::vector<std::string>{prepare, confirm, prepare, confirm, prepare, confirm}));
    // Six commands in more than 4.2 s: with a tick each 0.35 s, they can't have gone out in
    // consecutive ticks.
    EXPECT_GT(series.now.time - before.time, 6 * 0.7) << "they are told one by one";
  }
}

TEST(BatchAction, EndsAtTheFirstDoubt) {
  struct Case {
    const char* what;
    void (*happens)(Series& series);  // once the first is gone
    size_t requests;                  // after that
  };
  // Where an answer is missing or refused, one preparation has gone out and isn't repeated. In the
  // other cases the change is noticed before anything is asked.
  const Case cases[] = {
      {"no answer", [](Series& s) { s.answers = false; }, 1},
      {"a refusal", [](Series& s) { s.takes = s.answers = false; }, 1},
      {"the next has changed", [](Series& s) { s.inventory.items[0].count = 19; }, 0},
      {"another one has gone", [](Series& s) { s.inventory.items.pop_back(); }, 0},
      {"the window was left", [](Series& s) { s.now.available = false; }, 0},
      {"another world", [](Series& s) { s.now.epoch = 8; }, 0},
  };
  for (const Case& c : cases) {
    Series series(Operation::Sell);
    while (series.plan.Completed() == 0) series.Tick();
    // Forgets the requests for the first stack, so that the later ones can be counted alone.
    series.sent.clear();
    c.happens(series);
    series.Run();
    EXPECT_EQ(series.plan.Phase(), Step::Stopped) << c.what;
    EXPECT_EQ(series.plan.Completed(), 1u) << c.what;
    EXPECT_EQ(series.sent.size(), c.requests) << c.what;
    EXPECT_NE(series.plan.Reason(), "") << c.what;
  }
}

TEST(BatchAction, WaitsForWhatWasConfirmedAndAsksForItOnlyOnce) {
  struct Case {
    const char* what;
    Operation kind;
    void (*happens)(Series& series);  // after the confirmation, which nobody answers
    double ends;                      // s later
  };
  // Leaves just the token and the state; vnum, count and position fall back to their defaults. A
  // drop accepts this as its answer, but a sale doesn't recognise it and waits its full 14 s.
  const auto onlyToken = [](Series& s) { s.mutation = {.token = s.mutation.token, .state = 3}; };
  const Case cases[] = {
      {"silence", Operation::Sell, [](Series&) {}, 14},
      {"the server doesn't know", Operation::Sell, [](Series& s) { s.mutation.state = 3; }, 0},
      {"it doesn't know, and names nothing", Operation::Drop, onlyToken, 0},
      {"that isn't about a sale", Operation::Sell, onlyToken, 14},
      {"something else lies there", Operation::Sell, [](Series& s) { s.inventory.items[0].count = 1; }, 0},
  };
  for (const Case& c : cases) {
    Series series(c.kind);
    // Puts cell 4 first, so that the last case changes the stack being sold.
    std::ranges::sort(series.inventory.items, {}, &QzItemState::cell);
    while (series.sent.empty()) series.Tick();
    // The preparation was answered within its own tick. From here on the server is silent, so the
    // confirmation stays open.
    series.answers = false;
    while (series.sent.size() < 2) series.Tick();
    const double since = series.now.time;
    c.happens(series);
    series.Run();
    EXPECT_EQ(series.plan.Phase(), Step::Stopped) << c.what;
    // Time moves in ticks of 0.35 s, so the end may come about two of them later.
    EXPECT_NEAR(series.now.time - since, c.ends, 0.8) << c.what;
    // Still one preparation and one confirmation: asking again could give away something else.
    EXPECT_EQ(series.sent.size(), 2u) << c.what;
  }
}

// As when a series was stopped and begun again at once: its first answer still comes from the former one.
TEST(BatchAction, TakesTheNewestTokenOfAStack) {
  Series series(Operation::Sell);
  while (series.plan.Phase() != Step::Confirming) series.Tick();
  // The token changes after the plan has seen the first one. The answer compares the confirmation
  // with the newest, so holding on to the old token would fail there.
  series.mutation.token = ++series.tokens;
  series.Run();
  EXPECT_EQ(series.plan.Phase(), Step::Complete);
}

// Otherwise a confirmed drop would delete it.
TEST(BatchAction, DropsNothingByTheTokenOfAStoppedDeletion) {
  Series series(Operation::Drop);
  series.answers = false;
  series.mutation = {.token = 7, .vnum = 27001, .count = 20, .state = 1};
  series.mutation.inventoryRevision = 5;
  // Everything fits the potions in cell 4 except the action, which is that of a deletion. The plan
  // must therefore not confirm, and sends its preparation alone.
  series.mutation.packedPosition = 4 | 1 << 16;
  series.mutation.action244 = 100;
  series.Run();
  EXPECT_EQ(series.sent, std::vector<std::string>{"item_drop_prepare"});
}

TEST(BatchAction, OnlySalesGoOnAfterOtherChanges) {
  for (const auto& [kind, end] :
       {std::pair(Operation::Sell, Step::Complete), {Operation::Drop, Step::Stopped}}) {
    Series series(kind);
    // The plan was made at revision 5 and now finds 6, though its own stacks are untouched.
    ++series.inventory.revision;  // a potion was picked up, say
    series.Run();
    EXPECT_EQ(series.plan.Phase(), end);
  }
}

}  // namespace
