/*
 * Drives the two automatic fighters, auto attack and stone farming, and checks when they act,
 * pause, give up and speak to the player. Hunter plays in the practice village against a server
 * that fights back, so its tests wait for dogs or stones to fall. Farmer and the bare Arena run
 * against a scripted session: the test alters the world, tells it to the client, lets frames pass
 * and then reads the recorded calls or the shown message. A farm run has two sides, the player's
 * request and the server's reports, and many tests let these disagree on purpose.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/device/preferences.h"
#include "session/systems_document.h"
#include "tests/control/arena.h"
#include "tests/support/in_the_village.h"
#include "ui/panels.h"
#include "world/map.h"

namespace {

struct Hunter : InTheVillage {
  // The base constructor has already entered the village, so automatic attack is switched on in a
  // running world.
  Hunter() { engine.preferences.SetInt("Qz.AutoAttack.Character.1", 1); }

  int Alive(int type) const {
    return static_cast<int>(std::ranges::count_if(
        game.state->actors, [&](const QzActorSnapshot& actor) { return actor.type == type && !actor.dead; }));
  }
  // Takes the first living actor of the type in document order, not the nearest. One must be
  // alive, since the search result is used at once.
  void TargetA(int type) {
    const auto found = std::ranges::find_if(
        game.state->actors, [&](const QzActorSnapshot& actor) { return actor.type == type && !actor.dead; });
    game.session->Target(found->id);
  }
};

constexpr int64_t stone = 8;

// Farms as far as the test says so.
struct Farmer : Arena {
  // The run is asked for before the server says anything, as in play. An empty answer leaves the
  // server silent; the default one reports a running farm, with the 3 that was asked for as its
  // third field.
  explicit Farmer(const std::vector<std::string>& answer = {"1", "0", "3", "1"}) {
    farm.StartAutoFarm(3);
    if (!answer.empty()) Says(answer);
  }

  // Every report gets a fresh serial, used both as the document's revision and as its event's
  // number, so the wait can tell this document from the one before. The two extra frames let the
  // control act on it. Both optional parts are filled because a later test writes through
  // social224 of the received document.
  void Says(std::vector<std::string> state) {
    ++serial;
    QzSystems systems{.revision = serial, .events = {{serial, "AutoKelvorFarmState", std::move(state)}}};
    systems.social224.emplace();
    systems.community226.emplace();
    session->Says("systems", systems);
    Until([this] { return game.systems && game.systems->revision == serial; });
    Frames(2);
  }

  AutoFarm& farm = game.control->farm;
  int serial = 0;
};

}  // namespace

// Steering and leaving the application only suspend the attack: it runs again once the key is up
// or the pause is over. An open panel doesn't suspend it. With the target dead it stops, as the
// remaining dogs are out of reach.
TEST(Automation, TheTargetIsStruckUntilItFallsUnlessThePlayerSteers) {
  Hunter client;
  client.WalkTo({0, 15});  // farther dogs aren't walked up to
  client.TargetA(ActorType::monster);
  client.Until([&] { return client.game.state->targetVid != 0; });
  client.Seconds(0.3);
  EXPECT_TRUE(client.game.control->autoAttack.Running());
  client.engine.input.KeyDown(Key::W);
  client.Frames(2);
  EXPECT_FALSE(client.game.control->autoAttack.Running());
  client.engine.input.KeyUp(Key::W);
  client.Frames(2);
  EXPECT_TRUE(client.game.control->autoAttack.Running());
  client.engine.SetPaused(true);
  client.Frames(2);
  EXPECT_FALSE(client.game.control->autoAttack.Running()) << "the player has left the application";
  client.engine.SetPaused(false);
  const int before = client.Alive(ActorType::monster);
  OpenPanel("Csoport");
  EXPECT_TRUE(client.Until([&] { return client.Alive(ActorType::monster) < before; })) << "under a panel";
  client.Seconds(0.3);
  EXPECT_FALSE(client.game.control->autoAttack.Running());
}

// Only the pending target is set, never the confirmed one, and the strike must still go out. The
// first number in the expected arguments is the world's epoch, the second the target.
TEST(Automation, DoesNotWaitUntilTheServerConfirmsItsTarget) {
  Arena client;
  client.engine.preferences.SetInt("Qz.AutoAttack.Character.1", 1);
  client.world.main->playerId = 1;
  client.world.pendingTargetVid = dog;
  client.Tell();
  client.Frames(2);
  EXPECT_EQ(client.LastAction("melee_combo"), "[7 4])");
}

// Two runs on one client. The first is for a single stone and ends by itself with a count of 1.
// The second is started through the window and ended by holding W; unlike automatic attack it
// doesn't come back, and since the stop has reached the server there is none left to send.
TEST(Automation, FarmingEndsWithTheLastStoneOrWhenThePlayerSteers) {
  Hunter client;
  AutoFarm& farm = client.game.control->farm;
  farm.StartAutoFarm(1);
  EXPECT_TRUE(client.Until([&] { return farm.Counted().active; }));
  EXPECT_TRUE(client.Until([&] { return client.Alive(ActorType::stone) == 0; }));
  EXPECT_TRUE(client.Until([&] { return !farm.Requested(); }));
  EXPECT_EQ(farm.Counted().current, 1);
  EXPECT_EQ(farm.Counted().code, AutoFarm::complete);

  client.Press("Automatikus farmolás");
  client.Press("Indítás");
  EXPECT_TRUE(client.Until([&] { return farm.Counted().active; }));
  client.engine.input.KeyDown(Key::W);
  client.Seconds(0.5);
  EXPECT_FALSE(farm.MayStop()) << "the server knows, too";
  EXPECT_TRUE(client.Shows("Kézi mozgás: automatikus farmolás leállítva."));
}

// The refused systemAction keeps the stop from getting through. The next report still begins with
// 1, yet the client must not count itself as farming again; it only keeps the right to stop. A
// report that begins with 0 settles it.
TEST(Automation, FarmingThatTheServerHasEndedNeedsNoStop) {
  Farmer client;
  ASSERT_TRUE(client.farm.Counted().active);
  client.session->Says("systemAction", false);
  client.farm.StopAutoFarm("");
  client.Says({"1", "1", "3", "1"});
  EXPECT_FALSE(client.farm.Counted().active);
  EXPECT_TRUE(client.farm.MayStop()) << "the server hasn't heard yet";
  client.Says({"0", "1", "3", "-2"});
  EXPECT_TRUE(client.farm.MayStart());
}

// After a stop, a new start is held back until the server's final report arrives. The second half
// sends no report: 3.1 seconds of silence must be enough to free the start, or a lost report would
// block farming for good.
TEST(Automation, FarmingBeginsAgainOnceTheServerHasEndedIt) {
  Farmer client;
  client.farm.StopAutoFarm("");
  EXPECT_FALSE(client.farm.MayStart()) << "its last word would end the next run";
  client.Says({"0", "1", "3", "2"});
  EXPECT_TRUE(client.farm.MayStart());
  client.farm.StartAutoFarm(5);
  client.farm.StopAutoFarm("");
  client.Seconds(3.1);
  EXPECT_TRUE(client.farm.MayStart()) << "it says nothing at all";
}

// Each answer gets a client of its own and 8.1 seconds, long enough for the complaint about a
// silent server to appear. A run reported as over with 3 of 3 is no failure and gives no message.
TEST(Automation, FarmingThatDoesNotBeginIsTold) {
  const std::pair<std::vector<std::string>, const char*> answers[] = {
      {{"0", "0", "3", "-2"}, "A szerver elutasította a kérést. Nem történt változás."},
      {{"1", "0", "3", "1"}, ""},
      {{"0", "3", "3", "4"}, ""},  // it was over before anybody saw it
      {{}, "A szerver nem igazolta az indítást."}};
  for (const auto& [answer, told] : answers) {
    Farmer client(answer);
    client.Seconds(8.1);
    EXPECT_EQ(client.game.ui->messageText, told);
    // The size is tested first because the silent case has no first field to read.
    EXPECT_EQ(client.farm.Requested(), answer.size() && answer[0] == "1");
  }
}

// The world changes while every action is refused, so the stop for the old run can't be delivered
// at first. Once actions pass again and the old calls are cleared, a stop seen within 1.1 seconds
// must be a repeated one, and it carries the new epoch 8 instead of 7.
TEST(Automation, AnotherWorldHearsThatFarmingHasEnded) {
  Farmer client;
  client.session->Says("systemAction", false);
  client.world.worldEpoch = 8;
  client.Tell();
  client.Until([&] { return client.game.WorldShows(); });
  client.session->Says("systemAction", true);
  client.session->calls.clear();
  client.Seconds(1.1);
  EXPECT_EQ(client.LastAction("auto_kelvor_stop"), "[8])");
}

TEST(Automation, AWallInFrontOfTheTargetIsToldOnce) {
  Arena client;
  client.engine.preferences.SetInt("Qz.AutoAttack.Character.1", 1);
  QzActorSnapshot& own = *client.world.main;
  // Searches eastwards in steps of 10 cm for the first blocked place. If that is 1000 cm, the
  // player stands at 980 and the dog at 1600, with the wall between them.
  float wall = own.x;
  while (!client.game.map->Blocked(wall, own.y)) wall += 10;
  own.playerId = 1;
  own.x = wall - 20;
  client.Find(dog).x = wall + 600;
  client.Find(dog).y = own.y;
  client.world.targetVid = dog;
  // A raised revision marks the new place as the server's own decision, so the client takes it
  // over.
  ++client.world.positionRevision;
  client.session->Says("movementWindow", "");
  client.Tell();
  client.Frames(2);
  EXPECT_TRUE(client.Shows("Akadály van a célpont előtt. Kerüld meg az akadályt."));
  // Another message replaces the warning. If the warning were repeated while the wall is still
  // there, this one would be gone after 0.3 seconds.
  SetMessage("Anna elfogadta a párbajt.");
  client.Seconds(0.3);
  EXPECT_TRUE(client.Shows("Anna elfogadta a párbajt."));
}

TEST(Automation, AStoneIsTargetedOnceWhileTheServerConfirmsIt) {
  Farmer client;
  client.world.actors.push_back(Arena::Someone(stone, ActorType::stone, 8001, {0, -1}));
  client.Tell();
  // The stone is now pending but not confirmed. Strikes may go on, but asking for the same target
  // again in each frame would flood the server.
  client.world.pendingTargetVid = stone;
  client.Tell();
  EXPECT_EQ(client.LastAction("melee_combo"), "[7 8])");
  client.session->calls.clear();
  client.Seconds(0.5);
  EXPECT_EQ(client.session->Calls("target"), 0);
}

// Anybody could send one while dogs bite.
TEST(Automation, AFriendRequestStopsNobodyWhoFights) {
  Farmer client;
  client.world.actors.push_back(Arena::Someone(stone, ActorType::stone, 8001, {0, -1}));
  // A blow against the player is what marks the fight; while it is in the document the request may
  // be told as a message but must not open a window with buttons.
  client.world.damageEvents = {{.victim = own}};
  client.Tell();
  // A copy of the current document keeps the farm's event, so the invitation is all that changes.
  QzSystems systems = *client.game.systems;
  systems.social224->canSend = true;
  systems.social224->invites = {{.name = "Luca", .key = 71, .serial = 3, .remainingMs = 60000}};
  client.session->Says("systems", systems);
  client.Seconds(1);
  EXPECT_EQ(client.game.ui->messageText, "Luca szeretne felvenni a barátai közé.");
  EXPECT_FALSE(client.Shows("Elfogadom"));
  client.world.damageEvents.clear();
  client.Tell();
  ASSERT_TRUE(client.Until([&] { return client.Shows("Elfogadom"); }));
  // Cleared after the question has opened, so the strike found below was made underneath it.
  client.session->calls.clear();
  client.Seconds(1);
  EXPECT_EQ(client.LastAction("melee_combo"), "[7 8])");
  EXPECT_TRUE(client.Shows("Elfogadom"));
}

// Nobody may look at the phone by then.
TEST(Automation, FarmingGoesOnWhateverThePlayerIsAsked) {
  Farmer client;
  QzSkills skills{.worldEpoch = 7, .attackRangeCm = 280, .ready = true};
  skills.training = {.canSelect = true, .branches = {{.group = 1, .skills = {1, 2}}, {.group = 2}}};
  client.session->Says("skills", skills);
  client.world.level = 5;
  client.world.actors.push_back(Arena::Someone(stone, ActorType::stone, 8001, {0, -1}));
  client.Tell();
  client.Seconds(6);
  EXPECT_EQ(client.game.panel, "") << "the choice of a branch can wait";
  OpenPanel("Első tárgyad");
  client.session->calls.clear();
  client.Seconds(1);
  EXPECT_EQ(client.LastAction("melee_combo"), "[7 8])");
  TryCloseJourneyPanel();
  client.farm.StopAutoFarm("");
  EXPECT_TRUE(client.Until([&] { return client.game.panel == "Szakágválasztás"; }));
}
