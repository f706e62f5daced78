/*
 * Drives a whole map through its life in an engine that draws nothing: preparation as a routine,
 * questions about height and obstacles, streaming while the player moves, failures, and
 * destruction half way. The fixture puts the practice content into the engine, and Prepare runs
 * frames until the map reports Ready or a Failure. Tests that need damaged files put them in place
 * first, then prepare. Much of what happens inside is judged by log lines, which the capture in
 * the fixture collects.
 */
#include "world/map.h"

#include <gtest/gtest.h>
#include <malloc.h>

#include <cmath>

#include "assets/native_assets.h"
#include "companions/practice_phone.h"
#include "companions/practice_world.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/modules/local_module.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "tests/support/content.h"
#include "tools/content_maker/content_folder.h"

namespace {

// The practice village, as the client prepares it.
struct Map : testing::Test {
  LogCapture log;
  Engine engine{EngineOptions{.draw = false, .time = Clock::Mode::Steady}};
  QzMorvNativeAssets assets{engine};
  QzMorvMap* map = nullptr;
  ScratchFolder downloaded;

  // The map belongs to its node in the engine's scene, so the pointer is good only as long as that
  // node lives.
  Map() {
    PracticePhone().AddTo(engine);
    map = &engine.scene.AddNode("map").Add<QzMorvMap>(assets);
  }
  // In place of a file of the village.
  void Download(const std::string& file, std::string_view bytes) {
    // The module answers "activeRoot" with the scratch folder, so a file written there takes the
    // place of the village's own. Both tests that use it call it before Prepare.
    ContentFolder(downloaded / "").Write(file, bytes);
    auto updates = std::make_shared<LocalModule>();
    updates->On("activeRoot", [root = downloaded / ""] { return root; });
    engine.modules.Add("hu.skelna.mobile.QzMobileUpdate", updates);
  }
  // Gives up quietly after 1000 frames, so a test has to look at Ready or Failure itself.
  void Prepare(float x, float y, bool compact = false) {
    map->StartRoutine(map->Prepare(x, y, compact));
    for (int frame = 0; frame < 1000 && !map->Ready && !map->Failure; ++frame) engine.Frame();
  }
};

}  // namespace

TEST_F(Map, IsPreparedAroundThePlayer) {
  Prepare(villageX, villageY);
  ASSERT_TRUE(map->Ready) << map->Failure.value_or("");
  EXPECT_EQ(map->MapName, "kelvor2_map_a1");
  EXPECT_EQ(map->Preparation.Phase, "ready");
  EXPECT_TRUE(log.Has("QZ_MORV_MAP_READY map=kelvor2_map_a1 instance=kelvor2_map_a1@921600,230400 chunks=9"));
  EXPECT_FALSE(log.Has("QZ_MORV_MAP_DECORATION_MISSING"));
  EXPECT_NEAR(map->Height(villageX, villageY), 14, 1);
  EXPECT_FALSE(map->Blocked(villageX, villageY));
  EXPECT_TRUE(map->Blocked(villageX - 100000, villageY));
  // 768 a side fits the nine chunks of the log line: three by three, each 256 wide.
  EXPECT_EQ(map->WorldSize(), Vec2(768));

  // MovementBlocked takes positions in the scene, whereas Height and Blocked take map coordinates,
  // so Position has to convert first.
  const Vec3 here = map->Position(villageX, villageY);
  EXPECT_FALSE(map->MovementBlocked(here, here + Vec3(3, 0, 0)));
  EXPECT_TRUE(map->MovementBlocked(here, here + Vec3(24, 0, 1)));  // a house
}

TEST_F(Map, HasAJettyOverDeepWater) {
  Prepare(coveX, coveY);
  ASSERT_TRUE(map->Ready) << map->Failure.value_or("");
  EXPECT_EQ(map->MapName, "kelvor2_map_a3");
  EXPECT_FALSE(map->Blocked(coveX, coveY));
  // Looks for the end of the jetty by going down in x, 50 at a time, until the height is no longer
  // above 10.2. The limit of 10000 stops the search after 200 steps if no end is found. Going back
  // 500 then gives a point that is surely on the planks, and 400 to the side of it is water.
  const float y = coveY - 800;
  float end = coveX;
  while (map->Height(end, y) > 10.2f && end > coveX - 10000) end -= 50;
  const float onJetty = end + 500;
  EXPECT_FALSE(map->Blocked(onJetty, y));
  EXPECT_NEAR(map->Height(onJetty, y), 10.9f, 0.1f);
  EXPECT_TRUE(map->Blocked(onJetty, y - 400));
  EXPECT_LT(map->Height(onJetty, y - 400), 9.5f);
}

TEST_F(Map, GoesAlongWithThePlayer) {
  Prepare(villageX, villageY, true);
  ASSERT_TRUE(map->Ready);
  for (int step = 0; step <= 30; ++step) {
    map->Around(villageX, villageY - 1000.f * static_cast<float>(step));
    engine.Frame();
  }
  EXPECT_TRUE(log.Has("QZ_MORV_MAP_STREAM_PLAN"));
}

TEST_F(Map, KeepsNothingOfALongWalk) {
  Prepare(villageX, villageY);
  ASSERT_TRUE(map->Ready);
  // In glibc's figures uordblks counts the bytes in use from the ordinary heap and hblkhd those in
  // blocks mapped on their own. Large buffers may be found only in the second, so both are added.
  const auto memory = [] {
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / (1 << 20);  // MB
  };
  const auto walkAround = [&] {  // through all chunks, 30 m at a time
    for (int step = 0; step < 80; ++step) {
      const float angle = 6.2832f * static_cast<float>(step) / 80;
      // A closed loop that begins and ends in the village: at step 0 both offsets are 0, and at
      // step 40 x is back at the village while y is 30000 * 2 * 0.6 = 36000 further on.
      map->Around(villageX + 30000 * std::sin(angle), villageY + 30000 * (1 - std::cos(angle)) * 0.6f);
      for (int frame = 0; frame < 12; ++frame) engine.Frame();
    }
  };
  // Two rounds first fill whatever is kept on purpose. Measured from a cold start, that would look
  // like a leak.
  walkAround();
  walkAround();
  const double before = memory();
  for (int round = 0; round < 3; ++round) walkAround();
  EXPECT_NEAR(memory(), before, 1);
  EXPECT_TRUE(log.Has("QZ_MORV_TERRAIN_EVICTED"));
}

TEST_F(Map, SaysWhyItCannotBeEntered) {
  // The message shows the position without its fraction: 1234.5 becomes 1234.
  Prepare(1234.5f, 0);
  EXPECT_EQ(map->Failure,
            "Ehhez a pályához még hiányzik a Morv-erőforráscsomag.\nTechnikai pályapozíció: 1234, 0. "
            "A karakter helyét nem módosítottam.");
  EXPECT_EQ(map->Preparation.Phase, "failed");
  // A map that failed still answers, and blocks the way.
  EXPECT_TRUE(map->Blocked(1234, 0));
}

TEST_F(Map, TellsThePlayerOfDamagedGroundAndTheLogWhy) {
  Download("world/textures/grass.tga", "no picture");
  Prepare(villageX, villageY);
  EXPECT_EQ(map->Failure, "A pályarész hiányos.");
  EXPECT_TRUE(log.Has("QZ_MORV_TERRAIN_PENDING chunk=1,1 type=InvalidOperationError Image: unknown format"));
}

TEST_F(Map, KnowsWhereItsGroundCannotBeRead) {
  // This chunk isn't needed to enter the village, so the map becomes ready without it. TryHeight
  // then tells ground that is unknown, nullopt, from ground that has a height.
  Download("world/maps/kelvor2_map_a1/chunks/000000/height.raw", "cut off");
  Prepare(villageX, villageY);
  ASSERT_TRUE(map->Ready);
  EXPECT_EQ(map->TryHeight(villageX, villageY), map->Height(villageX, villageY));
  EXPECT_EQ(map->TryHeight(villageX - 40000, villageY - 40000), std::nullopt);
}

TEST_F(Map, MayGoWhileItIsPrepared) {
  // Stepped by hand instead of through StartRoutine, so that the routine outlives its map. After
  // the node is gone it must end at its next step and not touch the map again.
  Routine prepare = map->Prepare(villageX, villageY, false);
  for (int step = 0; step < 4; ++step) EXPECT_TRUE(prepare.Step());
  map->GetNode().Destroy();
  engine.Frame();
  EXPECT_FALSE(prepare.Step());
}
