/*
 * Checks how things on the ground are picked up: by tapping their names, within reach, and by the
 * automatic tick. Collector keeps a world snapshot that a test edits and hands to the client with
 * Tell, and Asked then counts the recorded session calls. An edit does nothing until Tell. One
 * test uses the practice village instead, because there the reach is changed by talking to the
 * server.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "companions/practice_beings.h"
#include "control/control.h"
#include "session/shop_document.h"
#include "session/world_document.h"
#include "tests/support/in_the_village.h"
#include "tests/support/logged_in.h"
#include "ui/panels.h"

namespace {

constexpr int64_t smallPotion = 1'101'001, arrow = 8000;

// A player in the practice village, where things lie as the test wants.
struct Collector : LoggedIn {
  Collector() {
    world.main =
        QzActorSnapshot{.id = 1, .playerId = 41, .type = ActorType::player, .x = villageX, .y = villageY};
    Tell();
    Until([this] { return game.WorldShows(); });
    // Calls made while entering the world are dropped, so the first Asked counts what the test
    // itself caused.
    session->TakeCalls();
  }

  void Tell() { Adopt(WriteRecord(world)); }
  // Taking the calls empties the record, so a second question about the same stretch of time finds
  // nothing.
  int Asked(std::string_view action) {  // how often, since the last time
    return static_cast<int>(std::ranges::count_if(session->TakeCalls(), [&](const std::string& call) {
      return call.find(action) != std::string::npos;
    }));
  }

  QzWorldSnapshot world{.stage = "playing", .worldEpoch = 7};
};

}  // namespace

TEST(Pickup, ThingsOnTheGroundAreTappedByTheirNames) {
  Collector client;
  // The player stands at villageY, so 301 is just out of reach and 299 below is just within it.
  client.world.groundItems = {{.id = 5, .vnum = smallPotion, .x = villageX, .y = villageY + 301}};
  client.Tell();
  client.Press("Kis gyógyital");
  EXPECT_EQ(client.Asked("ground_pickup"), 0);
  EXPECT_TRUE(client.Shows("Menj közelebb a földön lévő tárgyhoz."));

  client.world.groundItems[0].y = villageY + 299;
  client.Tell();
  client.Press("Kis gyógyital");
  EXPECT_EQ(client.Asked(R"("ground_pickup", [7 5 1101001])"), 1);
}

TEST(Pickup, WhatIsNearHasItsNameBeforeWhatIsFar) {
  Collector client;
  const auto lies = [&](int64_t vnum, float away) {
    client.world.groundItems.push_back({.id = int64_t(client.world.groundItems.size()) + 1,
                                        .vnum = vnum,
                                        .x = villageX,
                                        .y = villageY + away});
  };
  // The arrow joins the list last, so names given out in list order up to some limit could leave
  // it out.
  for (int i = 0; i < 12; ++i) lies(smallPotion, 400);
  lies(arrow, 150);
  client.Tell();
  EXPECT_TRUE(client.Shows("Acélhegyű nyíl"));
}

TEST(Pickup, ANameMayMoveUnderTheFinger) {
  Collector client;
  client.world.groundItems = {{.id = 5, .vnum = smallPotion, .x = villageX, .y = villageY + 200}};
  client.Tell();
  client.Seconds(0.3);
  const auto middle = [&] { return client.screen.FindText("Kis gyógyital")->rect.Center(); };
  const Vec2 before = middle();
  // Touches count y from the bottom and the label's rect from the top, hence 720 minus y. The
  // finger is lifted at this spot although the name has moved on.
  client.engine.input.TouchDown(0, {before.x, 720 - before.y});
  client.Frames(1);
  client.world.groundItems[0].x += 20;
  client.Tell();
  ASSERT_NE(middle(), before);
  client.engine.input.TouchUp(0);
  client.Frames(1);
  EXPECT_EQ(client.Asked("ground_pickup"), 1);
}

TEST(Pickup, ReachesAsFarAsThePlayerHasAllowed) {
  InTheVillage client;
  OpenPanel("Tárgyfelszedő beállításai");
  EXPECT_TRUE(client.Until([&] { return client.Shows("Aktuális szerveres hatókör: 3 m"); }));
  client.Press("Szerveres beállítás megnyitása");
  for (const char* choice : {"1.   További lehetőségek", "1.   Autó tárgy felszedő", "1.   Bekapcsolás"})
    client.Reply(choice);
  client.Seconds(1);
  OpenPanel("Tárgyfelszedő beállításai");
  EXPECT_TRUE(client.Until([&] { return client.Shows("Aktuális szerveres hatókör: 20 m"); }));
}

TEST(Pickup, GoesOnByItselfWhileNothingElseNeedsThePlayer) {
  Collector client;
  // The empty action matches any call and its count is thrown away; this empties the record before
  // the measured second.
  const auto asked = [&] {
    client.Asked("");
    client.Seconds(1);
    return client.Asked("auto_pickup_tick");
  };
  EXPECT_EQ(asked(), 0);
  client.game.control->pickup.ToggleAutoPickup();
  EXPECT_NEAR(asked(), 8, 2);
  client.session->Says("shop", QzShop{.open = true});
  client.Seconds(0.5);
  EXPECT_EQ(asked(), 0);
  client.session->Says("shop", QzShop());
  client.Seconds(0.5);
  EXPECT_GT(asked(), 0);
  client.engine.SetPaused(true);
  EXPECT_EQ(asked(), 0) << "the player has left the application";
  client.engine.SetPaused(false);
  EXPECT_GT(asked(), 0);
  client.world.main->dead = true;
  client.Tell();
  EXPECT_EQ(asked(), 0);
  // Brought back to life first, so that the new playerId alone can explain the silence.
  client.world.main->dead = false;
  client.world.main->playerId = 42;
  client.Tell();
  EXPECT_EQ(asked(), 0) << "another character has a switch of its own";
}
