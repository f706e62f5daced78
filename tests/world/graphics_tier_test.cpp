/*
 * Checks in a whole client that the graphics tier comes from the saved preference or else from the
 * device, and that a change reaches the renderer, the camera, the preferences and the log. Memory
 * and preference are set before the client first runs, because the tier is settled from them then.
 */
#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "tests/support/client.h"
#include "world/world.h"

namespace {

TEST(GraphicsTier, TheChosenOneWinsOverThePhones) {
  Client client;
  // So little memory would give tier -1 by itself.
  client.engine.device.memoryMegabytes = 1024;
  client.engine.preferences.SetInt("QzGraphicsTier", 3);
  client.Seconds(1);
  EXPECT_EQ(client.game.world->Quality(), 3);
}

TEST(GraphicsTier, ChangesTheWorldAtOnceAndIsKept) {
  Client client;
  client.engine.device.memoryMegabytes = 1024;
  client.Seconds(1);
  const Graphics& graphics = client.engine.graphics;
  const Camera& camera = *client.game.view;
  EXPECT_EQ(client.game.world->Quality(), -1);
  EXPECT_EQ(graphics.quality.shadows, ShadowMode::Off);
  EXPECT_EQ(camera.farthest, 140);

  LogCapture log;
  // No frame runs between this call and the checks, so the change has to be complete when it
  // returns. The references above show the live settings.
  client.game.world->SetQuality(2);
  EXPECT_EQ(graphics.quality.shadows, ShadowMode::All);
  EXPECT_EQ(graphics.quality.shadowCascades, 2);
  EXPECT_EQ(camera.farthest, 360);
  EXPECT_EQ(client.engine.preferences.GetInt("QzGraphicsTier"), 2);
  EXPECT_TRUE(
      log.Has("QZ_MORV_GRAPHICS_APPLIED tier=2 shadows=2048 shadowDistance=70 mip=0 terrainError=3 "
              "effects=HDR · fényudvar · FXAA limitation="));
}

}  // namespace
