// Whoever sells in the village asks for the whole price.
#include <gtest/gtest.h>

#include <limits>

#include "commerce/city_stalls.h"
#include "commerce/commerce.h"
#include "commerce/market.h"
#include "companions/item_list.h"
#include "companions/practice_coins.h"
#include "companions/practice_mall_storage.h"
#include "tests/commerce/customer.h"
#include "ui/panels.h"

namespace {

TEST(Paying, TakesTheLastCoin) {
  // The price is repeated as a number next to the button, and own gives the player an exact amount
  // of the money that this offer takes. Two rows share a button text, so a failure also prints the
  // price.
  const struct {
    std::string_view button;
    int price;
    void (*open)(Customer& client);
    void (*own)(QzSystems& systems, int coins);
  } offers[] = {
      {"Vásárlás ellenőrzése", 50, [](Customer&) { OpenPanel("Kalóz pontok · Kincstár"); },
       [](QzSystems& systems, int coins) { systems.treasury.balance = coins; }},
      {"BEVÁLTÁS  ·  60 zokni", 60,
       [](Customer& client) {
         // Somebody of that name must stand in the practice world, as the first one found is
         // taken.
         client.TalkTo(client.server->world.Named("Mikulás").front());
         client.Reply("1.   Nézzük a műhelyt!");
         client.Seconds(1);
         client.Press("Vért");
         client.Press("Mikulásbunda");
       },
       [](QzSystems& systems, int coins) { systems.season259->socks = coins; }},
      {"Vásárlás ellenőrzése", 1,
       [](Customer& client) {
         OpenPanel("Kispetek");
         client.Seconds(1);
         client.Press("Új kispet");
       },
       [](QzSystems& systems, int coins) { systems.petMorv.coins = coins; }},
      {"Egy szint ellenőrzése", 25,
       [](Customer& client) {
         OpenPanel("Kispetek");
         client.Seconds(1);
         client.Press("Fejlesztés");
       },
       [](QzSystems& systems, int coins) { systems.petMorv.points = coins; }},
  };
  for (const auto& [button, price, open, own] : offers) {
    // A new client for each offer, so no panel or balance is left from the one before.
    Customer client;
    client.Seconds(1);
    open(client);
    client.Seconds(2);
    // Tries the exact price and then one less. For 60 socks the button must work with 60 and be
    // disabled with 59, which catches a comparison that is off by one either way.
    for (const int missing : {0, 1}) {
      client.Tell([&](QzSystems& systems) { own(systems, price - missing); });
      client.Seconds(1);  // to read what has changed
      // Looked up again after each change, as the state of the button follows the balance.
      const GuiItem* offer = client.screen.FindControl(button);
      ASSERT_TRUE(offer) << button;
      EXPECT_EQ(offer->enabled, missing == 0) << button << ' ' << price;
    }
  }
}

// It takes the request and says no more, not even once the player has given up waiting.
TEST(Paying, HappensOnceWhileTheServerIsSilent) {
  constexpr std::string_view review = "Vásárlás ellenőrzése", confirm = "Jóváhagyom · egy kérés elküldése";
  // Each row is one way to pay: the request that is counted, how long the client waits before it
  // gives up, how to reach the offer, and the buttons that lead from there to the payment. Where
  // the last button is the one that goes back, the second round starts at the offer again.
  const struct {
    std::string_view request;
    double patience;  // s
    void (*open)(Customer& client);
    std::vector<std::string_view> presses;
  } payments[] = {
      {"itemshop_buy",
       15,
       [](Customer&) { OpenPanel("Itemshop"); },
       {"Hatások", "Élet gyümölcse", "Megveszem"}},
      {"mall_take_v163",
       10,
       [](Customer& client) {
         // The storage needs something to take out, so a full stack of fruit is put there before
         // it is opened.
         client.server->Get<PracticeMallStorage>().Store(
             {.vnum = practice_items::lifeFruit, .count = 100, .sockets = {0, 0, 0}});
         OpenPanel("Tárgypiac-raktár");
         client.Seconds(1);
         client.Press("Jelszó megadása…");
         client.screen.Type("Ab12");
         client.Press("Raktár megnyitása");
       },
       {"Élet gyümölcse", "Teljes halom átvétele"}},
      {"treasury_buy",
       15,
       [](Customer&) { OpenPanel("Kalóz pontok · Kincstár"); },
       {review, "Jóváhagyom · egyszeri vásárlás"}},
      {"account_buy267",
       20,
       [](Customer& client) {
         // More than the 50 000 the membership costs, or its button would lead to no payment.
         client.server->OfAccount<PracticeCoins>().dragon = 60'000;
         OpenPanel("VIP tagság");
       },
       {"VIP megvásárlása · 50 000 SÉ", "Jóváhagyom · 50 000 SÉ"}},
      {"archive_buy267",
       15,
       [](Customer& client) {
         client.TalkTo(client.server->world.Named("Uriel").front());
         client.Press("2.   Mutasd a régi kincseidet!");
         client.Seconds(2);
       },
       {"Beváltás ellenőrzése", "Jóváhagyom a beváltást"}},
      {"pet_buy",
       12,
       [](Customer& client) {
         OpenPanel("Kispetek");
         client.Seconds(1);
       },
       {"Új kispet", review, confirm, "Vissza"}},
      {"buyShopBulk",
       8,
       [](Customer& client) {
         client.TalkTo(client.server->world.Named("Kalmár").front());
         client.Press("1.   Mutasd az árudat!");
       },
       {"Kis gyógyital", review, "Vásárlás jóváhagyása"}},
      {"offline_buy",
       15,
       [](Customer& client) {
         CityStalls& stalls = *client.game.commerce->market->stalls;
         // Stalls are known by number, so the one wanted is found by how its title ends. The first
         // match is opened and ends the search.
         for (const auto& [id, stall] : stalls.All())
           if (stall.shop.title.ends_with("Gyógyitalok olcsón")) return stalls.OpenCityShop197(id);
       },
       {"Kis gyógyital", review, confirm, "Vissza"}},
      {"cube_make",
       8,
       [](Customer& client) {
         client.TalkTo(client.server->world.Named("Sel-Vorong").front());
         client.Press("1.   Mi lehet a holmimból?");
       },
       {"Átváltás ellenőrzése", "Jóváhagyom · 50 Yang"}},
  };
  for (const auto& [request, patience, open, presses] : payments) {
    Customer client;
    int paid = 0;
    // Counts the request and accepts it, with no result to follow.
    client.server->OnAction(std::string(request), [&](auto) { return ++paid > 0; });
    // The merchant's purchase arrives as a call of its own and not as an action, so it needs a
    // second handler. Both share one count.
    client.server->On("buyShopBulk", [&](int32_t, int32_t, int32_t, int32_t) { return ++paid > 0; });
    client.Seconds(1);
    open(client);
    client.Seconds(2.5);
    // Set only now, because opening the panels above needs answers. From here on nothing the
    // server tells arrives.
    client.server->lateness = std::numeric_limits<double>::infinity();
    for (const char* when : {"at first", "later"}) {
      for (const std::string_view button : presses) {
        // Buttons that are gone are passed over. In the second round an approval may well not be
        // offered, and that is a good outcome.
        if (client.screen.FindControl(button)) client.Press(button);
        // Keeps a press from counting as a hasty one right after a review.
        client.Seconds(1);
      }
      // After the first round this shows that the request was really sent, and after the second
      // that it wasn't sent again. Without the first check a client that never pays would pass.
      EXPECT_EQ(paid, 1) << request << ' ' << when;
      // Once this has passed the client no longer waits, so the second round meets it when it
      // would be most tempted to offer the payment again.
      client.Seconds(patience);
    }
  }
}

}  // namespace
