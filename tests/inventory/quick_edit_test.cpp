/*
 * A change to a quick slot is planned against a snapshot of the slots, may then be submitted, and
 * is watched in later snapshots until its end is known. The tests alter snapshots by hand, so no
 * server is needed. The last test checks which skills a race and branch may use.
 */
#include "inventory/quick_edit.h"

#include <gtest/gtest.h>

#include "inventory/quick_slots.h"

namespace {

using Answer = ServerRequest::Answer;

constexpr QzQuickSlot potions{.type = QuickSlotType::item, .position = 6, .vnum = 27001},
    strike{.type = QuickSlotType::skill, .skill = 1, .position = 1};

// Each slot has to carry its own index. Copying potions into slot 2 also copies index 0, so it is
// set right afterwards.
QzQuickSnapshot Told() {
  QzQuickSnapshot told{.owner = 77, .worldEpoch = 7, .revision = 4, .ready = true};
  for (int i = 0; i < 36; ++i) told.slots.push_back({.index = i});
  told.slots[2] = potions;
  told.slots[2].index = 2;
  return told;
}

TEST(QuickEdit, OnlyRealChangesArePlanned) {
  struct Case {
    const char* what;
    int slot;
    QzQuickSlot content;
    bool planned;
  };
  // Slot 32 is refused although the snapshot has 36, because not all of them can be seen.
  const Case cases[] = {
      {"into an empty slot", 0, potions, true},
      {"instead of another", 2, strike, true},
      {"what is there", 2, potions, false},
      {"emptied", 2, {}, true},
      {"empty already", 0, {}, false},
      {"a slot that doesn't show", 32, potions, false},
      {"what is worn", 0, {.type = 1, .position = 3469, .vnum = 19}, false},
      {"a skill that can't be kept", 0, {.type = 2, .position = 7}, false},
  };
  const QzQuickSnapshot told = Told();
  for (const Case& c : cases)
    EXPECT_EQ(QzQuickEdit256::Plan(&told, c.slot, c.content).has_value(), c.planned) << c.what;
  EXPECT_FALSE(QzQuickEdit256::Plan(nullptr, 0, potions));
}

TEST(QuickEdit, IsWatchedUntilItsEndIsKnown) {
  struct Case {
    const char* what;
    void (*answer)(QzQuickSnapshot& told);
    Answer result;
  };
  // The wanted content and a higher revision together make a confirmation. A higher revision
  // without that content is a refusal, and an unchanged one leaves the question open.
  const auto done = [](QzQuickSnapshot& told) {
    told.slots[0] = potions;
    ++told.revision;
  };
  const Case cases[] = {
      {"nothing yet", [](QzQuickSnapshot&) {}, Answer::None},
      {"on its way", [](QzQuickSnapshot& told) { told.pending = true; }, Answer::None},
      {"done", done, Answer::Confirmed},
      {"something else", [](QzQuickSnapshot& told) { ++told.revision; }, Answer::Refused},
      {"the server doesn't know", [](QzQuickSnapshot& told) { told.uncertain = true; }, Answer::Uncertain},
  };
  for (const Case& c : cases) {
    QzQuickSnapshot told = Told();
    const auto edit = QzQuickEdit256::Plan(&told, 0, potions);
    // The edit is planned and may be sent before the answer is written into the same snapshot, so
    // Observe compares with what it remembers from then.
    EXPECT_TRUE(edit->CanSubmit(&told));
    c.answer(told);
    EXPECT_EQ(edit->Observe(&told), c.result) << c.what;
  }
}

TEST(QuickSlotPolicy, KnowsWhichSkillsAreOfTheClass) {
  // Race alone doesn't decide: skill 16 belongs to branch 2 of race 0 and not to branch 1. Without
  // a branch, 0, even skill 1 is unknown.
  const struct {
    int skill, race, branch;
    bool known;
  } cases[] = {{1, 0, 1, true},  {6, 4, 1, true},   {7, 0, 1, false},   {16, 0, 2, true}, {16, 0, 1, false},
               {31, 5, 1, true}, {111, 7, 2, true}, {106, 3, 1, false}, {1, 0, 0, false}};
  for (const auto& [skill, race, branch, known] : cases)
    EXPECT_EQ(QzQuickSlotPolicy::OfBranch(skill, race, branch), known) << skill << ' ' << race;
}

}  // namespace
