/*
 * Plays the bag window as a player would, with taps, pulls, buttons and keys, against a practice
 * server. Most tests find a thing by its number, work out where its cell lies on the screen, act
 * there and then wait until the server's answer shows in the client's inventory. Several look at
 * what must not happen: a tap meant for something else, a choice that outlives its page, or a
 * second finger that takes over the first one's pull.
 */
#include <gtest/gtest.h>

#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "engine/base/find.h"
#include "hud/hud.h"
#include "inventory/bag_pages.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/inventory_tap.h"
#include "inventory/multi_selection.h"
#include "session/inventory_document.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"

namespace {

using namespace practice_items;

// Who has just opened the bags, with room for a thing on their first page.
struct WithBags : InTheVillage {
  // The belongings are changed on the server, so the second that follows gives the client time to
  // learn of it before the bags open.
  WithBags() {
    server->Get<PracticeInventory>().Change([](PracticeBelongings& own) { own.TakeAll(arrow, 500); });
    Seconds(1);
    Press(Key::I);
    Frames(2);
  }

  // In the middle of the upper cell on the first page
  static Vec2 Middle(int cell) {
    // Five cells to a row, 100 apart across and 58 down: cell 7 is in the third column of the
    // second row, at (565, 224). This holds for the first page only.
    return {365 + 100 * static_cast<float>(cell % 5), 166 + 58 * static_cast<float>(cell / 5)};
  }
  static constexpr Vec2 wornWeapon{82, 196};

  const QzItemState* Find(int64_t vnum) const {
    const auto& items = game.inventory->items;
    return FindIn(items, vnum, &QzItemState::vnum);
  }
  // The thing must be among the belongings, as there is no check for a missing one.
  int CellOf(int64_t vnum) const { return Find(vnum)->cell; }
  int FreeCell() const {
    // Goes back from 44, the last cell of the first page, and relies on the room made above; it
    // doesn't stop at cell 0.
    int cell = 44;
    while (game.items->ItemAt(cell)) --cell;
    return cell;
  }
  void TapItem(int64_t vnum) { screen.Tap(Middle(CellOf(vnum))); }
  void Pull(Vec2 from, Vec2 to) { screen.Drag(from, to, 12); }
};

TEST(Bags, TellOfWhatIsTapped) {
  WithBags client;
  EXPECT_TRUE(client.Shows("Válassz egy tárgyat"));
  client.TapItem(11203);
  EXPECT_TRUE(client.Shows("Éjfélvért+3"));
  client.Press("Kijelölés vége");
  EXPECT_FALSE(client.Shows("Éjfélvért+3"));
}

TEST(Bags, BackEndsFirstTheChoiceOfAQuickSlot) {
  WithBags client;
  client.TapItem(smallPotion);
  client.Press("Gyorshelyre");
  // The first Escape ends only the choice of a slot and leaves "Leltár" open; the second closes
  // the window.
  for (const std::string_view left : {"Leltár", ""}) {
    client.Press(Key::Escape);
    client.Seconds(0.5);
    EXPECT_EQ(client.game.panel, left);
    EXPECT_FALSE(client.Shows("Gyorshely kiválasztása"));
  }
}

TEST(Bags, MoveWhatIsPulledToAnotherCell) {
  WithBags client;
  const int target = client.FreeCell();
  client.Pull(client.Middle(client.CellOf(letter)), client.Middle(target));
  // The cell changes once the server has answered, so the test waits for it instead of reading at
  // once.
  EXPECT_TRUE(client.Until([&] { return client.CellOf(letter) == target; }));
}

TEST(Bags, MoveByButtonsToo) {
  WithBags client;
  const int target = client.FreeCell();
  client.TapItem(smallPotion);
  client.Press("Mozgatás");
  EXPECT_TRUE(client.Shows("VÁLASSZ CÉLHELYET"));
  client.screen.Tap(client.Middle(target));
  EXPECT_TRUE(client.Until([&] { return client.CellOf(smallPotion) == target; }));
}

TEST(Bags, WearWhatIsPulledOntoThePlayer) {
  WithBags client;
  client.Pull(client.Middle(client.CellOf(13)), client.wornWeapon);
  EXPECT_TRUE(client.Until([&] { return client.Find(13)->window == ItemWindow::worn; }));
}

TEST(Bags, UseWhatIsTappedTwice) {
  WithBags client;
  const int64_t before = client.Find(smallPotion)->count;
  // The bags opened a mere two frames ago, so this pair of taps may still belong to what was there
  // before and uses nothing.
  client.TapItem(smallPotion);
  client.TapItem(smallPotion);
  client.Seconds(1);
  EXPECT_EQ(client.Find(smallPotion)->count, before) << "who taps on means what lay over the bags";
  client.TapItem(smallPotion);
  client.TapItem(smallPotion);
  EXPECT_TRUE(client.Until([&] { return client.Find(smallPotion)->count < before; }));

  client.Seconds(1);
  const int64_t left = client.Find(smallPotion)->count;
  client.TapItem(smallPotion);
  // Forth and back ends on the same page with the same potion under the finger, and still the pair
  // is broken.
  for (const int step : {1, -1}) client.game.items->pages->TurnInventoryPage(step);
  client.TapItem(smallPotion);
  client.Seconds(1);
  EXPECT_EQ(client.Find(smallPotion)->count, left) << "a page was turned between them";
}

// Goes through both layouts of the window, as their captions and the slots offered at the button's
// place differ.
TEST(Bags, UseNothingByTheTapAfterAQuickSlotWasFilled) {
  for (const bool large : {true, false}) {
    WithBags client;
    client.game.items->pages->inventoryLarge207 = large;
    client.Frames(2);
    const auto count = [&] { return client.Find(smallPotion)->count; };
    // Chooses the potion directly, without a tap, so that no earlier tap can count towards a pair.
    const auto choose = [&] { client.game.items->chosen->CaptureItem(*client.Find(smallPotion)); };
    int64_t before = count();
    choose();
    client.Seconds(0.3);
    TapHastily(client, "Használat");
    EXPECT_TRUE(client.Until([&] { return count() < before; })) << "who drinks at once loses no tap";
    before = count();
    choose();
    client.Seconds(0.5);
    client.Press(large ? "Gyorshelyre" : "Gyorshelyre…");
    client.Seconds(1);
    const Vec2 slot =  // where "Használat" was, and will be
        client.screen.FindControl(large ? "A · 3" : "A · 1")->seen.Center() - Vec2(0, 12);
    // The first tap fills the slot and brings the use button back under the finger; the next two
    // hit that button and must not drink.
    for (int tap = 0; tap < 3; ++tap) {
      TapHastily(client, slot);
      client.Seconds(0.5);
    }
    EXPECT_EQ(client.game.items->quickSlots.At(large ? 2 : 0)->vnum, smallPotion);
    EXPECT_EQ(count(), before);
    // With the half second that ended the loop, about a second has passed since the last tap, and
    // the button works again.
    client.Seconds(0.5);
    TapHastily(client, slot);
    EXPECT_TRUE(client.Until([&] { return count() < before; }));
  }
}

TEST(Bags, LeadToTheSmith) {
  WithBags client;
  client.TapItem(11203);
  client.Press("Fejlesztés a\nkovácsnál");
  EXPECT_EQ(client.game.panel, "Kovács · ajánlatkérés");
}

TEST(Bags, AreUsedWhileAnotherFingerWalks) {
  WithBags client;
  // Closes the bags, so that the finger can take hold of the stick. They are opened again while it
  // is held.
  client.Press(Key::I);
  client.Seconds(0.5);
  client.engine.input.TouchDown(1, stickMiddle);
  client.Frames(2);
  client.engine.input.TouchMove(1, stickMiddle + Vec2(0, 50));
  client.Frames(2);
  client.Press(Key::I);
  client.Frames(2);
  client.TapItem(letter);
  EXPECT_TRUE(client.Shows("Megsárgult levél"));
  EXPECT_TRUE(client.game.control->Walking());
}

TEST(Bags, FollowOneFingerAtATime) {
  WithBags client;
  const int target = client.FreeCell();
  // Touches count from the bottom of a screen 720 high, while the layout counts from the top: 166
  // becomes 554.
  const auto pixel = [](Vec2 point) { return Vec2(point.x, 720 - point.y); };
  client.engine.input.TouchDown(1, pixel(client.Middle(client.CellOf(letter))));
  client.Frames(8);
  client.engine.input.TouchMove(1, pixel(client.Middle(target)));
  client.Frames(2);
  // The second finger goes down on a potion and up again in the middle of the pull. Neither may
  // end the pull or change what is carried.
  client.engine.input.TouchDown(2, pixel(client.Middle(client.CellOf(smallPotion))));
  client.Frames(2);
  client.engine.input.TouchUp(2);
  client.Frames(2);
  client.engine.input.TouchUp(1);
  EXPECT_TRUE(client.Until([&] { return client.CellOf(letter) == target; }));
}

TEST(Bags, LetQuickSlotsBeFilledOverTheWindow) {
  WithBags client;
  client.Pull(client.Middle(client.CellOf(smallPotion)), client.game.hud->QuickRect257(2).Center());
  EXPECT_TRUE(client.Until([&] {
    // The slot stays empty until it is filled, so its absence is checked before its content.
    const QzQuickSlot* slot = client.game.items->quickSlots.At(2);
    return slot && slot->vnum == smallPotion;
  }));
  client.Seconds(1);
  // Pulling the same potion there again only brings a message.
  client.Pull(client.Middle(client.CellOf(smallPotion)), client.game.hud->QuickRect257(2).Center());
  EXPECT_EQ(client.game.ui->messageText, "Ez a tartalom már ezen a gyorshelyen van.");
}

TEST(Bags, ShowWhatAToolFitsAndLetItBeConfirmedThere) {
  WithBags client;
  client.TapItem(bonusScroll);
  EXPECT_TRUE(client.Shows("Koppints a zöld keretes felszerelésre, vagy húzd rá ezt az eszközt."));
  // With a tool chosen, a tap on another item asks where to use the tool. An item that doesn't fit
  // leaves the tool chosen instead of becoming the choice itself.
  client.TapItem(letter);
  EXPECT_TRUE(client.Shows("Eszköz kiválasztva")) << "it doesn't fit there";
  client.TapItem(13);
  client.Seconds(1);
  client.Press("Bónusz alkalmazása · 1 db");
  EXPECT_TRUE(client.Until([&] { return client.Find(bonusScroll)->count == 4; }));
}

TEST(Bags, ChooseNothingWhileAPageIsTurned) {
  WithBags client;
  client.TapItem(letter);
  client.Press("Következő ›");
  EXPECT_TRUE(client.Shows("Válassz egy tárgyat"));
}

TEST(Bags, StayAsThePlayerLeftThem) {
  WithBags client;
  client.Press("Következő ›");
  client.Press("Több tárgy kijelölése");
  // Marked directly because the potion lies on the first page and the second is open.
  client.game.items->multi->ToggleMulti244(*client.Find(smallPotion));
  client.Press(Key::I);
  client.Seconds(0.5);
  client.Press(Key::I);
  client.Seconds(0.5);
  EXPECT_TRUE(client.Shows("1 / 80 halom kijelölve"));
  // Pages count from 0, so this is the second one, still open after the window was closed and
  // opened again.
  EXPECT_EQ(client.game.items->pages->Page(), 1);
  client.game.items->pages->SelectSpecialBagV194(1);
  EXPECT_FALSE(client.game.items->multi->On()) << "another bag begins anew";
  // Begun in the special bag this time: going over to the main bags keeps the selection, though it
  // returns to their first page.
  client.game.items->multi->Begin();
  client.game.items->pages->OpenMainInventoryV182();
  EXPECT_TRUE(client.game.items->multi->On()) << "things of both can be sold together";
  EXPECT_EQ(client.game.items->pages->Page(), 0);
}

TEST(Bags, PutToolsOntoTheirLike) {
  WithBags client;
  const int cell = client.FreeCell();
  // Read before the second stack exists, so that the sum below is the old count plus the three
  // added.
  const int64_t count = client.Find(bonusScroll)->count;
  client.server->Get<PracticeInventory>().Change(
      [&](PracticeBelongings& own) { own.Place(PracticeItemState(bonusScroll, 3), cell); });
  client.Seconds(1);
  client.Pull(client.Middle(cell), client.Middle(client.CellOf(bonusScroll)));
  EXPECT_TRUE(client.Until([&] { return client.Find(bonusScroll)->count == count + 3; }));
}

TEST(Bags, LetToolsBeMovedAndSplitToo) {
  WithBags client;
  const int target = client.FreeCell(), source = client.CellOf(bonusScroll);
  const int64_t count = client.Find(bonusScroll)->count;
  client.TapItem(bonusScroll);
  // A chosen scroll waits for equipment to be used on. Leaving that mode first gives access to the
  // ordinary buttons, such as the one for splitting.
  client.Press("Mégsem · kijelölés vége");
  client.Press("Halom bontása");
  client.screen.Tap(client.Middle(target));
  EXPECT_EQ(client.game.panel, "Tárgy áthelyezése");
  client.Frames(2);
  client.Press("Jóváhagyom az áthelyezést");
  client.Seconds(1);
  // Both cells must hold something: a split leaves a part behind, where a move would empty the
  // source.
  ASSERT_TRUE(client.game.items->ItemAt(source) && client.game.items->ItemAt(target));
  // Half is rounded down: a stack of 5 would send 2.
  EXPECT_EQ(client.game.items->ItemAt(target)->count, count / 2);
}

TEST(Bags, ForgetWhatWasToBeMovedWhenTheyClose) {
  WithBags client;
  client.TapItem(smallPotion);
  client.Press("Mozgatás");
  client.Press(Key::I);
  client.Seconds(0.5);
  client.Press(Key::I);
  client.Seconds(0.5);
  // The button is offered anew, so no move is waiting for its target.
  EXPECT_TRUE(client.Shows("Mozgatás"));
}

TEST(Bags, OfferNoListOfPagesThatWasOpenInTheFormerWorld) {
  constexpr std::string_view page = "Oldal  1 / 5";
  WithBags client;
  client.Press(page);
  client.server->Travel({villageX, villageY});
  // Waits for the loading to begin first. Right after the journey is ordered the old world may
  // still show, and the second wait would end too early.
  client.Until([&] { return client.game.Loading(); });
  client.Until([&] { return client.game.WorldShows(); });
  client.Press(Key::I);
  client.Seconds(0.5);
  EXPECT_TRUE(client.Shows(page));
}

TEST(Bags, CountTwoTapsOnlyWhenTheyBelongTogether) {
  WithBags client;
  const QzItemSelection potion(client.game, *client.Find(smallPotion)),
      other(client.game, *client.Find(letter));
  struct Case {
    double at;
    const QzItemSelection& item;
    bool uses;
  };
  // Two taps on the same thing count when neither too close nor too far apart: 0.05 s is too
  // short, 0.4 s will do, 0.5 s is too long. A pair that was used is spent, so 1.5 starts anew,
  // and a tap on the other thing at 2.2 parts those around it.
  const Case cases[] = {{1, potion, false},   {1.05, potion, false}, {1.3, potion, true},
                        {1.5, potion, false}, {2, potion, false},    {2.2, other, false},
                        {2.4, potion, false}, {2.9, potion, false},  {3.3, potion, true}};
  QzInventoryTap taps;
  for (const Case& c : cases) EXPECT_EQ(taps.Tap(c.item, c.at), c.uses) << c.at;
}

}  // namespace
