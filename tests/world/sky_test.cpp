/*
 * Checks the sky from its parts to the whole: noise that can be tiled, a shell that keeps to the
 * camera, and the rules for light shafts. One test enters the world with the sky shader marked as
 * unsupported, to show that the sky may be missing but the world may not. The noise and the shaft
 * policy are plain functions; the other tests need a running client.
 */
#include <gtest/gtest.h>

#include "companions/practice_phone.h"
#include "engine/base/log.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"
#include "tests/support/in_the_village.h"
#include "world/atmosphere_noise.h"
#include "world/light_shafts.h"
#include "world/sky_shader.h"
#include "world/sky_shell.h"

namespace {

TEST(Sky, CloudsRepeatWithoutASeam) {
  // The period doubles with the channel, 4, 8, 16 and 32. Sampling at x = side, one past the last
  // column, has to give the same value as x = 0.
  for (int channel = 0, period = 4; channel < 4; ++channel, period *= 2)
    for (int y : {0, 31, 127})
      EXPECT_EQ(QzAtmosphereNoise::Sample(0, y, period, channel),
                QzAtmosphereNoise::Sample(QzAtmosphereNoise::side, y, period, channel));
}

TEST(Sky, StandsAroundTheCamera) {
  InTheVillage client;
  QzMorvSkyShell* shell = client.game.GetNode().FindBelow<QzMorvSkyShell>().at(0);
  // The size is a fifth of the farthest distance, kept between 2 and 100: 420 gives 84, 600 would
  // give 120 and is cut to 100, and 5 would give 1 and is raised to 2.
  const struct { float farthest, size; } cases[] = {{420, 84}, {600, 100}, {5, 2}};
  for (const auto& [farthest, size] : cases) {
    client.game.view->farthest = farthest;
    shell->Follow();
    EXPECT_FLOAT_EQ(shell->GetNode().LocalScale().x, size);
    EXPECT_EQ(shell->GetNode().Position(), client.game.view->GetNode().Position());
  }
}

TEST(Sky, AWorldWithoutOneIsEnteredToo) {
  const LogCapture log;
  Client client;
  PracticePhone{{"qzOfflineProbe"}}.AddTo(client.engine);
  ShaderLibrary& shaders = client.engine.graphics.shaders;
  // The shader has to be in the library before it can be marked, and both have to happen before
  // the world is entered.
  AddSkyShader(shaders);
  shaders.Find(skyShader)->supported = false;
  ASSERT_TRUE(client.Until([&] { return client.game.WorldShows(); }));
  client.Seconds(1);
  // Still one line after a further second of frames: the lack is reported once, not on every
  // frame.
  EXPECT_EQ(log.Count("QZ_SKY_UNAVAILABLE InvalidOperationError"), 1);
  EXPECT_EQ(log.Count("ENGINE_CALL_FAILED"), 0);
}

TEST(Sky, ShaftsNeedSunAndClearAir) {
  const Vec3 sun(0, 1, 0), ahead(0.5f, 0.8f, 300);
  using Shafts = QzUltraShaftPolicyV173;
  const Shafts::Sky clear{.day = 1, .cloud = 0.16f, .sun = sun, .solarVisibility = 0.7f};
  // Copies of the clear sky with one thing changed in each, so a failing case points to its cause.
  Shafts::Sky overcast = clear, night = clear, unknown = clear;
  overcast.cloud = 0.88f;
  night.day = 0;
  unknown.sun.x = NAN;
  // Active and radial are separate answers. With the sun behind the camera (negative z) or beyond
  // the edge of the screen (x = 2) there are still shafts, but not radial ones. A low tier,
  // another kind of map, clouds, night or a sun that is NaN turn them off altogether.
  const struct {
    int tier;
    const char* map;
    Shafts::Sky sky;
    Vec3 onScreen;
    bool active, radial;
  } cases[] = {{3, "kelvor2_map_a1", clear, ahead, true, true},
               {3, "kelvor2_map_a1", clear, {0.5f, 0.8f, -300}, true, false},
               {3, "kelvor2_map_a1", clear, {2, 0.8f, 300}, true, false},
               {2, "kelvor2_map_a1", clear, ahead, false, false},
               {3, "catacomb", clear, ahead, false, false},
               {3, "kelvor2_map_a1", overcast, ahead, false, false},
               {3, "kelvor2_map_a1", night, ahead, false, false},
               {3, "kelvor2_map_a1", unknown, ahead, false, false}};
  for (const auto& [tier, map, sky, onScreen, active, radial] : cases) {
    const Shafts shafts = Shafts::Resolve(tier, true, map, sky, onScreen);
    EXPECT_EQ(shafts.active, active) << tier << map;
    EXPECT_EQ(shafts.radial, radial) << tier << map;
  }
  EXPECT_FALSE(Shafts::Resolve(3, false, "kelvor2_map_a1", clear, ahead).active);
}

}  // namespace
