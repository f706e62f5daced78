/*
 * Checks the last stage of the picture: the exposure, the sizes of the buffers, the brightness of
 * the finished screen, and the frame times. The exposure and the statistics are called directly,
 * while the other tests put a client into the village, choose a quality tier and run two frames
 * before they look at the result.
 */
#include "world/post_processing.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/shader.h"
#include "engine/scene/node.h"
#include "tests/support/in_the_village.h"
#include "world/finish_shader.h"
#include "world/world.h"

namespace {

TEST(PostProcessing, BrightensWithinBounds) {
  // Stops are powers of two, and the input is held within limits: 3 counts as 1.5 stops, about
  // 2.83 times the light, and -1 as -0.25. NaN gets 0.4 stops, so it can't spread into the
  // picture.
  const struct { float brightness, stops; } cases[] = {{0, 0}, {3, 1.5f}, {-1, -0.25f}, {NAN, 0.4f}};
  for (const auto& [brightness, stops] : cases)
    EXPECT_FLOAT_EQ(QzPlayabilityPolicy::Exposure(brightness), std::exp2(stops));
}

TEST(PostProcessing, KeepsItsBuffersSmall) {
  const struct {
    // The small picture gets half and a quarter of its size. Half of 2400 would be 1200 and a
    // quarter 600, but the widths are held at 960 and 320, and the heights follow in proportion.
    IVec2 picture, occlusion, shafts;
  } cases[] = {{{2400, 1080}, {960, 432}, {320, 144}}, {{320, 180}, {160, 90}, {80, 45}}};
  for (const auto& [picture, occlusion, shafts] : cases) {
    InTheVillage client({.size = picture});
    client.game.world->SetQuality(3);
    client.Frames(2);
    const QzMorvGraphics& graphics = *client.game.view->GetNode().Find<QzMorvGraphics>();
    EXPECT_EQ(graphics.LastWork().occlusion, occlusion);
    EXPECT_EQ(graphics.LastWork().shafts, shafts);  // it is a summer's day
    EXPECT_EQ(graphics.LastWork().buffers, 5);
  }
}

// Each tier draws a world that can be seen, and all shaders are ones that phones understand.
TEST(PostProcessing, ShowsTheWorldAtEveryTier) {
  InTheVillage client({.size = {320, 180}, .draw = true});
  for (int tier = -1; tier <= 3; ++tier) {
    client.game.world->SetQuality(tier);
    client.Frames(2);
    double sum = 0;
    for (const Color32& pixel : client.engine.graphics.ReadScreen()) sum += pixel.r + pixel.g + pixel.b;
    // The mean of all colour channels, from 0 to 255. The bounds rule out a black screen and a
    // washed-out one.
    const double middle = sum / (3 * 320 * 180);
    EXPECT_GT(middle, 70) << tier;
    EXPECT_LT(middle, 190) << tier;
  }
  EXPECT_TRUE(client.engine.graphics.shaders.Find(finishShader)->supported);
}

TEST(FrameStatistics, CountTheLastFrames) {
  FrameStatistics statistics;
  statistics.Add(0, 0);
  statistics.Add(12, 0);  // a pause
  EXPECT_EQ(statistics.AverageMs, 0);
  statistics.Add(0.02, 0);
  EXPECT_FLOAT_EQ(statistics.P95Ms, 20);
  // The expected values show a window of 120 frames, here those of 81 to 200 ms. Their mean is (81
  // + 200) / 2 = 140.5, and the 95th percentile is the 114th of them, 80 + 114 = 194.
  for (int frame = 1; frame <= 200; ++frame) statistics.Add(frame / 1000.0, frame == 200 ? 1 : 0.5);
  EXPECT_FLOAT_EQ(statistics.P95Ms, 80 + 114);
  EXPECT_FLOAT_EQ(statistics.AverageMs, 140.5f);
}

}  // namespace
