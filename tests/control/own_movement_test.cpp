/*
 * Checks that the client, which moves its figure ahead of the server, ends up where the server has
 * it. MovesServer keeps the one true place, takes or refuses each move and can withhold, delay or
 * correct what it tells. Walk logs a client in to it and steers by key. The tests press keys, let
 * the faults happen, give both sides a moment to settle and then compare places in centimetres.
 * Others use the real map to try walls, a tree and a damaged chunk.
 */
#include "control/own_movement.h"

#include <gtest/gtest.h>

#include <deque>
#include <random>

#include "companions/practice_world.h"
#include "control/control.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "session/world_document.h"
#include "tests/engine/device/scratch_folder.h"
#include "tests/support/client.h"
#include "tests/support/log_in.h"
#include "tools/content_maker/content_folder.h"
#include "world/map.h"

namespace {

// A server that has one player, and as many faults as the test wants.
class MovesServer : public SessionScript {
 public:
  // The panels get empty documents, as these tests are about nothing but movement.
  MovesServer() {
    world.main = QzActorSnapshot{.id = 3, .x = villageX, .y = villageY, .moveSpeed = 100};
    for (const char* panel : {"inventory", "skills", "shop", "letters", "emotions"}) Says(panel, "{}");
  }

  QzWorldSnapshot world{.stage = "playing", .worldEpoch = 7};  // as all others see it
  bool walks = false;                                          // by what the player's client told last
  bool ready = true, answers = true, tellsWindow = true;
  std::string refusal;  // of each move; empty: it takes them
  float limitCm = 400;
  bool late = false;  // its documents are a third of a second old

  Vec2 Place() const { return {world.main->x, world.main->y}; }
  // Raising the revision tells a correction apart from a place that the client has reported
  // itself. The player also counts as standing from here on.
  void Correct(Vec2 way) {
    world.main->x += way.x;
    world.main->y += way.y;
    ++world.positionRevision;
    walks = false;
  }
  // Ends every fault but leaves place, speed and revision alone, so the client has to make good
  // what went wrong before.
  void CalmDown() {
    ready = answers = tellsWindow = true;
    late = false;
    refusal.clear();
    limitCm = 400;
  }

 protected:
  ModuleResult Answer(std::string_view operation, std::span<const ModuleArgument> arguments) override {
    const ModuleResult usual = SessionScript::Answer(operation, arguments);
    if (operation == "tick") {
      // Keeps the last eight documents. A late server hands out the oldest of them, or the very
      // first while there are fewer than eight; the current one is stored all the same.
      documents.push_back(WriteRecord(world));
      if (documents.size() > 8) documents.pop_front();
      return late ? documents.front() : documents.back();
    }
    if (operation == "movementWindow") return tellsWindow ? WriteRecord(Window()) : "";
    if (operation == "moveChecked")
      return Move(std::get<int32_t>(arguments[0]), std::get<int32_t>(arguments[1]),
                  std::get<float>(arguments[2]), std::get<bool>(arguments[3]));
    return usual;
  }

 private:
  // Always describes the present place, even when the documents from tick are late, so the client
  // can hold two different accounts at once.
  QzMovementWindow Window() const {
    return {.known = true,
            .ready = ready,
            .worldEpoch = world.worldEpoch,
            .id = world.main->id,
            .positionRevision = world.positionRevision,
            .x = static_cast<int>(world.main->x),
            .y = static_cast<int>(world.main->y),
            .limitCm = limitCm};
  }

  // A refused move leaves the place as it was and counts as standing, even if the client says that
  // it walks.
  std::string Move(int x, int y, float angle, bool moving) {
    walks = moving && refusal.empty();
    if (refusal.empty()) {
      world.main->x = static_cast<float>(x);
      world.main->y = static_cast<float>(y);
      world.main->angle = angle;
    }
    // The move has been carried out by now; only its receipt is lost. The client has to find out
    // by other means that it was taken.
    if (!answers) return "";
    QzMoveReceipt receipt{.known = true, .accepted = refusal.empty(), .serial = ++moves};
    receipt.reason = refusal.empty() ? "accepted" : refusal;
    receipt.worldEpoch = world.worldEpoch;
    receipt.id = world.main->id;
    receipt.positionRevision = world.positionRevision;
    receipt.x = static_cast<int>(world.main->x);
    receipt.y = static_cast<int>(world.main->y);
    return WriteRecord(receipt);
  }

  int64_t moves = 0;
  std::deque<std::string> documents;
};

struct Walk : Client {
  Walk() {
    engine.modules.Add("hu.skelna.mobile.ClientNative", server);
    Seconds(1);
    LogIn(*game.session);
    Until([this] { return game.WorldShows(); });
  }

  std::shared_ptr<MovesServer> server = std::make_shared<MovesServer>();

  void Run(double seconds) {
    engine.input.KeyDown(Key::W);
    // The rest after letting go gives the last moves time to reach the server and be answered.
    Seconds(seconds);
    engine.input.KeyUp(Key::W);
    Seconds(0.3);
  }
  float Apart() const { return glm::distance(game.control->ServerPlace(), server->Place()); }  // cm
};

// Random short walks at four speeds under seven kinds of faults. After each round the faults
// cease, and within 0.3 seconds both sides must agree to 2 cm and the server must know that the
// player stands.
TEST(OwnMovement, AfterEveryPauseAllAgreeWhereThePlayerIs) {
  using Mood = std::function<void(MovesServer&, unsigned chance)>;
  const std::pair<const char*, Mood> moods[] = {
      {"sound", [](MovesServer&, unsigned) {}},
      {"refuses", [](MovesServer& server, unsigned chance) { server.refusal = chance % 3 ? "" : "rate"; }},
      {"loses answers", [](MovesServer& server, unsigned chance) { server.answers = chance % 3; }},
      {"isn't ready", [](MovesServer& server, unsigned chance) { server.ready = chance % 3; }},
      {"tells no window", [](MovesServer& server, unsigned chance) { server.tellsWindow = chance % 3; }},
      {"narrows the window",
       [](MovesServer& server, unsigned chance) { server.limitCm = chance % 3 ? 400 : 20; }},
      {"corrects, and tells it late",
       [](MovesServer& server, unsigned chance) {
         // Late in about six frames of seven, and in one of ten the player is pushed by up to 100
         // cm along x and 85 along y.
         server.late = chance % 7;
         if (chance % 10 == 0) server.Correct({float(chance % 200) - 100, float(chance % 170) - 85});
       }},
  };
  Walk client;
  MovesServer& server = *client.server;
  // The fixed seed gives the same walks in each run, so a failure can be repeated.
  std::mt19937 random(1);
  for (const auto& [what, mood] : moods)
    for (const int speed : {20, 100, 400, 1100}) {
      SCOPED_TRACE(what + (" at " + std::to_string(speed)));
      server.world.main->moveSpeed = speed;
      // Goes back to the start by a correction, so each speed begins in the same place.
      server.Correct(Vec2(villageX, villageY) - server.Place());
      client.Seconds(0.3);
      float walked = 0;
      for (int round = 0; round < 20; ++round) {
        const Vec2 before = server.Place();
        for (auto steps = 1 + random() % 4; steps > 0; --steps) {
          const Key key = std::array{Key::W, Key::A, Key::S, Key::D}[random() % 4];
          client.engine.input.KeyDown(key);
          // A key is held for 1 to 8 frames, with new luck for the server in each, followed by a
          // rest of 0 to 4.
          for (auto frames = 1 + random() % 8; frames > 0; --frames) {
            mood(server, random());
            client.Frames(1);
          }
          client.engine.input.KeyUp(key);
          client.Frames(static_cast<int>(random() % 5));
        }
        server.CalmDown();
        client.Seconds(0.3);
        EXPECT_LT(client.Apart(), 2);
        EXPECT_FALSE(server.walks);
        walked += glm::distance(before, server.Place());
      }
      // Without this a client that never moves would pass, since it too agrees with the server.
      EXPECT_GT(walked, speed);
    }
}

TEST(OwnMovement, WhomTheServerPutsWhereNobodyCanStandWalksOff) {
  Walk client;
  Vec2 closed = client.server->Place();
  while (!client.game.map->Blocked(closed.x, closed.y)) closed.x += 10;
  // Puts the player 50 cm beyond the first blocked place found. A plain check for blocked ground
  // would hold the player there for ever; walking has to lead out.
  client.server->Correct(closed + Vec2(50, 0) - client.server->Place());
  client.Seconds(0.3);
  client.Run(1);
  EXPECT_GT(glm::distance(client.server->Place(), closed), 100);
}

TEST(OwnMovement, TheDeadStayWhereTheyFell) {
  Walk client;
  // A second movement object, driven directly, shows that the rule lies in the movement itself and
  // not only in the control that normally calls it.
  OwnMovement movement(client.game);
  movement.Place();
  for (const bool dead : {true, false}) {
    client.game.state->main->dead = dead;
    movement.Movement({0, 1});
    EXPECT_NE(movement.localMoving, dead) << "whoever leads the figure";
  }

  constexpr Vec2 stick{103.5f, 199.5f};
  client.engine.input.TouchDown(0, stick);
  // The finger passes 60 up before it reaches the lock at 194, with a frame between, so the drag
  // is seen as steering first.
  for (const float up : {60.0f, 194.0f}) {  // onto the lock, which keeps the player running
    client.Frames(1);
    client.engine.input.TouchMove(0, stick + Vec2(0, up));
  }
  client.Seconds(0.5);
  client.engine.input.TouchUp(0);
  client.server->world.main->dead = true;
  // Three frames let the news of the death arrive before the place of the fall is noted.
  client.Frames(3);
  const Vec2 fell = client.game.control->ServerPlace();
  EXPECT_GT(fell.y, villageY + 100);
  client.Seconds(1);
  client.server->world.main->dead = false;
  // The lock was still on at the time of death. Coming back to life must not set the player
  // running again.
  client.Seconds(1);
  EXPECT_LT(glm::distance(client.game.control->ServerPlace(), fell), 1) << "nor does it run on later";
}

// Starts 2.5 m west and 5 m north of the usual place, with the tree ahead. However long a single
// step gets, the way must end between 15 and 20 m; going further would mean that the trunk was
// stepped over.
TEST(OwnMovement, NoSpeedLeadsThroughATree) {
  Walk client;
  const Vec2 before = client.server->Place() + Vec2(-250, 500);
  for (const int speed : {100, 800, 900, 1000, 1100}) {
    client.server->world.main->moveSpeed = speed;
    client.server->Correct(before - client.server->Place());
    client.Frames(3);
    // At speed 100 one second isn't enough to come to the tree, so that run lasts five.
    client.Run(speed > 100 ? 1 : 5);
    const Vec2 way = client.server->Place() - before;
    EXPECT_GT(way.y, 1500) << speed;
    EXPECT_LT(way.y, 2000) << speed;
  }
}

TEST(OwnMovement, ADamagedPartOfTheMapLosesNobody) {
  const ScratchFolder downloaded;
  ContentFolder(downloaded / "world/maps/kelvor2_map_a1").Write("chunks/002001/height.raw", "damaged");
  Walk client;
  client.Download(downloaded / "");
  // A new epoch makes the client load the world again, this time with the damaged chunk from the
  // download.
  ++client.server->world.worldEpoch;
  client.Frames(3);
  ASSERT_TRUE(client.Until([&] { return client.game.WorldShows(); }));

  const float height = client.game.local.y;
  // 70 m to the east the ground's height can't be read. The place must still follow the server,
  // with the last known height kept and the camera close by.
  client.server->Correct({7000, 0});
  client.Seconds(0.3);
  EXPECT_LT(client.Apart(), 2);
  EXPECT_EQ(client.game.local.y, height) << "the last one that is known";
  EXPECT_LT(glm::distance(client.game.view->GetNode().Position(), client.game.local), 20) << "it follows";
  client.server->Correct({-7000, 0});
  // Back on sound ground, walking has to work as before.
  client.Run(1);
  EXPECT_LT(client.Apart(), 2);
  EXPECT_GT(client.server->Place().y, villageY + 100);
}

}  // namespace
