/*
 * Checks the tables that name the clips and sounds of dying. Each document is built as a struct,
 * written out as text and read back by the class under test, which refuses the whole table if one
 * entry is wrong. For creatures a number draws among weighted clips; for players the class and the
 * mount decide. A cursor then hands out the sounds of a player's fall as its time goes on.
 */
#include <gtest/gtest.h>

#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "models/death_motions.h"
#include "models/motion_folders.h"
#include "models/player_deaths.h"
#include "tests/support/content.h"

namespace {

// A clip or sound is named by 64 characters in its own folder. The tables refuse other paths, so
// the tests need names of this form.
std::string Hashed(std::string_view folder, char digit, std::string_view ending) {
  return std::string(folder) + std::string(64, digit) + std::string(ending);
}
std::string Fall(char digit) { return Hashed(deathMotionFolder, digit, ".gr2"); }

QzDeathDocumentV169 Falls(std::vector<QzDeathVariantV169> variants) {
  return {deathMotionSchema, {{101, "actors/dog/", std::move(variants)}}};
}

TEST(DeathMotions, AreDrawnByChance) {
  const std::string dog = "actors/dog/";
  // The weights 30 and 70 share out the numbers from 0 to 99: 29 still draws the first clip and 30
  // the second. The third entry repeats the first clip with weight 0 and must not list it twice.
  const QzDeathMotionV169 falls(WriteRecord(Falls({{Fall('a'), 30}, {Fall('b'), 70}, {Fall('a'), 0}})));
  using Clips = std::vector<std::string>;
  EXPECT_EQ(falls.Candidates(101, dog, 29), (Clips{Fall('a'), Fall('b')})) << "the others follow, each once";
  EXPECT_EQ(falls.Candidates(101, dog, 30), (Clips{Fall('b'), Fall('a')}));
  EXPECT_EQ(falls.Candidates(101, "actors/cat/", 0), Clips{"actors/cat/dead.gr2"}) << "it has another model";
  // The weights add up to 20 only, so 50 is past them all and falls back to the first clip.
  const QzDeathMotionV169 rare(WriteRecord(Falls({{Fall('a'), 10}, {Fall('b'), 10}})));
  EXPECT_EQ(rare.Candidates(101, dog, 50)[0], Fall('a')) << "nobody stays on their feet";
}

TEST(DeathMotions, RefuseATableThatIsWrong) {
  // Takes a good table, spoils one thing and gives the reason of the refusal. The unchanged table
  // is tried first, to show that it is the change that gets refused.
  const auto refusal = [](auto change) {
    auto document = Falls({{Fall('a'), 100}});
    change(document);
    return FailureOf([&] { QzDeathMotionV169(WriteRecord(document)); });
  };
  EXPECT_EQ(refusal([](auto&) {}), "");
  EXPECT_EQ(refusal([](auto& d) { d.schema = 170; }), "Death motion schema");
  EXPECT_EQ(refusal([](auto& d) { d.entries.push_back(d.entries[0]); }), "Death motion registration");
  EXPECT_EQ(refusal([](auto& d) { d.entries[0].root = "actors//"; }), "Death motion registration");
  EXPECT_EQ(refusal([](auto& d) { d.entries[0].variants.clear(); }), "Death motion registration");
  EXPECT_EQ(refusal([](auto& d) { d.entries[0].variants[0].weight = 101; }), "Death motion source");
  EXPECT_EQ(refusal([](auto& d) { d.entries[0].variants[0].clip = "../a.gr2"; }), "Death motion source");
}

// Gives two entries to each of eight classes, on foot first and then mounted. The tests rely on
// this order: entry 0 is class 0 on foot, and turning it into a mounted one makes it a double of
// entry 1.
QzPlayerDeathDataV171 PlayerFalls() {
  const std::string cry = Hashed(playerDeathSounds, 'c', ".wav");
  QzPlayerDeathDataV171 data{playerDeathSchema, {}};
  for (int race = 0; race < 8; ++race)
    for (const bool mounted : {false, true})
      data.entries.push_back({race,
                              DefaultBase(race),
                              Hashed(playerDeathFolder, mounted ? 'b' : 'a', ".gr2"),
                              mounted,
                              2,
                              {{0.2f, cry}, {1, cry}}});
  return data;
}

TEST(PlayerDeaths, AreKnownByClassAndMount) {
  const QzPlayerDeathCatalogueV171 falls(WriteRecord(PlayerFalls()));
  const std::string root = DefaultBase(3);
  ASSERT_TRUE(falls.Try(3, root, true));
  EXPECT_TRUE(falls.Try(3, root, true)->mounted);
  // The way back from a clip to its entry leads to the same entry that the class and the mount
  // gave.
  EXPECT_EQ(falls.Playback(3, root, falls.Try(3, root, true)->clip), falls.Try(3, root, true));
  EXPECT_FALSE(falls.Try(3, DefaultBase(2), false)) << "somebody else's body";
  EXPECT_FALSE(falls.Playback(3, root, "dead.gr2"));

  const auto refusal = [](auto change) {
    auto data = PlayerFalls();
    change(data.entries[0]);
    return FailureOf([&] { QzPlayerDeathCatalogueV171(WriteRecord(data)); });
  };
  EXPECT_EQ(refusal([](auto& entry) { entry.mounted = true; }), "Player death registration") << "twice";
  EXPECT_EQ(refusal([](auto& entry) { entry.seconds = 11; }), "Player death registration");
  // The first sound is at 0.2 s, so 0.1 s for the second breaks the order. At 2 s it would fall on
  // the very end of the clip, which is too late as well.
  EXPECT_EQ(refusal([](auto& entry) { entry.cues[1].time = 0.1f; }), "Player death cue") << "out of order";
  EXPECT_EQ(refusal([](auto& entry) { entry.cues[1].time = 2; }), "Player death cue") << "after the end";
  EXPECT_EQ(refusal([](auto& entry) { entry.cues[0].path = "a.wav"; }), "Player death cue");
}

TEST(PlayerDeaths, EachSoundIsHeardOnceAndInTime) {
  // A copy, because the table it comes from is gone after this line while the cursor is given a
  // pointer to the entry.
  const QzPlayerDeathEntryV171 fall = PlayerFalls().entries[0];  // it sounds at 0.2 s and at 1 s
  // Plays one death with a fresh cursor and notes how many sounds are due at each of the given
  // times.
  const auto heard = [&](std::vector<double> times) {
    QzPlayerDeathCursorV171 cursor;
    std::vector<size_t> counts;
    for (const double total : times) counts.push_back(cursor.Collect(&fall, 7, total, 2).size());
    return counts;
  };
  using Counts = std::vector<size_t>;
  // At 0.4 s the first sound is 0.2 s late and is still heard. In the next list it would be 0.4 s
  // late, and it is dropped rather than played afterwards.
  EXPECT_EQ(heard({0.1, 0.4, 0.5, 1.0, 1.1}), (Counts{0, 1, 0, 1, 0}));
  EXPECT_EQ(heard({0.6, 1.4, 1.5}), (Counts{0, 0, 0})) << "too late";

  QzPlayerDeathCursorV171 cursor;
  EXPECT_EQ(cursor.Collect(&fall, 7, 0.2, 2).size(), 1u);
  EXPECT_EQ(cursor.Collect(&fall, 8, 0.2, 2).size(), 1u) << "another death";
  EXPECT_EQ(cursor.Collect(&fall, 8, 1.0, 0.9f).size(), 0u) << "the clip is shorter than it was told";
}

}  // namespace
