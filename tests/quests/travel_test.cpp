// Journeys, against the practice server.
#include <gtest/gtest.h>

#include <cmath>

#include "quests/blocked_arrival.h"
#include "quests/travel_card.h"
#include "quests/travel_places.h"
#include "session/systems_document.h"
#include "tests/support/in_the_village.h"
#include "ui/panels.h"
#include "ui/system_window.h"
#include "world/map.h"

namespace {

struct Traveller : InTheVillage {
  Traveller() { Seconds(0.5); }
  // The button that starts the journey belongs to the chosen destination, so the frames after each
  // step let the panel and then the choice settle before the test presses on.
  void Choose(std::string_view panel, std::string_view destination) {
    OpenPanel(panel);
    Frames(12);
    Press(destination);
    Frames(12);
  }
  // Asks for the world to show as well, so that the map's name alone isn't taken for an arrival.
  // False means that it didn't happen in the time that Until allows.
  bool Arrives(std::string_view map) {
    return Until([&] { return game.WorldShows() && game.map->MapName == map; });
  }
};

}  // namespace

TEST(Travel, LeadsIntoAnotherWorldAndBack) {
  Traveller client;
  const int64_t gold = client.game.state->gold;
  client.Choose("Teleport", "Javorn");
  client.Press("Utazás ide");
  EXPECT_EQ(client.game.panel, "");
  EXPECT_TRUE(client.Arrives("kelvor2_map_a3"));
  // A journey costs 500, and it is taken once.
  EXPECT_EQ(client.game.state->gold, gold - 500);
  client.Choose("Teleport", "Főváros");
  client.Press("Utazás ide");
  EXPECT_TRUE(client.Arrives("kelvor2_map_a1"));
  // Long enough for a wait that was left running to end and report that no answer came.
  client.Seconds(10);
  EXPECT_FALSE(client.Shows("Nincs biztos válasz")) << "the journey is over";
}

TEST(Travel, WithinAMapIsNoFailure) {
  Traveller client;
  client.Choose("Teleport", "Főváros");
  // The traveller is in the capital's map already, so no other map will load to show that the
  // journey ended.
  client.Press("Utazás ide");
  client.Choose("Teleport", "Javorn");
  EXPECT_TRUE(client.Shows("Utazás folyamatban…"));
  // The button now names the journey under way. Pressing it must not start a second one to Javorn,
  // which the map's name below would give away.
  client.Press("Utazás folyamatban…");
  DropPanel();
  client.Seconds(10);
  EXPECT_EQ(client.game.map->MapName, "kelvor2_map_a1") << "one journey at a time";
  for (const std::string_view failed : {"nem indította", "Nincs biztos válasz"})
    EXPECT_EQ(client.game.ui->messageText.find(failed), std::string::npos) << client.game.ui->messageText;
}

TEST(Travel, DungeonsAreFoundByTheNameThatThePlayerReads) {
  Traveller client;
  OpenPanel("Dungeonok");
  client.Frames(12);
  client.Press("Célpont keresése…");
  // Lower case and only part of the name: "kasz" has to find "Kaszás".
  client.screen.Type("kasz");
  client.Frames(3);
  EXPECT_TRUE(client.Shows("Kaszás"));
  EXPECT_FALSE(client.Shows("Jégvadászat"));
  EXPECT_TRUE(client.Shows("ZÁROLVA"));
  client.screen.Type("x");
  client.Frames(12);
  EXPECT_TRUE(client.Shows("Nincs megjeleníthető célpont"));
  // Tapped by its place on the screen, so this point has to follow when the layout of the panel
  // changes.
  client.screen.Tap({567, 236});  // clears the search
  EXPECT_TRUE(client.Shows("Jégvadászat"));
}

TEST(Travel, OnlyTheFourCatacombsStandApart) {
  // Catacombs come in the list of teleports, and it is the key that sets them apart: spider_25 has
  // to leave the "Teleport" panel and appear under "Kazamaták".
  const QzSystems systems{.teleports = {{.id = 1, .key = "javorn"}, {.id = 2, .key = "spider_25"}},
                          .dungeons = {{.id = 3, .key = "demon_tower"}}};
  // Gives an id only if the panel has exactly one row, so a place that turns up in a second panel
  // fails with -1.
  const auto first = [&](std::string_view panel) {
    const auto rows = QzTravelCategoryPolicy::Rows(panel, systems);
    return rows.size() == 1 ? rows[0]->id : -1;
  };
  EXPECT_EQ(first("Teleport"), 1);
  EXPECT_EQ(first("Kazamaták"), 2);
  EXPECT_EQ(first("Dungeonok"), 3);
}

TEST(Travel, WhatIsInTheWay) {
  constexpr int reaper = 1095, horus = 62091;
  // The required level is 75 in each case. It counts only when the place is entered as a dungeon:
  // at 74 the reaper is closed as a dungeon and open otherwise. In the same way horus needs its
  // NPC only as a dungeon. What isn't supported is unavailable even at level 99.
  const struct {
    int id;
    bool supported, dungeon;
    int level;
    bool underWay;
    Passage passage;
  } cases[] = {{reaper, true, true, 74, false, Passage::LevelTooLow},
               {reaper, true, true, 75, false, Passage::Open},
               {reaper, true, false, 74, false, Passage::Open},
               {horus, true, true, 99, false, Passage::ThroughNpc},
               {horus, true, false, 99, false, Passage::Open},
               {reaper, true, true, 75, true, Passage::UnderWay},
               {reaper, false, true, 99, false, Passage::Unavailable}};
  for (const auto& c : cases)
    EXPECT_EQ(
        PassageTo({.id = c.id, .minLevel = 75, .supported = c.supported}, c.dungeon, c.level, c.underWay),
        c.passage)
        << c.id << ' ' << c.level;
}

// ---- Where nobody can walk

TEST(BlockedArrival, LetsTravellersReturnToTheCapital) {
  Traveller client;
  client.Choose("Teleport", "Dzsungelbirodalom");
  client.Press("Utazás ide");
  ASSERT_TRUE(client.Until([&] { return client.Shows("Az érkezési pont nem járható"); }));
  // A minute and a half without any input, to see that the notice stays and the session with it.
  client.Seconds(90);
  EXPECT_TRUE(client.Shows("Az érkezési pont nem járható")) << "nobody is signed out for reading";
  client.Press("Vissza a fővárosba");
  EXPECT_TRUE(client.Shows("Várakozás a szerver válaszára…"));
  EXPECT_TRUE(client.Arrives("kelvor2_map_a1"));
}

TEST(BlockedArrival, LastsUntilTheServerMovesThePlayer) {
  // The two points are 2400 apart in x. Being stuck begins only at the corner, on the right map
  // and with the last argument true. After that it lasts even at the other point, until that
  // argument turns false.
  constexpr Vec2 corner{2'099'200, 2'662'400}, beyond{2'101'600, 2'662'400};
  QzJungleArrival255 arrival;
  EXPECT_FALSE(arrival.Observe(1, "kelvor2_map_a1", corner, true));
  EXPECT_FALSE(arrival.Observe(1, arrival.Map, beyond, true));
  EXPECT_FALSE(arrival.Observe(1, arrival.Map, corner, false));
  EXPECT_TRUE(arrival.Observe(1, arrival.Map, corner, true));
  EXPECT_TRUE(arrival.Observe(1, arrival.Map, beyond, true)) << "still stuck";
  EXPECT_FALSE(arrival.NeedsRecovery(2)) << "another world";
  EXPECT_FALSE(arrival.Observe(1, arrival.Map, beyond, false));
  EXPECT_FALSE(arrival.NeedsRecovery(1));
}

TEST(BlockedArrival, IsAskedAboutAgainOnlyAfterAWhile) {
  QzJungleArrival255 arrival;
  int asked = 0;
  // Returns the running total of requests, so an unchanged number means that this call asked
  // nothing. The sent argument is what the request itself reports back.
  const auto ask = [&](double now, bool underWay, bool sent) {
    arrival.ReturnToCapital(now, underWay, [&](int destination) {
      EXPECT_EQ(destination, 0);
      ++asked;
      return sent;
    });
    return asked;
  };
  EXPECT_EQ(ask(10, false, true), 0) << "nobody is stuck";
  arrival.Observe(1, arrival.Map, {2'099'200, 2'662'400}, true);
  EXPECT_EQ(ask(10, true, true), 0);
  EXPECT_EQ(ask(10, false, false), 1);
  EXPECT_TRUE(arrival.DispatchFailed());
  // After a request that couldn't be sent at 10, the next may go out at 12, two seconds later.
  // After the one sent at 12 it takes eight, until 20.
  EXPECT_EQ(ask(11.9, false, true), 1);
  EXPECT_EQ(ask(12, false, true), 2);
  EXPECT_FALSE(arrival.DispatchFailed());
  EXPECT_EQ(ask(19.9, false, true), 2);
  EXPECT_EQ(ask(20, false, true), 3);
}
