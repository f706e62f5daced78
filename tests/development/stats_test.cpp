#include <gtest/gtest.h>

#include "development/stat_allocation.h"
#include "hud/rank_titles.h"
#include "platform/account_actions.h"
#include "platform/platform.h"
#include "session/world_document.h"
#include "tests/support/in_the_village.h"
#include "ui/character_layout.h"

namespace {

const Vec2 vitality = QzPcCharacterLayoutV135::StatPlus(0).Center();

struct Grower : InTheVillage {
  Grower() { OpenPanel("Karakter"); }
  const QzCharacterInfo& Info() const { return game.state->character; }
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

TEST(StatPoints, FlowWhileTheFingerStays) {
  Grower client;
  client.Down(vitality);
  client.Seconds(1);
  const int64_t risen = client.Info().stats.vitality;
  EXPECT_GE(risen, 6);
  client.engine.input.TouchMove(0, {20, 20});
  client.Seconds(0.3);
  const int points = client.Info().statPoints;
  client.engine.input.TouchMove(0, {vitality.x, 720 - vitality.y});
  client.Seconds(1);
  EXPECT_EQ(client.Info().statPoints, points) << "it has left the button";
  client.engine.input.TouchUp(0);
  client.Frames(2);
  client.Down(vitality);
  client.Seconds(20);
  EXPECT_EQ(client.Info().statPoints, 0);
}

TEST(StatPoints, ArentAskedForAgainWhileTheFingerRests) {
  for (const bool accepts : {false, true}) {  // and then it says nothing
    Grower client;
    int asked = 0;
    client.server->OnAction("stat_add", [&](auto) { return ++asked > 0 && accepts; });
    client.Down(vitality);
    client.Seconds(3);
    EXPECT_EQ(asked, 1) << accepts;
    client.engine.input.TouchUp(0);
    client.Frames(2);

    client.server->OnAction("character_select", [](auto) { return true; });
    client.game.platform->account->ChangeCharacter();
    client.Down(vitality);
    client.Seconds(1);
    EXPECT_EQ(asked, 1) << "the character is being left";
  }
}

TEST(StatPoints, WaitForTheServer) {
  QzCharacterInfo info{
      .revision = 3, .statPoints = 2, .ready = true, .canAllocate = {true, false, true, true}};
  QzStatAllocationRepeatV135 hold;
  EXPECT_FALSE(QzStatAllocationRepeatV135::PointReady(info, 1));
  ASSERT_TRUE(hold.Begin(4, 0, 10, 1, 1));
  EXPECT_FALSE(hold.Begin(5, 2, 10, 1, 1)) << "another finger does nothing";
  ASSERT_TRUE(hold.Ready(10, 1, 1, info));
  hold.MarkSent(10, info);
  EXPECT_FALSE(hold.Ready(11, 1, 1, info)) << "nothing has come back";
  info.revision = 4;
  info.pending.kind = "stat";
  EXPECT_FALSE(hold.Ready(11, 1, 1, info));
  info.pending.kind = "none";
  info.statPoints = 1;
  EXPECT_TRUE(hold.Ready(11, 1, 1, info));
  hold.MarkSent(11, info);
  info.revision = 5;
  EXPECT_FALSE(hold.Ready(12, 1, 1, info));
  EXPECT_FALSE(hold.Captured()) << "the server hasn't taken the point";
}

TEST(Ranks, LeadToTheNextOne) {
  struct Case {
    int64_t points, next, remaining;
    double progress;
  };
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
  const std::pair<int64_t, Bonuses> cases[] = {{-5'000'000, {}},
                                               {999'999, {}},
                                               {4'999'999, {350}},
                                               {15'000'000, {2100, 11, 4}},
                                               {20'000'000, {2800, 14, 7, 60, 10}},
                                               {199'999'999, {79'978, 79, 34, 149, 39, 29}},
                                               {200'000'000, {80'000, 80, 35, 150, 40, 30}},
                                               {INT64_MAX, {200'000, 160, 80, 250, 80, 30, 80, 80}}};
  for (const auto& [points, bonuses] : cases) EXPECT_EQ(QzPcRankV156::Bonuses(points), bonuses) << points;
  EXPECT_EQ(QzPcRankV156::Format(-1'234'567), "-1.234.567");
  EXPECT_EQ(QzPcRankV156::Format(123'456), "123.456");
}

}  // namespace
