/*
 * Checks the quick slots from the document to the request that uses one. A document counts only if
 * it is complete and belongs to this player and world; the bar then shows one page of it, and a
 * tap, a key or a swipe acts on that page. The client tests tell the slots and the inventory first
 * and then read the requests the session has recorded. Some run in the practice village instead,
 * where a server answers.
 */
#include "hud/quick_bar.h"

#include <gtest/gtest.h>

#include "hud/hud.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/skills_document.h"
#include "tests/hud/playing.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"

namespace {

using Calls = std::vector<std::string>;

// A valid document of 36 empty slots. Owner and epoch are those of the player and the world in
// Playing; with others the client would not accept it.
QzQuickSnapshot Told() {
  QzQuickSnapshot told{.owner = 77, .worldEpoch = 7, .revision = 4, .ready = true};
  for (int i = 0; i < 36; ++i) told.slots.push_back({.index = i});
  return told;
}

TEST(QuickSlots, CountOnlyWhenTheDocumentIsWhole) {
  struct Case {
    const char* what;
    void (*change)(QzQuickSnapshot& told);
    bool valid;
  };
  // Each change spoils one thing in a document that is otherwise valid. Giving slot 3 the index 4
  // leaves the number of slots at 36, so counting them isn't enough: 4 is there twice and 3 is
  // missing. The order of the slots doesn't matter.
  const Case cases[] = {
      {"as it should be", [](QzQuickSnapshot&) {}, true},
      {"in any order", [](QzQuickSnapshot& told) { std::swap(told.slots[0], told.slots[9]); }, true},
      {"somebody else's", [](QzQuickSnapshot& told) { told.owner = 78; }, false},
      {"another world's", [](QzQuickSnapshot& told) { told.worldEpoch = 8; }, false},
      {"one too few", [](QzQuickSnapshot& told) { told.slots.pop_back(); }, false},
      {"one twice", [](QzQuickSnapshot& told) { told.slots[3].index = 4; }, false},
      {"one that doesn't exist", [](QzQuickSnapshot& told) { told.slots[35].index = 36; }, false},
      {"a strange type", [](QzQuickSnapshot& told) { told.slots[3].type = 256; }, false},
      {"no place", [](QzQuickSnapshot& told) { told.slots[3].position = -1; }, false},
  };
  for (const Case& c : cases) {
    QzQuickSnapshot told = Told();
    c.change(told);
    EXPECT_EQ(QzQuickSlotPolicy::Valid(told, 77, 7), c.valid) << c.what;
  }
  EXPECT_FALSE(QzQuickSlotPolicy::Valid(Told(), 0, 7));
}

// With potions in the first slot of the first and of the third page.
struct WithPotions : Playing {
  WithPotions() {
    // A page has eight places, so slot 16 is the first of the third page.
    for (const int slot : {0, 16})
      told.slots[size_t(slot)] = {.index = slot, .type = 1, .position = slot, .vnum = 27001};
    session->Says("quickSlots", told);
    session->Says(
        "inventory",
        QzInventory{.revision = 3, .items = {{.window = 1, .cell = 0, .vnum = 27001, .count = 1200}}});
    Seconds(0.5);
  }
  void TapSlot(int place) { screen.Tap(game.hud->QuickRect257(place).Center()); }

  // The requests to use a slot.
  std::vector<std::string> Asked() const {
    // The session records other calls too, so only those that name the action are kept, in the
    // order they were made.
    std::vector<std::string> asked;
    std::ranges::copy_if(session->calls, std::back_inserter(asked),
                         [](const std::string& call) { return call.find("quick_use") != call.npos; });
    return asked;
  }

  // Is filled before the constructor's body runs, which puts the potions into it. Tests change it
  // and tell it again.
  QzQuickSnapshot told = Told();
};

TEST(QuickSlots, UseWhatThePlayerSees) {
  WithPotions client;
  EXPECT_TRUE(client.Shows("999+"));
  client.TapSlot(1);
  EXPECT_EQ(client.game.panel, "Gyorshely") << "it is empty";
  TryCloseJourneyPanel();
  client.TapSlot(0);
  // The request names the world's epoch 7, the slots' revision 4, the slot 0 and the inventory's
  // revision 3, so that it tells which state the player was looking at. The tap on the empty place
  // before has sent nothing.
  EXPECT_EQ(client.Asked(), Calls{R"(systemAction("quick_use", [7 4 0 3 0]))"});
}

TEST(QuickSlots, HaveKeys) {
  WithPotions client;
  client.Press(Key::F1);  // an empty one
  EXPECT_EQ(client.game.panel, "");
  client.Press(Key::Digit1);
  EXPECT_EQ(client.Asked(), Calls{R"(systemAction("quick_use", [7 4 0 3 0]))"});
  OpenPanel("Leltár");
  client.Seconds(0.5);
  client.Press(Key::Digit1);
  EXPECT_EQ(client.Asked().size(), 1u) << "a panel is open";
}

TEST(QuickSlots, ASlotThatChangesUnderTheFingerIsntUsed) {
  WithPotions client;
  // A copy of the slot as it was when the finger came down. The document then changes the item in
  // it, and using the copy must be refused because the two no longer agree.
  const QzQuickSlot seen = *client.game.items->quickSlots.At(0);
  client.told.slots[0].vnum = 27002;
  client.session->Says("quickSlots", client.told);
  client.game.items->quickSlots.UseQuick(seen);
  EXPECT_EQ(client.game.ui->messageText, "A gyorshely megváltozott. Ellenőrizd az új tartalmát.");
  // Here the slot itself matches what was told, but while the document is marked uncertain it
  // can't be used either.
  client.told.uncertain = true;
  client.session->Says("quickSlots", client.told);
  client.game.items->quickSlots.UseQuick(client.told.slots[0]);
  EXPECT_TRUE(client.game.ui->messageText.starts_with("A gyorshely válasza nem érkezett meg."));
  EXPECT_EQ(client.Asked(), Calls());
}

TEST(QuickSlots, HavePages) {
  WithPotions client;
  client.Press("A ›");
  client.Press("C");
  EXPECT_EQ(client.game.panel, "");
  EXPECT_TRUE(client.Shows("C ›"));
  client.TapSlot(0);
  EXPECT_EQ(client.Asked(), Calls()) << "the same tap";
  client.Seconds(0.5);
  client.TapSlot(0);
  // Place 0 on page C is slot 2 * 8 + 0 = 16; the request carries the slot and not the place on
  // the screen.
  EXPECT_EQ(client.Asked(), Calls{R"(systemAction("quick_use", [7 4 16 3 0]))"});
}

TEST(QuickSlots, TakeNoTapThatWasMeantForTheLoadingScreen) {
  InTheVillage client;
  int used = 0;
  client.server->OnAction("quick_use", [&](auto) { return ++used > 0; });
  client.server->Travel({villageX, villageY});
  // Waits for the loading screen first. The world still shows just after the journey was asked
  // for, so waiting for that alone could end before the journey has begun.
  client.Until([&] { return client.game.Loading(); });
  client.Until([&] { return client.game.WorldShows(); });
  const Vec2 potion = client.game.hud->QuickRect257(6).Center();
  TapHastily(client, potion);
  EXPECT_EQ(used, 0);
  client.Seconds(0.5);
  TapHastily(client, potion);
  EXPECT_EQ(used, 1);
}

TEST(QuickSlots, AreReachedWhileAnotherFingerWalks) {
  WithPotions client;
  Input& input = client.engine.input;
  // The middle of a place as a raw touch, whose y counts from the bottom.
  const auto slot = [&](int place) {
    const Vec2 middle = client.game.hud->QuickRect257(place).Center();
    return Vec2(middle.x, 720 - middle.y);
  };
  // This finger stays on the stick until the end of the test, while a second one does the rest.
  input.TouchDown(1, stickMiddle);
  client.Frames(1);
  // The second finger starts 10 left of the middle and slides 17, then 19 units, both times ending
  // on the same slot. The first still counts as a tap; the second is too long for one, so the
  // number of requests stays at 1.
  for (const auto& [way, uses] : {std::pair(17.0f, 1), {19.0f, 1}}) {
    input.TouchDown(2, slot(0) - Vec2(10, 0));
    client.Frames(1);
    input.TouchMove(2, slot(0) + Vec2(way - 10, 0));
    client.Frames(1);
    input.TouchUp(2);
    client.Frames(2);
    EXPECT_EQ(client.Asked().size(), uses) << way;
  }
  // A slide from one place to its neighbour turns the page from A to B instead of using a slot.
  input.TouchDown(2, slot(3));
  client.Frames(1);
  input.TouchMove(2, slot(2));
  client.Frames(1);
  input.TouchUp(2);
  client.Frames(2);
  EXPECT_TRUE(client.Shows("B ›"));
}

TEST(QuickSlots, ASwipeGoesAcross) {
  // A swipe has to be long enough, which 40 isn't, and clearly more across than down: 60 by 45 is
  // too steep, 60 by 30 will do. The direction doesn't matter.
  const std::pair<Vec2, bool> ways[] = {
      {{40, 0}, false}, {{60, 45}, false}, {{60, 30}, true}, {{-60, 30}, true}};
  for (const auto& [way, turns] : ways)
    EXPECT_EQ(QzDock254::WantsPageSwipe(way), turns) << way.x << ' ' << way.y;
  // The four pages form a ring, so the last leads to the first and back.
  EXPECT_EQ(QzDock254::NextPage(3, true), 0);
  EXPECT_EQ(QzDock254::NextPage(0, false), 3);
}

TEST(QuickSlots, CastInTheVillage) {
  InTheVillage client;
  client.Seconds(0.5);
  client.screen.Tap(client.game.hud->QuickRect257(2).Center());  // a blessing
  client.Seconds(1.5);
  EXPECT_TRUE(client.game.skills->skills[2].active);
}

}  // namespace
