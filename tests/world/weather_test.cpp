/*
 * Drives the weather by a clock of its own, then checks in the running village that the water
 * effects follow quality and view. Skies moves the time on and hands the weather the sky of that
 * moment, so the hour, the seconds gone by and being outdoors are all up to the test. The chance
 * has a fixed seed, which keeps the flashes alike from run to run.
 */
#include "world/weather.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"
#include "tests/support/in_the_village.h"
#include "world/water_reflection.h"
#include "world/water_refraction.h"
#include "world/world.h"

using namespace std::chrono;

namespace {

constexpr sys_days date = 2026y / June / 1;

struct Skies : testing::Test {
  Weather weather;
  Random chance{1};
  sys_time<microseconds> now = date + 9h;

  void Pass(duration<double> time, bool outdoors = true) {
    now += duration_cast<microseconds>(time);
    weather.Pass(QzGlobalSkyV168::At(now), outdoors, now, time.count(), chance);
  }
};

}  // namespace

TEST_F(Skies, RainOnlyForWhoChoseIt) {
  Pass(0s);
  EXPECT_EQ(weather.Mode, Weather::clear);
  EXPECT_EQ(weather.Cloud, QzGlobalSkyV168::At(now).Cloud);
  EXPECT_EQ(weather.Drops(3), 0);

  weather.SetMode(9);
  Pass(0.1s);
  EXPECT_EQ(weather.Mode, Weather::storm);
  EXPECT_FLOAT_EQ(weather.Cloud, 0.94f);
  EXPECT_GT(weather.Drops(3), weather.Drops(-1));
  Pass(65s);
  EXPECT_FLOAT_EQ(weather.Wetness, 1);
  Pass(0.1s, false);
  EXPECT_EQ(weather.Mode, Weather::clear);

  // Set directly, so the jump to the evening doesn't count as time gone by. Outdoors is true
  // again, which leaves the hour as the reason for the clear sky.
  now = date + 20h;  // nights are clear
  Pass(0s);
  EXPECT_EQ(weather.Mode, Weather::clear);
  EXPECT_EQ(weather.Wetness, 0);
}

TEST_F(Skies, FlashInStorms) {
  weather.SetMode(Weather::storm);
  int flashes = 0;
  for (int i = 0; i < 2000; ++i) {
    const float before = weather.Flash;
    Pass(0.1s);
    flashes += weather.Flash > before;
  }
  // A rise counts as one flash. 2000 passes of 0.1 s are 200 s, and whole-number division makes
  // the bounds 200 / 54 = 3 and 200 / 26 + 1 = 8.
  EXPECT_GE(flashes, 200 / 54);
  EXPECT_LE(flashes, 200 / 26 + 1);
}

// Water shows the world only on phones that can bear it, and only while it is seen.
TEST(Water, MirrorsAndShowsWhatLiesBelow) {
  InTheVillage client;
  Node& camera = client.game.view->GetNode();
  // Tier 0 comes after tier 3, so it also shows that mirror and refraction are taken away again.
  const struct {
    int tier, mirror;
    bool clear;
  } cases[] = {{1, 0, false}, {2, 384, false}, {3, 512, true}, {0, 0, false}};
  for (const auto& [tier, mirror, clear] : cases) {
    client.game.world->SetQuality(tier);
    client.Frames(2);  // the stream is in view
    EXPECT_EQ(camera.Find<QzPlanarWaterReflection>()->Resolution(), mirror) << tier;
    EXPECT_EQ(camera.Find<QzUltraRefractionV142>()->Attached(), clear) << tier;
    EXPECT_EQ(client.engine.graphics.globals.Float("_QzWaterReflectionReady"), mirror > 0) << tier;
  }
  client.game.world->SetQuality(3);
  client.Seconds(1);
  const int before = camera.Find<QzPlanarWaterReflection>()->RenderCount;
  client.Seconds(1);
  // About 8 pictures of the mirror in a second, counted after a second to settle.
  EXPECT_NEAR(camera.Find<QzPlanarWaterReflection>()->RenderCount - before, 8, 1);
  client.game.control->Look(0, 60);
  client.Seconds(1);
  EXPECT_FALSE(camera.Find<QzPlanarWaterReflection>()->Ready());
  EXPECT_FALSE(camera.Find<QzUltraRefractionV142>()->Attached());
}
