/*
 * Drives a whole client with handmade world documents and checks which figures game.actors shows,
 * and how. Among logs in, puts the player into the village and waits until the world shows. A test
 * then changes `world`, hands it over with Tell, lets frames or seconds pass and asks Find or All.
 * Where arrivals are counted frame by frame, the document goes through session->Says instead. Some
 * tests put damaged files in front of the packaged ones and have the assets read again.
 */
#include "actors/actors.h"

#include <gtest/gtest.h>
#include <malloc.h>

#include <filesystem>

#include "assets/actor_layers.h"
#include "assets/fixed_effects.h"
#include "assets/native_assets.h"
#include "companions/practice_world.h"
#include "engine/base/log.h"
#include "engine/scene/scene.h"
#include "models/original_model.h"
#include "models/player_deaths.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "tests/engine/device/scratch_folder.h"
#include "tests/support/logged_in.h"
#include "tests/support/models.h"
#include "tools/content_maker/content_folder.h"

namespace {

// A player in the practice village, among whom the test wants.
struct Among : LoggedIn {
  explicit Among(std::vector<QzActorSnapshot> others = {}) {
    world.main = QzActorSnapshot{.id = 1, .type = ActorType::player, .x = villageX, .y = villageY};
    world.actors = std::move(others);
    Tell();
    Until([this] { return game.WorldShows(); });
  }

  void Tell() { Adopt(WriteRecord(world)); }
  bool Shown(int64_t id) { return game.actors->Find(id); }

  QzWorldSnapshot world{.stage = "playing", .worldEpoch = 7};
};

QzActorSnapshot Visitor(int64_t id, float metresAway) {
  // Places in documents are in hundredths of a metre: 5 m away is 500 more in x.
  return {.id = id, .type = ActorType::player, .x = villageX + metresAway * 100, .y = villageY};
}

TEST(Actors, ThoseNearbyAreShown) {
  // Visitors 2 and 3 are shown, at 5 and 130 m, and 4 at 151 m isn't. With the player that makes
  // three.
  Among client({Visitor(2, 5), Visitor(3, 130), Visitor(4, 151), Visitor(1, 10)});
  EXPECT_EQ(client.game.actors->All().size(), 3u) << "the player's own id counts once";
  EXPECT_FALSE(client.Shown(4));
  EXPECT_EQ(client.game.actors->Own()->node->Position(), client.game.local);
  EXPECT_NEAR(client.game.actors->Find(2)->node->Position().x, client.game.local.x + 5, 0.01);

  // 3 goes because the document leaves it out, and 2 because it is now 200 m away, though still
  // listed.
  client.world.actors = {Visitor(2, 200), Visitor(4, 20)};
  client.Tell();
  EXPECT_TRUE(client.Shown(4));
  EXPECT_EQ(client.game.actors->All().size(), 2u);
}

TEST(Actors, TheTargetComesFirstAndThenTheNearest) {
  Among client;
  // The higher the number, the nearer: 2 stands at 18 m, 9 at 11 m, 10 at 10 m and 11 at 9 m. So
  // 2, the farthest, can come among the first only as the target, together with 11; the next frame
  // brings 10 and 9.
  for (int id = 2; id < 12; ++id) client.world.actors.push_back(Visitor(id, static_cast<float>(20 - id)));
  client.world.targetVid = 2;
  client.session->Says("tick", client.world);
  while (client.game.actors->All().size() < 3) client.Frames(1);
  EXPECT_TRUE(client.Shown(2) && client.Shown(11));
  client.Frames(1);
  EXPECT_TRUE(client.Shown(10) && client.Shown(9));
}

TEST(Actors, ACrowdComesOverSeveralFrames) {
  Among client;
  for (int id = 2; id < 32; ++id) client.world.actors.push_back(Visitor(id, static_cast<float>(id)));
  client.session->Says("tick", client.world);
  // Only the player is there at first. At no more than two a frame the 30 visitors need at least
  // 15 frames, and 20 must be enough.
  size_t before = 1;
  for (int frame = 0; frame < 20; ++frame) {
    client.Frames(1);
    const size_t now = client.game.actors->All().size();
    EXPECT_LE(now, before + 2);
    before = now;
  }
  EXPECT_EQ(before, 31u);
}

TEST(Actors, WhoeverGoesLeavesNothingBehind) {
  Among client;
  client.Seconds(5);  // until the last far tree stands
  int64_t id = 2;
  const auto visit = [&] {
    // Each visitor gets a new number, so that anything kept by number would pile up.
    for (int i = 0; i < 10; ++i) client.world.actors.push_back(Visitor(id++, static_cast<float>(5 + i)));
    client.Tell();
    client.Frames(5);
    EXPECT_EQ(client.game.actors->All().size(), 11u);
    client.world.actors.clear();
    client.Tell();
    // The recorded calls would otherwise grow from round to round and count as memory left behind.
    client.session->calls.clear();
  };
  for (int round = 0; round < 30; ++round) visit();  // by then all that is kept on purpose is there
  const size_t nodes = client.engine.scene.NodeCount(), memory = mallinfo2().uordblks;
  for (int round = 0; round < 100; ++round) visit();
  EXPECT_EQ(client.engine.scene.NodeCount(), nodes);
  // 100 rounds bring 1000 visitors, so less than 50 bytes may remain for each.
  EXPECT_LT(mallinfo2().uordblks, memory + 50'000);
}

TEST(Actors, TheSameGlowInTwoPlacesShinesOnce) {
  QzActorSnapshot one = Visitor(2, 5), two = Visitor(3, 6);
  one.shiningKnown = two.shiningKnown = true;
  one.shining = {armourGlows.first};
  two.shining = {armourGlows.first, armourGlows.first};
  Among client({one, two});
  EXPECT_EQ(client.game.actors->Find(2)->worn.size(), 1u);
  EXPECT_EQ(client.game.actors->Find(3)->worn.size(), 1u);
}

TEST(Actors, OthersWalkOnBetweenTwoDocuments) {
  QzActorSnapshot walker = Visitor(2, 5);
  walker.path = {
      .known = true, .fromX = villageX, .fromY = villageY, .toX = villageX, .toY = villageY + 1000};
  walker.path->durationMs = 2000;
  Among client;
  client.world.actors = {walker};
  client.Tell();
  client.session->Says("tick", "");
  client.Frames(5);
  const Node& node = *client.game.actors->Find(2)->node;
  // The way is 1000 units, or 10 m, in 2 s: 5 m a second, which is 0.167 m a frame at 30 frames a
  // second. The frames measured here end before the walk does.
  for (int frame = 0; frame < 30; ++frame) {
    const Vec3 before = node.Position();
    client.Frames(1);
    EXPECT_NEAR(node.Position().z - before.z, 10.0 / 2 / 30, 0.01);
  }
}

TEST(Actors, OneThatFailsDoesNotStopTheOthers) {
  const ScratchFolder downloaded;
  // Damages the heights of one piece of the ground, so that the figures at 60 and 70 m fail while
  // the one at 20 m doesn't.
  ContentFolder(downloaded / "world/maps/kelvor2_map_a1").Write("chunks/002001/height.raw", "damaged");
  Among client;
  client.Download(downloaded / "");

  const LogCapture log;
  // A new epoch makes the client load the world again, now with the damaged file.
  client.world.worldEpoch = 8;
  client.world.actors = {Visitor(2, 60), Visitor(3, 70), Visitor(4, 20)};
  client.Tell();
  ASSERT_TRUE(client.Until([&] { return client.game.WorldShows(); }));
  // Long enough for three tries each: the waits are 0.5 and then 1 s, and the one after that isn't
  // over yet.
  client.Seconds(3);
  EXPECT_TRUE(client.Shown(4));
  EXPECT_FALSE(client.Shown(2));
  EXPECT_EQ(log.Count("QZ_ACTOR_PENDING race=0 type=InvalidDataError"), 2 * 3) << "at 0, 0.5 and 1.5 s";
}

TEST(Actors, AFixedShapeStandsInUntilTheModelCanBeBuilt) {
  const ScratchFolder downloaded;
  const ContentFolder dog(downloaded / "actors/base/101");
  // The model itself can't be read, but the simpler shape beside it can.
  dog.Write("model.gr2", "damaged");
  dog.Write("fallback.qzs", TriangleModel("models/warrior/body.tga"));
  Among client;
  client.Download(downloaded / "");

  const LogCapture log;
  client.world.actors = {Visitor(2, 5)};
  client.world.actors[0].type = ActorType::monster;
  client.world.actors[0].race = 101;
  client.Tell();
  const Actor* shown = client.game.actors->Find(2);
  EXPECT_TRUE(shown->renderable && !shown->model);
  EXPECT_TRUE(log.Has("QZ_MORV_MODEL_FALLBACK race=101 static=True reason="));
  EXPECT_FLOAT_EQ(shown->nameHeight, 2.3f) << "over its top";

  client.world.actors[0].dead = true;
  client.Tell();
  client.Seconds(5);
  EXPECT_FALSE(client.Shown(2)) << "its corpse has lain long enough";
  client.world.actors[0].dead = false;
  client.Tell();
  EXPECT_TRUE(client.Shown(2));

  // With the damaged file gone and the assets read anew, the real model replaces the shape without
  // a new document.
  std::filesystem::remove(dog.Path("model.gr2"));
  client.game.assets->Initialize(true);
  client.Seconds(2);
  EXPECT_TRUE(client.game.actors->Find(2)->model);
}

TEST(Actors, AVisibleFigureNeverGivesWayToOneThatCannotBeSeen) {
  const ScratchFolder downloaded;
  Among client;
  client.updates->On("activeRoot", [&] { return downloaded / ""; });
  const auto damage = [&](const std::string& file) {
    ContentFolder(downloaded / "").Write(file, "damaged");
    client.game.assets->Initialize(true);
  };
  damage("appearance/weapons/sword.gr2");  // without it he isn't complete, and is built again
  client.world.actors = {Visitor(2, 5)};
  client.world.actors[0].parts = {0, 19};
  client.Tell();
  const Handle<Node> shown = client.game.actors->Find(2)->node;

  const LogCapture log;
  damage("models/warrior/model.gr2");
  client.Seconds(2);
  EXPECT_TRUE(log.Has("QZ_MORV_MODEL_FALLBACK race=0 static=False"));
  // A failed rebuilding must leave the old figure in place; the same node shows that nothing was
  // exchanged.
  EXPECT_EQ(client.game.actors->Find(2)->node.Get(), shown.Get());
  EXPECT_TRUE(client.game.actors->Find(2)->model);
}

TEST(Actors, TheDeadLieForAWhile) {
  Among client({Visitor(2, 5), Visitor(3, 6), Visitor(4, 7)});
  for (QzActorSnapshot& actor : client.world.actors) actor.dead = true;
  client.world.actors[0].type = client.world.actors[1].type = ActorType::monster;
  client.world.actors[0].race = client.world.actors[1].race = 101;
  client.Tell();
  client.world.actors.erase(client.world.actors.begin());  // the server forgets some at once
  client.Tell();
  client.Seconds(1);
  EXPECT_TRUE(client.Shown(2) && client.Shown(3));
  client.Seconds(6);
  EXPECT_FALSE(client.Shown(2) || client.Shown(3));
  EXPECT_TRUE(client.Shown(4)) << "players lie until they get up";

  // Since 2 was erased, the first entry is 3, whose corpse had gone although the document still
  // listed it as dead.
  client.world.actors[0].dead = false;
  client.Tell();
  EXPECT_TRUE(client.Shown(3)) << "it lives again";
}

TEST(Actors, EachEmotionIsShownOnce) {
  Among client({Visitor(2, 5), Visitor(3, 6)});
  const auto clip = [&](int64_t id) {
    return client.game.actors->Find(id)->model->Playback().PlaybackClip();
  };
  QzSystems systems;
  systems.social224.emplace();
  systems.community226.emplace();
  // In each event the second value is the number of the figure and the last one the emotion, which
  // also names the clip.
  systems.emoteEvents = {
      {1, 9, 0, 1}, {2, 2, 0, 1}, {3, 3, 0, 77}};  // nobody, a greeting, and one without a clip
  client.session->Says("systems", systems);
  client.Seconds(0.5);
  EXPECT_EQ(clip(2), "motions/emotions/0/1.gr2");
  EXPECT_EQ(clip(3).find("emotions"), std::string::npos);
  client.Seconds(4);
  EXPECT_EQ(clip(2).find("emotions"), std::string::npos) << "the documents repeat it";
}

TEST(Actors, AMountMayBeGoneForAMoment) {
  Among client({Visitor(2, 5)});
  const auto rides = [&](uint32_t mount) {
    client.world.actors[0].mountVnum = mount;
    client.Tell();
    return bool(client.game.actors->Find(2)->mount);
  };
  constexpr uint32_t horse = 20203;
  ASSERT_TRUE(rides(horse));
  const Handle<Node> figure = client.game.actors->Find(2)->node;
  // A missing mount is kept for a short while, so right after this document the horse is still
  // there. The 0.3 s further down are longer than that.
  EXPECT_TRUE(rides(0));
  EXPECT_TRUE(rides(horse));
  EXPECT_EQ(client.game.actors->Find(2)->node.Get(), figure.Get()) << "nothing was built anew";
  rides(0);
  client.Seconds(0.3);
  EXPECT_FALSE(client.game.actors->Find(2)->mount);
}

TEST(Actors, WhoFliesWithThePlayerIsThereAllTheWay) {
  Among client({Visitor(2, 1)});
  client.world.main->mountVnum = client.world.actors[0].mountVnum = seasonSleigh;
  client.Tell();
  QzSystems systems;
  systems.social224.emplace();
  systems.community226.emplace();
  systems.season259.emplace();
  // The player is the pilot and 2 the passenger. The world document puts 2 a metre away, but
  // during the flight it must have exactly the player's place, high above the ground.
  systems.season259->rides = {
      {.pilot = 1, .passenger = 2, .elapsed = 40'000, .x = villageX, .y = villageY, .rx = 6000, .ry = 4000}};
  client.session->Says("systems", systems);
  client.Seconds(1);
  const Actor* passenger = client.game.actors->Find(2);
  ASSERT_TRUE(passenger);
  EXPECT_GT(client.game.local.y, 150);
  EXPECT_EQ(passenger->node->Position(), client.game.local);
}

TEST(Actors, RidersFallWithTheirMounts) {
  Among client({Visitor(2, 5), Visitor(3, 6)});
  client.world.actors[0].mountVnum = 20203;
  client.Tell();
  // The mount was told in a document of its own, so that it is there when its rider dies.
  for (QzActorSnapshot& actor : client.world.actors) actor.dead = true;
  client.Tell();
  const Actor &rider = *client.game.actors->Find(2), &walker = *client.game.actors->Find(3);
  EXPECT_TRUE(rider.mount->DeathMotionStarted());
  EXPECT_EQ(rider.model->BodyOffset().y, 0) << "not in the saddle any more";
  EXPECT_TRUE(rider.model->DeathClip().starts_with(playerDeathFolder));
  // DeathClip tells the two deaths apart, while the walker's PlaybackClip keeps the common name.
  EXPECT_NE(rider.model->DeathClip(), walker.model->DeathClip());
  EXPECT_EQ(walker.model->Playback().PlaybackClip(), "models/warrior/dead.gr2") << "as sounds know it";
}

}  // namespace
