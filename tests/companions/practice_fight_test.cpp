/*
 * Plays fights in the practice village through the bridge, as a client would, and reads the
 * outcome from the session's state and documents. Fighter enters the village and gives the tests
 * their moves: find a target, go near it, begin a blow and report its contact. Time passes only
 * through Seconds, so a test asks for something, lets time run and then looks at the state again.
 * Ids rather than references carry a target from one moment to the next.
 */
#include <algorithm>

#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "engine/base/find.h"
#include "engine/json/record.h"
#include "session/inventory_document.h"
#include "session/skills_document.h"
#include "session/systems_document.h"
#include "tests/companions/practice_player.h"

namespace {

struct Fighter : PracticePlayer {
  Fighter() {
    Login();
    EnterVillage();
  }

  const QzActorSnapshot* Find(int64_t id) { return FindIn(State().actors, id, &QzActorSnapshot::id); }
  // The result is dereferenced without a check, so a living actor of that race must be in the
  // state.
  const QzActorSnapshot& Nearest(int race) {
    const QzActorSnapshot* nearest = nullptr;
    for (const QzActorSnapshot& actor : State().actors)
      if (actor.race == race && !actor.dead && (!nearest || Distance(actor) < Distance(*nearest)))
        nearest = &actor;
    return *nearest;
  }
  float Distance(const QzActorSnapshot& actor) {
    return std::hypot(actor.x - State().main->x, actor.y - State().main->y);
  }
  // Steps are at most 390 long, one every tenth of a second, until 150 or less remain. From 1000
  // away the first part is 0.39 and leaves 610, the next leaves 220, and then the part is capped
  // at 1 and ends on the goal. The goal is looked up by its id at each step, because it may move
  // meanwhile, and it has to stay in the state until the player arrives.
  void GoTo(const QzActorSnapshot& actor) {
    for (int64_t id = actor.id; Distance(*Find(id)) > 150; Seconds(0.1)) {
      const QzActorSnapshot &main = *State().main, &goal = *Find(id);
      const float part = std::min(1.0f, 390 / Distance(goal));
      bridge.MoveChecked(static_cast<int>(std::lerp(main.x, goal.x, part)),
                         static_cast<int>(std::lerp(main.y, goal.y, part)), 0, true);
    }
  }

  // Puts the world's epoch in front, so callers pass only what follows it.
  bool Act(std::string_view action, std::vector<int32_t> arguments) {
    arguments.insert(arguments.begin(), LowBits(State().worldEpoch));
    return bridge.SystemAction(action, arguments);
  }
  QzSkills Skills() { return *ReadRecord<QzSkills>(bridge.ReadSkills()); }

  // One blow whose blade meets the victim.
  bool Strike(int64_t victim) {
    // The serial changes once a new blow has begun. The request is repeated every tenth of a
    // second until then, and a refusal ends the wait. The contact has to name the new serial, not
    // the one before.
    const int before = Skills().meleeSerial;
    while (Skills().meleeSerial == before) {
      if (!Act("melee_combo", {LowBits(victim)})) return false;
      Seconds(0.1);
    }
    return Act("melee_contact", {Skills().meleeSerial, 0, LowBits(victim)});
  }
  void Defeat(int64_t victim) {
    // A victim counts as defeated when it lies dead and also when it has left the state. A failed
    // ASSERT_TRUE leaves only this method, and the calling test goes on.
    while (Find(victim) && !Find(victim)->dead) {
      ASSERT_TRUE(Strike(victim));
      Seconds(0.1);
    }
  }
};

}  // namespace

TEST(PracticeFight, WildDogsAreStruckUntilTheyFallAndComeAgain) {
  Fighter player;
  const int64_t dog = player.Nearest(101).id;
  EXPECT_FALSE(player.Act("melee_combo", {LowBits(dog)}));
  EXPECT_NE(player.bridge.ReadActionStatus(), "") << "it is too far away";

  player.GoTo(*player.Find(dog));
  ASSERT_TRUE(player.Strike(dog));
  EXPECT_FALSE(player.Act("melee_contact", {player.Skills().meleeSerial, 0, LowBits(dog)}))
      << "a second time";
  player.Seconds(0.1);
  ASSERT_EQ(player.State().damageEvents.size(), 1u);
  EXPECT_EQ(player.State().damageEvents[0].victim, dog);

  player.Defeat(dog);
  const auto dogs = [&] { return std::ranges::count(player.State().actors, 101, &QzActorSnapshot::race); };
  // The count takes in every actor of the race, dead or alive. One is missing after ten seconds
  // and is there again after twenty.
  player.Seconds(10);
  EXPECT_EQ(dogs(), 2);
  player.Seconds(10);
  EXPECT_EQ(dogs(), 3);

  const int64_t learned = player.State().character.stats.exp;
  EXPECT_GT(learned, 0);
  player.bridge.SystemAction("character_select");
  player.Seconds(0.1);
  player.EnterVillage();
  EXPECT_EQ(player.State().character.stats.exp, learned) << "wherever the character was meanwhile";
}

TEST(PracticeFight, WildDogsBiteUntilThePlayerDiesAndRisesOnTheSquare) {
  Fighter player;
  const int64_t dog = player.Nearest(101).id;
  player.GoTo(*player.Find(dog));
  // Only the dead may rise, so this is refused as long as the player lives.
  EXPECT_FALSE(player.bridge.Restart());
  // The limit of 120 seconds ends the test if no dog bites hard enough.
  for (int s = 0; s < 120 && !player.State().main->dead; ++s) player.Seconds(1);
  ASSERT_TRUE(player.State().main->dead);
  EXPECT_EQ(player.Walk(0, 0), "not_ready");
  EXPECT_FALSE(player.Act("melee_combo", {0}));

  ASSERT_TRUE(player.bridge.Restart());
  player.Seconds(0.1);
  EXPECT_FALSE(player.State().main->dead);
  EXPECT_EQ(player.State().main->x, villageX);
  EXPECT_EQ(player.State().positionRevision, 1);
}

TEST(PracticeFight, ABeginnerWhoBreaksAStoneIsBittenAndLivesThroughIt) {
  Fighter player;
  auto& server = static_cast<PracticeSession&>(*player.engine.modules.Find("hu.skelna.mobile.ClientNative"));
  // Exchanges the worn weapon in the server's own belongings. The place must not be empty, since
  // At is dereferenced.
  server.Get<PracticeInventory>().Change([](PracticeBelongings& own) {
    own.At(PracticeBelongings::firstWorn + WornPlace::weapon)->vnum = 10;  // the first sword
  });
  const int64_t stone = player.Nearest(8001).id;
  player.GoTo(*player.Find(stone));
  // The lowest hp after any blow is kept, because the value at the end wouldn't tell how far it
  // had fallen in between.
  int64_t least = player.State().main->hp;
  while (!player.Find(stone)->dead && !player.State().main->dead) {
    ASSERT_TRUE(player.Strike(stone));
    player.Seconds(0.1);
    least = std::min(least, player.State().main->hp);
  }
  EXPECT_FALSE(player.State().main->dead);
  EXPECT_LT(least, 700);
}

TEST(PracticeFight, SkillsCostManaAndRestBeforeTheyAreUsedAgain) {
  Fighter player;
  const int strike = player.Skills().skills[0].id;
  EXPECT_FALSE(player.bridge.UseSkill(strike));
  EXPECT_NE(player.bridge.ReadActionStatus(), "") << "nobody is near";
  EXPECT_FALSE(player.bridge.UseSkill(31)) << "another class's";

  const int64_t dog = player.Nearest(101).id;
  player.GoTo(*player.Find(dog));
  const int64_t before = player.State().main->mp;
  ASSERT_TRUE(player.bridge.UseSkill(strike));
  EXPECT_FALSE(player.bridge.ReadMovementWindow()->ready);
  EXPECT_EQ(player.Skills().castId, strike);
  EXPECT_GT(player.Skills().castDurationMs, 0);
  // One second after the cast the mana is spent and the damage is there, after two the skill still
  // rests, and after six it can be used again.
  player.Seconds(1);
  EXPECT_LT(player.State().main->mp, before);
  EXPECT_FALSE(player.State().damageEvents.empty());
  player.Seconds(1);
  EXPECT_GT(player.Skills().skills[0].remainingMs, 0);
  EXPECT_FALSE(player.bridge.UseSkill(strike));
  player.Seconds(4);
  EXPECT_TRUE(player.Skills().skills[0].canUse);
}

TEST(PracticeFight, WhatFallsCanBePickedUpOnceByWhoStandsNear) {
  Fighter player;
  const int64_t dog = player.Nearest(101).id;
  player.GoTo(*player.Find(dog));
  while (player.State().groundItems.empty()) {
    player.Strike(dog);
    player.Seconds(0.1);
  }
  EXPECT_GT(player.State().character.stats.exp, 0);
  EXPECT_EQ(player.State().gatherEvents222.size(), 1u);
  // A copy, because the thing leaves the state when it is picked up, while its id, kind and place
  // are needed until the end.
  const QzGroundItem thing = player.State().groundItems[0];
  const std::vector<int32_t> request{LowBits(thing.id), LowBits(thing.vnum)};
  // The bags must already hold something of this kind, since the search result is dereferenced;
  // the pickup then adds to its count.
  const auto carried = [&] {
    const QzInventory bags = *ReadRecord<QzInventory>(player.bridge.ReadInventory());
    return std::ranges::find(bags.items, thing.vnum, &QzItemState::vnum)->count;
  };
  const int64_t before = carried();
  const auto walk = [&](int x) {
    player.bridge.MoveChecked(static_cast<int>(thing.x) + x, static_cast<int>(thing.y), 0, true);
    player.Seconds(0.1);
  };
  player.Seconds(1);
  // The reach lies between the two distances: at 380 the pickup is refused, back at 200 it is
  // granted.
  walk(200);
  walk(380);
  EXPECT_FALSE(player.Act("ground_pickup", request));
  EXPECT_NE(player.bridge.ReadActionStatus(), "");
  walk(200);
  EXPECT_TRUE(player.Act("ground_pickup", request));
  EXPECT_FALSE(player.Act("ground_pickup", request));
  player.Seconds(0.1);
  EXPECT_EQ(std::ranges::count(player.State().groundItems, thing.id, &QzGroundItem::id), 0);
  EXPECT_EQ(carried(), before + 1);
}

TEST(PracticeFight, TheStoneSmokesMoreAndMoreUntilItBursts) {
  Fighter player;
  // A copy, so that its id and position can still be used after the state has changed.
  const QzActorSnapshot stone = player.Nearest(8001);
  player.GoTo(stone);
  // A set keeps each value once, so its size is the number of different stages, however many blows
  // each of them lasts.
  std::set<uint32_t> smoke;
  while (player.Find(stone.id) && !player.Find(stone.id)->dead) {
    smoke.insert(player.Find(stone.id)->affectFlags.at(0));
    player.Strike(stone.id);
    player.Seconds(0.1);
    // Dying doesn't end the test: the player rises and goes back to the same stone.
    if (player.State().main->dead) player.bridge.Restart(), player.GoTo(stone);
  }
  EXPECT_EQ(smoke.size(), 4u);
  EXPECT_EQ(player.State().groundItems.size(), 3u);
  EXPECT_GT(player.State().level, 1);
}

TEST(PracticeFight, OthersPractiseWithArrowsBlowsAndSkills) {
  Fighter player;
  player.GoTo(player.Nearest(8001));
  std::set<int> motions;
  for (int s = 0; s < 10; ++s, player.Seconds(1))
    for (const QzActorMotionSnapshot& motion : player.State().actorMotionEvents) motions.insert(motion.func);
  // The sets must be equal, so a motion that is missing fails as much as one that is not expected.
  EXPECT_EQ(motions, (std::set{2, 3, 129}));
}

TEST(PracticeFight, FallenDogsLetACompanionGrowAndCountInTheTrial) {
  using namespace practice_items;
  Fighter player;
  const auto dragon = [&] { return ReadRecord<QzSystems>(player.bridge.ReadSystems())->journals.dragon; };
  // Act puts the epoch before the serial, so {1} is sent as epoch, serial, 1. A request may be
  // taken and still fail later, which is why the journal's error is read a second afterwards and
  // both must be good.
  const auto ask = [&](std::string_view action, std::vector<int32_t> arguments) {
    arguments.insert(arguments.begin(), dragon().serial);
    const bool taken = player.Act(action, arguments);
    player.Seconds(1);
    return taken && dragon().error.empty();
  };
  EXPECT_TRUE(player.Act("journal_dragon_status", {}));
  player.Seconds(1);
  EXPECT_FALSE(ask("journal_dragon_select", {frostDragon})) << "nobody has it";
  EXPECT_TRUE(ask("journal_dragon_select", {emberDragon}));
  EXPECT_FALSE(ask("journal_dragon_advance", {})) << "it hasn't seen a fight";
  EXPECT_TRUE(ask("journal_dragon_capture", {}));

  // The claim is tried before each of the ten fights, so it is refused with 0 to 9 dogs done and
  // granted only after the tenth.
  for (int dogs = 0; dogs < 10; ++dogs) {
    EXPECT_FALSE(ask("journal_dragon_claim", {1})) << "there is more to fight";
    player.Seconds(15);  // until there is one again
    const int64_t dog = player.Nearest(101).id;
    player.GoTo(*player.Find(dog));
    player.Defeat(dog);
  }
  EXPECT_EQ(dragon().kills, 37);
  EXPECT_EQ(dragon().tasks[0].done, 10);
  EXPECT_TRUE(ask("journal_dragon_claim", {1}));
  EXPECT_EQ(dragon().items.size(), 3u);
  EXPECT_FALSE(ask("journal_dragon_claim", {2})) << "a trial brings only one";
}
