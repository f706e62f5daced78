/*
 * Checks movement from the arithmetic of single steps up to whole walks through the practice
 * village. The first tests call the movement window, the owned movement and the pinch zoom
 * directly, with values made by hand. The later ones press keys or touch the stick, let time pass
 * and compare what the server was told with what the client shows. ScriptedWalk takes the
 * village's place where a test has to write the server's answers itself. Told gives metres from
 * the village's middle, while server places and windows are in centimetres.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "control/control.h"
#include "control/owned_movement.h"
#include "control/pinch_zoom.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/render/frame_list.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"
#include "tests/support/in_the_village.h"
#include "tests/support/logged_in.h"
#include "tests/support/touches.h"
#include "world/map.h"

namespace {

QzMovementWindow Window() {
  return {.known = true, .ready = true, .worldEpoch = 7, .id = 3, .x = 1000, .y = 2000, .limitCm = 400};
}

TEST(MovementWindow, KeepsStepsInside) {
  struct Case {
    const char* what;
    double away;  // cm from the middle
    float desired, advance;
    bool canSend;
  };
  // Places are in centimetres and steps in metres. Steps end 2 cm before the limit of 400: at 380
  // there are 18 cm left, so 0.5 becomes 0.18. Sending is still allowed at 398.5, half a
  // centimetre further. A step that is no number becomes 0, and a place that is no number also
  // forbids sending.
  const Case cases[] = {
      {"in the middle", 0, 0.5f, 0.5f, true},
      {"near the edge", 380, 0.5f, 0.18f, true},
      {"as far as steps lead", 398, 0.5f, 0, true},
      {"still told", 398.5, 0.5f, 0, true},
      {"outside", 398.6, 0.5f, 0, false},
      {"no step", 0, NAN, 0, true},
      {"nowhere", NAN, 0.5f, 0, false},
  };
  for (const Case& c : cases) {
    EXPECT_NEAR(QzMovementTiming::Advance(Window(), 1000 + c.away, 2000, c.desired), c.advance, 1e-6)
        << c.what;
    EXPECT_EQ(QzMovementTiming::CanSend(Window(), 1000 + c.away, 2000), c.canSend) << c.what;
  }
  QzMovementWindow closed = Window();
  closed.ready = false;
  EXPECT_EQ(QzMovementTiming::Advance(closed, 1000, 2000, 0.5f), 0);
}

TEST(OwnedMovement, TakesEachWordOfTheServerOnce) {
  QzWorldSnapshot state{.stage = "playing", .worldEpoch = 7, .positionRevision = 4};
  state.main = QzActorSnapshot{.id = 3};
  QzOwnedMovement owned;
  bool correction = false;
  EXPECT_FALSE(owned.TakeCorrection(state)) << "it belongs to no world yet";
  // From here on it belongs to epoch 7 and actor 3 and knows revision 4. The unchanged state
  // therefore brings nothing new, while revision 5 counts once.
  owned.Reset(7, 3, 4);
  EXPECT_FALSE(owned.TakeCorrection(state));
  state.positionRevision = 5;
  EXPECT_TRUE(owned.TakeCorrection(state));
  EXPECT_FALSE(owned.TakeCorrection(state));

  QzMovementWindow window = Window();
  EXPECT_FALSE(owned.ObserveWindow(window, state, correction)) << "older than the correction";
  window.positionRevision = 6;
  // The left side runs first and fills in correction, which the right side then reads. The same
  // window seen again is accepted but is no longer a correction.
  EXPECT_TRUE(owned.ObserveWindow(window, state, correction) && correction);
  EXPECT_TRUE(owned.ObserveWindow(window, state, correction) && !correction);

  QzMoveReceipt receipt{
      .known = true, .accepted = true, .reason = "accepted", .serial = 1, .worldEpoch = 7, .id = 3};
  EXPECT_FALSE(owned.Accept(receipt, state)) << "older than the window";
  receipt.positionRevision = 6;
  EXPECT_TRUE(owned.Accept(receipt, state));
  EXPECT_FALSE(owned.Accept(receipt, state)) << "repeated";
  // A fresh serial, so that the refusal comes from the changed epoch and not from repetition.
  receipt.serial = 2;
  state.worldEpoch = 8;
  EXPECT_FALSE(owned.Accept(receipt, state)) << "of another world";
}

TEST(PinchZoom, NeedsTwoFingersOfTheOpenWorld) {
  using Touch = QzPinchZoom::Touch;
  QzPinchZoom pinch;
  const auto down = [](int id, float x, bool eligible) {
    return Touch{.id = id, .x = x, .began = true, .eligible = eligible};
  };
  // The second finger isn't eligible, so no pinch begins, the distance stays 12 and clicks pass.
  const Touch onHud[] = {down(1, 0, true), down(2, 100, false)};
  EXPECT_EQ(pinch.Step(onHud, 12), 12);
  EXPECT_FALSE(pinch.BlocksClick());

  pinch.Reset();
  Touch two[] = {down(1, 0, true), down(2, 100, true)};
  EXPECT_EQ(pinch.Step(two, 12), 12);
  two[0].began = two[1].began = false;
  two[1].x = 200;
  // The gap grew from 100 to 200, so the distance becomes 12 * 100 / 200 = 6. The gap of 10 below
  // leaves it there instead of throwing the camera far away.
  EXPECT_EQ(pinch.Step(two, 12), 6);
  two[1].x = 10;
  EXPECT_EQ(pinch.Step(two, 6), 6) << "too near to say anything";

  two[1].ended = true;
  pinch.Step(two, 6);
  EXPECT_TRUE(pinch.Owns(2)) << "in the frame in which it is lifted";
  // Finger 1 of the old pinch is still down, so a new finger beside it must not start another.
  const Touch another[] = {two[0], down(3, 300, true)};
  pinch.Step(another, 6);
  EXPECT_FALSE(pinch.Owns(3)) << "until all fingers of the last pinch are up";
}

TEST(Walking, TheServerKnowsWhereThePlayerIs) {
  InTheVillage client;
  client.engine.input.KeyDown(Key::W);
  client.Seconds(1);
  client.engine.input.KeyUp(Key::W);
  // Leaves time for the last place to reach the server before it is compared.
  client.Seconds(0.3);
  EXPECT_NEAR(client.Told().x, 0, 0.1);
  EXPECT_NEAR(client.Told().y, 6.75, 0.4)
      << "where the player looks, at one and a half times the usual speed";
  EXPECT_LT(
      glm::distance(client.Told() * 100.0f + Vec2(villageX, villageY), client.game.control->ServerPlace()),
      1);
}

TEST(Walking, AStopIsToldOnce) {
  InTheVillage client;
  client.engine.input.KeyDown(Key::W);
  client.Seconds(1);
  const int walking = client.server->Calls("moveChecked");
  EXPECT_NEAR(walking, 9, 2) << "ten times a second at most";
  client.engine.input.KeyUp(Key::W);
  client.Seconds(1);
  // Two more calls leave room for a move under way and the stop itself. After that the count must
  // stand still.
  EXPECT_LE(client.server->Calls("moveChecked"), walking + 2);
  const int stopped = client.server->Calls("moveChecked");
  client.Seconds(1);
  EXPECT_EQ(client.server->Calls("moveChecked"), stopped);
}

// The world is shown mirrored, so this needs the stick, the walk and the camera to agree.
TEST(Walking, RightOnTheStickIsRightOnTheScreen) {
  InTheVillage client;
  for (const float turn : {0.0f, 100.0f}) {
    client.game.control->Look(turn, 34);
    client.Frames(1);
    // The camera follows the player, so the new place is projected with the matrix from before the
    // walk. A positive x / w then lies right of the middle.
    const Mat4 before = client.game.view->Projection() * client.game.view->View();
    client.engine.input.TouchDown(0, stickMiddle);
    client.Frames(1);
    client.engine.input.TouchMove(0, stickMiddle + Vec2(60, 0));
    client.Seconds(0.5);
    client.engine.input.TouchUp(0);
    client.Frames(2);
    const Vec4 now = before * Vec4(client.game.local, 1);
    EXPECT_GT(now.x / now.w, 0.1f) << turn;
  }
  const Graphics& graphics = client.engine.graphics;
  // Mirroring reverses the winding of triangles, so this view has to swap front and back faces,
  // and the setting must not outlast it.
  const auto* view = std::get_if<ViewList>(&graphics.LastFrame().items.front());
  ASSERT_TRUE(view);
  EXPECT_TRUE(view->facesInverted) << "else the world is seen from its inside";
  EXPECT_FALSE(graphics.invertFaces) << "other cameras aren't mirrored";
}

TEST(Walking, HousesAndTreesStandInTheWay) {
  InTheVillage client;
  client.game.control->Look(92, 34);  // towards the first house of the square
  client.engine.input.KeyDown(Key::W);
  client.Seconds(8);
  // With nothing in the way, 8 s at the 6.75 m/s measured above would lead about 54 m away.
  EXPECT_GT(client.Told().x, 15);
  EXPECT_LT(client.Told().x, 22);
  client.engine.input.KeyUp(Key::W);

  for (const Vec2& place : {Vec2(-2.5f, 5), Vec2(-2.5f, 34)}) client.WalkTo(place);
  EXPECT_NEAR(client.Told().y, 23.8, 1) << "before the first tree on the way to the stream";
}

TEST(Walking, NobodyIsHeldAtTheCornerOfAHouse) {
  InTheVillage client;
  // The walk ends in the middle of the square, so a walker caught on the way round would be left
  // far from (0, 0).
  for (const Vec2& place : {Vec2(0, 6), Vec2(20, 6), Vec2(24, 2), Vec2(0, 0)}) client.WalkTo(place);
  EXPECT_LT(glm::length(client.Told()), 1) << "back on the square";
}

TEST(Walking, ALampPostDoesNotPullTheCameraIn) {
  InTheVillage client;
  for (const Vec2& place : {Vec2(0, 16), Vec2(-3.5f, 16.2f)}) client.WalkTo(place);
  client.game.control->Look(180, 20);  // from behind the lamp
  client.Seconds(1);
  EXPECT_GT(glm::distance(client.game.view->GetNode().Position(), client.game.local), 11);
}

TEST(Walking, VillagersKeepToFreeGround) {
  InTheVillage client;
  // Looks every 0.4 s for 40 s in all, so that villagers are also caught in the middle of their
  // ways.
  for (int i = 0; i < 100; ++i) {
    client.Seconds(0.4);
    for (const QzActorSnapshot& actor : client.game.state->actors)
      EXPECT_FALSE(client.game.map->Blocked(actor.x, actor.y)) << actor.name;
  }
}

TEST(Walking, TheBridgeIsWalkedOverAndNotThrough) {
  InTheVillage client;
  for (const Vec2& place : {Vec2(3, 40), Vec2(7, 50), Vec2(7, 68)}) client.WalkTo(place);
  EXPECT_LT(glm::distance(client.Told(), Vec2(7, 68)), 0.5) << "on the other bank";

  // Now from the bank beside the bridge. On the way to (7, 54.5) the player has to be stopped at
  // about x = 4, with the height unchanged.
  for (const Vec2& place : {Vec2(7, 48), Vec2(0, 50), Vec2(0, 54)}) client.WalkTo(place);
  const float bank = client.game.local.y;
  client.WalkTo({7, 54.5f});
  EXPECT_NEAR(client.Told().x, 4, 0.5) << "against its side";
  EXPECT_NEAR(client.game.local.y, bank, 0.3) << "not up onto it";
}

TEST(Walking, TheLockKeepsThePlayerRunning) {
  InTheVillage client;
  client.engine.input.TouchDown(0, stickMiddle);
  // The thumb goes up in steps and is lifted over the lock, after which the character runs on with
  // no finger down.
  for (const float y : {60.0f, 120.0f, 194.0f}) {
    client.Frames(1);
    client.engine.input.TouchMove(0, stickMiddle + Vec2(0, y));
  }
  client.Frames(2);
  client.engine.input.TouchUp(0);
  client.Seconds(0.5);
  const float before = client.Told().y;
  client.Seconds(0.5);
  EXPECT_GT(client.Told().y, before + 2);

  client.engine.input.TouchDown(1, {900, 400});  // turns the camera meanwhile
  client.Frames(1);
  // Pressing the lock ends the run even while another finger holds the view.
  client.engine.input.TouchDown(2, {103.5f, 393.5f});
  client.Seconds(0.5);
  const float stopped = client.Told().y;
  client.Seconds(0.5);
  EXPECT_EQ(client.Told().y, stopped);
}

// A session whose answers to moves the test writes.
struct ScriptedWalk : LoggedIn {
  ScriptedWalk() {
    QzWorldSnapshot world{.stage = "playing", .worldEpoch = 7};
    world.main = QzActorSnapshot{.id = 3, .x = villageX, .y = villageY, .moveSpeed = 100};
    session->Says("tick", world);
    window = {
        .known = true, .ready = true, .worldEpoch = 7, .id = 3, .x = villageX, .y = villageY, .limitCm = 400};
    session->Says("movementWindow", window);
    Until([this] { return game.WorldShows(); });
    // Forgets the calls made on the way in, so that tests count their own.
    session->calls.clear();
  }
  QzMovementWindow window;
};

TEST(Walking, ARefusedMoveLeadsBack) {
  ScriptedWalk client;
  // The receipt isn't marked as accepted and names another place. The client has to give up its
  // own place and take that one, to within 1 cm.
  client.session->Says(
      "moveChecked",
      QzMoveReceipt{
          .known = true, .reason = "step", .serial = 1, .worldEpoch = 7, .id = 3, .x = 969500, .y = 274700});
  client.engine.input.KeyDown(Key::W);
  client.Until([&] { return client.session->Calls("moveChecked") > 0; });
  EXPECT_LT(glm::distance(client.game.control->ServerPlace(), Vec2(969500, 274700)), 1);
}

TEST(Walking, AFacingThatIsNoNumberBlindsNobody) {
  ScriptedWalk client;
  // 1e39 is more than a float holds (about 3.4e38), so as a float it would be infinite and spoil
  // what is computed from it. The facing has to fall back to 0.
  client.Adopt(R"({"stage": "playing", "worldEpoch": 8,
                   "main": {"id": 3, "x": 969600, "y": 274800, "angle": 1e39}})");
  ASSERT_TRUE(client.Until([&] { return client.game.WorldShows(); }));
  EXPECT_EQ(client.game.control->Facing(), 0);
}

TEST(Camera, StaysAsThePlayerTurnedItInTheNextWorld) {
  ScriptedWalk client;
  client.game.control->Look(30, 40);
  client.engine.input.MouseWheel({0, 9});
  client.Frames(2);
  // The wheel is turned back right before the new world arrives. The camera must already be at its
  // distance when that world shows, and not still on its way.
  client.engine.input.MouseWheel({0, -9});
  client.Adopt(R"({"stage": "playing", "worldEpoch": 8, "main": {"id": 3, "x": 969600, "y": 274800}})");
  ASSERT_TRUE(client.Until([&] { return client.game.WorldShows(); }));
  EXPECT_EQ(client.game.control->Yaw(), 30);
  const Vec3 camera = client.game.view->GetNode().Position();
  EXPECT_GT(glm::distance(camera, client.game.local), 11) << "and at once as far away";
}

TEST(Walking, ALostConnectionLeavesThePlayerTheButtons) {
  ScriptedWalk client;
  client.engine.input.TouchDown(0, stickMiddle);
  client.Frames(1);
  // The connection ends while a finger is still on the stick; lifting it afterwards must not keep
  // the message from showing.
  client.Adopt(R"({"stage": "error", "message": "A kapcsolat megszakadt."})");
  client.engine.input.TouchUp(0);
  client.Frames(2);
  EXPECT_TRUE(client.Shows("A kapcsolat megszakadt."));
}

}  // namespace
