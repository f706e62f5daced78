/*
 * Plays riding through a whole client in the village: using the seal, sitting, running, striking
 * and getting off. Rider gathers the shortcuts for this. Requests are answered only while the
 * client's time advances, so the tests alternate between an action and Seconds or Until. The later
 * tests check single rules of button, camera, motion and season ride without a client.
 */
#include <gtest/gtest.h>

#include "actors/actors.h"
#include "actors/mount_camera_anchor.h"
#include "actors/mount_requests.h"
#include "actors/mounts.h"
#include "companions/item_list.h"
#include "engine/base/log.h"
#include "engine/scene/scene.h"
#include "hud/dismount_button.h"
#include "inventory/inventory.h"
#include "models/original_model.h"
#include "models/rider_motions.h"
#include "session/inventory_document.h"
#include "session/season_policy.h"
#include "session/skills_document.h"
#include "tests/engine/device/scratch_folder.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"
#include "tools/content_maker/content_folder.h"
#include "ui/panels.h"

namespace {

struct Rider : InTheVillage {
  const Actor& Own() { return *game.actors->Own(); }
  float SeatHeight() { return Own().model->BodyOffset().y; }
  MountRequests& Requests() { return *game.actors->riding; }
  // Waits for the inventory, which isn't there at once after the start. The seal must be among the
  // items, since the result of the search is used unchecked.
  QzItemState Seal() {
    Until([this] { return bool(game.inventory); });
    return *std::ranges::find(game.inventory->items, practice_items::horseSeal, &QzItemState::vnum);
  }
  // The second gives the answer time to arrive, so callers can look at the mount right afterwards.
  void UseSeal() {
    EXPECT_TRUE(Requests().UseMountSeal(Seal()));
    Seconds(1);
  }
};

TEST(Riding, ThePlayerSitsInTheSaddleAndRunsFaster) {
  Rider client;
  const auto pace = [&] {
    const Vec3 from = client.game.local;
    client.engine.input.KeyDown(Key::W);
    client.Seconds(1);
    client.engine.input.KeyUp(Key::W);
    // The player comes to rest before the distance is taken, so the next measurement doesn't begin
    // with leftover speed.
    client.Seconds(0.5);
    return glm::distance(from, client.game.local);
  };
  const float onFoot = pace();
  client.UseSeal();
  EXPECT_NEAR(client.SeatHeight(), 1.3f, 0.15f);
  EXPECT_GT(pace(), onFoot * 1.3f);

  EXPECT_TRUE(client.game.session->SystemAction("mount_unmount", {}));
  client.Seconds(1.5);
  EXPECT_FALSE(client.Own().mount);
  EXPECT_EQ(client.SeatHeight(), 0);
}

TEST(Riding, WhoseMountIsMissingStandsAndKeepsTheirFigure) {
  const ScratchFolder downloaded;
  // A file that can't be read as a model takes the horse's place, so each attempt to load it
  // fails.
  ContentFolder(downloaded / "actors/morv_mount/horse").Write("model.gr2", "damaged");
  Rider client;
  client.Download(downloaded / "");
  // Must listen before the seal is used, or the first message at 0 s would be lost.
  const LogCapture log;
  client.UseSeal();
  // The node's address is compared two seconds later: had the failed mount caused the figure to be
  // built anew, it would differ.
  const Node* figure = client.Own().node.Get();
  client.Seconds(2);
  EXPECT_FALSE(client.Own().mount);
  EXPECT_EQ(client.SeatHeight(), 0);
  EXPECT_EQ(client.Own().node.Get(), figure);
  EXPECT_EQ(log.Count("QZ_MORV_MOUNT_VISUAL_PENDING race=20203"), 3) << "at 0, 0.5 and 1.5 s";
}

TEST(Riding, BladesMeetDogsFromTheSaddle) {
  Rider client;
  client.WalkTo({0, 30});
  client.UseSeal();
  // The dog is remembered by its id, because a later search by race could find another one.
  const int64_t dog = std::ranges::find(client.game.state->actors, 101, &QzActorSnapshot::race)->id;
  const auto life = [&] {
    return std::ranges::find(client.game.state->actors, dog, &QzActorSnapshot::id)->hp;
  };
  const int64_t before = life();
  TapOn(client, dog);
  EXPECT_TRUE(client.Until([&] { return life() < before; }));
  // The clip's path shows that the blow was chosen for a rider, and the mount has to play its own
  // part at the same time.
  EXPECT_NE(client.game.skills->meleeClip.find("/horse_"), std::string::npos);
  EXPECT_TRUE(client.Own().mount->StrikePlaying());
}

TEST(MountRequests, WaitForTheirAnswerOneByOne) {
  Rider client;
  EXPECT_FALSE(client.Requests().RequestDismount());
  EXPECT_TRUE(client.Requests().UseMountSeal(client.Seal()));
  // While the first request waits for its answer a second one is refused, not queued.
  EXPECT_FALSE(client.Requests().UseMountSeal(client.Seal()));
  EXPECT_TRUE(client.Until([&] { return !client.Requests().Active(); }));
  EXPECT_TRUE(client.Requests().Rides());

  client.Requests().TapOwnMount();
  client.Seconds(1);
  // A second after the first tap this one counts as a new first tap. The next follows at once and
  // makes the pair that asks to dismount.
  client.Requests().TapOwnMount();
  EXPECT_FALSE(client.Requests().Active()) << "those were two taps";
  client.Requests().TapOwnMount();
  EXPECT_TRUE(client.Requests().Active());
  EXPECT_TRUE(client.Until([&] { return !client.Requests().Rides(); }));
}

TEST(MountRequests, EndAfterEightSecondsOfSilence) {
  Rider client;
  client.WalkTo({0, 30});
  // Read before the tap, so that a change proves a blow has begun since.
  const int serial = client.game.skills->meleeSerial;
  TapOn(client, std::ranges::find(client.game.state->actors, 101, &QzActorSnapshot::race)->id);
  EXPECT_TRUE(client.Until([&] { return client.game.skills->meleeSerial != serial; }));
  EXPECT_TRUE(client.Requests().UseMountSeal(client.Seal()));  // nobody mounts during a blow
  // The request is still open after 7.5 s and given up by 8.5 s, so the limit lies between the
  // two.
  client.Seconds(7.5f);
  EXPECT_TRUE(client.Requests().Active());
  client.Seconds(1);
  EXPECT_FALSE(client.Requests().Active());
  EXPECT_FALSE(client.Requests().Rides());
}

TEST(MountPanel, LeavesNoMountBehind) {
  Rider client;
  // Called for its wait alone: the panel needs the inventory to list the seal.
  client.Seal();
  OpenPanel("Hátasok");
  client.Seconds(1);
  client.Press(client.game.items->ItemName(practice_items::horseSeal));
  client.Seconds(1);
  ASSERT_TRUE(client.engine.scene.Find("Qz modellnézet"));
  TryCloseJourneyPanel();
  client.Frames(1);
  EXPECT_FALSE(client.engine.scene.Find("Qz modellnézet")) << "it would stand in the next preview";
}

TEST(MountButton, StandsWhereThereIsRoom) {
  const Rect experience{200, 680, 100, 37}, safe{0, 0, 1280, 720};
  const auto before = [&](float x) {
    // Experience ends at x = 300, and the button goes between there and x.
    return QzMountHudPlacement::Between(experience, {x, 670, 50, 50}, safe);
  };
  // A gap of 21 is too small. At 22 the button gets its least width of 16 with 3 on each side.
  EXPECT_EQ(before(321).width, 0);
  EXPECT_EQ(before(322).width, 16);
  // In the gap of 66 the button stays at 38 wide and is centred: 333 - 19 = 314.
  EXPECT_EQ(before(366).x, 314);
  EXPECT_EQ(before(366).width, 38);
}

TEST(MountCamera, RisesSmoothlyAndJumpsInANewWorld) {
  constexpr int horse = 20203;
  QzMountCameraAnchor camera;
  EXPECT_EQ(camera.Sample(1, 5, 0, 0, 0.03), 0);
  // After 0.1 s the camera has risen about 55% of the way, 1.1 of 2.
  EXPECT_NEAR(camera.Sample(1, 5, horse, 2, 0.1), 2 * 0.55f, 0.02f);
  const float height = camera.Sample(1, 5, horse, 2, 0);
  // A time that isn't a number moves the camera no more than a time of 0 does, and the height
  // stays usable.
  EXPECT_EQ(camera.Sample(1, 5, horse, 2, NAN), height);
  EXPECT_EQ(camera.Sample(2, 5, horse, 20, 0.03), 15) << "no higher, but at once";
  EXPECT_EQ(QzMountCameraAnchor::BindHeight(INFINITY), 1.7f);
}

TEST(RiderMotion, OnBoardsPeopleDoWhatTheyDoOnFoot) {
  const std::string rides = "appearance/combos-v063/2/horse_bow/combo_01.gr2";
  EXPECT_EQ(QzRiderMotionPolicy::BoardCandidates(rides, 2, 0).at(0),
            "appearance/combos-v063/2/bow/combo_01.gr2");
  // The path belongs to race 2, so race 3 gets no candidates from it.
  EXPECT_TRUE(QzRiderMotionPolicy::BoardCandidates(rides, 3, 0).empty());
  const auto timing = QzRiderMotionPolicy::TryTiming(1, 2, 1, 0.25f, 10);
  ASSERT_TRUE(timing);
  EXPECT_EQ(timing->rate, 2);
  // At double rate the 0.25 s that have passed are 0.5 s of the clip. Of the one second 0.75 s
  // remain, hence the end at 10.75.
  EXPECT_EQ(timing->sampleSeconds, 0.5f);
  EXPECT_EQ(timing->end, 10.75);
  EXPECT_FALSE(QzRiderMotionPolicy::TryTiming(1, 0.001f, 1, 0, 10));
}

TEST(SeasonRide, LeadsHighAndBackToWhereItBegan) {
  EXPECT_NEAR(glm::length(Vec3(QzSeasonPolicy259::Frame(0, 90, 6000, 4000))), 0, 0.01f);
  EXPECT_NEAR(QzSeasonPolicy259::Frame(40, 0, 6000, 4000).z, 15400, 1);
  Vec4 before = QzSeasonPolicy259::Frame(0, 30, 6000, 4000);
  // Steps of 0.1 s cover the whole ride of 80 s. A jump anywhere, such as between two sections,
  // would exceed 600 cm in one step.
  for (float t = 0.1f; t <= 80; t += 0.1f) {
    const Vec4 now = QzSeasonPolicy259::Frame(t, 30, 6000, 4000);
    EXPECT_LT(glm::distance(Vec3(before), Vec3(now)), 600) << t;  // cm
    before = now;
  }
  // Sums of 0.1f needn't end exactly on 80, so the return is measured less strictly than the
  // start.
  EXPECT_NEAR(glm::length(Vec3(before)), 0, 1);
}

}  // namespace
