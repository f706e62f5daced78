/*
 * Checks how the name and the plate of whoever is selected come about. The first test resolves mob
 * names from a small table; the others tell a client about a target, tap people in the arena and
 * read the plate. A tapped person is chosen on the phone, while a target comes from the world's
 * state, and the plate has to settle which of them it shows.
 */
#include <gtest/gtest.h>

#include "hud/actor_names.h"
#include "hud/hud.h"
#include "tests/control/arena.h"

namespace {

TEST(MobNames, AreWholeAndInThePlayersLanguage) {
  // A row holds language, race and name, parted by tabs; a row may end in "\r\n". The last four
  // are unusable: no name, race 0, a language that isn't a number, no name column.
  const QzPcMobNamesV149 names(
      "1\t101\tVadkutya\r\n2\t101\tWild dog\n3\t101\tWildhund\n"
      "1\t102\tA nagyon hosszú nevű szürke farkas\n1\t103\t\n1\t0\tSenki\nrossz\t104\tRossz\n1\t105\n");
  struct Case {
    int type, race;
    const char *wire, *fallback;
    bool english;
    const char* name;
  };
  // The table replaces a wire name that is empty, equals the fallback, is known in another
  // language or is the cut beginning of the whole name. "Morzsi" is none of these, so it stays,
  // and type 6 isn't translated.
  const Case cases[] = {
      {0, 101, "", "", false, "Vadkutya"},
      {0, 101, "Wildhund", "", true, "Wild dog"},
      {0, 101, "Kutya", "Kutya", false, "Vadkutya"},
      {0, 101, "Morzsi", "Kutya", false, "Morzsi"},
      {0, 102, "A nagyon hosszú nevű szü", "", false, "A nagyon hosszú nevű szürke farkas"},
      {0, 102, "", "Farkas", true, "Farkas"},
      {0, 103, "", "", false, ""},
      {0, 104, "Róka", "", false, "Róka"},
      {6, 101, "Vadkutya", "Kutya", true, "Vadkutya"},
  };
  for (const Case& c : cases)
    EXPECT_EQ(names.Resolve(c.type, c.race, c.wire, c.fallback, c.english), c.name)
        << c.wire << ' ' << c.race;
}

struct Facing : Arena {
  // A negative percent stands for unknown health, while 0 is a known value.
  void Target(int64_t id, int64_t percent) {
    world.targetVid = id;
    world.targetHpKnown = percent >= 0;
    world.targetHp = percent;
    Tell();
  }
};

TEST(TargetPlate, TellsWhoIsFought) {
  Facing client;
  EXPECT_FALSE(client.Shows("×"));
  client.Find(dog).level = 35;
  // More than full health is shown as 100%.
  client.Target(dog, 130);
  EXPECT_TRUE(client.Shows("Vadkutya"));
  EXPECT_TRUE(client.Shows("Célpont  ·  Lv 35"));
  EXPECT_TRUE(client.Shows("100%"));
  client.Target(dog, -1);
  EXPECT_TRUE(client.Shows("—")) << "nobody knows its health";
  // The button only asks the server; the plate goes once the world tells of target 0.
  client.Press("×");
  EXPECT_EQ(client.session->calls.back(), "target(0)");
  client.Target(0, 0);
  EXPECT_FALSE(client.Shows("×"));
}

TEST(TargetPlate, ATappedVillagerGoesBeforeTheTarget) {
  Facing client;
  client.Target(dog, 50);
  client.Tap(smith);
  TryCloseJourneyPanel();  // what he works on
  client.Seconds(0.5);
  EXPECT_EQ(client.game.hud->UiTargetVid(), smith);
  EXPECT_TRUE(client.Shows("NPC  ·  Koppints a beszélgetéshez"));
  EXPECT_FALSE(client.Shows("50%"));
  // Cleared so that the count below covers this press alone: it dismisses the villager and leaves
  // the dog targeted.
  client.session->calls.clear();
  client.Press("×");
  client.Frames(1);
  EXPECT_EQ(client.session->Calls("target"), 0);
  EXPECT_EQ(client.game.hud->UiTargetVid(), dog);
}

TEST(TargetPlate, ShowsASelectedPlayerInstead) {
  Facing client;
  client.Find(lili).level = 12;
  client.Tell();
  client.Tap(lili);
  EXPECT_TRUE(client.Shows("Lv.12 Lili"));
  client.Target(lili, 40);
  EXPECT_TRUE(client.Shows("40%"));

  client.world.affects = {{516, 19, 5, 120'000}};  // above her plate
  client.world.notice = "Vihar közeleg.";
  client.Tell();
  const Rect notice = client.screen.FindText("Vihar közeleg.")->rect;
  for (const char* button : {"Suttogás", "Párbaj"})
    EXPECT_FALSE(notice.Overlaps(client.screen.FindControl(button)->rect)) << button;
  client.Press("×");
  EXPECT_EQ(client.game.control->selection.ExplicitPeer257(), 0);
}

}  // namespace
