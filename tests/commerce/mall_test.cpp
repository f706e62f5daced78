// A player who looks through the item mall of the practice server.
#include <gtest/gtest.h>

#include "actors/item_try_on.h"
#include "commerce/mall_catalogue.h"
#include "commerce/stage_fingers.h"
#include "companions/item_list.h"
#include "engine/json/record.h"
#include "engine/modules/local_module.h"
#include "engine/render/camera.h"
#include "inventory/inventory.h"
#include "session/systems_document.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"
#include "ui/panels.h"

namespace {

using namespace practice_items;

// Opens the mall as a player would and waits until the server has answered and the panel has been
// drawn, so that tests can press its buttons at once.
struct InTheMall : InTheVillage {
  InTheMall() {
    OpenPanel("Itemshop");
    Until([this] { return Mall().open; });
    Frames(2);
  }

  const QzMall& Mall() const { return game.systems->itemshop; }
  // The server tells this of the mall from now on.
  void Tell(const std::function<void(QzMall&)>& change) {
    QzSystems systems = *game.systems;
    // The rest of the document is sent back as the client last knew it, so nothing but the mall
    // changes.
    change(systems.itemshop);
    server->On("systems", [text = WriteRecord(systems)] { return text; });
    Seconds(0.5);
  }
  // Up to the order
  void Choose(std::string_view category, std::string_view offer) {
    Press(category);
    Press(offer);
    Seconds(0.5);
    // For some things the fitting room comes first, and the order is one press further.
    if (Shows("ITEMSHOP  /  PRÓBAFÜLKE")) Press("Tárgy adatai");
    Seconds(1);
  }
  int CountPurchases() {  // which the server takes, and does nothing more
    // The order is taken but no coins go, so a test decides with Tell what becomes of it. Read the
    // field afterwards, as the value returned here is from before the first order.
    server->OnAction("itemshop_buy", [this](auto) { return ++bought > 0; });
    return bought;
  }
  int bought = 0;
};

TEST(MallCatalogue, ListsWhatThePlayerLooksFor) {
  // Each offer gives its category first, then in third place its item, its count and its price.
  // The last three have no count, no item and a negative price, and must not appear, not even as
  // categories.
  const std::vector<QzMallOffer> offers{{2, 1, 300, 1, 50}, {1, 2, 100, 1, 50}, {1, 1, 200, 5, 10},
                                        {7, 1, 400, 0, 10}, {8, 1, 0, 1, 10},   {9, 1, 500, 1, -1}};
  const auto name = [](int64_t item) {
    return std::string(item == 100 ? "Öregkard" : item == 200 ? "Zászló" : "Aranykard");
  };
  struct Case {
    const char* what;
    MallWish wish;
    std::vector<int> items;
  };
  // By name, Öregkard comes between Aranykard and Zászló as in Hungarian, where a comparison of
  // bytes would put it last. Items 300 and 100 both cost 50, and 100 goes first for its lower
  // category. Spaces around the query and its case don't matter, but a number has to be whole: 20
  // doesn't find 200.
  const Case cases[] = {
      {"all, by name", {}, {300, 100, 200}},
      {"a category", {.category = 1}, {100, 200}},
      {"the cheapest first", {.order = MallSorting::CheapFirst}, {200, 100, 300}},
      {"the dearest first; equal ones by category", {.order = MallSorting::DearFirst}, {100, 300, 200}},
      {"a part of the name in any case", {.query = " KARD "}, {300, 100}},
      {"a whole number", {.query = "200"}, {200}},
      {"half a number", {.query = "20"}, {}},
  };
  // One catalogue serves all the cases in turn, so nothing of the last wish may remain.
  QzMallCacheV155 catalogue;
  for (const Case& c : cases) {
    catalogue.Bind(offers, c.wish, "hu", name);
    std::vector<int> found;
    for (const QzMallOffer& offer : catalogue.Visible()) found.push_back(offer.vnum);
    EXPECT_EQ(found, c.items) << c.what;
    // The categories come from all good offers and not from those found, so the player can still
    // choose another one while searching.
    EXPECT_EQ(catalogue.Categories(), (std::vector{1, 2})) << c.what;
  }
}

TEST(Mall, SellsWhatWasConfirmedOnce) {
  InTheMall client;
  const int64_t coins = client.Mall().balance;
  client.Choose("Fegyverek", "Viharkard+9");
  TapHastily(client, "Nagy próbafülke · 360°");
  client.Press("Tárgy adatai");
  // The button has only just appeared under the finger, so a hasty tap on it must not buy
  // anything. A proper press a second later does.
  TapHastily(client, "Megveszem");
  client.Seconds(1);
  EXPECT_EQ(client.Mall().balance, coins) << "that was meant for something else";
  client.Press("Megveszem");
  EXPECT_TRUE(client.Shows("Visszaigazolásra várunk…"));
  client.Seconds(2);
  // The sword costs 650, and exactly that is gone, so it was bought once.
  EXPECT_EQ(client.Mall().balance, coins - 650);
  EXPECT_TRUE(client.Shows("Megvetted: Viharkard+9 ×1. A Tárgypiac-raktárban találod."));
  EXPECT_TRUE(client.Shows("KATEGÓRIÁK"));
}

TEST(Mall, TellsWhatCameOfEachPurchase) {
  struct Case {
    std::string_view what;
    int64_t charged;
    bool answers;
    std::string_view told;
  };
  // The fruits cost 120. Exactly that much less in the balance means bought, while 0 or 150 leaves
  // it uncertain, as the difference doesn't prove this purchase.
  const Case cases[] = {
      {"done", 120, true, "Megvetted: Élet gyümölcse ×100. A Tárgypiac-raktárban találod."},
      {"nothing is charged yet", 0, true,
       "Nincs biztos válasz a szervertől. Ne ismételd meg; nézd meg, mi változott."},
      {"something else was charged, too", 150, true,
       "Nincs biztos válasz a szervertől. Ne ismételd meg; nézd meg, mi változott."},
      {"no answer", 0, false, "Nincs biztos válasz a szervertől. Ne ismételd meg; nézd meg, mi változott."},
  };
  InTheMall client;
  client.CountPurchases();
  for (const Case& c : cases) {
    client.Choose("Hatások", "Élet gyümölcse");
    client.Press("Megveszem");
    // A tap on the button while it waits must not send a second order. The count after the loop
    // would show it.
    TapHastily(client, "Visszaigazolásra várunk…");
    if (c.answers)
      client.Tell([&](QzMall& mall) {
        // The new revision tells the client that the mall has changed, even where the balance
        // stays the same.
        ++mall.revision;
        mall.balance -= c.charged;
      });
    // With an answer the outcome is clear within 3 s. Without one the client waits much longer
    // before it gives up.
    client.Seconds(c.answers ? 3 : 16);
    EXPECT_TRUE(client.Shows(c.told)) << c.what;
  }
  EXPECT_EQ(client.bought, int(std::size(cases)));
  // After an uncertain purchase the order stays open, so going back doesn't lead to the offers as
  // it would after a finished one.
  client.Press("‹ Vissza a kínálathoz");
  EXPECT_TRUE(client.Shows("RENDELÉS ÖSSZESÍTÉSE")) << "nobody knows yet whether it is bought";
}

TEST(Mall, TheCoinsMayGoAMomentLater) {
  InTheMall client;
  client.CountPurchases();
  client.Choose("Hatások", "Élet gyümölcse");
  client.Press("Megveszem");
  // The first answer has a new revision and the old balance. This isn't yet a failure: the client
  // waits a little, and the 120 coins that go a second later complete the purchase.
  client.Tell([](QzMall& mall) { ++mall.revision; });
  client.Seconds(1);
  client.Tell([](QzMall& mall) { mall.balance -= 120; });
  EXPECT_EQ(client.game.ui->messageText, "Megvetted: Élet gyümölcse ×100. A Tárgypiac-raktárban találod.");
}

TEST(Mall, SellsOnlyToWhoCanPay) {
  // The price is 120, so these are the last balance that is too small and the first that is
  // enough.
  for (const int64_t balance : {119, 120}) {
    InTheMall client;
    client.CountPurchases();
    client.Tell([=](QzMall& mall) { mall.balance = balance; });
    client.Choose("Hatások", "Élet gyümölcse");
    client.Press("Megveszem");
    EXPECT_EQ(client.bought, balance < 120 ? 0 : 1) << balance;
  }
}

TEST(Mall, ChangesBeforeTheConfirmationAreTold) {
  struct Case {
    const char* what;
    void (*change)(QzMall& mall);
  };
  // Offer 3 has to be the one that is chosen below. Each change touches something that the player
  // has seen on the order, and even a smaller balance with the price unchanged calls for another
  // look.
  const Case cases[] = {
      {"price", [](QzMall& mall) { mall.items[3].price *= 10; }},
      {"amount", [](QzMall& mall) { mall.items[3].count = 1; }},
      {"balance", [](QzMall& mall) { mall.balance -= 1000; }},
      {"sold out", [](QzMall& mall) { mall.items.erase(mall.items.begin() + 3); }},
  };
  for (const Case& c : cases) {
    InTheMall client;
    client.CountPurchases();
    client.Choose("Hatások", "Élet gyümölcse");
    client.Tell(c.change);
    EXPECT_TRUE(client.Shows("Közben megváltozott, amit jóváhagynál. Nézd át újra.")) << c.what;
    // Where the button is still there, a tap meant for the old order must not confirm the new one.
    if (client.Shows("Megveszem")) TapHastily(client, "Megveszem");
    EXPECT_EQ(client.bought, 0) << c.what;
  }
}

TEST(Mall, TakesNoChoiceWhileItsOffersAreRenewed) {
  InTheMall client;
  // The offers come a second late after the mall is opened again. A choice made two frames later
  // would rest on the old ones, so it is ignored without a warning, and the same press works once
  // they have arrived.
  client.server->lateness = 1;
  client.Press("×");
  OpenPanel("Itemshop");
  client.Frames(2);
  client.Press("Áldott márvány");
  client.Seconds(2);
  EXPECT_FALSE(client.Shows("Közben megváltozott, amit jóváhagynál. Nézd át újra."));
  client.Press("Áldott márvány");
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("RENDELÉS ÖSSZESÍTÉSE"));
}

TEST(Mall, RenewedOffersEndTheOrderWithoutAWord) {
  InTheMall client;
  client.Choose("Hatások", "Élet gyümölcse");
  // The player asked for new offers himself, so the order closes quietly, unlike when the server
  // changes something under it.
  client.Press("Frissítés");
  client.Seconds(2);
  EXPECT_FALSE(client.Shows("RENDELÉS ÖSSZESÍTÉSE"));
  EXPECT_FALSE(client.Shows("Közben megváltozott, amit jóváhagynál. Nézd át újra.")) << "nothing has";
}

TEST(Mall, HidesTheWorldUntilItCloses) {
  InTheMall client;
  // The world's camera is off as long as the mall covers it, and has to be on again soon after it
  // closes.
  client.Seconds(3);
  EXPECT_FALSE(client.game.view->Enabled());
  client.Press("×");
  client.Frames(2);
  EXPECT_TRUE(client.game.view->Enabled());
}

TEST(FittingRoom, IsOfferedOnceSomebodyStandsThere) {
  InTheMall client;
  const auto phone =
      std::static_pointer_cast<LocalModule>(client.engine.modules.Find("hu.skelna.mobile.MorvAssetsNative"));
  bool known = false;
  // The answer reads the variable each time it is asked, so setting it to true below is as if the
  // phone had finished preparing. The client has to ask again by itself to notice.
  phone->On("previewFacts", [&](PhoneObject, int32_t item) {
    return WriteRecord(QzPreviewFactsV167{.ready = known, .vnum = item, .type = ItemType::weapon});
  });
  client.Choose("Fegyverek", "Viharkard+9");
  EXPECT_TRUE(client.Shows("Felpróbálás előkészítése…"));
  EXPECT_FALSE(client.Shows("Nagy próbafülke · 360°"));
  known = true;
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("Nagy próbafülke · 360°"));
}

TEST(FittingRoom, TheFingerOnTheStageTurnsIt) {
  InTheMall client;
  StageFingers fingers(client.game);
  // Each call polls the fingers once. That is why it is also called without using the result: a
  // touch has to be seen where it begins before its movement can count.
  const auto yaw = [&] {
    fingers.Stand({200, 100, 800, 500});
    client.Frames(1);
    fingers.Poll();
    return fingers.orbit.Yaw;
  };
  Input& input = client.engine.input;
  input.TouchDown(1, {100, 50});  // it rests beside the stage
  yaw();
  input.TouchDown(2, {600, 360});
  const float before = yaw();
  input.TouchMove(2, {680, 360});
  // Moving 80 to the right turns it by 30, which is 0.375 for each step. The finger that rests
  // outside the stage has no part in it.
  EXPECT_NEAR(yaw() - before, 30, 0.1);
  input.TouchDown(3, {600, 300});
  yaw();
  // The third finger makes the same movement, but the second is still down and leads, so the angle
  // stays at 30 instead of reaching 60.
  input.TouchMove(3, {680, 300});
  EXPECT_NEAR(yaw() - before, 30, 0.1) << "the first one still leads";
}

// Whatever the mall offers has a picture, and what can be worn, held or ridden is seen so.
TEST(Mall, EverythingCanBeSeen) {
  InTheMall client;
  ItemTryOn tryOn(client.game);
  for (const QzMallOffer& offer : client.Mall().items) {
    // Whether something can be worn goes by its category, except for the two items named below,
    // which can be worn though their categories aren't in this list. A new offer in the practice
    // mall has to fit this rule, or the list must be extended.
    constexpr int worn[] = {1, 5, 6, 7, 10, 11, 15};  // categories
    const bool wearable = std::ranges::find(worn, offer.category) != std::end(worn) || offer.vnum == 11209 ||
                          offer.vnum == 11219;
    const std::string name = client.game.items->ItemName(offer.vnum);
    EXPECT_TRUE(client.game.items->Icon(offer.vnum)) << name;
    // Both directions are checked: what can be worn has to be shown at the first try, and
    // everything else has to be refused as unwearable rather than fail in some other way.
    EXPECT_EQ(tryOn.Try(offer.vnum), wearable ? ItemTryOn::State::Shown : ItemTryOn::State::Unwearable)
        << name;
  }
}

}  // namespace
