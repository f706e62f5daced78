/*
 * Checks the rules by which the journals decide what to offer and how to lay it out, without a
 * client or a server. The tests fill journal records by hand, change a detail and ask the policy,
 * the nursery or the chronicle for its verdict. Time is passed in as a number of seconds since the
 * record came, so nothing has to wait.
 */
#include "quests/progression_policy.h"

#include <gtest/gtest.h>

#include "quests/chronicle.h"
#include "quests/dragon_nursery.h"
#include "session/systems_document.h"

namespace {

using Policy = QzProgressionPolicy;

constexpr int day = 86'400;

// Seven finished tasks, one for each day, and a clock at 87399, one second before the second day
// begins at 1000 + 86400 = 87400.
QzJournalGift Campaign() {
  QzJournalGift gift{.ready = true, .valid = true, .started = 1000, .now = 1000 + day - 1};
  gift.tasks.assign(7, {.id = 17, .done = 5, .total = 5});
  return gift;
}

TEST(ProgressionPolicy, ARewardTellsWhatItWaitsFor) {
  using enum GiftStatus;
  // Days count from 0, and elapsed is added to the gift's own clock. For day 1, 87399 + 0.9 is
  // still too early and 87399 + 1 is in time. The third row fixes an order: a claimed reward is
  // reported as claimed even where premium is missing.
  const struct {
    const char* about;
    void (*change)(QzJournalGift& gift);
    int day;
    bool premium;
    double elapsed;
    GiftStatus status;
  } rows[] = {
      {"all is done", [](auto&) {}, 0, false, 0, Available},
      {"premium wasn't unlocked", [](auto&) {}, 0, true, 0, Premium},
      {"it is claimed, though premium isn't there", [](auto& gift) { gift.premiumMask = 1; }, 0, true, 0,
       Claimed},
      {"the day begins in a second", [](auto&) {}, 1, false, 0.9, TooEarly},
      {"it has begun", [](auto&) {}, 1, false, 1, Available},
      {"nobody knows how much there is to do", [](auto& gift) { gift.tasks[0].total = 0; }, 0, false, 0,
       TaskOpen},
      {"a task is missing", [](auto& gift) { gift.tasks.pop_back(); }, 0, false, 0, Loading},
      {"there is no eighth day", [](auto&) {}, 7, false, 9 * day, Loading},
  };
  for (const auto& row : rows) {
    // A new gift for each row, so that one row's change doesn't reach the next.
    QzJournalGift gift = Campaign();
    row.change(gift);
    EXPECT_EQ(Policy::StatusOf(gift, row.day, row.premium, row.elapsed, false), row.status) << row.about;
  }
  // A request under way outranks a reward that would otherwise be available.
  EXPECT_EQ(Policy::StatusOf(Campaign(), 0, false, 0, true), Pending);
}

TEST(ProgressionPolicy, ADragonGrowsOnceAllTasksAreDone) {
  QzJournalDragon dragon{.ready = true, .valid = true, .owned = true, .tier = 10};
  dragon.tasks.assign(5, {.done = 3, .total = 3});
  EXPECT_TRUE(Policy::Advance(dragon));
  dragon.tasks[4].done = 2;
  EXPECT_FALSE(Policy::Advance(dragon));
  dragon.tasks[4].done = 4;
  // The unfinished task has been put past its total first, so that the tier is what stands in the
  // way here.
  dragon.tier = Policy::guardianTier;
  EXPECT_FALSE(Policy::Advance(dragon));
}

TEST(ProgressionPolicy, OneOfTheOfferedSealsIsClaimedAfterTheTrial) {
  QzJournalDragon dragon{.ready = true, .valid = true, .catalogue = 4, .phase = 5, .mask = 1};
  // Tries choices beyond both ends. Bit 0 of the mask rules out choice 0, and a catalogue of 4
  // ends at choice 3, which leaves 1, 2 and 3. A catalogue of 9 still ends at choice 5.
  const auto claimable = [&] {
    std::string choices;
    for (int choice = -1; choice < 8; ++choice)
      if (Policy::CaptureClaim(dragon, choice)) choices += std::to_string(choice);
    return choices;
  };
  EXPECT_EQ(claimable(), "123");
  dragon.catalogue = 9;
  EXPECT_EQ(claimable(), "12345");
  dragon.phase = 6;
  EXPECT_EQ(claimable(), "");
}

TEST(ProgressionPolicy, YonahTakesTheStepsOfHerPhase) {
  // Phase 0 allows step 0 once the wait of 7.2 s is over, phase 1 allows steps 1 and 2, phase 2
  // allows 3 and 4. A true last argument refuses a step that was allowed a moment ago.
  QzJournalYonah yonah{.ready = true, .valid = true, .wait = 7.2};
  const auto steps = [&](double elapsed) {
    std::string allowed;
    for (int step = -1; step < 6; ++step)
      if (Policy::YonahStep(yonah, step, elapsed, false)) allowed += std::to_string(step);
    return allowed;
  };
  EXPECT_EQ(steps(7.1), "") << "the page isn't read yet";
  EXPECT_EQ(steps(7.2), "0");
  yonah.phase = 1;
  EXPECT_EQ(steps(0), "12");
  yonah.phase = 2;
  EXPECT_EQ(steps(0), "34");
  EXPECT_FALSE(Policy::YonahStep(yonah, 3, 0, true));
}

TEST(ProgressionPolicy, WhatIsOlderThanHalfAMinuteIsNotActedOn) {
  // The record is 30 s old on arrival, which is the limit itself. A hundredth of a second more is
  // too much, while a negative elapsed time doesn't spoil it.
  const QzJournalDragon dragon{.ready = true, .valid = true, .age = 30};
  EXPECT_TRUE(Policy::Fresh(dragon, -1));
  EXPECT_FALSE(Policy::Fresh(dragon, 0.01));
}

TEST(ProgressionPolicy, TimesAreWrittenAsOnAClock) {
  // Times below zero show as zero. Minutes get a leading zero only behind hours: 3725 is 3600 + 2
  // * 60 + 5, so 1:02:05.
  const std::pair<int, const char*> times[] = {
      {-5, "0:00"}, {65, "1:05"}, {3599, "59:59"}, {3600, "1:00:00"}, {3725, "1:02:05"}};
  for (const auto& [seconds, text] : times) EXPECT_EQ(Policy::Clock(seconds), text);
}

TEST(DragonNursery, OffersOnlyLinesThatThePlayerLacks) {
  QzJournalDragon dragon{.catalogue = 3};
  // The owned seal 190438 belongs to family 170268, so it takes the place of that family's line,
  // and the other two of the catalogue's three are still offered.
  dragon.items = {{.seal = 190438, .race = 20158, .family = 170268, .tier = 4}};
  std::vector<int> seals;
  for (const QzJournalDragonItem& choice : DragonNursery::DragonChoices(dragon)) seals.push_back(choice.seal);
  EXPECT_EQ(seals, (std::vector{170271, 170274, 190438}));
}

TEST(Chronicle, ShowsAsManyDaysAsFit) {
  const QzChronicleLayout223 wide({0, 0, 1280, 720}), narrow({0, 0, 1000, 720});
  // Seven days in three columns need three pages, in two columns four. Card 2 in the lower row is
  // the last one on a wide page and must end exactly at the edges of the card area.
  EXPECT_EQ(wide.columns, 3);
  EXPECT_EQ(wide.pages, 3);
  EXPECT_FLOAT_EQ(wide.Card(2, true).Right(), wide.cards.Right());
  EXPECT_FLOAT_EQ(wide.Card(2, true).Bottom(), wide.cards.Bottom());
  EXPECT_EQ(narrow.columns, 2);
  EXPECT_EQ(narrow.pages, 4);
}

TEST(Chronicle, FurtherRewardsBelongToTheirRow) {
  QzJournalGift gift;
  // Each count equals its track, so the joined digits name the tracks found: even ones are free,
  // odd ones premium.
  for (int track = 0; track < 4; ++track) gift.rewards.push_back({.track = track, .day = 1, .count = track});
  const auto counts = [&](bool premium) {
    std::string all;
    for (const QzJournalReward& reward : PirateChronicle::Rewards(gift, 1, premium))
      all += std::to_string(reward.count);
    return all;
  };
  EXPECT_EQ(counts(false), "02");
  EXPECT_EQ(counts(true), "13");
  EXPECT_TRUE(PirateChronicle::Rewards(gift, 0, false).empty());
}

}  // namespace
