/*
 * Runs the graphics probe from start to end on a practice phone with simulated time. The probe
 * goes through the tiers 0 to 3, logs its captures and writes its measurements to a file in the
 * data folder, which the test reads back.
 */
#include "platform/graphics_probe.h"

#include <gtest/gtest.h>

#include "companions/practice_phone.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"
#include "engine/json/record.h"
#include "tests/engine/device/scratch_folder.h"
#include "tests/support/client.h"
#include "world/world.h"

namespace {

TEST(GraphicsProbe, MeasuresEachTierOnceAndGoesBack) {
  const ScratchFolder folder;
  const LogCapture log;
  Client client({{{.state = "bundled"}}}, {.dataFolder = folder / ""});
  PracticePhone{{"qzOfflineProbe", "qzGraphicsProbe"}}.AddTo(client.engine);
  // The player's own tier is set before the first frame; the probe passes through others and must
  // end at 2 again.
  client.engine.preferences.SetInt("QzGraphicsTier", 2);
  client.Seconds(60);
  EXPECT_EQ(log.Count("QZ_MORV_GRAPHICS_PROBE_COMPLETE server_connections=0"), 1);
  EXPECT_EQ(log.Count("QZ_MORV_GRAPHICS_PROBE_CAPTURE tier=3 buffers=5 ao=640x360"), 1);
  EXPECT_EQ(client.game.world->Quality(), 2);

  const auto proof = ReadRecord<GraphicsProof>(ReadFile(folder / "graphics-proof.json"));
  // An ASSERT, because the loop below indexes up to 3 and must not run on a shorter list.
  ASSERT_EQ(proof->measurements.size(), 4u);
  for (int tier = 0; tier <= 3; ++tier) {
    const GraphicsMeasurement& price = proof->measurements[tier];
    EXPECT_EQ(price.tier, tier);
    // 33.3 ms is one frame at 30 a second.
    EXPECT_NEAR(price.averageMs, 33.3f, 0.1f);
  }
  EXPECT_EQ(proof->measurements[3].effects, "HDR · fényudvar · mélységi árnyékolás · FXAA");
}

}  // namespace
