/*
 * Checks the size of the picture the world is drawn into, and that this picture reaches the whole
 * screen. Configure takes tier, switch and workload; when the result equals the screen or the
 * switch is off, no target is active and the camera draws straight to the screen.
 */
#include "world/world_target.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "tests/support/in_the_village.h"
#include "world/world.h"

namespace {

TEST(WorldTarget, IsAsLargeAsTierAndPhoneAllow) {
  // A workload that is no number must act like 1.
  const float unknown = std::numeric_limits<float>::quiet_NaN();
  const struct {
    int tier;
    float workload;
    IVec2 screen, target;  // the screen's own size: the world is drawn straight to it
  } cases[] = {{1, 0.5f, {2400, 1080}, {1080, 486}},   {0, 1, {1080, 2400}, {810, 1800}},
               {2, 1, {1280, 720}, {1280, 720}},       {3, 0.9f, {1280, 720}, {1152, 648}},
               {2, unknown, {1280, 720}, {1280, 720}}, {-1, 1, {1280, 720}, {704, 396}}};
  // Both sides shrink alike, whichever is longer: 2400 x 1080 times 0.45 is 1080 x 486, and 1280 x
  // 720 times 0.9 is 1152 x 648.
  for (const auto& [tier, workload, screen, size] : cases) {
    Engine engine({.size = screen, .draw = false});
    Node& camera = engine.scene.AddNode("camera");
    camera.Add<Camera>();
    auto& target = camera.Add<QzMobileWorldTarget>();
    target.Configure(tier, true, workload);
    EXPECT_EQ(IVec2(target.Width(), target.Height()), size) << tier;
    EXPECT_EQ(target.Active(), size != screen) << tier;
    target.Configure(tier, false, workload);
    EXPECT_FALSE(camera.Find<Camera>()->target || target.Active()) << tier;
  }
}

TEST(WorldTarget, FillsTheScreenBehindTheInterface) {
  InTheVillage client({.size = {320, 180}, .draw = true});
  client.game.world->SetQuality(0);
  client.Frames(2);
  ASSERT_TRUE(client.game.view->target);
  const std::vector<Color32> pixels = client.engine.graphics.ReadScreen();
  // Pixels lie row by row, 320 to a row, so these are the four corners: 179 * 320 begins the last
  // row and 180 * 320 - 1 ends it.
  for (int corner : {0, 319, 179 * 320, 180 * 320 - 1}) EXPECT_NE(pixels[corner], Color32(0, 0, 0)) << corner;
}

}  // namespace
