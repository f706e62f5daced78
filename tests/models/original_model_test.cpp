/*
 * Plays whole models in a small engine and checks which motion they show and when. The figures and
 * their clips are written as files, opened, and loaded by a model, which then runs frame by frame.
 * Files written later count after the next Open. Most clips lift the body by 1 m each second, so
 * its height tells which second of the clip is on the screen. The log and the revision numbers
 * show what can't be seen in the pose: missing clips, restarts and repeated work.
 */
#include "models/original_model.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "tests/models/small_figure.h"

namespace {

struct ModelTest : testing::Test {
  Figures figures;
  LogCapture log;

  // How far its present clip has lifted it, in m: as many as seconds of the clip.
  static float Lifted(QzMorvOriginalModel& model) { return model.PreviewBodyBounds225()->Low().y; }
  // The name of the clip tells what was chosen; Lifted tells how far it has come.
  static std::string Clip(const QzMorvOriginalModel& model) { return model.Playback().PlaybackClip(); }
};

}  // namespace

TEST_F(ModelTest, HoldsItsWeaponInTheHandsThatItsSideNames) {
  figures.Write("two/model.gr2",
                WriteFigure({.bones = {{"equip_right"}, {"equip_left"}}, .parts = Man().parts}));
  figures.Open();
  // The fifth child is a second sword: side 2 fills both hands, and the other sides fill one.
  for (auto [side, parts] : {std::pair{0, 4u}, {1, 4u}, {2, 5u}, {3, 4u}}) {
    auto& model = figures.Add({.basePath = "two/", .weapon = "sword.gr2", .side = side});
    EXPECT_EQ(model.GetNode().Children().size(), parts) << side;
    EXPECT_TRUE(model.AppearanceComplete);
    EXPECT_EQ(model.PreviewBodyBounds225()->High().y, 2);
  }
  // This figure has no second hand to hold anything. It keeps the one sword, counts as incomplete
  // and says so once in the log.
  auto& oneHanded = figures.Add({.basePath = "man/", .weapon = "sword.gr2", .side = 2});
  EXPECT_FALSE(oneHanded.AppearanceComplete);
  EXPECT_EQ(oneHanded.GetNode().Children().size(), 4u);
  EXPECT_EQ(log.Count("QZ_WEAPON_PENDING"), 1);
}

TEST_F(ModelTest, LeavesNothingBehind) {
  auto& model = figures.Add();
  const int revision = model.Playback().PlaybackRevision();
  EXPECT_NE(FailureOf([&] { model.Load({.basePath = "nobody/"}); }), "");
  EXPECT_FALSE(model.Loaded());
  // The failed load must still raise the revision, so that whoever remembers the old one sees that
  // its motion is gone.
  EXPECT_GT(model.Playback().PlaybackRevision(), revision);
  EXPECT_EQ(model.Playback().SampledPlaybackRevision(), -1);
  figures.engine.Frame();
  EXPECT_TRUE(model.GetNode().Children().empty());

  model.Load({.basePath = "man/"});
  model.GetNode().Destroy();
  // The open files are counted after the frame that follows Destroy, when the node has had time to
  // go.
  figures.engine.Frame();
  EXPECT_EQ(figures.OpenHandles(), 0);
}

TEST_F(ModelTest, WaitsAndWalks) {
  auto& model = figures.Add();
  EXPECT_EQ(Clip(model), "man/wait.gr2");
  figures.Seconds(0.5);
  EXPECT_NEAR(Lifted(model), 0.5f, 0.001f);
  const int revision = model.Playback().PlaybackRevision();
  // Standing still while already waiting must not start the clip again; the revision would rise if
  // it did.
  model.Moving(false);
  EXPECT_EQ(model.Playback().PlaybackRevision(), revision);  // it goes on

  model.Rate = 2;
  model.Moving(true);
  EXPECT_TRUE(model.LocomotionPlaying());
  figures.Seconds(0.3);
  // Twice the rate: 0.3 s show the clip at second 0.6.
  EXPECT_NEAR(Lifted(model), 0.6f, 0.001f);
  model.Moving(false);
  EXPECT_EQ(Clip(model), "man/wait.gr2");
  EXPECT_EQ(log.Count("QZ_MORV_MOTION_PENDING"), 0);
}

TEST_F(ModelTest, WaitsInSeveralWaysWhenItIsNoPlayer) {
  figures.Write("man/wait1.gr2", WriteFigure(Lift(0.5f)));
  figures.Open();
  auto& model = figures.Add();
  // The settings of an NPC belong to the folder it was loaded from; another one is an error and
  // not a silent mismatch.
  EXPECT_EQ(FailureOf([&] { model.ConfigureNpc({"dog/", {100}}); }), "NPC motion root mismatch.");
  // Two ways to wait with equal weights, for wait and wait1, and a figure that may run.
  model.ConfigureNpc({"man/", {50, 50}, true});
  std::map<std::string, int> seen;
  for (int i = 0; i < 40; ++i) {
    figures.Seconds(0.5);
    model.Moving(false);
    ++seen[Clip(model)];
  }
  // The draw is by chance, so the limit is far below the even share of 20 in 40 looks.
  EXPECT_GT(seen["man/wait.gr2"], 5);
  EXPECT_GT(seen["man/wait1.gr2"], 5);
  model.Melee("man/attack.gr2", 1, 0);
  model.Moving(true);
  EXPECT_EQ(Clip(model), "man/attack.gr2");
  // The strike lasts 0.5 s. The wish to move was kept meanwhile, so the run begins with no further
  // call.
  figures.Seconds(0.6);
  EXPECT_EQ(Clip(model), "man/run.gr2");

  model.ConfigureNpc({"man/", {100}});  // it can't run
  model.Moving(true);
  EXPECT_FALSE(model.LocomotionPlaying());
}

TEST_F(ModelTest, IsPosedOnceAFrame) {
  auto& model = figures.Add();
  figures.engine.Frame();
  const int samples = model.Playback().NativePoseSamplesV172();
  // The frame has posed the model already, so asking for the pose again must not compute it a
  // second time.
  model.SampleMotionNowV133();
  EXPECT_EQ(model.Playback().NativePoseSamplesV172(), samples);
  figures.engine.Frame();
  EXPECT_EQ(model.Playback().NativePoseSamplesV172(), samples + 1);
}

TEST_F(ModelTest, IsShownAnewOnceOneCanSeeADifference) {
  figures.Write("slow/model.gr2", WriteFigure(Man()));
  // The hip rises from 1 m to 4 m in 10 s, or 0.3 m a second.
  figures.Write("slow/wait.gr2",  // by 1 cm each frame
                WriteFigure({.seconds = 10, .tracks = {{"hip", {{0, {0, 1, 0}}, {10, {0, 4, 0}}}}}}));
  figures.Open();
  figures.engine.scene.AddNode("eye").Add<Camera>();
  // At 5 m a change of 1 cm is worth an upload in each frame. At 20 m the mesh waits until 3 cm
  // have come together, so 12 frames make 4 uploads.
  for (auto [distance, uploads] : {std::pair{5, 12u}, {20, 4u}}) {
    auto& model = figures.Add({.basePath = "slow/"});
    model.GetNode().SetPosition({0, 0, distance});
    figures.Seconds(0.3);  // a clip begins with each of its poses
    const Mesh& mesh = *model.GetNode().Children()[0]->Find<MeshRenderer>()->mesh;
    const auto uploadsIn = [&](int frames) {
      const unsigned before = mesh.VertexRevision();
      for (int frame = 0; frame < frames; ++frame) figures.engine.Frame();
      return mesh.VertexRevision() - before;
    };
    EXPECT_EQ(uploadsIn(12), uploads) << distance;
    uploadsIn(1);
    // The model at 20 m would otherwise hold small changes back; a new action must not wait for
    // that.
    model.Melee("man/attack.gr2", 1, 0.1f);
    EXPECT_EQ(uploadsIn(1), 1u);  // a strike is seen at once
  }
}

TEST_F(ModelTest, ShowsEverySecondPoseWhenItIsFarAwayInACrowd) {
  figures.engine.scene.AddNode("eye").Add<Camera>();
  std::map<int, const Mesh*> meshes;  // by distance in m
  for (int distance : {5, 20}) {
    auto& model = figures.Add();
    model.GetNode().SetPosition({0, 0, distance});
    meshes[distance] = model.GetNode().Children()[0]->Find<MeshRenderer>()->mesh.Get();
  }
  const auto uploadsIn12 = [&](int distance) {
    const unsigned since = meshes[distance]->VertexRevision();
    for (int frame = 0; frame < 12; ++frame) figures.engine.Frame();
    return meshes[distance]->VertexRevision() - since;
  };
  // The usual clip lifts by more than 3 cm a frame, enough to be shown from 20 m. So nothing is
  // held back yet, and what is saved below comes from the crowd.
  EXPECT_EQ(uploadsIn12(20), 12u);
  for (int i = 0; i < 130; ++i) figures.Add().GetNode().SetPosition({0, 0, -50});
  EXPECT_EQ(uploadsIn12(5), 12u);
  // Half of the 12 frames, while the near one above keeps them all.
  EXPECT_EQ(uploadsIn12(20), 6u);
}

TEST_F(ModelTest, ItsBodyMayHoldTheOnlyMotion) {
  Figure wing = Man();
  // The body file gets a motion of its own, as its folder has no clip for waiting.
  wing.seconds = 1;
  wing.tracks = Lift(1).tracks;
  figures.Write("wing.gr2", WriteFigure(wing));
  figures.Open();
  auto& model = figures.Add({.basePath = "wings/", .body = "wing.gr2"});
  ASSERT_TRUE(model.Melee("man/hit.gr2", 1, 0));
  figures.Seconds(0.5);
  EXPECT_EQ(Clip(model), "wing.gr2");  // again, after what it did once
  // The missing clip is looked for again after the strike, but it is reported once.
  EXPECT_EQ(log.Count("QZ_MORV_MOTION_PENDING source=wings/wait.gr2"), 1);
}

TEST_F(ModelTest, DoesNothingForEverThatItDoesOnce) {
  figures.Write("stone/model.gr2", WriteFigure(Man()));  // it has no clip for waiting
  figures.Open();
  // With no clip to go back to, the last pose of the hit has to stay. The hit lasts 0.4 s and must
  // neither repeat nor count as still playing.
  auto& stone = figures.Add({.basePath = "stone/"});
  ASSERT_TRUE(stone.HitReaction("man/hit.gr2", 0));
  for (int i = 0; i < 3; ++i) {
    figures.Seconds(0.5);
    stone.Moving(false);
    EXPECT_NEAR(Lifted(stone), 0.4f, 0.001f);
  }
  EXPECT_FALSE(stone.OneShotPlaying());
}

TEST_F(ModelTest, StrikesWithTheFirstClipThatItHas) {
  auto& model = figures.Add();
  model.AttackRate = 2;
  // The argument is how long ago the strike began. At rate 2 the clip of 0.5 s takes 0.25 s.
  ASSERT_TRUE(model.Attack(0.05f));
  EXPECT_TRUE(log.Has("QZ_MORV_MELEE_STARTED source=man/attack.gr2 duration=0.250"));
  EXPECT_TRUE(model.ActionPlaying());
  figures.Seconds(0.1);
  // 0.05 s before the start and 0.1 s since, at twice the speed, give second 0.3.
  EXPECT_NEAR(Lifted(model), 0.3f, 0.001f);
  model.Moving(true);
  EXPECT_EQ(Clip(model), "man/attack.gr2");
  figures.Seconds(0.2);
  EXPECT_EQ(Clip(model), "man/run.gr2");
  // An age equal to the length leaves nothing to show, so it is refused and the run goes on.
  EXPECT_FALSE(model.Attack(0.25f));  // it would be over
  EXPECT_EQ(Clip(model), "man/run.gr2");
}

TEST_F(ModelTest, KnowsWhatMayInterruptWhat) {
  enum Deed { Nothing, Emotion, Strike, Hit, Knock, Dying };
  // Starts a deed at age 0 and tells whether the model accepted it.
  const auto begin = [](QzMorvOriginalModel& model, Deed deed) {
    switch (deed) {
      case Nothing:
        return true;
      case Emotion:
        return model.Play("man/rise.gr2", false, 0);
      case Strike:
        return model.Melee("man/attack.gr2", 1, 0);
      case Hit:
        return model.HitReaction("man/hit.gr2", 0);
      case Knock:
        return model.Knock223("man/fly.gr2", "man/rise.gr2", 0);
      case Dying:
        return model.Death(0);
    }
    return false;
  };
  struct Case {
    Deed first;
    bool hit, knock;  // may follow
  };
  // A strike can't be broken by a hit but can by a knock. An emotion or a knock gives way to
  // neither. Death follows on everything, even on itself, where the call merely succeeds again.
  for (const Case& c : {Case{Nothing, true, true},
                        {Emotion, false, false},
                        {Strike, false, true},
                        {Hit, true, true},
                        {Knock, false, false},
                        {Dying, false, false}}) {
    for (auto [second, follows] : {std::pair{Hit, c.hit}, {Knock, c.knock}, {Dying, true}}) {
      // A new model for each pair, since the first deed would otherwise still be at work in the
      // next one.
      auto& model = figures.Add();
      ASSERT_TRUE(begin(model, c.first)) << c.first;
      EXPECT_EQ(begin(model, second), follows) << c.first << " then " << second;
    }
  }
}

TEST_F(ModelTest, WalkingCutsOnlyAHitShort) {
  auto& model = figures.Add();
  model.Moving(true);
  ASSERT_TRUE(model.HitReaction("man/hit.gr2", 0));
  // Stopping leaves the hit alone; only a wish to walk on cuts it short.
  model.Moving(false);
  EXPECT_EQ(Clip(model), "man/hit.gr2");
  model.Moving(true);
  EXPECT_EQ(Clip(model), "man/run.gr2");
}

TEST_F(ModelTest, GetsUpAfterAKnock) {
  auto& model = figures.Add();
  // A knock that began more than 2 s ago is too old to be shown.
  EXPECT_FALSE(model.Knock223("man/fly.gr2", "man/rise.gr2", 2.01f));
  ASSERT_TRUE(model.Knock223("man/fly.gr2", "man/rise.gr2", 0));
  // By now the flight is over and the second clip has taken its place. Both count as one knock, so
  // moving can't interrupt the getting up either.
  figures.Seconds(0.4);
  model.Moving(true);
  EXPECT_EQ(Clip(model), "man/rise.gr2");
  EXPECT_TRUE(model.KnockMotionActive223());
  figures.Seconds(0.6);
  model.Moving(true);
  EXPECT_EQ(Clip(model), "man/run.gr2");
  EXPECT_FALSE(model.KnockMotionActive223());

  ASSERT_TRUE(model.Knock223("man/fly.gr2", "man/rise.gr2", 0));
  // Loading in the middle of a knock must clear it, or the new body would still be held by the old
  // one's motion.
  model.Load({.basePath = "man/"});
  EXPECT_FALSE(model.KnockMotionActive223());
}

TEST_F(ModelTest, DiesOnceAndStaysDown) {
  figures.Write("ghost/model.gr2", WriteFigure(Man()));
  figures.Open();
  auto& ghost = figures.Add({.basePath = "ghost/"});
  EXPECT_FALSE(ghost.Death(0));
  figures.Write("ghost/dead.gr2", WriteFigure(Lift(1)));
  figures.Open();
  // The clip is there now, but the failure is remembered for a moment, so that a missing file
  // isn't looked for in every frame.
  EXPECT_FALSE(ghost.Death(0));  // it waits half a second
  figures.Seconds(0.6);
  EXPECT_TRUE(ghost.Death(0));

  auto& model = figures.Add();
  EXPECT_TRUE(model.Death(0));
  EXPECT_EQ(model.DeathDuration, 2);
  figures.Seconds(2.5);
  EXPECT_NEAR(Lifted(model), 2, 0.001f);
  const int samples = model.Playback().NativePoseSamplesV172();
  model.Moving(true);
  figures.Seconds(1);
  // Dying again succeeds without starting over: the height stays at the last second of the clip,
  // and no new pose is computed.
  EXPECT_TRUE(model.Death(0));
  EXPECT_NEAR(Lifted(model), 2, 0.001f);
  EXPECT_EQ(model.Playback().NativePoseSamplesV172(), samples);  // a corpse costs nothing
}

TEST_F(ModelTest, EndsAStrikeEarly) {
  auto& model = figures.Add();
  EXPECT_FALSE(model.ReleaseEquipmentMelee231());
  model.Melee("man/attack.gr2", 1, 0);
  // The strike is named by its clip, so a late release meant for another one can't end it.
  EXPECT_FALSE(model.ReleaseFinishedMeleeV138("man/hit.gr2"));
  EXPECT_TRUE(model.ReleaseFinishedMeleeV138("man/attack.gr2"));
  // Back to waiting at once, though no time of the strike has passed.
  EXPECT_EQ(Clip(model), "man/wait.gr2");
}

TEST_F(ModelTest, TellsItsPlaces) {
  figures.Write("appearance/weapon-types-v110.tsv", "10\t0\n");
  figures.Open();
  auto& model = figures.Add({.basePath = "man/", .weapon = "sword.gr2"});
  model.GetNode().SetPosition({5, 0, 0});
  EXPECT_FALSE(model.WeaponSocketTransform("equip_right_hand"));
  // The weapon's number, 10, is looked up in the table written above; before this call no socket
  // is known.
  model.ConfigureCombat(4, 10, 0);
  EXPECT_FALSE(model.AppearanceComplete);  // three tables are missing
  EXPECT_FALSE(model.WeaponSocketTransform("equip_left_hand"));
  EXPECT_FALSE(model.BoneTransform("tail"));

  model.SetBodyTransform(glm::translate(Mat4(1), Vec3(0, 2, 0)));
  // The socket is told relative to the node, so the node's x of 5 isn't in it. Its height is 1 m
  // plus the 2 m of the body.
  EXPECT_EQ(Vec3((*model.WeaponSocketTransform("equip_right_hand"))[3]), Vec3(0.75f, 3, 0));
  EXPECT_EQ(model.FlyTargetWorldV129()->y, 3);
  EXPECT_EQ(model.GetNode().Children()[0]->Position(), Vec3(5, 2, 0));
  Mat4 flat(1);
  // An axis of length 0 leaves no direction to turn to, so the matrix must be ignored as a whole.
  flat[1] = Vec4(0);
  model.SetBodyTransform(flat);
  EXPECT_EQ(model.BodyOffset(), Vec3(0, 2, 0));  // as before

  const auto trace = model.WeaponTraceEndpoints(false);
  ASSERT_TRUE(trace);
  // The trace is in the world, where the model's x is mirrored: 5 - 0.75 = 4.25.
  EXPECT_EQ(trace->hilt, Vec3(4.25f, 3, 0));
  EXPECT_EQ(trace->tip.y, 4);
  EXPECT_FALSE(model.WeaponTraceEndpoints(true));
  // The ends of the blade are known at all times, but a trace is due only during a strike.
  EXPECT_FALSE(model.WeaponTraceActive());
  model.Melee("man/attack.gr2", 1, 0);
  figures.engine.Frame();
  EXPECT_TRUE(model.WeaponTraceActive());
}

TEST_F(ModelTest, ShakesForAMoment) {
  auto& model = figures.Add();
  // Sets the same body transform ten times and takes the largest shift, as a single one might
  // happen to be small.
  const auto shift = [&] {
    float most = 0;
    for (int i = 0; i < 10; ++i) {
      model.SetBodyTransform(Mat4(1));
      most = std::max(most, glm::length(model.GetNode().Children()[0]->LocalPosition()));
    }
    return most;
  };
  EXPECT_EQ(shift(), 0);
  model.BattleShake();
  EXPECT_GT(shift(), 0);
  EXPECT_LT(shift(), 0.16f);
  // The shake ends by itself, and the body returns exactly to its place.
  figures.Seconds(0.2);
  EXPECT_EQ(shift(), 0);
}
