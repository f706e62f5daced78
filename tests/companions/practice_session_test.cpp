/*
 * Plays whole visits against PracticeSession: logging in, walking, making and deleting characters,
 * and waiting for a slow server. Most requests are answered twice, at once by a return value that
 * says whether they were taken, and later by the snapshot that shows the outcome. The tests
 * therefore let time pass between a request and the check of its effect. Where time matters, the
 * seconds are chosen to fall just before and just after a limit.
 */
#include <limits>

#include "companions/windows_1250.h"
#include "tests/companions/practice_player.h"

TEST(PracticeSession, LeadsIntoTheVillageAndBack) {
  PracticePlayer player;
  ASSERT_TRUE(player.Login());
  player.EnterVillage();
  EXPECT_EQ(player.stages, (std::vector<std::string>{"connecting", "select", "connecting-game",
                                                     "entering-game", "world-loading", "playing"}));
  EXPECT_EQ(player.State().worldEpoch, 1);
  EXPECT_FALSE(player.State().actors.empty());

  EXPECT_EQ(player.Walk(300, 0), "accepted");
  player.Seconds(0.1);
  // Both the snapshot and the movement window have to follow the accepted step, as the next step
  // is measured from there.
  EXPECT_EQ(player.State().main->x, villageX + 300);
  EXPECT_EQ(player.bridge.ReadMovementWindow()->x, villageX + 300);

  EXPECT_TRUE(player.bridge.SystemAction("character_select"));
  player.Seconds(0.1);
  EXPECT_EQ(player.State().stage, "select");
  player.EnterVillage();
  EXPECT_EQ(player.State().worldEpoch, 2);
  EXPECT_EQ(player.State().main->x, villageX + 300);  // where the character was left

  player.bridge.Disconnect();
  ASSERT_TRUE(player.Login("más"));
  EXPECT_EQ(player.State().stage, "error");
  EXPECT_EQ(player.bridge.LastError(),
            "[LC;Hibás felhasználónév vagy jelszó.;Wrong account name or password.]");
}

TEST(PracticeSession, LetsWalkOnlyInsideTheWindow) {
  PracticePlayer player;
  ASSERT_TRUE(player.Login());
  EXPECT_EQ(player.Walk(0, 0), "none");
  EXPECT_TRUE(player.bridge.SelectCharacter(0));
  player.Seconds(1);
  EXPECT_EQ(player.Walk(0, 0), "not_ready");
  EXPECT_FALSE(player.bridge.ReadMovementWindow()->ready);
  player.bridge.MarkWorldPrepared();

  // One step may be 400 long. The refused 401 doesn't count against the rate, since 400 is
  // accepted right after it.
  EXPECT_EQ(player.Walk(401, 0), "step");
  EXPECT_EQ(player.Walk(400, 0), "accepted");
  // This leads to where the character already is, so nothing but the haste can be refused. After
  // 0.1 seconds (400, 400) is fine again, being 400 away from (400, 0).
  EXPECT_EQ(player.Walk(400, 0), "rate");
  player.Seconds(0.1);
  EXPECT_EQ(player.Walk(400, 400), "accepted");
}

TEST(PracticeSession, CreatesAndDeletesCharacters) {
  PracticePlayer player;
  ASSERT_TRUE(player.Login());
  auto create = [&](std::string_view name) {
    EXPECT_TRUE(player.bridge.CreateStarter(2, 5, ToWindows1250(name), 979110, 979100, 170411));
    player.Seconds(0.1);
    EXPECT_FALSE(player.bridge.SelectCharacter(0));  // not before the list is settled
    player.Seconds(2);
  };
  // The request is taken and the name is turned down afterwards. The next name makes the list 2
  // long, so this one has left nothing behind.
  create("vándor");
  EXPECT_EQ(player.State().selection233.rejection235, 1);
  create("Őrző");
  ASSERT_EQ(player.State().characters.size(), 2u);
  // A copy, because the character is still needed when later snapshots have replaced this one.
  const QzCharacterSlot created = player.State().characters[1];
  EXPECT_EQ(created.name, "Őrző");

  auto remove = [&](std::string code) {
    const std::span bytes(reinterpret_cast<uint8_t*>(code.data()), code.size());
    // The 2 is the place given to CreateStarter, not the index in the list, which is 1.
    EXPECT_TRUE(player.bridge.DeleteCharacter(2, created.id, bytes));
    player.Seconds(0.1);
    EXPECT_EQ(player.State().deletion.status, "pending");
    player.Seconds(2);
    return player.State().characters.size();
  };
  // A wrong code is pending like the right one and fails later, with a message and the list
  // unchanged.
  EXPECT_EQ(remove("7654321"), 2u);
  EXPECT_NE(player.State().message, "");
  EXPECT_EQ(remove("1234567"), 1u);
}

// Phones remember what each character has seen.
TEST(PracticeSession, GivesNoCharacterTheNumberOfAnother) {
  const auto numbers = [](Clock::Mode mode) {
    Clock clock(mode);
    PracticeSession server(clock);
    std::vector<int64_t> ids;
    for (const uint8_t account : {'a', 'b'}) {
      const std::span bytes(&account, 1);
      server.Call("login", bytes, bytes, bytes);
      // No engine runs frames here, so the clock is moved by hand before the tick that brings the
      // character list.
      clock.Advance(1);
      clock.BeginFrame();
      ids.push_back(ReadRecord<QzWorldSnapshot>(server.Call<std::string>("tick"))->characters[0].id);
    }
    return ids;
  };
  EXPECT_EQ(numbers(Clock::Mode::Steady), (std::vector<int64_t>{1, 2}));
  EXPECT_GT(numbers(Clock::Mode::Live)[0], 1'700'000'000) << "another run begins with the same numbers";
}

TEST(PracticeSession, CanBeSlowOrSilent) {
  PracticePlayer player;
  const auto server =
      std::static_pointer_cast<PracticeSession>(player.engine.modules.Find("hu.skelna.mobile.ClientNative"));
  ASSERT_TRUE(player.Login());
  player.EnterVillage();
  const auto walked = [&] { return player.State().main->x - villageX; };

  server->lateness = 2;
  player.Seconds(0.1);
  EXPECT_EQ(player.Walk(300, 0), "accepted") << "the module itself knows";
  // The step is 1.8 seconds old after this and still unseen with a lateness of 2. Another 0.3 make
  // it 2.1, and it shows.
  player.Seconds(1.8);
  EXPECT_EQ(walked(), 0);
  player.Seconds(0.3);
  EXPECT_EQ(walked(), 300);

  // With endless lateness no news arrive at all, but the server still takes the step to 500. Once
  // the lateness is 1 again, 1.1 seconds are enough to see it.
  server->lateness = std::numeric_limits<double>::infinity();
  player.Walk(500, 0);
  player.Seconds(60);
  EXPECT_EQ(walked(), 300);
  server->lateness = 1;
  player.Seconds(1.1);
  EXPECT_EQ(walked(), 500) << "it has gone on meanwhile";

  player.bridge.Disconnect();
  // Login waits 1 second and the next line another, longer than the lateness. News of "playing"
  // from before Disconnect would have come by then.
  player.Login();
  player.Seconds(1);
  EXPECT_EQ(player.State().stage, "select") << "news of the last session are of no use";
}
