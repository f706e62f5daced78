/*
 * Checks what a player carries, wears, uses up, drops and buys, by sending the client's requests
 * and reading the documents that come back. Most requests name the revision of the bags that the
 * client has seen. The bridge's answer only tells whether a request was accepted; its effect
 * appears after some time has passed, which is why Owner's Move and Use wait before they return.
 * Owner can also change the belongings directly in the server, for things that happen without a
 * request.
 */
#include "companions/practice_inventory.h"

#include "companions/item_list.h"
#include "companions/practice_belongings.h"
#include "companions/practice_items.h"
#include "engine/json/record.h"
#include "session/quick_slots_document.h"
#include "session/shop_document.h"
#include "session/skills_document.h"
#include "session/systems_document.h"
#include "tests/companions/practice_player.h"

namespace {

using namespace practice_items;

// Worn things are numbered together with the cells of the bags, so At and a move's target can name
// this place like any other.
constexpr int weaponPlace = PracticeBelongings::firstWorn + WornPlace::weapon;

struct Owner : PracticePlayer {
  Owner() {
    Login();
    EnterVillage();
  }
  QzInventory Bags() { return *ReadRecord<QzInventory>(bridge.ReadInventory()); }
  // Returns a copy of the first stack of this kind, or an empty item if there is none. At does the
  // same for a cell, so a vnum of 0 means that nothing begins there.
  QzItemState Find(int64_t vnum) {
    for (const QzItemState& item : Bags().items)
      if (item.vnum == vnum) return item;
    return {};
  }
  QzItemState At(int cell) {
    for (const QzItemState& item : Bags().items)
      if (item.cell == cell) return item;
    return {};
  }
  // The revision is read just before the request, so it is up to date. The half second lets the
  // move take effect, but the result is the bridge's answer from before it.
  bool Move(const QzItemState& item, int to, int64_t count) {
    const bool taken = bridge.MoveItem(Bags().revision, item.cell, to, item.vnum, count);
    Seconds(0.5);
    return taken;
  }
  // Works on the server's belongings at once, without the bridge and without letting time pass, so
  // a test can place it between a request and its effect.
  void Change(const PracticeInventory::Work& work) {
    const auto server =
        std::static_pointer_cast<PracticeSession>(engine.modules.Find("hu.skelna.mobile.ClientNative"));
    server->Get<PracticeInventory>().Change(work);
  }
  bool Use(const QzItemState& item) {
    const bool taken = bridge.UseItemChecked(Bags().revision, item.window, item.cell, item.vnum);
    Seconds(0.5);
    return taken;
  }
};

}  // namespace

TEST(PracticeInventory, StacksAreMovedSplitAndMerged) {
  Owner player;
  const QzItemState potions = player.Find(smallPotion);
  ASSERT_EQ(potions.count, 200);
  const int revision = player.Bags().revision;
  EXPECT_TRUE(player.Move(potions, 220, 50));
  EXPECT_EQ(player.At(potions.cell).count, 150);
  EXPECT_EQ(player.At(220).count, 50);
  // A split changes two cells but counts as a single change.
  EXPECT_EQ(player.Bags().revision, revision + 1);
  EXPECT_TRUE(player.Move(player.At(220), potions.cell, 50));
  EXPECT_EQ(player.At(potions.cell).count, 200);
  EXPECT_EQ(player.At(220).vnum, 0);

  EXPECT_FALSE(player.Move(potions, player.Find(bigPotion).cell, 200)) << "something else is there";
  EXPECT_FALSE(player.Move(player.Find(13), 220, 1)) << "it is too high for the last row";
  // A row has five cells, so 220 lies directly below 215. The sword needs more than one row: it
  // can't begin at 220, but from 215 it covers 220 as well, and the potions are then refused
  // there.
  EXPECT_TRUE(player.Move(player.Find(13), 215, 1));
  EXPECT_FALSE(player.Move(potions, 220, 200)) << "it lies there, too";
}

TEST(PracticeInventory, WhatIsWornIsSeenAndCounts) {
  Owner player;
  const auto main = [&] { return *player.State().main; };
  const int64_t strong = player.State().character.stats.attackMax;
  ASSERT_EQ(main().equippedWeapon, 19);
  const QzItemState weaker = player.Find(13);
  EXPECT_TRUE(player.Use(weaker));
  EXPECT_EQ(main().equippedWeapon, 13);
  EXPECT_EQ(main().parts[1], 13);
  EXPECT_LT(player.State().character.stats.attackMax, strong);
  EXPECT_EQ(player.At(weaker.cell).vnum, 19) << "they changed places";
  EXPECT_FALSE(player.Use(player.Find(1002))) << "another class wears these";

  // Using what is already worn takes it off and puts it back into the bags.
  EXPECT_TRUE(player.Use(player.At(weaponPlace)));
  EXPECT_EQ(main().equippedWeapon, 0);
  const QzItemState sword = player.Find(19);
  // Puts the sword on by a move that names the place, where Use leaves the choice of the place to
  // the server.
  EXPECT_TRUE(player.bridge.SystemAction(
      "item_move_v150", {1, player.Bags().revision, sword.window, sword.cell, 19, 1, weaponPlace, 1}));
  player.Seconds(0.5);
  EXPECT_EQ(main().equippedWeapon, 19);

  EXPECT_TRUE(player.Use(player.Find(11203)));
  player.bridge.SystemAction("character_select");
  player.Seconds(0.1);
  EXPECT_EQ(player.State().characters[0].armor, 11203);
  player.EnterVillage();
  EXPECT_EQ(main().parts[0], 11203) << "it is kept";
}

TEST(PracticeInventory, PotionsAndChestsAreUsedUp) {
  Owner player;
  EXPECT_TRUE(player.Use(player.Find(smallPotion)));
  EXPECT_EQ(player.Find(smallPotion).count, 199);
  // Adds up the counts of all stacks. An opened chest takes one away, so an unchanged sum means
  // that exactly one thing came out of it.
  const auto all = [&] {
    int64_t count = 0;
    for (const QzItemState& item : player.Bags().items) count += item.count;
    return count;
  };
  const int64_t before = all();
  EXPECT_TRUE(player.Use(player.Find(woodenChest)));
  EXPECT_EQ(player.Find(woodenChest).count, 23);
  EXPECT_EQ(all(), before) << "there was something in it";
}

// Who shoots loses an arrow meanwhile, and whoever has a late server doesn't know it yet.
TEST(PracticeInventory, OtherThingsMayChangeMeanwhile) {
  Owner player;
  // Revision and items are read once and kept, so after the first shot the requests below carry an
  // outdated revision. They must be accepted all the same, since the things they name are
  // untouched.
  const int revision = player.Bags().revision;
  const QzItemState potions = player.Find(smallPotion), letters = player.Find(letter);
  const auto shoot = [&] { player.Change([](PracticeBelongings& own) { own.TakeAll(arrow, 1); }); };
  const auto use = [&] {
    EXPECT_TRUE(player.bridge.UseItemChecked(revision, potions.window, potions.cell, potions.vnum));
  };
  shoot();
  use();
  use();
  EXPECT_TRUE(player.bridge.MoveItem(revision, letters.cell, 220, letter, 1));
  shoot();
  player.Seconds(0.5);
  EXPECT_EQ(player.At(potions.cell).count, potions.count - 2);
  EXPECT_EQ(player.At(220).vnum, letter);

  // The request is accepted while the potions are still there. Of 200 potions two are used up, and
  // Take removes the other 198 before the request takes effect, so the player learns of it by a
  // notice and not by a refusal.
  use();
  player.Change([&](PracticeBelongings& own) { own.Take(potions.cell, potions.count - 2); });
  player.Seconds(0.5);
  EXPECT_EQ(player.State().notice, "[LC;A tárgy közben megváltozott.;The item has changed meanwhile.]");
}

TEST(PracticeInventory, WhatIsGivenAwayIsPreparedAndConfirmed) {
  Owner player;
  // Cell and window share one number, the cell in the lower 16 bits: cell 7 of window 1 becomes 7
  // + 65536 = 65543.
  const auto drop = [&](int64_t item, int count) {
    const QzItemState thing = player.Find(item);
    const bool taken = player.bridge.SystemAction(
        "item_drop_prepare", {player.Bags().revision, thing.cell | thing.window << 16, LowBits(item), count});
    player.Seconds(0.5);
    return taken;
  };
  const auto mutation = [&] { return ReadRecord<QzSystems>(player.bridge.ReadSystems())->mutation; };
  const auto confirm = [&] {
    return player.bridge.SystemAction("item_drop_confirm", {LowBits(mutation().token)});
  };
  EXPECT_FALSE(drop(letter, 1)) << "nobody may lose it";
  EXPECT_FALSE(drop(smallPotion, 201));
  ASSERT_TRUE(drop(smallPotion, 5));
  // Preparing takes nothing away; only the confirmation brings the 200 down to 195.
  EXPECT_EQ(player.Find(smallPotion).count, 200);
  EXPECT_TRUE(confirm());
  EXPECT_FALSE(confirm()) << "once";
  player.Seconds(0.5);
  EXPECT_EQ(player.Find(smallPotion).count, 195);
  EXPECT_EQ(mutation().state, 4);

  ASSERT_TRUE(drop(smallPotion, 5));
  // Another stack is touched here, yet this is enough to make the prepared drop void, as it holds
  // only for the bags as they were.
  player.Use(player.Find(bigPotion));
  EXPECT_FALSE(confirm()) << "the bags have changed since";
  EXPECT_TRUE(drop(smallPotion, 5)) << "another one can be prepared";
}

TEST(PracticeInventory, ABowNeedsArrows) {
  Owner player;
  player.bridge.SystemAction("character_select");
  player.Seconds(0.1);
  const std::vector<uint8_t> name{'L', 'i', 'l', 'i'};
  ASSERT_TRUE(player.bridge.CreateStarter(1, 1, name, 979110, 979100, 170411));
  player.Seconds(2);
  ASSERT_TRUE(player.bridge.SelectCharacter(1));
  player.Seconds(1);
  player.bridge.MarkWorldPrepared();
  player.Seconds(0.1);
  EXPECT_TRUE(player.Use(player.Find(2004)));
  // The dog is looked up anew for each shot, because the actors change as time passes.
  const auto shoot = [&] {
    const auto& actors = player.State().actors;
    const int64_t dog = std::ranges::find(actors, 101, &QzActorSnapshot::race)->id;
    return player.bridge.SystemAction("melee_combo", {LowBits(player.State().worldEpoch), LowBits(dog)});
  };
  // Each step asks for 300 more than the y reached so far, so a step that isn't granted only costs
  // time.
  while (player.State().main->y < villageY + 1600) {
    const QzActorSnapshot& main = *player.State().main;
    player.Walk(int(main.x) - villageX, int(main.y) - villageY + 300);
    player.Seconds(0.1);
  }
  EXPECT_FALSE(shoot());
  // The message shows that the arrows are the reason and not the distance: the same shot is
  // granted as soon as they are put on.
  EXPECT_EQ(player.bridge.ReadActionStatus(), "[LC;Elfogytak a nyilaid.;You have no arrows left.]");
  EXPECT_TRUE(player.Use(player.Find(arrow)));
  EXPECT_TRUE(shoot());
  player.Seconds(1.5);
  EXPECT_EQ(player.Find(arrow).count, 499);
  EXPECT_FALSE(player.State().damageEvents.empty());
}

TEST(PracticeInventory, FullBagsTakeNothingMore) {
  Owner player;
  // Puts a single potion into each cell that seems empty. A cell covered by a taller thing has no
  // item of its own, so the move there is refused, and its result is ignored.
  for (int cell = 0; cell < 225; ++cell)
    if (player.At(cell).vnum == 0) player.Move(player.Find(smallPotion), cell, 1);
  const auto merchant = std::ranges::find(player.State().actors, "Kalmár", &QzActorSnapshot::name);
  player.bridge.SystemAction("npc_interact", {1, LowBits(merchant->id), merchant->race});
  player.AnswerTalk(0);
  const auto shop = [&] { return *ReadRecord<QzShop>(player.bridge.ReadShop()); };
  const int64_t gold = player.State().gold;
  const std::vector<QzShopItem> gear = shop().tabs.at(1).items;
  const auto helmet = std::ranges::find(gear, 12200, &QzShopItem::vnum);
  // The purchase is accepted as a request and fails only afterwards, so the shop's message and the
  // unchanged gold tell what happened.
  EXPECT_TRUE(player.bridge.BuyShop(shop().revision, helmet->position));
  player.Seconds(0.5);
  EXPECT_EQ(shop().message, "[LC;A leltárad megtelt.;Your inventory is full.]");
  EXPECT_EQ(player.State().gold, gold);
}

TEST(PracticeQuickSlots, GoWithTheirThings) {
  Owner player;
  const auto slot = [&] { return ReadRecord<QzQuickSnapshot>(player.bridge.ReadQuickSlots())->slots[6]; };
  const QzItemState potions = player.Find(smallPotion);
  ASSERT_EQ(slot().vnum, smallPotion);
  player.Move(potions, 220, 200);
  // The arrows now lie where the potions were. A slot that remembered only its cell would show
  // them instead of following the potions to 220.
  player.Move(player.Find(arrow), potions.cell, 500);
  EXPECT_EQ(slot().vnum, smallPotion);
  EXPECT_EQ(slot().position, 220);

  const int revision = ReadRecord<QzQuickSnapshot>(player.bridge.ReadQuickSlots())->revision;
  // This request names two revisions, that of the quick slots and that of the bags.
  EXPECT_TRUE(player.bridge.SystemAction("quick_use", {1, revision, 6, player.Bags().revision, 0}));
  player.Seconds(0.5);
  EXPECT_EQ(player.At(220).count, 199);
}

TEST(PracticeInventory, NewCharactersOwnLittleAndLearnTheirFirstSkillThemselves) {
  Owner player;
  const auto server =
      std::static_pointer_cast<PracticeSession>(player.engine.modules.Find("hu.skelna.mobile.ClientNative"));
  // Has to be set before the characters below are created, as it decides what they begin with.
  // Owner has already logged in, so the loop disconnects first.
  server->richly = false;
  for (int race = 0; race < 8; ++race) {
    player.bridge.Disconnect();
    // Each race gets an account of its own, so slot 1 is free every time.
    player.Login("titok", "account " + std::to_string(race));
    const std::vector<uint8_t> name{'L', 'i', 'l', 'i'};
    ASSERT_TRUE(player.bridge.CreateStarter(1, race, name, 979110, 979100, 170411));
    player.Seconds(2);
    player.EnterVillage(1);
    for (const QzItemState& item : player.Bags().items)
      EXPECT_EQ(PracticeFact(item.vnum).type == ItemType::weapon, item.cell == weaponPlace) << race;

    const auto skills = [&] { return *ReadRecord<QzSkills>(player.bridge.ReadSkills()); };
    const auto slots = [&] { return ReadRecord<QzQuickSnapshot>(player.bridge.ReadQuickSlots())->slots; };
    const int third = skills().skills[2].id;
    EXPECT_EQ(slots()[0].type, 0);
    EXPECT_FALSE(player.bridge.UseSkill(third));
    EXPECT_EQ(player.bridge.ReadActionStatus(),
              "[LC;Ezt a képességet nem ismered.;You don't know this skill.]");
    EXPECT_TRUE(player.bridge.SystemAction("skill_upgrade",
                                           {LowBits(player.State().worldEpoch), skills().revision, third}));
    player.Seconds(0.5);
    EXPECT_EQ(skills().skills[2].level, 1);
    // The first slot was empty before, so the skill went there by being learned.
    EXPECT_EQ(slots()[0].skill, third) << "it lies within reach";
  }
}
