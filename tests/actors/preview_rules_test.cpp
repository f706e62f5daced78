/*
 * Checks what previews rest on without drawing a picture: where the camera stands, how a finger
 * turns the orbit, when a choice may be loaded, and what a wearer looks like with an item tried
 * on. The framing tests project a box's corners through a real camera, the others work on plain
 * values. Orbit and request gate keep state between calls, so the order of calls within their
 * tests matters.
 */
#include <gtest/gtest.h>

#include "actors/appearance_preview.h"
#include "actors/preview_framing.h"
#include "actors/preview_request_gate.h"
#include "actors/studio_orbit.h"
#include "actors/studio_subject.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/scene/scene.h"

namespace {

// A camera of a panel, and a box that stands on the ground.
struct Framed : testing::Test {
  Engine engine{{.draw = false, .time = Clock::Mode::Steady}};
  Camera& camera = engine.scene.AddNode("eye").Add<Camera>();
  // Centre and half sizes: the box reaches from y = 0 to y = 2. It stands away from the origin, so
  // a camera that merely aimed at the origin would fail.
  Bounds box{{3, 1, 5}, {0.5f, 1, 0.25f}};

  Framed() { camera.fieldOfView = 30; }
};

TEST_F(Framed, TheWholeFigureIsInThePicture) {
  // A narrow picture is limited by its width and a broad one by its height, so both directions are
  // tried.
  for (const float aspect : {0.4f, 1.0f, 2.5f})
    for (const bool podium : {false, true}) {
      camera.aspect = aspect;
      (podium ? QzEntryPreviewFraming::FitOnPodium : QzEntryPreviewFraming::Fit)(camera, box, 1);
      for (const Vec3& corner : {box.Low(), box.High()}) {
        const Vec3 at = camera.WorldToViewport(corner);
        EXPECT_TRUE(at.x > 0 && at.x < 1 && at.y > 0 && at.y < 1) << aspect << ' ' << at.x << ' ' << at.y;
        EXPECT_GT(at.z, camera.nearest);
        EXPECT_LT(at.z, camera.farthest);
      }
      if (!podium) continue;
      // The middle of the box's underside, here (3, 0, 5). On a podium it must stay at the same
      // place in the picture whatever the aspect.
      const Vec3 feet = camera.WorldToViewport(box.center - Vec3(0, box.extents.y, 0));
      EXPECT_NEAR(feet.x, 0.5f, 0.001f);
      EXPECT_NEAR(feet.y, 0.04f, 0.001f);
    }
}

TEST_F(Framed, AnOrbitShowsAllOfItFromEverySide) {
  const QzSubject258 subject = QzSubject258::FromBounds(box);
  QzOrbit258 orbit;
  for (int step = 0; step < 12; ++step) {
    // Twelve turns of 30° make a full circle. Each pair of pitches adds up to -15°, so the view
    // also drifts towards its lowest pitch.
    orbit.Turn(30, step % 2 ? -40.0f : 25.0f);
    orbit.Frame(camera, subject, 0.7f);
    for (int corner = 0; corner < 8; ++corner) {
      // The three bits of the number choose the side on each axis, which gives all eight corners.
      // Two opposite ones wouldn't do once the view is tilted.
      const Vec3 side(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1);
      const Vec3 at = camera.WorldToViewport(box.center + box.extents * side);
      EXPECT_TRUE(at.x > 0 && at.x < 1 && at.y > 0 && at.y < 1) << orbit.Yaw << ' ' << orbit.Pitch;
    }
  }
}

TEST(Orbit, FollowsTheFingerThatHoldsIt) {
  const Rect stage{100, 100, 600, 400};
  QzOrbit258 orbit;
  EXPECT_FALSE(orbit.Begin(1, {700, 200}, stage)) << "its right edge is outside";
  EXPECT_TRUE(orbit.Begin(1, {100, 100}, stage));
  EXPECT_FALSE(orbit.Begin(2, {200, 200}, stage)) << "a finger is there already";
  orbit.Move(2, {400, 200}, stage);
  EXPECT_EQ(orbit.Yaw, 0);
  orbit.Move(1, {400, 100}, stage);
  // Half a degree for each pixel: 300 pixels to the right give 150°.
  EXPECT_FLOAT_EQ(orbit.Yaw, 150);
  orbit.Move(1, {900, 9000}, stage);
  // Another 500 pixels add 250°, and 400° wraps round to 40°. The pitch doesn't wrap: 8900 pixels
  // down end at -16°.
  EXPECT_FLOAT_EQ(orbit.Yaw, 40);
  EXPECT_EQ(orbit.Pitch, -16);
  // A finger that doesn't hold the orbit can't release it either, so the next Begin is still
  // refused.
  orbit.End(2);
  EXPECT_FALSE(orbit.Begin(2, {200, 200}, stage));
  orbit.End(1);
  EXPECT_TRUE(orbit.Begin(2, {200, 200}, stage));
  // At a scale of 2 this would be 1400 by 1000. Both sides shrink by about 0.865, which keeps
  // their ratio and leaves just under 1024 * 1024 pixels.
  EXPECT_EQ(QzOrbit258::Target({0, 0, 700, 500}, 2), IVec2(1212, 865));
}

TEST(PreviewRequest, WaitsUntilTheChoiceRests) {
  QzPreviewRequestGate gate;
  EXPECT_TRUE(gate.Observe("a", 10, 100));
  EXPECT_FALSE(gate.Take("a", 10.2, 101)) << "only one frame has passed";
  EXPECT_FALSE(gate.Observe("a", 10.11, 103));
  // Another choice starts the wait again, here at 10.1. After 0.1 s it is too early, after 0.13 s
  // and six frames it may be taken.
  EXPECT_TRUE(gate.Observe("b", 10.1, 104));
  EXPECT_FALSE(gate.Take("b", 10.2, 110));
  EXPECT_FALSE(gate.Take("a", 11, 110));
  EXPECT_TRUE(gate.Take("b", 10.23, 110));
  EXPECT_FALSE(gate.Take("b", 12, 200)) << "once is enough";
}

TEST(Appearance, AnItemIsTriedOnWhereItBelongs) {
  // Four parts are known here, but a look that was tried on has six, so missing ones are filled
  // with 0.
  QzActorSnapshot wearer{.race = 3, .parts = {11, 12, 0, 14}};
  const auto item = [](int type, int sub, std::vector<int> values = {}, int mount = 0) {
    return QzPreviewFactsV167{.ready = true,
                              .vnum = 500,
                              .type = type,
                              .sub = sub,
                              .mountRace = mount,
                              .values = std::move(values)};
  };
  const struct {
    const char* what;
    QzPreviewFactsV167 item;
    std::vector<int> parts;  // empty: it can't be tried on
  } cases[] = {{"armour", item(2, 0), {500, 12, 0, 14, 0, 0}},
               {"a shield", item(2, 1), {}},
               {"a sword", item(1, 3), {11, 500, 0, 14, 0, 0}},
               {"a body costume", item(28, 0), {500, 12, 0, 14, 0, 0}},
               {"a hair costume", item(28, 1, {0, 0, 0, 77}), {11, 12, 0, 77, 0, 0}},
               {"a hair costume without a look", item(28, 1), {}},
               {"a sash", item(28, 3), {11, 12, 0, 14, 500, 0}},
               {"an aura", item(28, 4), {11, 12, 0, 14, 0, 500}},
               {"a mount", item(28, 0, {}, 42), {11, 12, 0, 14, 0, 0}},
               {"a potion", item(3, 0), {}},
               {"nothing", {.ready = true}, {}}};
  for (const auto& [what, facts, parts] : cases) {
    const auto tried = QzAppearancePreviewV167::Clone(wearer, facts);
    // No result and an empty list count as the same, which lets the table say that an item is
    // refused.
    EXPECT_EQ(tried ? tried->parts : std::vector<int>(), parts) << what;
  }
  EXPECT_EQ(QzAppearancePreviewV167::Clone(wearer, item(28, 0, {}, 42))->mountVnum, 42u);
  wearer.baseRaceKnown = true;
  wearer.baseRace = 9;
  EXPECT_FALSE(QzAppearancePreviewV167::Clone(wearer, item(1, 3))) << "no player looks like that";
}

TEST(Appearance, CostumesHideWhatIsWornBelow) {
  const QzCharacterSlot character{
      .race = 2, .armor = 11, .hair = 14, .costumeArmor = 500, .costumeHair = 600};
  const QzPreviewFactsV167 body{.ready = true, .vnum = 500, .type = 28, .sub = 0},
      hair{.ready = true, .vnum = 600, .type = 28, .sub = 1, .values = {0, 0, 0, 77}}, nothing{.ready = true};
  EXPECT_EQ(QzAppearancePreviewV167::Selection(character, body, hair, nothing)->parts,
            (std::vector<int>{500, 0, 0, 77, 0, 0}));
  // With the two facts exchanged neither fits its place, so the costumes are passed over and
  // armour 11 and hair 14 are seen again.
  EXPECT_EQ(QzAppearancePreviewV167::Selection(character, hair, body, nothing)->parts,
            (std::vector<int>{11, 0, 0, 14, 0, 0}));
}

}  // namespace
