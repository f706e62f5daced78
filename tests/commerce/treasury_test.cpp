// A player at Sel-Vorong's treasury.
#include <gtest/gtest.h>

#include "companions/practice_coins.h"
#include "companions/practice_inventory.h"
#include "companions/treasury_list.h"
#include "session/systems_document.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"
#include "ui/panels.h"

namespace {

constexpr std::string_view panel = "Kalóz pontok · Kincstár", review = "Vásárlás ellenőrzése",
                           confirm = "Jóváhagyom · egyszeri vásárlás";

struct AtTheTreasury : InTheVillage {
  AtTheTreasury() {
    OpenPanel(panel);
    // Nothing can be bought before the server has told of the treasury. The second after that lets
    // the first press count.
    Until([this] { return Told().known; });
    Seconds(1);
  }
  const QzTreasuryState& Told() const { return game.systems->treasury; }
  // Points and things are read from the server itself, so the tests compare what was really paid
  // and given, not what the screen claims.
  int64_t Points() const { return server->OfCharacter<PracticePurse>().piratePoints; }
  int64_t Count(int item) const { return server->Get<PracticeInventory>().Own().Count(item); }
  bool Sells() const { return screen.FindControl(review)->enabled; }
};

TEST(Treasury, SellsWhatWasConfirmedOnce) {
  AtTheTreasury client;
  const int64_t points = client.Points();
  client.Press(review);
  TapHastily(client, confirm);
  client.Seconds(2);
  EXPECT_EQ(client.Points(), points) << "nobody has read it yet";
  client.Press(confirm);
  // Fingers that tap on after the purchase must not start another: below, the points have fallen
  // by 50 just once.
  for (int tap = 0; tap < 3; ++tap) TapHastily(client, review);
  client.Seconds(3);
  EXPECT_EQ(client.Points(), points - 50);
  EXPECT_EQ(client.Count(firstTreasure), 1);
  EXPECT_TRUE(client.Shows("A tárgy megérkezése és a pontos pontlevonás igazolva."));
  EXPECT_TRUE(client.Sells()) << "the next one can be bought";
}

// A balance that nobody renews gets old, also when the documents can't be read any more.
TEST(Treasury, SellsNothingForAnOldBalance) {
  for (const bool fails : {false, true}) {
    AtTheTreasury client;
    ASSERT_TRUE(client.Sells());
    // A document that breaks off at once can't be read, so no newer balance arrives.
    if (fails) client.server->On("systems", [] { return std::string("{"); });
    client.Seconds(20);
    EXPECT_TRUE(client.Sells()) << fails;
    // Good after 20 seconds, too old after 27, whether or not documents still come.
    client.Seconds(7);
    EXPECT_FALSE(client.Sells()) << fails;
  }
}

TEST(Treasury, OpensOnceForEachCallWhenNoFingerIsDown) {
  InTheVillage client;
  client.server->world.TalkFromAfar(client.server->world.Named("Sel-Vorong").front());
  client.Seconds(1);
  client.Reply("2.   Mutasd a kincstárat!");
  // A resting finger holds the panel back without losing the call: it opens once the finger is
  // lifted.
  client.engine.input.TouchDown(5, {640, 500});
  client.Seconds(2);
  EXPECT_EQ(client.game.panel, "");
  client.engine.input.TouchUp(5);
  client.Seconds(2);
  EXPECT_EQ(client.game.panel, panel);
  DropPanel();
  client.Seconds(2);
  EXPECT_EQ(client.game.panel, "");
}

// Whatever it sells can be carried, worn, held or ridden, and has a picture.
TEST(Treasury, SellsOnlyWhatOneCanUse) {
  for (int id = firstTreasure; id < firstTreasure + treasureKinds * treasuresOfAKind; ++id) {
    // New belongings for each thing, so that none is refused because earlier ones fill the bags.
    PracticeBelongings own;
    EXPECT_TRUE(own.Add(PracticeItemState(id))) << id;
  }
}

}  // namespace
