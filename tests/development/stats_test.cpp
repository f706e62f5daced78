/*
 * Covers the points a player puts into the character's values and the table of ranks. The tests on
 * points hold a finger on the plus beside vitality and count what is spent or asked, in the
 * practice village or with news told step by step through Playing. Their common rule is that a
 * resting finger asks for the next point only after the server has shown that the last one was
 * taken. The rank tests call plain functions with points at the edges of the table, down to the
 * smallest and up to the largest 64-bit number.
 */
#include <gtest/gtest.h>

#include "development/stat_allocation.h"
#include "hud/rank_titles.h"
#include "platform/account_actions.h"
#include "platform/platform.h"
#include "session/world_document.h"
#include "tests/hud/playing.h"
#include "tests/support/in_the_village.h"
#include "ui/character_layout.h"

namespace {

// A place in the layout's coordinates, whose y runs the other way from that of touches. It has to
// be turned round before use as a touch.
const Vec2 vitality = QzPcCharacterLayoutV135::StatPlus(0).Center();

struct Grower : InTheVillage {
  Grower() {
    OpenPanel("Karakter");
    Seconds(1);
  }
  const QzCharacterInfo& Info() const { return game.state->character; }
  // Turns the layout's y into a touch's y on a screen 720 high: a point at 500 is touched at 220.
  void Down(Vec2 point) { engine.input.TouchDown(0, {point.x, 720 - point.y}); }
};

TEST(StatPoints, AreSpentByATap) {
  Grower client;
  const int points = client.Info().statPoints;
  client.Down(vitality);
  client.Frames(2);
  client.engine.input.TouchUp(0);
  client.Seconds(1);
  EXPECT_EQ(client.Info().stats.vitality, 5);
  EXPECT_EQ(client.Info().statPoints, points - 1);
}

TEST(StatPoints, ArentSpentByWhoeverTapsOnAsTheWindowOpens) {
  Grower client;
  // The fixture opened the window a second ago, so it is closed and opened again to get a fresh
  // start. A tap half a second later must not spend a point.
  OpenPanel("");
  client.Seconds(1);
  const int points = client.Info().statPoints;
  OpenPanel("Karakter");
  client.Seconds(0.5);
  client.Down(vitality);
  client.Frames(2);
  client.engine.input.TouchUp(0);
  client.Seconds(1);
  EXPECT_EQ(client.Info().statPoints, points);
}

TEST(StatPoints, FlowWhileTheFingerStays) {
  Grower client;
  client.Down(vitality);
  client.Seconds(1);
  const int64_t risen = client.Info().stats.vitality;
  // Vitality is 5 after a single tap, so 6 or more means that the resting finger has spent at
  // least two points within the second.
  EXPECT_GE(risen, 6);
  client.engine.input.TouchMove(0, {20, 20});
  // Requests sent before the finger slid away may still be answered, so the points are counted
  // only after this pause.
  client.Seconds(0.3);
  const int points = client.Info().statPoints;
  // The same touch comes back to the button without having been lifted. Once it has left, it must
  // not go on spending: a new press is needed, as the lines below show.
  client.engine.input.TouchMove(0, {vitality.x, 720 - vitality.y});
  client.Seconds(1);
  EXPECT_EQ(client.Info().statPoints, points) << "it has left the button";
  client.engine.input.TouchUp(0);
  client.Frames(2);
  client.Down(vitality);
  // Long enough to use up the rest. The flow has to stop at 0 and not go below it.
  client.Seconds(20);
  EXPECT_EQ(client.Info().statPoints, 0);
}

TEST(StatPoints, ArentAskedForAgainWhileTheFingerRests) {
  for (const bool accepts : {false, true}) {  // and then it says nothing
    Grower client;
    int asked = 0;
    // The count rises before accepts is looked at, so refused requests are counted too. Neither a
    // refusal nor an acceptance without news may lead to a second request while the finger rests.
    client.server->OnAction("stat_add", [&](auto) { return ++asked > 0 && accepts; });
    client.Down(vitality);
    client.Seconds(3);
    EXPECT_EQ(asked, 1) << accepts;
    client.engine.input.TouchUp(0);
    client.Frames(2);

    client.server->OnAction("character_select", [](auto) { return true; });
    // From here on the character is being left, so even a new press must not ask for a point. The
    // count stays at the 1 from before.
    client.game.platform->account->ChangeCharacter();
    client.Down(vitality);
    client.Seconds(1);
    EXPECT_EQ(asked, 1) << "the character is being left";
  }
}

TEST(StatPoints, AreAllSpentThatWereTappedForOnASlowLine) {
  Grower client;
  // An answer takes 0.7 seconds and the taps follow each other after little more than 0.2, so the
  // second and third come while the first is still open. They have to be kept and sent later:
  // three points go and vitality ends at 7.
  client.server->lateness = 0.7;
  const int points = client.Info().statPoints;
  for (int tap = 0; tap < 3; ++tap) {
    client.Down(vitality);
    client.Frames(2);
    client.engine.input.TouchUp(0);
    client.Seconds(0.2);
  }
  client.Seconds(5);
  EXPECT_EQ(client.Info().stats.vitality, 7);
  EXPECT_EQ(client.Info().statPoints, points - 3);
}

// What the server tells of the character, one after the other, while a finger rests on the button.
TEST(StatPoints, AreAskedForAgainOnlyOnceTheServerHasTakenTheLast) {
  struct Told {
    const char* about;
    int points;
    const char* pending;
    int asked;  // in all, by then
  };
  // In the first story the finger's press has asked once. News with the points still at 5 brings
  // no further request, and only 4 points with nothing pending lead to the second. In the other
  // story the points stay at 5 after the server has worked on it, which is a refusal, so the count
  // stays at 1.
  const std::vector<Told> stories[] = {
      {{"more experience", 5, "none", 1}, {"it works on it", 5, "stat", 1}, {"it is spent", 4, "none", 2}},
      {{"it works on it", 5, "stat", 1}, {"it says no", 5, "none", 1}}};
  const auto asks = [](std::string_view call) { return call.find("stat_add") != call.npos; };
  for (const auto& story : stories) {
    Playing client;
    // A reference into the client's world, so the changes below reach the client with the next
    // Tell. Each story has its own client, which keeps the recorded calls apart.
    QzCharacterInfo& info = client.world.character;
    info = {.revision = 1, .statPoints = 5, .ready = true, .canAllocate = {true, true, true, true}};
    client.Tell();
    OpenPanel("Karakter");
    client.Seconds(1);
    client.engine.input.TouchDown(0, {vitality.x, 720 - vitality.y});
    client.Seconds(1);
    for (const Told& told : story) {
      // Each piece of news carries a higher revision than the one before, 2, 3 and 4 in the first
      // story.
      ++info.revision;
      info.statPoints = told.points;
      info.pending.kind = told.pending;
      client.Tell();
      client.Seconds(1);
      EXPECT_EQ(std::ranges::count_if(client.session->calls, asks), told.asked) << told.about;
    }
  }
}

TEST(Ranks, LeadToTheNextOne) {
  struct Case {
    int64_t points, next, remaining;
    double progress;
  };
  // Negative points count as no progress, yet the distance includes them: from -10 it is 50,010.
  // In the middle 75,000 lies halfway between 50,000 and 100,000, giving 0.5. At 500,000,000 there
  // is no next rank, told as -1 with 0 remaining. From INT64_MIN the true distance wouldn't fit,
  // so it stops at INT64_MAX.
  const Case cases[] = {{-10, 50'000, 50'010, 0},
                        {49'999, 50'000, 1, 0.99998},
                        {75'000, 100'000, 25'000, 0.5},
                        {199'999'999, 200'000'000, 1, 0.99998},
                        {200'000'000, 220'000'000, 20'000'000, 0},
                        {499'999'999, 500'000'000, 1, 1},
                        {500'000'000, -1, 0, 1},
                        {INT64_MIN, 50'000, INT64_MAX, 0}};
  for (const Case& c : cases) {
    EXPECT_EQ(QzPcRankV156::Next(c.points), c.next) << c.points;
    EXPECT_EQ(QzPcRankV156::Remaining(c.points), c.remaining) << c.points;
    EXPECT_NEAR(QzPcRankV156::Progress(c.points), c.progress, 1e-6) << c.points;
  }
}

TEST(Ranks, GiveBonuses) {
  using Bonuses = std::array<int64_t, QzPcRankV156::bonuses>;
  // Values left out of a row are 0, so below 1,000,000 nothing is given. One point short of
  // 200,000,000 the first bonus is 79,978, and it is 80,000 on reaching it. INT64_MAX has to give
  // a bounded result without overflowing.
  const std::pair<int64_t, Bonuses> cases[] = {{-5'000'000, {}},
                                               {999'999, {}},
                                               {4'999'999, {350}},
                                               {15'000'000, {2100, 11, 4}},
                                               {20'000'000, {2800, 14, 7, 60, 10}},
                                               {199'999'999, {79'978, 79, 34, 149, 39, 29}},
                                               {200'000'000, {80'000, 80, 35, 150, 40, 30}},
                                               {INT64_MAX, {200'000, 160, 80, 250, 80, 30, 80, 80}}};
  for (const auto& [points, bonuses] : cases) EXPECT_EQ(QzPcRankV156::Bonuses(points), bonuses) << points;
  // Dots part the thousands and the minus sign stays in front. A number of six digits gets a
  // single dot and none at its start.
  EXPECT_EQ(QzPcRankV156::Format(-1'234'567), "-1.234.567");
  EXPECT_EQ(QzPcRankV156::Format(123'456), "123.456");
}

}  // namespace
