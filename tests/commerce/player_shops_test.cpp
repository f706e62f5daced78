// A player on the market of the practice village.
#include "commerce/player_shops.h"

#include <gtest/gtest.h>

#include "actors/actors.h"
#include "commerce/city_banners.h"
#include "commerce/city_stalls.h"
#include "commerce/commerce.h"
#include "commerce/market.h"
#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "companions/practice_own_shop.h"
#include "engine/json/record.h"
#include "engine/physics/collider.h"
#include "engine/scene/node.h"
#include "session/inventory_document.h"
#include "tests/engine/device/scratch_folder.h"
#include "tests/support/content.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"
#include "tools/content_maker/content_folder.h"
#include "ui/panels.h"
#include "world/map.h"

namespace {

using namespace practice_items;

// A client in the village with the means to visit stalls, buy there, and change on the server what
// the bags or the shops hold.
struct Stroller : InTheVillage {
  Stroller() {
    game.control->Look(0, 14);
    // The stalls are built little by little, so the tests wait until one of each type stands.
    Until([this] { return market.stalls->All().size() == stallTypes; });
    Frames(2);
  }
  // Set before the body of the constructor runs, although it is written below it, so the wait
  // above can use it already.
  Market& market = *game.commerce->market;

  PracticeInventory& Bags() { return server->Get<PracticeInventory>(); }
  // Puts one more potion into the bags on the server, as a change the player didn't ask for.
  void Find() {
    Bags().Change([](PracticeBelongings& all) { all.Add(PracticeItemState(smallPotion)); });
  }
  int64_t Gold() const { return game.state->gold; }
  // Adds up all stacks, since bought potions may lie in a stack of their own.
  int64_t Count(int64_t vnum) const {
    int64_t count = 0;
    for (const QzItemState& item : game.inventory->items)
      if (item.vnum == vnum) count += item.count;
    return count;
  }
  // Asks for the stall and doesn't wait for it, which suits tests of a server that is late or
  // silent. Titles are compared at their end, so something may stand before the name. The stall
  // has to be there.
  void Enter(std::string_view title) {
    const auto& all = market.stalls->All();
    const auto wanted = std::ranges::find_if(
        all, [&](const auto& stall) { return stall.second.shop.title.ends_with(title); });
    market.stalls->OpenCityShop197(wanted->first);
  }
  // Waits until the goods have been told, so it can be used only while the server answers.
  void Visit(std::string_view title) {
    Enter(title);
    Until([&] { return market.shops->Told() && market.shops->Told()->open.ready; });
    Seconds(0.5);
  }
  void Review(std::string_view item) {
    Press(item);
    Press("Vásárlás ellenőrzése");
    // The approval appears with this press, and a tap right after it would count as hasty.
    Seconds(1);
  }
  void Confirm() { Press("Jóváhagyom · egy kérés elküldése"); }
  // The server tells this from now on.
  void Tell(const std::function<void(QzOfflineSnapshot&)>& change) {
    // Starts from what the client was last told, so some shop must have been told of already.
    // Unlike the shop of the merchant, it keeps its revision unless the change raises it, and some
    // tests depend on that difference.
    QzOfflineSnapshot shops = *market.shops->Told();
    change(shops);
    server->On("offlineShop", [text = WriteRecord(shops)] { return text; });
    Seconds(0.7);
  }
};

TEST(PlayerShops, SellWhatThePlayerHasConfirmed) {
  Stroller client;
  const int64_t gold = client.Gold(), potions = client.Count(smallPotion);
  client.Visit("Gyógyitalok olcsón");
  EXPECT_EQ(client.game.panel, "Játékosboltok");
  client.Review("Kis gyógyital");
  client.Confirm();
  // The second tap follows at once and must not buy again, so 420 Yang are paid once and 50
  // potions come once.
  TapHastily(client, "Jóváhagyom · egy kérés elküldése");
  client.Seconds(2);
  EXPECT_TRUE(client.Shows("Megvetted: Kis gyógyital ×50"));
  EXPECT_EQ(client.Gold(), gold - 420);
  EXPECT_EQ(client.Count(smallPotion), potions + 50);
  client.Press("Vissza");
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "Játékosboltok");
  // Buying one stack mustn't close or empty the shop: another offer is still there and only the
  // bought one is gone.
  EXPECT_TRUE(client.Shows("1\u00a0500 Yang")) << "the shop is still open";
  EXPECT_FALSE(client.Shows("420 Yang")) << "that stack is sold";
}

TEST(PlayerShops, WhatChangesMeanwhileIsntBought) {
  // Each of these makes an approval void by itself. One Yang less is enough, even for a player who
  // could still pay, because the approval was made for that exact amount. The last case only lets
  // time pass: 1 second in the review, 30 here and 1 below are 32, more than the 30 a plan is good
  // for.
  const std::pair<const char*, std::function<void(Stroller&)>> cases[] = {
      {"the price",
       [](Stroller& client) {
         client.Tell([](QzOfflineSnapshot& shops) { shops.open.items[0].yang = 9'000; });
       }},
      {"the player's gold",
       [](Stroller& client) { client.Bags().Change([](PracticeBelongings& all) { --all.gold; }); }},
      {"it took too long", [](Stroller& client) { client.Seconds(30); }},
  };
  for (const auto& [what, change] : cases) {
    Stroller client;
    int bought = 0;
    // No order may get this far.
    client.server->OnAction("offline_buy", [&](auto) { return ++bought > 0; });
    client.Visit("Gyógyitalok olcsón");
    client.Review("Kis gyógyital");
    change(client);
    client.Seconds(1);
    TapHastily(client, "Jóváhagyom · egy kérés elküldése");
    EXPECT_EQ(bought, 0) << what;
    EXPECT_TRUE(
        client.Shows("Az adatok megváltoztak, vagy lejárt a jóváhagyás. Válaszd ki újra a műveletet."))
        << what;
  }
}

// As while the switchbot turns.
TEST(PlayerShops, SellWhileTheBagsChange) {
  Stroller client;
  client.Visit("Gyógyitalok olcsón");
  client.Review("Kis gyógyital");
  // One potion more changes the bags, but neither the gold nor the offer, so the approval still
  // holds.
  client.Find();
  client.Seconds(0.5);
  client.Confirm();
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("Megvetted: Kis gyógyital ×50"));
}

TEST(PlayerShops, SellOnlyToWhoCanPay) {
  // The potions cost 420. With 419 the review stays at the item, and with exactly 420 it goes on
  // to the approval.
  for (const int64_t gold : {419, 420}) {
    Stroller client;
    client.Bags().Change([=](PracticeBelongings& all) { all.gold = gold; });
    client.Visit("Gyógyitalok olcsón");
    client.Review("Kis gyógyital");
    EXPECT_EQ(client.game.panel, gold < 420 ? "Bolti tárgy" : "Művelet jóváhagyása") << gold;
  }
}

TEST(PlayerShops, WhoseOwnersCloseThemSaySo) {
  Stroller client;
  // A reference, so it is always the latest message that is compared below.
  const std::string& told = client.game.ui->messageText;
  client.Visit("Gyógyitalok olcsón");
  // Leaving closes the shop for the player only, and that needs no message.
  TryCloseJourneyPanel();
  client.Seconds(1);
  EXPECT_EQ(told, "") << "the player has left it";
  client.Visit("Gyógyitalok olcsón");
  client.Tell([](QzOfflineSnapshot& shops) {
    ++shops.revision;
    // No shop is open in what the server tells, though the player is still looking at one. That
    // means its owner has closed it.
    shops.open = {};
  });
  EXPECT_EQ(told, "Ez a bolt közben bezárt.");
}

// The server has taken the request. What then?
TEST(PlayerShops, TellWhatCameOfAPurchase) {
  // Four clients, one for each way an order can go: refused, answered late, never answered, and
  // still being checked by the server.
  Stroller quick;
  quick.Visit("Ékszerek és kövek");
  quick.Review("Aranykő");
  quick.Confirm();
  quick.Seconds(1);
  EXPECT_TRUE(quick.Shows("A szerver elutasította a kérést. Nem történt változás."));

  Stroller slow;
  slow.Visit("Könyvek");
  // The thing wanted is on the second page.
  slow.Press("Következő ›");
  slow.Review("Lélekkő");
  slow.Confirm();
  slow.Seconds(1);
  // The server has said that it is still checking, so the player must neither be told of a failure
  // nor be led to buy again. Going back to the shop mustn't hide this.
  EXPECT_TRUE(slow.Shows("A szerver még ellenőrzi, mi lett a bolti műveletből. Ne ismételd meg."));
  slow.Press("Vissza");
  EXPECT_TRUE(slow.Shows(
      "A bolti művelet ellenőrzése folyamatban van. Nem ismételjük meg a vásárlást vagy a kivételt."));
  // The result comes seconds later and is still told, although the player has left the approval.
  slow.Seconds(8);
  EXPECT_TRUE(slow.Shows("Megvetted: Lélekkő ×1"));

  Stroller silent;
  silent.Visit("Gyógyitalok olcsón");
  silent.Review("Kis gyógyital");
  // Only after the review, as visiting the shop needs answers. The half second lets pass what is
  // already on its way.
  silent.server->lateness = INFINITY;
  silent.Seconds(0.5);
  silent.Confirm();
  // The client gives up in this time. It doesn't know whether it has paid, so it says so and
  // speaks of no refusal.
  silent.Seconds(9);
  EXPECT_TRUE(silent.Shows("Nincs biztos válasz a szervertől. Ne ismételd meg; nézd meg, mi változott."));

  Stroller stuck;
  stuck.Visit("Gyógyitalok olcsón");
  stuck.Review("Kis gyógyital");
  stuck.Confirm();
  // The server repeats that it is checking for as long as the test runs. That is an answer, so
  // even after eight more seconds the message stays.
  stuck.Tell([](QzOfflineSnapshot& shops) { shops.purchase = {.state = "pending", .serial = 7}; });
  stuck.Seconds(8);
  EXPECT_TRUE(stuck.Shows("A szerver még ellenőrzi, mi lett a bolti műveletből. Ne ismételd meg."));
}

// Whatever the server calls that.
TEST(PlayerShops, SayWhatTheServerHasSeen) {
  // What has been seen to happen counts for more than the word for it. If the thing has come and
  // the gold has gone, that is a purchase even without a state. If the gold has gone and the thing
  // hasn't come, not even completed makes it one, and the player is told to look.
  const struct {
    std::string state;
    bool hasItem, hasPaid;
    std::string_view told;
  } cases[] = {
      {"completed", true, true, "Megvetted: Kis gyógyital ×50"},
      {"", true, true, "Megvetted: Kis gyógyital ×50"},
      {"completed", false, true,
       "Nincs biztos válasz a szervertől. Ne ismételd meg; nézd meg, mi változott."},
      {"failed", false, false, "A szerver elutasította a kérést. Nem történt változás."},
  };
  for (const auto& [state, hasItem, hasPaid, told] : cases) {
    Stroller client;
    client.Visit("Gyógyitalok olcsón");
    client.Review("Kis gyógyital");
    client.Confirm();
    // Told right after the approval, so it is taken as the result of this order.
    client.Tell([&](QzOfflineSnapshot& shops) {
      shops.purchase = {.state = state, .serial = 7, .inventoryObserved = hasItem, .goldObserved = hasPaid};
    });
    EXPECT_EQ(client.game.ui->messageText, told) << state;
  }
}

TEST(PlayerShops, ASilentServerIsntPaidTwice) {
  Stroller client;
  client.Visit("Gyógyitalok olcsón");
  // From here on orders are accepted and then nothing follows.
  client.server->OnAction("offline_buy", [](auto) { return true; });
  client.Review("Kis gyógyital");
  client.Confirm();
  client.Seconds(9);
  client.Press("Vissza");
  // The same offer is still there and can be looked at, but its review leads no further.
  client.Review("Kis gyógyital");
  EXPECT_EQ(client.game.panel, "Bolti tárgy") << "nobody knows what came of the first one";
  // News from the server shows what became of the shop, so the player can judge again. The offer
  // itself is the same.
  client.Tell([](QzOfflineSnapshot& shops) { ++shops.revision; });
  client.Press("Vásárlás ellenőrzése");
  EXPECT_EQ(client.game.panel, "Művelet jóváhagyása");
}

// The server takes the request, and has nothing new to tell.
TEST(PlayerShops, StayInViewWhileTheyAreRenewed) {
  using Bytes = std::span<const uint8_t>;
  using Numbers = std::span<const int32_t>;
  const struct {
    std::string_view page, shows;
  } pages[] = {{"Boltlista", "Gyógyitalok olcsón"},
               {"Saját bolt", "Még nincs saját boltod."},
               {"Bolti széf", "Nincs megjeleníthető tárgy."}};
  Stroller client;
  OpenPanel("Játékosboltok");
  client.Seconds(1);
  // The first round uses the real answers, so each page has something to show before the server
  // falls silent.
  for (const auto& [page, shows] : pages) {
    client.Press(page);
    client.Seconds(1.5);
  }
  // Both requests are accepted from now on without anything new to follow.
  client.server->On("offlineShopAction", [](int32_t, std::string_view, int32_t) { return true; });
  client.server->On("offlineManage", [](int32_t, int32_t, std::string_view, Bytes, Numbers) { return true; });
  for (const auto& [page, shows] : pages)
    for (const std::string_view button : {page, std::string_view("Frissítés")}) {
      // A renewal may blank the page in two moments: right after the tap, while the client waits,
      // and once it has given up. Both are looked at, for the page button as well as for the
      // refresh.
      client.Press(button);
      EXPECT_TRUE(client.Shows(shows)) << page << ' ' << button;
      client.Seconds(9);
      EXPECT_TRUE(client.Shows(shows)) << page << ' ' << button;
    }
}

TEST(PlayerShops, ArentToldAsClosedWhileTheyAreRenewed) {
  Stroller client;
  client.Visit("Gyógyitalok olcsón");
  client.Press("Frissítés");
  // Here too no shop is open, but the server says that it is about to tell of one. Without looking
  // at that the client would say that the shop had closed.
  client.Tell([](QzOfflineSnapshot& shops) {
    shops.openPending = true;
    shops.open = {};
  });
  EXPECT_EQ(client.game.ui->messageText, "");
}

TEST(PlayerShops, AServerThatShowsNothingCanBeAskedAgain) {
  Stroller client;
  client.server->On("offlineShopAction", [](int32_t, std::string_view, int32_t) { return true; });
  client.Enter("Gyógyitalok olcsón");
  // One frame is enough to draw the panel, and the waiting text must be there at once.
  client.Frames(1);
  EXPECT_TRUE(client.Shows("A kiválasztott bolt szerverválaszára várunk…"));
  client.Seconds(9);
  EXPECT_TRUE(client.Shows("A szerver nem válaszolt. Frissítsd a bolti adatokat."));
  // Counts what was asked before, so the check doesn't depend on how often the stall was asked for
  // until then.
  const int asked = client.server->Calls("offlineShopAction");
  client.Press("Frissítés");
  EXPECT_EQ(client.server->Calls("offlineShopAction"), asked + 1);
  client.Seconds(9);
  using Bytes = std::span<const uint8_t>;
  using Numbers = std::span<const int32_t>;
  // Replaced before the page is opened, so the page of the own shop gets no answer even the first
  // time.
  client.server->On("offlineManage", [](int32_t, int32_t, std::string_view, Bytes, Numbers) { return true; });
  client.Press("Saját bolt");
  client.Seconds(9);
  EXPECT_TRUE(client.Shows("A szerver nem válaszolt. Frissítsd a bolti adatokat."));
  client.Press("Frissítés");
  // One for opening the page and one for the refresh.
  EXPECT_EQ(client.server->Calls("offlineManage"), 2);
}

TEST(PlayerShops, ShowWhatComesLate) {
  Stroller client;
  // Answers take 9 seconds. After 8.5 the client has already given up, and at 10.5 the shop has
  // come and must be shown in place of the complaint.
  client.server->lateness = 9;
  client.Enter("Gyógyitalok olcsón");
  client.Seconds(8.5);
  EXPECT_TRUE(client.Shows("A szerver nem válaszolt. Frissítsd a bolti adatokat."));
  client.Seconds(2);
  EXPECT_TRUE(client.Shows("420 Yang"));
}

// ---- The own shop

struct Seller : Stroller {
  // Each test begins at the page of the own shop, with none opened yet.
  Seller() {
    OpenPanel("Offline bolt");
    Seconds(1);
  }
  // One thing for 100 Yang.
  void Plan(std::string_view title) {
    // Leaves a plan of one package with a title typed, not yet reviewed. The taps at fixed points
    // go to the text fields, first the price and then the title, as typing goes to the field that
    // was tapped last.
    Press("Új bolt összeállítása");
    Press("Ár megadása");  // of the first thing
    screen.Tap({600, 290});
    screen.Type("100");
    Press("Hozzáadom a bolttervhez");
    screen.Tap({500, 174});
    screen.Type(title);
  }
  void ReviewPlan() {
    Press("Boltterv részletes ellenőrzése");
    Seconds(1);
  }
  // Takes the place of the method of the same name in Stroller, whose button has another text. To
  // buy as a Seller, the other one has to be called by its full name.
  void Confirm() {
    Seconds(1);
    Press("Jóváhagyom");
    Seconds(1);
  }
};

// Or something else would be sold at that price.
TEST(OwnShop, IsPlannedAnewOnceTheBagsChange) {
  // The bags change either before the review or between the review and the approval, and the next
  // press mustn't send anything in either case.
  for (const bool reviewed : {false, true}) {
    Seller client;
    client.Plan("Bájitalok");
    if (reviewed) client.ReviewPlan();
    // Opening the page may have asked the server already, so only a rise from here on counts.
    const int sent = client.server->Calls("offlineManage");
    client.Find();
    client.Seconds(1);
    client.Press(reviewed ? "Jóváhagyom" : "Boltterv részletes ellenőrzése");
    client.Seconds(1);
    EXPECT_EQ(client.server->Calls("offlineManage"), sent);
    // After a review the player is on another page and has to go back to see the plan, which must
    // be empty again.
    if (reviewed) client.Press("Vissza a bolthoz");
    if (reviewed) client.Seconds(1);
    if (reviewed) client.Press("Új bolt összeállítása");
    EXPECT_TRUE(client.Shows("Eladható leltári tárgyak · tervben: 0 csomag")) << reviewed;
  }
}

TEST(OwnShop, SellsWhileThePlayerIsAway) {
  Seller client;
  // The snowman is a letter the server can't write, so the review must stop at the title.
  client.Plan("Bájitalok ☃");
  client.ReviewPlan();
  EXPECT_TRUE(client.Shows("A bolt nevében olyan betű van, amelyet a szerver nem ismer. Írd át."));
  client.screen.Tap({500, 174});
  // Takes away only the last letter, and the plan is otherwise kept.
  client.Press(Key::Backspace);
  // One press goes from one day to three, which is the 4 320 minutes checked below.
  client.Press("1 nap · időtartam ›");
  client.ReviewPlan();
  EXPECT_EQ(client.game.panel, "Bolt jóváhagyása");
  client.Confirm();
  EXPECT_TRUE(client.Shows("Megnyílt a boltod."));
  EXPECT_EQ(client.server->OfCharacter<PracticeOwnShop>().minutes, 3 * 24 * 60);
  client.game.session->SystemAction("character_select");
  client.Until([&] { return client.game.Stage() == "select"; });
  // Time for somebody to buy while the owner isn't in the world.
  client.Seconds(20);
  client.game.session->SelectCharacter(0);
  client.Until([&] { return client.game.WorldShows(); });
  client.Seconds(1);
  // Read after the return, so that only the withdrawal can change it.
  const int64_t gold = client.Gold();
  OpenPanel("Offline bolt");
  client.Seconds(1);
  client.Press("Bolti széf");
  client.Seconds(1);
  client.screen.Tap({140, 415});
  // The one package was sold for 100 Yang, so the safe holds enough for this.
  client.screen.Type("100");
  client.Press("Yang kivétele…");
  client.Confirm();
  EXPECT_TRUE(client.Shows("A Yang nálad van."));
  EXPECT_EQ(client.Gold(), gold + 100);
}

TEST(OwnShop, AsksForTheNewestPrice) {
  Seller client;
  client.Plan("Bájitalok");
  client.Press("Ár módosítása");
  client.screen.Tap({600, 290});
  // The field still holds the 100 from before and typing goes on behind it, so the price becomes 1
  // 000. Later the 5 makes 10 005 of it in the same way.
  client.screen.Type("0");
  client.Press("Hozzáadom a bolttervhez");
  client.ReviewPlan();
  client.Confirm();
  client.Press("Vissza a bolthoz");
  client.Seconds(1);
  client.Press("1\u00a0000 Yang");
  client.screen.Tap({600, 485});
  client.screen.Type("5");
  client.Press("Új teljes ár ellenőrzése");
  client.Confirm();
  EXPECT_TRUE(client.Shows("Az új ár érvényes."));
  client.Press("Vissza a bolthoz");
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("10\u00a0005 Yang"));
}

TEST(OwnShop, TellsWhatCameOfItAlsoToWhoGoesBack) {
  // Answers take one second, so the player goes back either before the answer or well after it.
  // The message must be there both times.
  for (const double after : {0, 3}) {  // s
    Seller client;
    client.server->lateness = 1;
    client.Plan("Bájitalok");
    client.ReviewPlan();
    client.Press("Jóváhagyom");
    client.Seconds(after);
    client.Press("Vissza a bolthoz");
    client.Seconds(4);
    EXPECT_TRUE(client.Shows("Megnyílt a boltod.")) << after;
  }
}

// The server tells of the shop as it is after a new price was asked for, and calls that as it likes.
TEST(OwnShop, SaysWhatTheServerTellsOfIt) {
  const struct {
    std::string state;
    int64_t price;
    std::string_view told;
  } cases[] = {
      {"completed", 1'005, "Az új ár érvényes."},
      {"completed", 100, "Nincs biztos válasz a szervertől. Ne ismételd meg; nézd meg, mi változott."},
      {"", 100, "A szerver elutasította a kérést. Nem történt változás."},
  };
  Seller client;
  client.Plan("Bájitalok");
  client.ReviewPlan();
  client.Confirm();
  using Bytes = std::span<const uint8_t>;
  using Numbers = std::span<const int32_t>;
  // Only now that the shop is open, so the changes below reach the client through Tell alone.
  client.server->On("offlineManage", [](int32_t, int32_t, std::string_view, Bytes, Numbers) { return true; });
  for (const auto& [state, price, told] : cases) {
    OpenPanel("Offline bolt");
    client.Seconds(1);
    client.Press("100 Yang");
    client.Press("Új teljes ár ellenőrzése");
    client.Confirm();
    client.Tell([&](QzOfflineSnapshot& shops) {
      ++shops.revision;
      shops.management.state = state;
      ++shops.management.serial;
      shops.management.ownItems[0].yang = price;
    });
    EXPECT_EQ(client.game.ui->messageText, told) << state << price;
    // Puts the price back, since the next round looks for the thing by its 100 Yang.
    client.Tell([](QzOfflineSnapshot& shops) {
      ++shops.revision;
      shops.management.ownItems[0].yang = 100;
    });
  }
}

// Also above a phone's keyboard.
TEST(OwnShop, ShowsAmountsWhileTheyAreTyped) {
  Seller client;
  // Set before the first field is used, so all typing in this test is as on a phone.
  client.engine.input.mobile = true;
  client.Plan("Bájitalok");
  client.ReviewPlan();
  client.Confirm();
  const auto type = [&](Vec2 field) {
    // The first field lies at 485 when it is tapped, where a keyboard would cover it. While it is
    // typed in it must be shown above 420, with the new digit at the end of its text.
    client.screen.Tap(field);
    client.screen.Type("7");
    client.Seconds(0.5);
    const auto& items = client.screen.Items();
    const auto typed = std::ranges::find(items, GuiItem::Kind::TextField, &GuiItem::kind);
    EXPECT_LT(typed->seen.Bottom(), 420);
    EXPECT_TRUE(typed->text.ends_with('7')) << typed->text;
  };
  client.Press("Vissza a bolthoz");
  client.Seconds(1);
  client.Press("100 Yang");
  type({600, 485});
  client.Press("Vissza a játékosboltokhoz");
  client.Seconds(1);
  client.Press("Bolti széf");
  client.Seconds(1);
  type({140, 415});
}

TEST(OwnShop, IsOnTheListButSellsNothingToItsOwner) {
  Seller client;
  client.Plan("Bájitalok");
  client.ReviewPlan();
  client.Confirm();
  const int64_t gold = client.Gold();
  OpenPanel("Játékosboltok");
  client.Seconds(1);
  client.Press("Boltlista");
  client.Seconds(1);
  client.screen.Tap({600, 142});
  // Written small and only in part, yet it must find the shop with the capital letter.
  client.screen.Type("bájital");
  client.Press("Megnyitás");
  client.Seconds(1);
  client.Review("100 Yang");
  // The approval of a purchase, not the one for the own shop.
  client.Stroller::Confirm();
  client.Seconds(1);
  // The server refuses and says why, and the owner's gold stays the same.
  EXPECT_TRUE(client.Shows("Ez a saját boltod."));
  EXPECT_EQ(client.Gold(), gold);
}

// What the server tells of the own stall is older than the tap on another one.
TEST(OwnShop, IsntShownInPlaceOfAnother) {
  Seller client;
  client.Plan("Bájitalok");
  client.ReviewPlan();
  client.Confirm();
  TryCloseJourneyPanel();
  client.Seconds(1);
  client.Enter("Bájitalok");
  client.Seconds(1);
  // This button is for owners, so the own shop is what is open.
  EXPECT_TRUE(client.Shows("Bolt bezárása…"));
  // What the server tells now comes a second late. The tap on the other stall follows after 0.7
  // seconds, so news of the own one still arrives after it and must not take its place.
  client.server->lateness = 1;
  TryCloseJourneyPanel();
  client.Seconds(0.7);
  client.Enter("Gyógyitalok olcsón");
  client.Seconds(3);
  EXPECT_TRUE(client.Shows("420 Yang"));
}

// ---- In the city

TEST(CityStalls, CanBeTappedOnAndNothingBehindThem) {
  Stroller client;
  const auto& [vid, stall] = *client.market.stalls->All().begin();
  // A little above the middle of the stall, as a point on the screen.
  const Vec3 pixel =
      QzWorldProjection::ScreenPoint(*client.game.view, stall.node->Position() + Vec3(0, 0.3f, 0));
  // Goes to the input directly and not to a control, so whatever lies on top at that point gets
  // the touch. The frames between let the game see the finger go down and up.
  const auto tap = [&] {
    client.engine.input.TouchDown(5, Vec2(pixel));
    client.Frames(2);
    client.engine.input.TouchUp(5);
    client.Frames(2);
  };
  // The notice covers the stall at the start, and the first tap needs that to show that it isn't
  // passed on. The same tap opens the shop once the notice is gone.
  ASSERT_TRUE(client.Shows("JUTALOM ÁTADVA"));
  tap();
  EXPECT_EQ(client.game.panel, "") << "it can't be seen";
  client.Until([&] { return !client.Shows("JUTALOM ÁTADVA"); });
  tap();
  EXPECT_EQ(client.game.panel, "Játékosboltok");
  const GuiItem& banner = *client.screen.FindText("Csodák sátra");
  EXPECT_TRUE(client.market.banners->ShopLabelHit197(banner.seen.Center()));
  // A tap on a banner must not also count as one on the ground behind it, or the player would walk
  // there.
  EXPECT_FALSE(client.game.control->WorldPoint(banner.seen.Center()));
}

TEST(CityStalls, StandOnTheGroundAndInNobodysWay) {
  Stroller client;
  QzMorvMap& map = *client.game.map;
  for (const auto& [vid, stall] : client.market.stalls->All()) {
    // Half the size of its box, so middle plus or minus this gives its sides.
    const Vec3 middle = stall.node->Position(), half = stall.node->Find<BoxCollider>()->Size() / 2.0f;
    EXPECT_NEAR(middle.y, map.Position(float(stall.shop.x), float(stall.shop.y)).y, 0.2) << stall.shop.title;
    // Walks from the middle to all four corners, which finds a wall or slope that the middle alone
    // would miss.
    for (const Vec2& corner : {Vec2(-1, -1), Vec2(-1, 1), Vec2(1, -1), Vec2(1, 1)})
      EXPECT_FALSE(map.MovementBlocked(middle, middle + Vec3(corner.x * half.x, 0, corner.y * half.z)))
          << stall.shop.title;
    for (const auto& [id, actor] : client.game.actors->All()) {
      // Somebody is in the way only if they are within the box along both axes. Being near along
      // one of them alone is fine.
      const Vec3 away = glm::abs(actor.node->Position() - middle);
      EXPECT_FALSE(away.x < half.x && away.z < half.z) << stall.shop.title << " and " << actor.state.name;
    }
  }
}

// The three nearest of ten are of a type whose model is damaged.
TEST(CityStalls, ThatCantBeBuiltKeepNoOthersFromStanding) {
  const ScratchFolder downloaded;
  const auto models = ReadRecord<QzShopModels197>(PracticeFile(std::string(stallCatalogue)));
  // The model of type 5 is replaced by text that can't be read as one, and the client takes it
  // from this folder.
  ContentFolder(downloaded / "").Write(models->entries[5].root + "model.gr2", "damaged");
  Stroller client;
  client.Download(downloaded / "");
  const QzActorSnapshot& own = *client.game.state->main;
  // Has the player's id, the present epoch and a connection, without which the whole city would be
  // ignored.
  QzShopWorld197 city{.actor = own.id, .worldEpoch = client.game.state->worldEpoch, .connected = true};
  const auto add = [&](int64_t vid, int type, int away) {  // cm
    city.entities.push_back({.vid = vid,
                             .type = type,
                             .x = static_cast<int>(own.x) + away,
                             .y = static_cast<int>(own.y),
                             .title = "Bolt"});
  };
  // Ten stalls, 200 cm apart and numbered from 1, the first three of the damaged type. Seven can
  // be built. The one at 3 502 cm isn't among them, or there would be eight.
  for (int i = 0; i < 10; ++i) add(1 + i, i < 3 ? 5 : 1, 200 * i);
  add(99, 1, 3'502);
  // The city is written anew on each call, so changes to it are told only with the next one.
  const auto standing = [&](double seconds) {
    client.server->On("offlineShop", [text = WriteRecord(city)] { return text; });
    client.Seconds(seconds);
    return client.market.stalls->All().size();
  };
  EXPECT_EQ(standing(2), 7u);
  // Entry 3 is stall 4 and entry 4 is stall 5. A new title and a new type must reach stalls that
  // already stand, with none of the seven lost.
  city.entities[3].title = "Más néven";
  city.entities[4].type = 2;
  EXPECT_EQ(standing(1), 7u);
  EXPECT_EQ(client.market.stalls->All().at(4).shop.title, "Más néven");
  EXPECT_EQ(client.market.stalls->All().at(5).shop.type, 2);
  // The city now belongs to another world than the player's, so all its stalls have to go.
  ++city.worldEpoch;
  EXPECT_EQ(standing(1), 0u);
}

}  // namespace
