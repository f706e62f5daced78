/*
 * Covers both directions of a push. An event from the server throws a monster down and lets it get
 * up again, and a request from the server is answered by the client with the place where the push
 * ends. The last test checks that the catalogue of these motions is refused as a whole when a part
 * of it is wrong.
 */
#include "combat/pushes.h"

#include <gtest/gtest.h>

#include "assets/fixed_catalogues.h"
#include "tests/combat/fight.h"
#include "tests/support/content.h"

namespace {
constexpr int64_t dog = 5, stone = 8;
}

TEST(Pushes, ThrowAMonsterDownWhenTheyAreFarEnough) {
  Fight fight;
  const QzMorvOriginalModel& model = *fight.game.actors->Find(dog)->model;
  // Exactly 150 is too short, 800.5 is too far, and 1501 ms is too late. The one that falls comes
  // last, because its motion would still be on in a case after it.
  const struct {
    float distance;
    int ageMs;
    bool falls;
  } cases[] = {{150, 0, false}, {800.5f, 0, false}, {300, 1501, false}, {150.5f, 0, true}};
  for (int serial = 0; const auto& [distance, ageMs, falls] : cases) {
    fight.Tell([&](QzWorldSnapshot& state) {
      state.pushEvents223 = {{.serial = ++serial, .victim = dog, .distance = distance, .ageMs = ageMs}};
    });
    EXPECT_EQ(model.KnockMotionActive223(), falls) << distance;
  }
  fight.Seconds(1.2);
  EXPECT_EQ(model.Playback().PlaybackClip(), "actors/reactions-v223/101/recover.gr2");
  fight.Seconds(1.2);
  EXPECT_FALSE(model.KnockMotionActive223());
}

TEST(Pushes, EndWhereSomethingStands) {
  Fight fight;
  std::vector<std::vector<int32_t>> answers;
  fight.server->OnAction("melee_push", [&](std::span<const int32_t> arguments) {
    answers.emplace_back(arguments.begin(), arguments.end());
    return true;
  });
  const auto push = [&](int64_t victim, float distance) {
    return QzPendingPush{
        .victim = victim, .x = villageX, .y = villageY + 1000, .dy = 1, .distance = distance};
  };
  fight.Tell([&](QzWorldSnapshot& state) {
    // One of the four is answered: the stone doesn't move, and 0.5 and 800.5 are out of range.
    state.pushRequests = {push(dog, 25), push(stone, 25), push(dog, 0.5f), push(dog, 800.5f)};
  });
  fight.Frames(1);
  ASSERT_EQ(answers.size(), 1u);
  // The push starts at y + 1000 and goes 25 along y with nothing in its way, so it ends at y +
  // 1025.
  EXPECT_EQ(answers[0], (std::vector<int32_t>{LowBits(fight.game.state->worldEpoch), int32_t{dog}, villageX,
                                              villageY + 1025}));
}

TEST(KnockDowns, AreTakenWholeOrNotAtAll) {
  const std::string good = PracticeFile(std::string(knockDownCatalogue));
  EXPECT_EQ(ParseKnockDowns(good).rows.size(), 1u);
  // Cuts the first row out, its closing brace included, so that the last case can put the same row
  // in twice.
  const std::string row = good.substr(good.find("{\"race\""), good.find("}]") - good.find("{\"race\"") + 1);
  for (const std::string& bad : {Spoilt(good, "223,", "224,"), Spoilt(good, "flying.gr2", "flying.txt"),
                                 Spoilt(good, "101,", "0,"), Spoilt(good, "}]", "}," + row + "]")})
    EXPECT_NE(FailureOf([&] { ParseKnockDowns(bad); }), "") << bad;
}
