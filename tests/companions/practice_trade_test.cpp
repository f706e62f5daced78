/*
 * Trades with the villagers through the bridge and checks both the open offer and what the player
 * owns afterwards. Each change names the revision of the offer it was made for, so the helpers
 * read the offer anew before they send anything. They then wait 2 seconds, in which the other side
 * answers.
 */
#include "companions/item_list.h"
#include "companions/practice_belongings.h"
#include "engine/device/hash.h"
#include "engine/json/record.h"
#include "session/systems_document.h"
#include "tests/companions/practice_player.h"

namespace {

using namespace practice_items;

struct Trader : PracticePlayer {
  Trader() {
    Login();
    EnterVillage();
  }
  QzInventory Bags() { return *ReadRecord<QzInventory>(bridge.ReadInventory()); }
  QzExchange Offers() { return ReadRecord<QzSystems>(bridge.ReadSystems())->exchange; }
  bool Ask(std::string_view name) {
    // The name has to be among the actors of the latest snapshot, as the result is used without a
    // check.
    const auto being = std::ranges::find(State().actors, name, &QzActorSnapshot::name);
    // True says just that the request was sent on its way; whether the other one agrees shows in
    // Offers after the wait.
    const bool taken = bridge.SystemAction("trade_start", {LowBits(State().worldEpoch), LowBits(being->id),
                                                           static_cast<int32_t>(Fnv1a32(name))});
    Seconds(2);
    return taken;
  }
  bool Gold(int64_t gold) {
    // The arguments have 32 bits, so the amount travels as a low and a high half.
    const bool taken =
        bridge.SystemAction("trade_gold", {Offers().revision, LowBits(gold), LowBits(gold >> 32)});
    Seconds(2);
    return taken;
  }
  void Accept() {
    bridge.SystemAction("trade_accept", {Offers().revision});
    Seconds(2);
  }
  int64_t Count(int64_t vnum) {
    int64_t count = 0;
    for (const QzItemState& item : Bags().items)
      if (item.vnum == vnum) count += item.count;
    return count;
  }
};

}  // namespace

TEST(PracticeTrade, WhoAcceptsForTooLittleGetsLess) {
  Trader player;
  ASSERT_TRUE(player.Ask("Lili"));
  ASSERT_EQ(player.Offers().peerItems.size(), 3);
  EXPECT_FALSE(player.Gold(25'001)) << "the player has less";
  // This is 2^32 + 100: the low half alone would be 100, which the player could pay.
  EXPECT_FALSE(player.Gold(4'294'967'396)) << "the high half counts, too";
  EXPECT_TRUE(player.Gold(400));
  EXPECT_FALSE(player.Offers().peerAccepted);
  // For 400 the other side takes the shield back instead of closing the trade. That changes the
  // offer, so the player's acceptance no longer holds and both have to accept again.
  player.Accept();
  EXPECT_EQ(player.Offers().peerItems.size(), 2) << "the shield is dearer";
  EXPECT_FALSE(player.Offers().selfAccepted) << "it is another offer now";
  player.Seconds(2);
  EXPECT_TRUE(player.Offers().peerAccepted);
  player.Accept();
  EXPECT_FALSE(player.Offers().open);
  EXPECT_EQ(player.State().gold, 24'600);
  // There were 3 pearls before, and 25'000 - 400 leaves the 24'600 above.
  EXPECT_EQ(player.Count(pearl), 5);

  player.Ask("Lili");
  player.Accept();
  // Accepting without having offered anything ends the trade and moves nothing.
  EXPECT_FALSE(player.Offers().open) << "nothing is free";
  EXPECT_EQ(player.Count(pearl), 5);
}

TEST(PracticeTrade, NothingIsLostWhenTheBagsAreFull) {
  Trader player;
  const QzInventory bags = player.Bags();
  const int potions = std::ranges::find(bags.items, smallPotion, &QzItemState::vnum)->cell;
  for (int cell = 0; cell < 225; ++cell) {
    // Lays single potions into one cell after another until none is free. Moves onto taken cells
    // may fail, so the result isn't looked at, but each needs the revision that the last one left.
    player.bridge.MoveItem(player.Bags().revision, potions, cell, smallPotion, 1);
    player.Seconds(0.2);
  }
  player.Ask("Lili");
  player.Gold(5000);
  player.Accept();
  EXPECT_FALSE(player.Offers().open);
  EXPECT_TRUE(player.State().notice.starts_with("[LC;Nincs elég hely"));
  // Neither side of the exchange may happen alone: gold and pearls are both as before.
  EXPECT_EQ(player.State().gold, 25'000);
  EXPECT_EQ(player.Count(pearl), 3);
}

TEST(PracticeTrade, NotEverybodyTrades) {
  Trader player;
  // The request is taken, but Bence declines with a notice; the second time he agrees.
  EXPECT_TRUE(player.Ask("Bence"));
  EXPECT_FALSE(player.Offers().open);
  EXPECT_TRUE(player.State().notice.starts_with("[LC;Bence most nem ér rá"));
  EXPECT_TRUE(player.Ask("Bence"));
  EXPECT_TRUE(player.Offers().open) << "he has time by now";
  EXPECT_TRUE(player.bridge.SystemAction("trade_cancel", {player.Offers().revision}));
  EXPECT_FALSE(player.Ask("Kovács"));
  player.Walk(-300, 0);
  EXPECT_FALSE(player.Ask("Anna")) << "she is too far away";
}
