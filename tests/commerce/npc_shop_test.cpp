// A player who shops in the practice village.
#include <gtest/gtest.h>

#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "engine/json/record.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/shop_document.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"

namespace {

using namespace practice_items;

// Who has tapped on the merchant, near whom players arrive.
struct Shopper : InTheVillage {
  // Each test starts with the shop already open, so TapOffer, Choose and Tell can be used at once.
  Shopper() {
    Seconds(0.5);
    Talk();
  }
  // Also called again by tests that have left the shop. The merchant must be among the actors by
  // then, since the tap needs his id; the constructor therefore lets half a second pass first. It
  // ends only once the panel is open.
  void Talk() {
    const auto merchant = std::ranges::find(game.state->actors, "Kalmár", &QzActorSnapshot::name);
    TapOn(*this, merchant->id);
    Reply("1.   Mutasd az árudat!");
    Until([this] { return game.panel == "Bolt"; });
    Frames(2);
  }

  int64_t Gold() const { return game.state->gold; }
  // Counts the first stack of that kind, and gives 0 when there is none. Things that went into a
  // second stack would be missed, so a purchase has to join the stack that is already there.
  int64_t Count(int64_t vnum) const {
    const auto& items = game.inventory->items;
    const auto item = std::ranges::find(items, vnum, &QzItemState::vnum);
    return item == items.end() ? 0 : item->count;
  }
  void Choose(int64_t vnum) {  // from the own bags
    const auto item = std::ranges::find(game.inventory->items, vnum, &QzItemState::vnum);
    // The bags show five cells in a row, 48 apart, with the rows 44 apart. Cell 7 is column 2 of
    // row 1, so the tap lands at (1101, 259). The item has to be in the bags, as the point is
    // worked out from its cell.
    screen.Tap(
        {1005 + 48 * static_cast<float>(item->cell % 5), 215 + 44 * static_cast<float>(item->cell / 5)});
  }
  // The server tells this of the shop from now on.
  void Tell(const std::function<void(QzShop&)>& change) {
    // Starts from what the client has last read, so a shop must have been opened, and a second
    // call keeps what an earlier one changed. The revision rises even if the change does nothing,
    // which makes an empty change count as news.
    QzShop shop = *game.shop;
    ++shop.revision;
    change(shop);
    // The text is written once and kept by the handler, because the local copy of the shop ends
    // with this method.
    server->On("shop", [text = WriteRecord(shop)] { return text; });
    Seconds(0.5);
  }
  void TapOffer(int slot) {
    // Slot 16 is column 1 of row 3, which gives (184, 384).
    screen.Tap({98 + 86 * static_cast<float>(slot % 5), 210 + 58 * static_cast<float>(slot / 5)});
  }
};

TEST(NpcShop, SellsPotionsToWhoeverConfirmsTheirPrice) {
  Shopper client;
  const int64_t gold = client.Gold(), potions = client.Count(smallPotion);
  client.TapOffer(0);
  EXPECT_TRUE(client.Shows("Kis gyógyital"));
  client.Press("100");
  EXPECT_TRUE(client.Shows("Összesen: 2\u00a0000 Yang"));
  client.Press("Vásárlás ellenőrzése");
  // Another amount makes the review void: what was approved for 100 potions mustn't pay for 10.
  client.Press("10");
  EXPECT_FALSE(client.Shows("Vásárlás jóváhagyása")) << "that wasn't reviewed";
  client.Press("Vásárlás ellenőrzése");
  // This tap comes right after the review has brought up the button, too soon to have read it, and
  // must not pay. The same button works a second later.
  TapHastily(client, "Vásárlás jóváhagyása");
  client.Seconds(1);
  EXPECT_EQ(client.Gold(), gold) << "that was a double tap";
  client.Press("Vásárlás jóváhagyása");
  // Pressed at once, while the answer to the first purchase is still under way. No second approval
  // may be offered until it has come.
  client.Press("Vásárlás ellenőrzése");
  EXPECT_FALSE(client.Shows("Vásárlás jóváhagyása")) << "the first purchase isn't done yet";
  client.Seconds(2);
  EXPECT_TRUE(client.Shows("Megvetted 200 Yangért."));
  EXPECT_EQ(client.Count(smallPotion), potions + 10);
  EXPECT_EQ(client.Gold(), gold - 200);
}

TEST(NpcShop, ARisenPriceIsReadBeforeItIsPaid) {
  Shopper client;
  int bought = 0;
  // Counts the orders and accepts each of them, as the raised count is above zero. The practice
  // merchant no longer sells anything himself.
  client.server->On("buyShopBulk", [&](int32_t, int32_t, int32_t, int32_t) { return ++bought > 0; });
  client.TapOffer(0);
  client.Press("Vásárlás ellenőrzése");
  client.Seconds(1);
  // The price rises tenfold after the review and before the approval, for the offer that was
  // tapped.
  client.Tell([](QzShop& shop) { shop.tabs[0].items[0].price *= 10; });
  // A finger that was already on its way neither pays the new price nor passes for having reviewed
  // it.
  TapHastily(client, "Vásárlás ellenőrzése");
  EXPECT_FALSE(client.Shows("Vásárlás jóváhagyása"));
  EXPECT_EQ(bought, 0);
  EXPECT_TRUE(client.Shows("Közben megváltozott, amit jóváhagynál. Nézd át újra."));
}

TEST(NpcShop, TellsWhoCantPay) {
  Shopper client;
  client.Press("Felszerelés");
  // An offer too dear for this player can still be looked at, but its review leads to no approval.
  client.TapOffer(16);
  EXPECT_TRUE(client.Shows("Smaragdvért+6"));
  EXPECT_TRUE(client.Shows("Ehhez nincs elég pénzed."));
  client.Press("Vásárlás ellenőrzése");
  EXPECT_FALSE(client.Shows("Vásárlás jóváhagyása"));
}

TEST(NpcShop, BuysWhatPlayersHave) {
  Shopper client;
  // Two seconds of delay leave time to try a second sale before the first is answered.
  client.server->lateness = 2;
  const int64_t gold = client.Gold(), fruit = client.Count(lifeFruit);
  client.Press("Eladás");
  client.Choose(ironChest);
  client.Press("Eladás ellenőrzése");
  EXPECT_FALSE(client.Shows("Eladom · 1 db")) << "nobody buys that";
  client.Choose(lifeFruit);
  client.Press("Eladás ellenőrzése");
  // Without this second the next tap would count as hasty and sell nothing.
  client.Seconds(1);
  client.Press("Eladom · 1 db");
  client.Choose(lifeFruit);
  client.Press("Eladás ellenőrzése");
  EXPECT_FALSE(client.Shows("Eladom · 1 db")) << "the first isn't sold yet";
  EXPECT_TRUE(client.Shows("A kereskedő válaszára várunk…"));
  // One second longer than the delay, so the answer has come and one fruit has brought 30 Yang.
  client.Seconds(3);
  EXPECT_TRUE(client.Shows("Eladtad 30 Yangért."));
  EXPECT_EQ(client.Count(lifeFruit), fruit - 1);
  EXPECT_EQ(client.Gold(), gold + 30);
}

TEST(NpcShop, DealsWhileOtherThingsInTheBagsChange) {
  Shopper client;
  const int64_t potions = client.Count(smallPotion), fruit = client.Count(lifeFruit);
  // Takes one arrow from the bags right before each press, so every step of both deals meets bags
  // that differ from those of the step before. A review that was void on just any change of the
  // bags would never lead to a deal here.
  const auto press = [&](std::string_view button) {
    client.Seconds(1);
    client.server->Get<PracticeInventory>().Change([](PracticeBelongings& own) { own.TakeAll(arrow, 1); });
    client.Press(button);
  };
  client.TapOffer(0);
  press("Vásárlás ellenőrzése");
  press("Vásárlás jóváhagyása");
  press("Eladás");
  client.Choose(lifeFruit);
  press("Eladás ellenőrzése");
  press("Eladom · 1 db");
  client.Seconds(1);
  EXPECT_EQ(client.Count(smallPotion), potions + 10);
  EXPECT_EQ(client.Count(lifeFruit), fruit - 1);
}

// The server has taken the request, and then says no more than its documents do.
TEST(NpcShop, TellsWhatCameOfEachPurchase) {
  // The client has to work out what happened from how many potions came and from what the shop
  // says. It asked for ten: ten more mean success, none mean a refusal, and three fit neither, so
  // it must admit that it doesn't know.
  struct Case {
    std::string_view what;
    int potions;  // more than before
    bool answers;
    std::string says;
    std::string_view told;
  };
  // The case without an answer has to stay last, for after it no more purchases are offered until
  // the shop changes.
  const Case cases[] = {
      {"done", 10, true, "", "Megvetted: Kis gyógyital ×10"},
      {"refused", 0, true, "", "A szerver elutasította a kérést. Nem történt változás."},
      {"refused with a reason", 0, true, "[LC;A leltárad megtelt.;Your inventory is full.]",
       "A leltárad megtelt."},
      {"something else has changed, too", 3, true, "",
       "Nincs biztos válasz a szervertől. Ne ismételd meg; nézd meg, mi változott."},
      {"no answer", 0, false, "",
       "Nincs biztos válasz a szervertől. Ne ismételd meg; nézd meg, mi változott."},
  };
  Shopper client;
  // The order is accepted but moves nothing, so the bags and the shop say only what each case
  // writes below.
  client.server->On("buyShopBulk", [](int32_t, int32_t, int32_t, int32_t) { return true; });
  for (const Case& c : cases) {
    client.TapOffer(0);
    client.Press("Vásárlás ellenőrzése");
    client.Seconds(1);
    client.Press("Vásárlás jóváhagyása");
    // Taken anew in each round, as the potions of earlier rounds are in it already.
    QzInventory bags = *client.game.inventory;
    ++bags.revision;
    std::ranges::find(bags.items, smallPotion, &QzItemState::vnum)->count += c.potions;
    if (c.answers) client.server->On("inventory", [text = WriteRecord(bags)] { return text; });
    if (c.answers)
      client.Tell([&](QzShop& shop) {
        // The shop names the bags it goes with, here the ones told just before.
        shop.inventoryRevision = bags.revision;
        // A message may hold several languages between its semicolons; the player is shown the
        // Hungarian one.
        shop.message = c.says;
      });
    else
      client.Seconds(9);
    EXPECT_TRUE(client.Shows(c.told)) << c.what;
  }
}

// His newer list says nothing of what is under way.
TEST(NpcShop, RenewsHisListBeforeTheThingsCome) {
  Shopper client;
  client.server->On("buyShopBulk", [](int32_t, int32_t, int32_t, int32_t) { return true; });
  client.TapOffer(0);
  client.Press("Vásárlás ellenőrzése");
  client.Seconds(1);
  client.Press("Vásárlás jóváhagyása");
  // The revision rises though no potions have come, and that mustn't be taken for a refusal.
  client.Tell([](QzShop&) {});
  EXPECT_TRUE(client.Shows("A kereskedő válaszára várunk…"));
  client.server->Get<PracticeInventory>().Change(
      [](PracticeBelongings& own) { own.Add(PracticeItemState(smallPotion, 10)); });
  client.Seconds(0.5);
  EXPECT_TRUE(client.Shows("Megvetted: Kis gyógyital ×10"));
}

// What became of the first purchase is known once the merchant's shop has changed.
TEST(NpcShop, ASilentMerchantIsntPaidTwice) {
  Shopper client;
  int bought = 0;
  client.server->On("buyShopBulk", [&](int32_t, int32_t, int32_t, int32_t) { return ++bought > 0; });
  client.TapOffer(0);
  for (int time = 0; time < 2; ++time) {
    client.Press("Vásárlás ellenőrzése");
    client.Seconds(1);
    // The second round is expected to offer no approval, so it is pressed only if it shows.
    if (client.Shows("Vásárlás jóváhagyása")) client.Press("Vásárlás jóváhagyása");
    // Long enough for the client to give up waiting for the first order.
    client.Seconds(9);
  }
  EXPECT_EQ(bought, 1);
  EXPECT_TRUE(client.Shows("Szólítsd meg újra a kereskedőt."));
  // Nothing but the revision is new, and that is enough to allow buying again.
  client.Tell([](QzShop&) {});
  client.Press("Vásárlás ellenőrzése");
  EXPECT_TRUE(client.Shows("Vásárlás jóváhagyása"));
}

TEST(NpcShop, DoesntComeBackToWhoBuysAndLeaves) {
  Shopper client;
  client.server->lateness = 1;
  const int64_t potions = client.Count(smallPotion);
  client.TapOffer(0);
  client.Press("Vásárlás ellenőrzése");
  client.Seconds(1);
  client.Press("Vásárlás jóváhagyása");
  client.Seconds(0.5);
  // The player leaves half a second after the order, with the answer due after a whole one.
  client.Press(Key::Escape);
  // Looks every tenth of a second for three seconds, so a panel that opened only briefly when the
  // answer came would be noticed too.
  for (int i = 0; i < 30; ++i) {
    client.Seconds(0.1);
    ASSERT_EQ(client.game.panel, "") << i;
  }
  EXPECT_EQ(client.Count(smallPotion), potions + 10);
  client.Talk();
  EXPECT_EQ(client.game.panel, "Bolt");
}

TEST(NpcShop, TellsWhoLeavesBeforeTheAnswer) {
  Shopper client;
  // Accepted without any result, so the order is still open when the player leaves the world.
  client.server->On("buyShopBulk", [](int32_t, int32_t, int32_t, int32_t) { return true; });
  client.TapOffer(0);
  client.Press("Vásárlás ellenőrzése");
  client.Seconds(1);
  client.Press("Vásárlás jóváhagyása");
  client.game.session->SystemAction("character_select");
  client.Until([&] { return client.game.Stage() == "select"; });
  client.game.session->SelectCharacter(0);
  client.Until([&] { return client.game.WorldShows(); });
  client.Seconds(0.5);
  // The warning has to outlast the change of world, since the order was made in the old one and
  // its result can't be told any more.
  EXPECT_TRUE(client.Shows("Közben elhagytad ezt a világot. Nézd meg, mi lett az utolsó kérésedből."));
}

TEST(NpcShop, StaysClosedUntilOneTalksAgain) {
  Shopper client;
  client.Press(Key::Escape);
  // Gives the panel time to come back by itself, which it must not do.
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "");
  client.Talk();
  EXPECT_EQ(client.game.panel, "Bolt");
}

}  // namespace
