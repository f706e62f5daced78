/*
 * Follows the way into a world, from the server's first word of it until it is uncovered, given up
 * or left. The fixture plays the server: Tell sets the world that the session reports, and the
 * client notices it in the frames that follow. A load runs under a cover, is reported with
 * worldPrepared, and the world shows once it is whole and the stage is "playing". The epoch tells
 * one world from another. The other tests break into this course with a newer epoch, a sign-out,
 * damaged content, a pause or a wait that is too long.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "assets/native_assets.h"
#include "companions/practice_world.h"
#include "core/world_load.h"
#include "engine/base/log.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "session/world_document.h"
#include "tests/engine/device/scratch_folder.h"
#include "tests/support/logged_in.h"
#include "tools/content_maker/content_folder.h"
#include "ui/kit.h"
#include "world/map.h"
#include "world/world.h"

namespace {

// A session that lets the player into the practice village.
struct Entering : testing::Test {
  // Declared before the client, so it already listens while the client is built and is still there
  // when the client is taken down.
  LogCapture log;
  LoggedIn client;

  // The default x lies in the practice village. Tests that need a place without content pass an x
  // of 1 and keep the village's y.
  void Tell(const char* stage, int64_t epoch, float x = villageX) {
    Tell({.stage = stage, .worldEpoch = epoch, .main = QzActorSnapshot{.id = 3, .x = x, .y = villageY}});
  }
  void Tell(const QzWorldSnapshot& world) { client.session->Says("tick", world); }
  int Prepared() const { return client.session->Calls("worldPrepared"); }
  const WorldLoad& Load() const { return *client.game.worldLoad; }
};

TEST_F(Entering, TheWorldIsUncoveredWhenItIsWhole) {
  Tell("world-loading", 7);
  client.Frames(5);
  EXPECT_TRUE(Load().Loading());
  EXPECT_TRUE(client.Shows("Betöltés..."));
  ASSERT_TRUE(client.Until([&] { return Prepared() == 1; }));
  // The load is done and reported by now. What keeps the cover on for this second is the stage
  // alone, which is still "world-loading".
  client.Seconds(1);
  EXPECT_FALSE(Load().WorldShows()) << "the server hasn't let the player in";
  EXPECT_FALSE(client.game.view->Enabled());

  Tell("playing", 7);
  client.Frames(5);
  EXPECT_TRUE(Load().WorldShows());
  EXPECT_TRUE(client.game.view->Enabled());
  EXPECT_FALSE(client.Shows("Betöltés..."));
  EXPECT_EQ(log.Count("QZ_V139_WORLD_REVEALED"), 1);
  client.Seconds(1);
  EXPECT_EQ(Prepared(), 1) << "the same world is loaded once";
  // The number of lines that one load writes. A second load of the same world would raise it even
  // if it were never reported.
  EXPECT_EQ(log.Count("QZ_V094_WORLD_LOAD"), 7);
}

TEST_F(Entering, TheHudIsUnpackedBeforeItIsSeen) {
  Tell("playing", 7);
  ASSERT_TRUE(client.Until([&] { return Load().WorldShows(); }));
  const size_t before = client.game.assets->TextureCount();
  client.Frames(1);
  // Textures made late would show as a jump in the first visible frame. The difference is
  // unsigned, so a count that fell would wrap to a huge number and fail here too.
  EXPECT_LT(client.game.assets->TextureCount() - before, 10u);
}

TEST_F(Entering, AnotherWorldOvertakesTheLoad) {
  Tell("world-loading", 7);
  client.Frames(8);
  Tell("world-loading", 8);
  ASSERT_TRUE(client.Until([&] { return Prepared() == 1; }));
  // The generation counts the loads begun: one for epoch 7, one for epoch 8. The first was
  // overtaken before its map was ready, which is why the log has a single map below.
  EXPECT_EQ(Load().Generation(), 2);
  Tell("playing", 8);
  client.Frames(5);
  EXPECT_TRUE(Load().WorldShows());
  EXPECT_EQ(log.Count("QZ_MORV_MAP_READY"), 1);
}

TEST_F(Entering, OnlyTheWorldThatWasLoadedIsReported) {
  // Signs out and in again, then counts the frames from the server's word until the map is ready.
  // The handle is empty until there is a map, hence the test in two parts.
  const auto framesToLoad = [&](int64_t epoch) {
    client.game.LeaveLoginSession();
    client.Frames(3);
    LogIn(*client.game.session);
    Tell("world-loading", epoch);
    int frames = 0;
    for (; !client.game.map || !client.game.map->Ready; ++frames) client.Frames(1);
    return frames;
  };
  // This count is thrown away. The one that matters comes from a load that follows another, as the
  // load timed below does.
  framesToLoad(6);
  const int frames = framesToLoad(7);
  client.game.LeaveLoginSession();
  client.Frames(3);
  LogIn(*client.game.session);
  Tell("world-loading", 8);
  // Stops one frame short of the finished map. If a load takes 12 frames, 11 pass here, then epoch
  // 9 is told, and the 12th frame completes the map of epoch 8 when the server already speaks of
  // 9.
  client.Frames(frames - 1);
  client.session->calls.clear();
  Tell("world-loading", 9);
  client.Frames(1);
  ASSERT_TRUE(client.game.map && client.game.map->Ready) << "the next world came in the load's last frame";
  client.Frames(2);
  // The map that became ready belongs to epoch 8, so it must not be reported as the one the server
  // now waits for. The report comes after epoch 9 has been loaded.
  EXPECT_EQ(Prepared(), 0);
  EXPECT_TRUE(client.Until([&] { return Prepared() == 1; }));
}

TEST_F(Entering, AWorldIsReportedWheneverTheServerWaitsForIt) {
  Tell("world-loading", 7);
  ASSERT_TRUE(client.Until([&] { return Prepared() == 1; }));
  Tell("loading", 7);
  client.Frames(3);
  Tell("world-loading", 7);
  client.Seconds(1);
  // The epoch never changed, so the second report comes from entering "world-loading" again and
  // not from a new world.
  EXPECT_EQ(Prepared(), 2);
}

TEST_F(Entering, AWorldThatGoesAwayForGoodEndsAtTheSignIn) {
  Tell("playing", 7);
  ASSERT_TRUE(client.Until([&] { return Load().WorldShows(); }));
  // Longer than the limit tested below. Time spent in the world must not count towards it: the
  // wait starts when the stage falls back, is still on after 29 seconds and is over after 31.
  client.Seconds(40);
  Tell("connecting-game", 7);
  client.Seconds(29);
  EXPECT_TRUE(client.Shows("Betöltés..."));
  client.Seconds(2);
  EXPECT_EQ(client.game.Stage(), "idle");
}

// Race 4242 has no figure that could be shown, and for a living character that keeps the world
// covered, as the next test has it. Being dead lifts the condition.
TEST_F(Entering, TheDeadNeedNoFigure) {
  QzWorldSnapshot world{.stage = "playing", .worldEpoch = 7};
  world.main = QzActorSnapshot{.id = 3, .race = 4242, .x = villageX, .y = villageY, .dead = true};
  Tell(world);
  EXPECT_TRUE(client.Until([&] { return Load().WorldShows(); }));
}

TEST_F(Entering, NobodySeesAWorldWithoutTheOwnFigure) {
  QzWorldSnapshot world{.worldEpoch = 7, .main = QzActorSnapshot{.id = 3, .race = 4242}};
  world.main->x = villageX, world.main->y = villageY;
  for (const char* stage : {"world-loading", "world-assets-ready", "loading", "playing"}) {
    world.stage = stage;
    Tell(world);
    client.Seconds(1);
    EXPECT_FALSE(Load().WorldShows()) << stage;
  }
  client.engine.SetPaused(true);
  // A minute passes while the engine is paused. If it counted as waiting, the failure would be on
  // the screen within the 11 seconds that follow.
  client.engine.clock.Advance(60);
  client.engine.SetPaused(false);
  client.Seconds(11);
  EXPECT_FALSE(client.Shows("A betöltés nem fejezhető be")) << "the player was away, and waited for nothing";
  EXPECT_TRUE(client.Until([&] { return client.Shows("A betöltés nem fejezhető be"); }));
  client.Press(Key::Escape);
  EXPECT_EQ(client.game.Stage(), "idle") << "no panel can be seen, so Back leads out";
}

// Even "playing" shows the loading text here: only 16 frames have passed since "world-loading",
// and the world isn't whole yet. "error" and "idle" take it away.
TEST_F(Entering, EachStageOnTheWayShowsThatItLoads) {
  for (const char* stage : {"connecting", "connecting-game", "entering-game", "world-loading",
                            "world-assets-ready", "loading", "playing"}) {
    Tell(stage, 7);
    client.Frames(4);
    EXPECT_TRUE(client.Shows("Betöltés...")) << stage;
  }
  for (const char* stage : {"error", "idle"}) {
    Tell(stage, 7);
    client.Frames(4);
    EXPECT_FALSE(client.Shows("Betöltés...")) << stage;
  }
}

TEST_F(Entering, TheSameWorldCanBeLoadedAfterAnInterruption) {
  Tell("world-loading", 7);
  client.Frames(8);
  client.Adopt(R"({"stage": "connecting"})");
  // The interruption has to forget the epoch along with the map. Otherwise the second
  // "world-loading" with 7 would look like a world already under way, and nothing would be
  // reported.
  EXPECT_FALSE(Load().Loading());
  EXPECT_FALSE(client.game.map);
  Tell("world-loading", 7);
  EXPECT_TRUE(client.Until([&] { return Prepared() == 1; }));
}

TEST_F(Entering, FarTreesComeLaterAtLowGraphicsTiers) {
  int64_t epoch = 7;
  for (const int tier : {1, 2}) {
    client.game.world->SetQuality(tier);
    Tell("world-loading", epoch);
    // The reports add up over both rounds: epoch 7 expects 1 and epoch 8 expects 2.
    ASSERT_TRUE(client.Until([&] { return Prepared() == epoch - 6; }));
    // One log serves both rounds too. A count of 1 each time means that the load at tier 1 wrote
    // the line and the one at tier 2 added none.
    EXPECT_EQ(log.Count("QZ_ENTRY_V180_SCENE_READY"), 1) << tier;
    ++epoch;
  }
}

TEST_F(Entering, AClearedWorldIsLoadedAnew) {
  Tell("playing", 7);
  ASSERT_TRUE(client.Until([&] { return Load().WorldShows(); }));
  // The server goes on saying "playing" with the same epoch, so the client itself must notice that
  // the world is gone and load it again.
  client.game.ClearPresentedWorld();
  client.Frames(1);
  EXPECT_FALSE(Load().WorldShows());
  EXPECT_TRUE(client.Until([&] { return Load().WorldShows(); }));
}

TEST_F(Entering, AGameThatWasSwitchedOffLoadsTheWorldAnew) {
  Tell("playing", 7);
  client.Frames(8);
  ASSERT_TRUE(Load().Loading());
  client.game.SetEnabled(false);
  client.Frames(2);
  client.game.SetEnabled(true);
  EXPECT_TRUE(client.Until([&] { return Load().WorldShows(); }));
}

TEST_F(Entering, TheWorldGoesWithTheGame) {
  Tell("playing", 7);
  ASSERT_TRUE(client.Until([&] { return Load().WorldShows(); }));
  // A handle of the test's own, since the game can't be asked for its map once its node is
  // destroyed. It turns false when the map goes.
  const Handle<QzMorvMap> map = client.game.map;
  client.game.GetNode().Destroy();
  client.Frames(1);
  EXPECT_FALSE(map);
  EXPECT_EQ(client.session->calls.back(), "disconnect()");
}

TEST_F(Entering, SigningOutEndsTheLoad) {
  Tell("world-loading", 7);
  client.Frames(8);
  client.game.LeaveLoginSession();
  client.Seconds(1);
  EXPECT_FALSE(Load().WorldCoveredV139());
  EXPECT_FALSE(client.game.map);
  EXPECT_EQ(client.game.Stage(), "idle");
  // A load that ran on after the sign-out would have reported its world within that second.
  EXPECT_EQ(Prepared(), 0);
}

TEST_F(Entering, SigningOutEndsTheSessionAndThenTheWorld) {
  Tell("playing", 7);
  ASSERT_TRUE(client.Until([&] { return Load().WorldShows(); }));
  client.session->calls.clear();
  const LogCapture after;
  client.game.LeaveLoginSession();
  client.Frames(1);
  EXPECT_EQ(client.session->calls, std::vector<std::string>{"disconnect()"});
  std::vector<std::string> told;
  // Keeps the part of each line before the first space, so the comparison covers which lines come
  // and in what order, not their details. The map is released after the login is cancelled.
  for (const LogLine& line : after.Lines()) told.push_back(line.text.substr(0, line.text.find(' ')));
  EXPECT_EQ(told, (std::vector<std::string>{"QZ_MORV_WORLD_TEXTURES_RELEASED", "QZ_MORV_LOGIN_CANCELLED",
                                            "QZ_MORV_MAP_RELEASED"}));
}

TEST_F(Entering, AFailureIsToldAndLeadsBack) {
  Tell("world-loading", 7, 1);  // nowhere
  ASSERT_TRUE(client.Until([&] { return Load().Failed(); }));
  client.Frames(2);
  EXPECT_TRUE(client.Shows("A betöltés nem fejezhető be"));
  EXPECT_FALSE(Load().Loading());
  // The failure outlasts the stages that follow, even another "world-loading" with the same epoch.
  // Only the button leads out of it.
  for (const char* stage : {"loading", "world-loading", "playing"}) {
    Tell(stage, 7, 1);
    client.Frames(4);
  }
  EXPECT_TRUE(client.Shows("A betöltés nem fejezhető be")) << "a stage in between changes nothing";
  EXPECT_TRUE(log.Has("QZ_V094_WORLD_LOAD"));
  client.Press("Vissza");
  client.Frames(2);
  EXPECT_EQ(client.game.Stage(), "idle");
}

TEST_F(Entering, AFailureIsToldInThePlayersLanguage) {
  client.game.language = "en";
  Tell("world-loading", 7, 1);  // nowhere
  ASSERT_TRUE(client.Until([&] { return Load().Failed(); }));
  client.Frames(2);
  // The position in the text is the one that Tell sent: x is the 1 above, y is villageY. Changing
  // that constant means changing this text.
  EXPECT_TRUE(client.Shows(
      "This map's Morv content package is still missing.\nTechnical map position: 1, 274800. Your "
      "character stays where it is."));
}

TEST_F(Entering, DamagedContentEndsTheLoad) {
  const ScratchFolder downloaded;
  // A lone brace can't be parsed, so the load ends with FormatError. The file sits in the
  // downloaded content, which is used before what came with the application.
  ContentFolder(downloaded / "world").Write("height-v079/surfaces.json", "{");
  client.Download(downloaded / "");

  Tell("world-loading", 7);
  ASSERT_TRUE(client.Until([&] { return Load().Failed(); }));
  client.Frames(2);
  EXPECT_FALSE(Load().Loading());
  EXPECT_TRUE(log.Has("QZ_V094_WORLD_LOAD_FAILED type=FormatError"));
  EXPECT_TRUE(client.Shows("A pálya betöltése megszakadt. Visszaléphetsz a karakterválasztóba."));

  std::filesystem::remove(downloaded / "world/height-v079/surfaces.json");
  // The assets are set up again once the damaged file is gone. Epoch 8 then loads, so a failure
  // doesn't outlive the world it belongs to.
  client.game.assets->Initialize(true);
  Tell("world-loading", 8);
  EXPECT_TRUE(client.Until([&] { return Prepared() == 1; })) << "the next world can be loaded";
}

TEST_F(Entering, AnEntryThatStallsEndsAtTheSignIn) {
  Tell("world-loading", 7);
  ASSERT_TRUE(client.Until([&] { return Prepared() == 1; }));
  client.engine.SetPaused(true);
  client.engine.clock.Advance(60);
  client.engine.SetPaused(false);
  client.Frames(1);
  // The minute of the pause doesn't count, so after 25 seconds the client still waits. Six more
  // take the wait past 30 seconds, and it ends at the sign-in with a message that says why.
  client.Seconds(25);
  EXPECT_EQ(client.game.Stage(), "world-loading") << "the player was away, and waited for nothing";
  client.Seconds(6);  // and the server never lets the player in
  EXPECT_EQ(client.game.Stage(), "idle");
  EXPECT_EQ(client.game.ui->messageText,
            "A pálya betöltése túl sokáig tartott. Visszaléptünk a bejelentkezéshez. A karaktered helye nem "
            "változott.");
}

}  // namespace
