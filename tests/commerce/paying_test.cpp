// Whoever sells in the village asks for the whole price.
#include <gtest/gtest.h>

#include "tests/commerce/customer.h"
#include "ui/panels.h"

namespace {

TEST(Paying, TakesTheLastCoin) {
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
    Customer client;
    client.Seconds(1);
    open(client);
    client.Seconds(2);
    for (const int missing : {0, 1}) {
      client.Tell([&](QzSystems& systems) { own(systems, price - missing); });
      client.Seconds(1);  // to read what has changed
      const GuiItem* offer = client.screen.FindControl(button);
      ASSERT_TRUE(offer) << button;
      EXPECT_EQ(offer->enabled, missing == 0) << button << ' ' << price;
    }
  }
}

}  // namespace
