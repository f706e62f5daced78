/*
 * Drives the client with touches, mouse and keys in the practice village and checks picking, the
 * stick, the run lock and the camera. Touching waits until the smith and the stone exist, since
 * PixelOf needs their nodes. Stroke plays a whole finger gesture, and TargetByTheServer reads the
 * world state after giving the answer time to come. Pixels count y upwards, so a positive y pushes
 * the stick forward.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "actors/actors.h"
#include "control/control.h"
#include "engine/device/preferences.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "tests/support/in_the_village.h"
#include "ui/panels.h"
#include "world/world_projection.h"

namespace {

constexpr int64_t smith = 2, stone = 8;  // in the practice village
constexpr Vec2 openWorld{640, 500};      // pixels, on a screen of the canvas's size

struct Touching : InTheVillage {
  Touching() {
    Until([this] { return game.actors->Find(smith) && game.actors->Find(stone); });
  }
  // The result depends on the camera, so turn the view and run a frame before asking.
  Vec2 PixelOf(int64_t id) {
    const Vec3 chest = game.actors->Find(id)->node->Position() + Vec3(0, 1.1f, 0);
    return Vec2(QzWorldProjection::ScreenPoint(*game.view, chest));
  }
  int64_t TargetByTheServer() {
    Seconds(0.2);
    return game.state->targetVid;
  }
  void Stroke(Vec2 from, Vec2 way, double seconds) {
    engine.input.TouchDown(0, from);
    Frames(1);
    engine.input.TouchMove(0, from + way);
    Seconds(seconds);
    engine.input.TouchUp(0);
    Frames(2);
  }
};

TEST(Picking, NeedsATapOnAStoneOrMonster) {
  struct Case {
    const char* what;
    int64_t at;
    Vec2 way;
    double seconds;
    int64_t target;
  };
  const Case cases[] = {
      {"a tap", stone, {0, 0}, 0.1, stone},           {"a trembling finger", stone, {0, 11}, 0.3, stone},
      {"turning the camera", stone, {40, 0}, 0.1, 0}, {"a finger that rests", stone, {0, 0}, 0.6, 0},
      {"the smith", smith, {0, 0}, 0.1, 0},
  };
  for (const Case& c : cases) {
    Touching client;
    if (c.at == smith) client.game.control->Look(-60, 34);
    client.Frames(1);
    // The stroke starts short of the target by its own length and ends on it. A finger that
    // trembles over 11 pixels still taps, 40 pixels turn the camera, and 0.6 s is too long for a
    // tap.
    client.Stroke(client.PixelOf(c.at) - c.way, c.way, c.seconds);
    EXPECT_EQ(client.TargetByTheServer(), c.target) << c.what;
  }
}

TEST(Picking, TurningTheCameraAndBackPicksNothing) {
  Touching client;
  const Vec2 pixel = client.PixelOf(stone);
  client.engine.input.TouchDown(0, pixel);
  // The finger ends where it began, so its net way is 0; having been 40 pixels away is what must
  // rule it out.
  for (const float away : {40.0f, 0.0f}) {
    client.Frames(1);
    client.engine.input.TouchMove(0, pixel + Vec2(away, 0));
  }
  client.Frames(1);
  client.engine.input.TouchUp(0);
  client.Frames(1);
  client.Stroke(pixel, {0, 0}, 0);
  EXPECT_EQ(client.TargetByTheServer(), 0) << "nor does a tap right after it";
  // Together with the 0.2 s inside TargetByTheServer, about half a second has passed since the
  // ignored tap.
  client.Seconds(0.3);
  client.Stroke(pixel, {0, 0}, 0);
  EXPECT_EQ(client.TargetByTheServer(), stone);
}

TEST(Picking, WorksWithTheMouse) {
  Touching client;
  client.engine.input.MouseMove(client.PixelOf(stone));
  client.engine.input.MouseDown();
  client.Frames(1);
  // Read before the button is released and without waiting: the mouse picks on the press, and the
  // server's answer must then keep the target.
  EXPECT_EQ(client.game.state->targetVid, stone) << "at once";
  EXPECT_EQ(client.TargetByTheServer(), stone);
}

TEST(Picking, HousesHideWhoIsBehind) {
  Touching client;
  client.game.control->Look(92, 12);  // a house fills the view
  client.engine.input.KeyDown(Key::W);
  client.Seconds(6);
  client.engine.input.KeyUp(Key::W);
  // Counting requests shows that nothing was even asked, which an unchanged target would not.
  const auto before = client.server->Calls("target");
  client.Stroke(openWorld, {0, 0}, 0.1);
  EXPECT_EQ(client.server->Calls("target"), before);
}

constexpr Vec2 stick{103.5f, 199.5f}, runLock{103.5f, 394};  // pixels

TEST(Walking, OnlyAVisibleLockKeepsTheCharacterRunning) {
  for (const bool trayOpen : {false, true}) {
    Touching client;
    client.Seconds(0.5);
    if (trayOpen) client.Press("›");
    client.Stroke(stick, {0, 60}, 0.2);
    EXPECT_FALSE(client.game.control->Walking());
    client.engine.input.TouchDown(0, stick);
    // The thumb first pushes the stick and then slides up onto the lock. With the tray open, the
    // same way must leave the character standing.
    for (const Vec2& to : {stick + Vec2(0, 60), runLock}) {
      client.engine.input.TouchMove(0, to);
      client.Frames(2);
    }
    client.engine.input.TouchUp(0);
    client.Frames(2);
    EXPECT_EQ(client.game.control->Walking(), !trayOpen);
  }
}

// What has just gone keeps taps from what lay below. A thumb that stays down means the stick.
TEST(Walking, BeginsAsSoonAsAWindowHasClosed) {
  Touching client;
  OpenPanel("Beállítások");
  client.Seconds(0.5);
  TryCloseJourneyPanel();
  client.Frames(1);
  client.engine.input.TouchDown(0, stick);
  client.engine.input.TouchDown(1, {1147, 155});
  client.Frames(1);
  client.engine.input.TouchMove(0, stick + Vec2(0, 60));
  client.Seconds(0.3);
  EXPECT_TRUE(client.game.control->Walking());
  EXPECT_TRUE(client.game.control->ManualAttackPressed());
}

TEST(Camera, TurnsAsFastAsThePlayerLikes) {
  Touching client;
  // 9 is held to 1.6, so 100 pixels turn the camera by 14, 7 and 22.4 degrees.
  for (const auto& [chosen, factor] : {std::pair{1.0f, 1.0f}, {0.5f, 0.5f}, {9.0f, 1.6f}}) {
    client.engine.preferences.SetFloat("QzCameraSensitivityV062", chosen);
    client.game.control->ReadPreferences();
    const float before = client.game.control->Yaw();
    client.Stroke(openWorld, {100, 0}, 0.1);
    EXPECT_NEAR(client.game.control->Yaw() - before, 14 * factor, 0.01) << chosen;
  }
}

TEST(Camera, NeverLooksOutOfTheOwnFigure) {
  Touching client;
  client.WalkTo({-30, 1.5f});  // up to a house
  // Counts the visible parts of the own figure. With the wall at the camera's side the whole
  // figure has to vanish, and it must come back afterwards.
  const auto seen = [&](float yaw) {
    client.game.control->Look(yaw, 34);
    client.Frames(1);
    const auto parts = client.game.actors->Own()->node->FindBelow<MeshRenderer>();
    return std::ranges::count_if(parts, &MeshRenderer::Enabled);
  };
  EXPECT_GT(seen(280), 0) << "from the square";
  EXPECT_EQ(seen(100), 0) << "from the wall";
  EXPECT_GT(seen(280), 0);
}

TEST(Walking, GoesOnWhileTheInventoryIsOpen) {
  Touching client;
  // Places are in centimetres, so more than 10 in 0.3 s counts as a walk.
  const auto walks = [&] {
    const Vec2 before = client.game.control->ServerPlace();
    client.Seconds(0.3);
    return glm::distance(before, client.game.control->ServerPlace()) > 10;
  };
  client.engine.input.KeyDown(Key::W);
  EXPECT_TRUE(walks());
  client.Press(Key::I);
  ASSERT_EQ(client.game.panel, "Leltár");
  EXPECT_TRUE(walks());
  client.engine.input.KeyUp(Key::W);
  EXPECT_FALSE(walks());
  // Pressing W anew has no effect while the inventory is open. The key is still down when the
  // panel closes, and then it counts.
  client.engine.input.KeyDown(Key::W);
  EXPECT_FALSE(walks()) << "only what was held goes on";
  client.Press(Key::I);
  EXPECT_TRUE(walks());
  client.Press(Key::C);
  EXPECT_FALSE(walks()) << "other panels want the player's attention";
}

}  // namespace
