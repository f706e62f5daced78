// A player and their pets.
#include <gtest/gtest.h>

#include "companions/item_list.h"
#include "companions/pet_list.h"
#include "companions/practice_coins.h"
#include "companions/practice_inventory.h"
#include "engine/base/find.h"
#include "tests/commerce/customer.h"
#include "tests/support/touches.h"
#include "ui/panels.h"

namespace {

constexpr std::string_view confirm = "Jóváhagyom · egy kérés elküldése", call = "Megidézés / elküldés";

struct WithPets : Customer {
  // The list of pets comes from the server, so the tests start only when it is there.
  WithPets() {
    OpenPanel("Kispetek");
    Until([this] { return game.systems->petMorv.ready; });
    Seconds(1);
  }
  // The purse on the server itself, not what the client shows. It is a reference, so amounts from
  // before a purchase have to be copied out first.
  PracticePurse& Purse() const { return server->OfCharacter<PracticePurse>(); }
  // Counts in the server's bags too, so a seal is found even if the client hasn't read of it yet.
  int64_t Count(int item) const { return server->Get<PracticeInventory>().Own().Count(item); }
  // Null while the first practice pet isn't near.
  const QzActorSnapshot* Follower() const {
    return FindIn(game.state->actors, practicePets[0].name, &QzActorSnapshot::name);
  }
  // Only to be called when Follower has found the pet, as its place is read here.
  float Away() const {
    return glm::distance(Vec2(Follower()->x, Follower()->y), Vec2(game.state->main->x, game.state->main->y));
  }
  // Presses once after a second of reading, then taps three more times in haste. Whoever uses this
  // also checks that four taps pay no more than once. The last three seconds are for the answer.
  void Confirm() {
    Seconds(1);
    Press(confirm);
    for (int tap = 0; tap < 3; ++tap) TapHastily(*this, confirm);
    Seconds(3);
  }
};

TEST(Pets, AreBoughtOnce) {
  WithPets client;
  const PracticePet& dragon = practicePets[4];  // the only one on the second page
  const int64_t coins = client.Purse().pirateCoins;
  client.Press("Új kispet");
  client.Press("Következő ›");
  client.Press("Vásárlás ellenőrzése");
  client.Confirm();
  EXPECT_EQ(client.Purse().pirateCoins, coins - 1);
  EXPECT_EQ(client.Count(dragon.seal), 1);
  client.Press("Vissza");
  // The bought pet stays on the page, but its button has a new text and is disabled.
  client.Until([&] { return client.Shows("Már megszerezted"); });
  EXPECT_FALSE(client.screen.FindControl("Már megszerezted")->enabled);
}

TEST(Pets, GrowByOneLevelForWhatWasChosen) {
  for (const bool chests : {false, true}) {
    WithPets client;
    // A copy of the purse, turned into what should be left: 25 less of the chosen means and as
    // much as before of the other. Checking both shows that the choice was followed.
    PracticePurse left = client.Purse();
    (chests ? left.magicChests : left.magicPoints) -= 25;
    client.Press("Fejlesztés");
    client.Seconds(0.5);
    // The two ways to pay lie one below the other, points at 332 and chests at 407.
    client.screen.Tap({900, chests ? 407.0f : 332.0f});
    client.Confirm();
    EXPECT_EQ(client.Purse().magicPoints, left.magicPoints) << chests;
    EXPECT_EQ(client.Purse().magicChests, left.magicChests) << chests;
    EXPECT_EQ(client.game.systems->petMorv.owned[0].level, 2) << chests;
  }
}

// The bags change each second while other things work for the player.
TEST(Pets, CanBeBoughtWhileTheBagsChange) {
  WithPets client;
  const int64_t coins = client.Purse().pirateCoins;
  client.Press("Új kispet");
  client.Press("Következő ›");
  client.Press("Vásárlás ellenőrzése");
  // Four changes in two seconds, all between the review and the approval, and none of them may
  // make the approval void.
  for (int i = 0; i < 4; ++i) {
    client.server->Get<PracticeInventory>().Change(
        [](PracticeBelongings& own) { own.Add(PracticeItemState(practice_items::smallPotion)); });
    client.Seconds(0.5);
  }
  client.Press(confirm);
  client.Seconds(3);
  EXPECT_EQ(client.Purse().pirateCoins, coins - 1);
}

TEST(Pets, TellWhyTheyCannotBeBoughtHoweverFastThatIs) {
  WithPets client;
  // Accepted without a result, so the one told below is the only one.
  client.server->OnAction("pet_buy", [](auto) { return true; });
  client.Press("Új kispet");
  client.Press("Következő ›");
  client.Press("Vásárlás ellenőrzése");
  client.Seconds(1);
  client.Press(confirm);
  // Follows the press with no pause, so the result may come as early as it can. It must still be
  // matched to this purchase and explained in words.
  client.Tell([](QzSystems& systems) { systems.petMorv.resultCode = "not_enough"; });
  EXPECT_EQ(client.game.ui->messageText, "Nem sikerült: nincs elegendő fizetőeszköz.");
}

TEST(Pets, CostNothingMoreWhileTheServerIsSilent) {
  WithPets client;
  for (const char* action : {"pet_buy", "pet_refresh"})
    client.server->OnAction(action, [](auto) { return true; });
  client.Press("Új kispet");
  client.Press("Következő ›");
  client.Press("Vásárlás ellenőrzése");
  client.Seconds(1);
  client.Press(confirm);
  // One second longer than the client waits for a pet to be bought.
  client.Seconds(13);
  client.Press("Vissza");
  client.Seconds(1);
  EXPECT_FALSE(client.screen.FindControl("Vásárlás ellenőrzése")->enabled);
  // The refresh is accepted but brings no news, so it mustn't unlock the purchase.
  client.Press("Szerverlista frissítése");
  client.Seconds(1);
  EXPECT_FALSE(client.screen.FindControl("Vásárlás ellenőrzése")->enabled);
  // A higher revision shows that the server has spoken since, and only then may the player buy
  // again.
  client.Tell([](QzSystems& systems) { ++systems.revision; });
  EXPECT_TRUE(client.screen.FindControl("Vásárlás ellenőrzése")->enabled);
}

TEST(Pets, FollowWhoCallsThemEvenToAnotherMap) {
  WithPets client;
  client.Press(call);
  // The same button calls the pet and sends it away, so a second tap that counted would undo the
  // first.
  TapHastily(client, call);  // it would go home at once
  DropPanel();
  client.Seconds(2);
  ASSERT_TRUE(client.Follower());
  client.WalkTo({0, 25});
  client.Seconds(3);
  EXPECT_LT(client.Away(), 400);
  // The world still shows for a while after the journey begins. Comparing the epoch makes the wait
  // below end in the new world and not in the old one.
  const int64_t before = client.game.state->worldEpoch;
  client.server->Travel({coveX, coveY});
  client.Until([&] { return client.game.state->worldEpoch != before && client.game.WorldShows(); });
  client.Seconds(2);
  // The actors belong to the new world now, so the pet has to be found again before its distance
  // is read.
  ASSERT_TRUE(client.Follower());
  EXPECT_LT(client.Away(), 400);
}

TEST(Pets, TakeChestsOnlyAtTheSamePrice) {
  WithPets client;
  client.Press("Fejlesztés");
  // Both ways to pay have a button with the same text, so the enabled ones are counted instead of
  // looked up one by one.
  const auto offers = [&] {
    int open = 0;
    for (const GuiItem& item : client.screen.Items())
      open += item.kind == GuiItem::Kind::Button && item.text == "Egy szint ellenőrzése" && item.enabled;
    return open;
  };
  client.Seconds(0.5);
  EXPECT_EQ(offers(), 2) << "points and small chests; there are no large ones";
  // Even a lower price withdraws the offer for chests, while the one for points stays.
  client.Tell([](QzSystems& systems) { systems.petMorv.owned[0].chest1Price = 1; });
  EXPECT_EQ(offers(), 1);
}

// A seal that has moved since the list was made may be another pet's.
TEST(Pets, AreNotCalledByAnOldList) {
  WithPets client;
  ASSERT_TRUE(client.screen.FindControl(call)->enabled);
  // Only the list changes, not the bags, so the seal no longer lies where the list says.
  client.Tell([](QzSystems& systems) { ++systems.petMorv.owned[0].cell; });
  EXPECT_FALSE(client.screen.FindControl(call)->enabled);
}

}  // namespace
