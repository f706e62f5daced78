// Trades with the people of the practice village, by touch.
#include <gtest/gtest.h>

#include "companions/item_list.h"
#include "companions/practice_travel.h"
#include "engine/base/find.h"
#include "engine/json/record.h"
#include "inventory/inventory.h"
#include "inventory/item_sheet.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"

namespace {

using namespace practice_items;

struct Trader : InTheVillage {
  // With the partner a little aside.
  explicit Trader(Vec2 partner = {9, 3}) {
    WalkTo(partner - Vec2(2, 4));
    game.control->Look(90, 34);
    Frames(2);
  }

  void Select(std::string_view name) {
    // The name must belong to an actor in the current state, as the result of the search is used
    // without a check.
    TapOn(*this, std::ranges::find(game.state->actors, name, &QzActorSnapshot::name)->id);
  }
  void Trade(std::string_view name) {
    Select(name);
    Press("Kereskedés");
    // Time for the partner to answer. A partner who doesn't hear leaves the window waiting at this
    // point.
    Seconds(2.5);
  }
  void OfferYang(std::string_view amount) {
    Press("Yang megadása");
    // The cursor has to be in the field before anything is typed. The spot is fixed, so it depends
    // on the window's layout.
    screen.Tap({600, 267});
    screen.Type(amount);
    Press("Yang-ajánlat elküldése");
    Seconds(0.6);
  }
  // The server tells this of the exchange from now on.
  void Tell(const std::function<void(QzExchange&)>& change) {
    // Starts from what the game knows now, so one call builds on the one before once the game has
    // taken that in; the half second at the end is for this. The text served is frozen: what the
    // server does by itself no longer shows in the document.
    QzSystems systems = *game.systems;
    ++systems.exchange.revision;
    change(systems.exchange);
    server->On("systems", [text = WriteRecord(systems)] { return text; });
    Seconds(0.5);
  }
  const QzItemState* Find(int64_t vnum) const {
    return FindIn(game.inventory->items, vnum, &QzItemState::vnum);
  }
  const std::string& Told() const { return game.ui->messageText; }

  // Accepting takes two steps: the first button opens the confirmation, the second sends the
  // request.
  static constexpr std::string_view check = "Ajánlat ellenőrzése és elfogadás",
                                    accept = "Ellenőriztem · elfogadom az ajánlatot";
};

TEST(Trade, ThingsAndYangChangeHandsOnceBothHaveAccepted) {
  Trader client;
  client.Trade("Anna");
  ASSERT_TRUE(client.Shows("Kereskedés · Anna"));
  client.OfferYang("700");
  client.Press("Tárgy hozzáadása");
  client.Press("Viharkard+3 ×1");
  client.Seconds(1);
  client.Press("Teljes halom hozzáadása az ajánlathoz");
  client.Seconds(0.6);
  EXPECT_TRUE(client.Shows("700 Yang"));

  client.Seconds(1);
  client.Press(Trader::check);
  TapHastily(client, Trader::accept);
  EXPECT_TRUE(client.Shows(Trader::accept)) << "that was too soon to be meant";
  // Meanwhile the partner accepts. That changes the exchange and withdraws the confirmation on the
  // screen, so the check has to be pressed again below.
  client.Seconds(2.5);
  EXPECT_TRUE(client.Shows("Anna · elfogadva"));
  EXPECT_FALSE(client.Shows(Trader::accept)) << "each change of the exchange needs another check";
  EXPECT_EQ(client.Told(), "A tárgyajánlat elküldve; szerveres ellenőrzésre várunk.") << "but no warning";
  client.Press(Trader::check);
  client.Seconds(1);
  client.Press(Trader::accept);
  EXPECT_EQ(client.Told(), "Elfogadási kérés elküldve. Az átadást a szerver igazolja vissza.");
  client.Seconds(3);
  EXPECT_EQ(client.game.panel, "Leltár");
  // 25,000 at the start less the 700 offered.
  EXPECT_EQ(client.game.state->gold, 24'300);
  EXPECT_EQ(client.Find(13), nullptr);
  EXPECT_EQ(client.Find(resin)->count, 20);
}

// Wherever a finger puts the cursor.
TEST(Trade, OffersWhatWasTyped) {
  Trader client;
  client.Trade("Anna");
  client.Press("Yang megadása");
  // Another spot than the one OfferYang taps. The two pieces give 500 only if the second is put
  // behind the first.
  client.screen.Tap({286, 259});
  client.screen.Type("5");
  client.screen.Type("00");
  client.Press("Yang-ajánlat elküldése");
  client.Seconds(0.6);
  EXPECT_EQ(client.game.systems->exchange.selfGold, 500);
}

TEST(Trade, OfAFormerWorldIsntOpenInTheNext) {
  Trader client;
  client.Trade("Anna");
  // The document of the old world, open exchange included, is served on in the new one. Its
  // worldEpoch no longer matches that of the state, and so the window must stay shut.
  QzSystems late = *client.game.systems;
  client.server->On("systems", [text = WriteRecord(late)] { return text; });
  client.server->Get<PracticeTravel>().Send(PracticeTravel::cove);
  client.Until([&] { return client.game.state->worldEpoch != late.worldEpoch && client.game.WorldShows(); });
  // Leaves time for the late document to arrive; without it the check could pass before there was
  // anything to refuse.
  client.Seconds(2);
  EXPECT_EQ(client.game.panel, "");
}

TEST(Trade, WhatAPartnerTakesAwayIsntPaid) {
  Trader client;
  client.Trade("Anna");
  client.Press(Trader::check);
  client.Seconds(1);
  int accepted = 0;
  // Says yes to each action and counts only acceptances. The document is frozen by Tell, so from
  // then on the exchange changes only when the test says so.
  client.server->On("systemAction", [&](std::string_view name, std::span<const int32_t>) {
    accepted += name == "trade_accept";
    return true;
  });
  // Takes one thing away here and another further down, so the partner must have put up at least
  // two.
  client.Tell([](QzExchange& exchange) { exchange.peerItems.pop_back(); });
  TapHastily(client, Trader::check);
  EXPECT_FALSE(client.Shows(Trader::accept)) << "that tap was meant to accept what was there before";
  EXPECT_EQ(client.Told(), "Közben megváltozott, amit jóváhagynál. Nézd át újra.");

  client.Seconds(1);
  client.Press(Trader::check);
  client.Seconds(1);
  client.Press(Trader::accept);
  client.Press(Trader::check);
  EXPECT_FALSE(client.Shows(Trader::accept)) << "the server hasn't answered yet";
  // The acceptance already sent was for the earlier offer. The player has to be told that it no
  // longer holds, and no second request may follow by itself.
  client.Tell([](QzExchange& exchange) { exchange.peerItems.pop_back(); });
  EXPECT_TRUE(client.Told().starts_with("Az ajánlatok közben megváltoztak")) << client.Told();
  EXPECT_EQ(accepted, 1);
}

// Whoever their partner is.
TEST(Trade, ComesAndGoesByTheServersWord) {
  Trader client;
  client.Tell([](QzExchange& exchange) { exchange.open = true; });
  EXPECT_EQ(client.game.panel, "Kereskedés");
  client.Tell([](QzExchange& exchange) { exchange.open = false; });
  EXPECT_EQ(client.game.panel, "Leltár");
}

TEST(Trade, IsntAskedForByWhoeverTapsOnAtAWindowThatHasClosed) {
  Trader client;
  int asked = 0;
  // Counts the requests and reports each as taken.
  client.server->OnWorldAction("trade_start", [&](auto) { return ++asked > 0; });
  client.Select("Anna");
  client.Seconds(1);
  // Remembered while the button is shown, so that the taps below land where it will be again once
  // the panel has closed.
  const Vec2 place = client.screen.FindControl("Kereskedés")->seen.Center();
  OpenPanel("Leltár");
  client.Seconds(1);
  OpenPanel("");
  for (int tap = 0; tap < 8; ++tap) {
    // Controls and touches count y from opposite edges of a screen 720 high: a control at 100 is
    // touched at 620.
    client.engine.input.TouchDown(0, {place.x, 720 - place.y});
    client.Frames(3);
    client.engine.input.TouchUp(0);
    // Eight rounds last over 2 seconds, longer than the single second of rest that is enough
    // further down. So the time since the panel closed doesn't suffice: the tapping itself has to
    // stop.
    client.Seconds(0.25);
  }
  EXPECT_EQ(asked, 0);
  client.Seconds(1);
  client.Press("Kereskedés");
  EXPECT_EQ(asked, 1);
}

TEST(Trade, EndsWhenOneGoesAway) {
  Trader client;
  client.Trade("Anna");
  client.OfferYang("700");
  // Closes only the window. The exchange goes on until the distance ends it.
  client.Press(Key::Escape);
  client.WalkTo({-6, 0});
  client.Seconds(1);
  EXPECT_FALSE(client.game.systems->exchange.open);
  EXPECT_TRUE(client.Told().starts_with("A szerver lezárta a kereskedést."));
  // The 700 were offered but never paid.
  EXPECT_EQ(client.game.state->gold, 25'000);
}

TEST(Trade, WhoDiesOrTravelsIsToldOnceThatItHasEnded) {
  const std::pair<const char*, void (*)(PracticeSession&)> cases[] = {
      {"a death", [](PracticeSession& server) { server.world.HurtHero(1'000'000); }},
      {"a journey",
       [](PracticeSession& server) { server.Get<PracticeTravel>().Send(PracticeTravel::cove); }}};
  for (const auto& [what, happens] : cases) {
    Trader client;
    client.Trade("Anna");
    client.OfferYang("700");
    happens(*client.server);
    client.Seconds(8);
    EXPECT_TRUE(client.Told().starts_with("A szerver lezárta a kereskedést.")) << what << client.Told();
    // Goes through the notices told so far and not just the latest message, as a wrong one may
    // have been followed by the right one.
    for (const auto& notice : client.game.ui->notices.History())
      EXPECT_FALSE(notice.text.starts_with("A csere még nyitva van.")) << what;
    EXPECT_EQ(client.game.panel, "") << what;
    EXPECT_EQ(client.game.state->gold, 25'000) << what;
  }
}

TEST(Trade, WhoClosesTheWindowComesBackToIt) {
  Trader client;
  client.Trade("Anna");
  client.Press(Key::Escape);
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "");
  EXPECT_TRUE(client.game.ui->messageText.starts_with("A csere még nyitva van. Visszatérés: Anna"));
  // While an exchange is open, the button that otherwise asks for one leads back to it.
  client.Press("Kereskedés");
  EXPECT_TRUE(client.Shows("Kereskedés · Anna"));
  client.Press("Csere megszakítása");
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "Leltár");
}

TEST(Trade, NobodyWaitsForever) {
  Trader client({7, 9});
  client.Trade("Luca");  // rides, and doesn't hear
  EXPECT_TRUE(client.Shows("A kereskedés szerveres megnyitására várunk…"));
  // The wait is still shown 2.5 seconds after the request and has to be over by 22.5.
  client.Seconds(20);
  EXPECT_FALSE(client.Shows("A kereskedés szerveres megnyitására várunk…"));
  EXPECT_TRUE(
      client.screen.FindText("A kereskedés nem nyílt meg. A másik játékos elfoglalt, nem fogadta el, "
                             "vagy túl messze van."));
}

TEST(Trade, ARequestIsSentOnceAndItsRefusalTold) {
  Trader client({0, 7});
  // Selects the actor directly, without a touch on the screen.
  client.game.control->selection.PlayerTappedV166(
      *std::ranges::find(client.game.state->actors, "Bence", &QzActorSnapshot::name));
  client.Seconds(0.5);
  client.Press("Kereskedés");
  client.Press(Key::Escape);
  client.Seconds(0.5);
  client.Press("Kereskedés");
  EXPECT_EQ(client.game.panel, "Kereskedés") << "the server would refuse a second request";
  client.Seconds(3);
  EXPECT_TRUE(client.Told().starts_with("A kereskedés nem nyílt meg.")) << client.Told();
  EXPECT_EQ(client.game.panel, "") << "the reason stands on the world";
  EXPECT_TRUE(client.Shows("Bence most nem ér rá kereskedni."));
}

TEST(Trade, AThingFromTheBagsIsHandedOver) {
  Trader client;
  client.Select("Anna");
  client.game.items->sheet->SelectItem(*client.Find(ore));
  client.Frames(2);
  client.Press("Átadás kereskedéssel · Anna");
  client.Press("Kereskedési felkérés küldése");
  client.Seconds(2.5);
  EXPECT_EQ(client.game.panel, "Csere tárgyai");
  EXPECT_TRUE(client.Shows("Vasérc ×40"));
  EXPECT_TRUE(client.game.systems->exchange.selfItems.empty()) << "the player still has to confirm it";
  client.Seconds(1);
  // From here on the document is frozen with the partner's new gold in it.
  client.Tell([](QzExchange& exchange) { exchange.peerGold = 5; });
  EXPECT_TRUE(client.Shows("Vasérc ×40"))
      << "what the partner does changes nothing under the player's finger";
  client.server->On("systemAction", [&](std::string_view name, std::span<const int32_t> a) {
    // The low 16 bits of the third argument have to be the cell the ore lies in. Another action or
    // cell gets false.
    return name == "trade_add" && (a[2] & 0xFFFF) == client.Find(ore)->cell;
  });
  // Hasty, yet it has to count: the panel has been open for over a second, and the partner's gold
  // must not have started the wait again.
  TapHastily(client, "Teljes halom hozzáadása az ajánlathoz");
  EXPECT_EQ(client.game.panel, "Kereskedés");
}

}  // namespace
