/*
 * Checks the sky over the game's day and the light, mist and view distance that follow from it.
 * The first tests ask QzGlobalSkyV168 for a moment in UTC and look at its answer, or pass it on to
 * WorldLight. The last two run a whole client, because there the camera, the fog and the player's
 * position have to agree.
 */
#include "world/daylight.h"

#include <gtest/gtest.h>

#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"
#include "tests/support/in_the_village.h"
#include "world/weather.h"
#include "world/world.h"

using namespace std::chrono;

namespace {

constexpr sys_days date = 2026y / June / 1;

TEST(Daylight, FollowsTheGamesDay) {
  const struct {
    minutes standard;
    float day, elevation;
  } cases[] = {
      {6h + 10min, 0.5f, 2.84f}, {11h + 15min, 1, 57}, {16h + 15min, 0.5f, 4.26f}, {16h + 30min, 0, -12}};
  for (const auto& [standard, day, elevation] : cases) {
    // The table holds hours of UTC+1, and the sky takes UTC. The date is in June, but no summer
    // time is added: 11:15 in the table is 10:15 UTC.
    const auto sky = QzGlobalSkyV168::At(date + standard - 1h);
    EXPECT_NEAR(sky.Day, day, 1e-4f) << standard.count();
    EXPECT_NEAR(sky.Elevation, elevation, 0.01f) << standard.count();
    EXPECT_EQ(sky.Night, day == 0);
  }
  EXPECT_FLOAT_EQ(QzGlobalSkyV168::At(date + 20h).Cloud, 0.06f);
}

TEST(Daylight, CloudsChangeInTheFirstMinutesOfAnHour) {
  // Coverage is asked by the number of hours since the start of 2020, here the one that begins at
  // 10:00 UTC.
  const int64_t hour = (date - sys_days(2020y / January / 1)) / 1h + 10;
  const float before = QzGlobalSkyV168::Coverage(hour - 1), now = QzGlobalSkyV168::Coverage(hour);
  // After 5 of the 10 minutes the cover is halfway between the two hours.
  EXPECT_NEAR(QzGlobalSkyV168::At(date + 10h + 5min).Cloud, (before + now) / 2, 1e-4f);
  EXPECT_NEAR(QzGlobalSkyV168::At(date + 10h + 10min).Cloud, now, 1e-4f);
}

TEST(Daylight, KnowsWhatLiesUnderTheSky) {
  // Capitals and a blank at the end are forgiven here.
  for (const char* map : {"Kelvor2_map_A1 ", "osirun_6"}) EXPECT_TRUE(QzGlobalSkyV168::Outdoor(map)) << map;
  for (const char* map : {" ", "kelvor2_map_monkeydungeon", "Osirun_1", "vorsk_bloody_cathedral"})
    EXPECT_FALSE(QzGlobalSkyV168::Outdoor(map)) << map;
}

TEST(Daylight, ShinesFromAboveAtAnyTime) {
  for (minutes time = 0min; time < 24h; time += 10min) {
    const WorldLight light = WorldLight::Outdoors(QzGlobalSkyV168::At(date + time), Weather());
    // The rotation applied to the forward axis gives the way the light travels; a negative y means
    // downwards, at night as well.
    EXPECT_LT((light.direction * Vec3(0, 0, 1)).y, 0) << time.count();
  }
}

TEST(Daylight, HidesInMistWhereTheWorldEnds) {
  InTheVillage client;
  for (int tier : {3, -1}) {
    client.game.world->SetQuality(tier);
    client.Frames(1);
    // The fog has to be complete before the camera cuts the world off, and in the background's
    // colour, or the edge would show.
    EXPECT_LT(client.engine.graphics.fog.end, client.game.view->farthest);
    EXPECT_EQ(client.engine.graphics.fog.color, client.game.view->background);
  }
}

TEST(Daylight, ShowsMoreFromHighUpOnly) {
  InTheVillage client;
  const Camera& view = *client.game.view;
  const float usual = view.farthest;
  client.game.view->GetNode().SetPosition(client.game.local + Vec3(0, 12, 0));
  // Shine computes the view distance anew, so it has to run after a move before anything is
  // compared.
  client.game.world->Shine();
  EXPECT_EQ(view.farthest, usual) << "it is the player who has to be there";
  client.game.local.y += 100;
  client.game.world->Shine();
  EXPECT_NEAR(view.farthest, usual + 100, 1);
}

}  // namespace
