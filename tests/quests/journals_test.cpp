// What players do in their journals, against the practice server.
#include <gtest/gtest.h>

#include "actors/actors.h"
#include "actors/mount_requests.h"
#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_use.h"
#include "quests/quests.h"
#include "session/systems_document.h"
#include "tests/hud/playing.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"
#include "ui/panels.h"

namespace {

using namespace practice_items;

// The helpers read the client's own copies of the inventory and the journals, so they show what
// the client has heard from the server, not what the server holds at that moment. The half second
// lets play begin before a test looks at either.
struct Keeper : InTheVillage {
  Keeper() { Seconds(0.5); }

  // The item must be held: the result of the search is dereferenced without a look at the end of
  // the list. Ask Has about an item that may be missing. The reference points into the inventory's
  // list and is good only while that list stands.
  const QzItemState& Find(int64_t vnum) const {
    return *std::ranges::find(game.inventory->items, vnum, &QzItemState::vnum);
  }
  bool Has(int64_t vnum) const {
    return std::ranges::find(game.inventory->items, vnum, &QzItemState::vnum) != game.inventory->items.end();
  }
  const QzJournalDragon& Dragon() const { return game.systems->journals.dragon; }
  void OpenNursery() {
    OpenPanel(Quests::nursery);
    Seconds(1);
  }
  // An approval given right after the review opens isn't accepted, hence the second before the
  // press. The two seconds after it leave time for the server's answer to arrive.
  void Confirm() {
    Seconds(1);
    Press("Jóváhagyom");
    Seconds(2);
  }
  // The button is looked up once and its pixel touched twice, so the second tap falls on whatever
  // has taken that place by then. The touches go down at 0 and 0.25 s and up at 0.1 and 0.35 s.
  void DoubleTap(std::string_view button) {
    const Vec2 pixel = screen.FindControl(button)->seen.Center();
    for (int tap = 0; tap < 2; ++tap) {
      // Controls and touches count y from opposite edges of a screen 720 high, so a control
      // centred at y 100 is touched at 620.
      engine.input.TouchDown(0, {pixel.x, 720 - pixel.y});
      Seconds(0.1);
      engine.input.TouchUp(0);
      Seconds(0.15);
    }
  }
  // Leaves the review page at the end, so a test that wants to see that page after the approval
  // has to use Press and Confirm itself.
  void Change(std::string_view button) {  // and back to the journal
    Press(button);
    Confirm();
    Press("Vissza a naplóhoz");
    Seconds(1);
  }
};

TEST(Journals, ADragonSealLeadsToTheNurseryFromEverywhere) {
  Keeper client;
  // UseChosen below acts on the captured item, so the seal has to be captured before the first of
  // the three ways is tried.
  client.game.items->chosen->CaptureItem(client.Find(emberDragon));
  // Closes the panel after looking at it. Left open, it would let the next way pass without having
  // done anything.
  const auto leads = [&](const std::function<void()>& use) {
    use();
    client.Frames(2);
    const bool there = client.game.panel == Quests::nursery;
    TryCloseJourneyPanel();
    return there;
  };
  EXPECT_TRUE(leads([&] { client.game.items->use->UseChosen(); }));
  EXPECT_TRUE(leads([&] { client.game.actors->riding->UseMountSeal(client.Find(emberDragon)); }));
  EXPECT_TRUE(leads([&] {
    // At(7) is dereferenced, so the slot has to be bound, and the slots read again, before it is
    // used.
    EXPECT_TRUE(client.game.items->quickSlots.BindQuickItem(client.Find(emberDragon), 7));
    client.Seconds(1);
    client.game.items->quickSlots.ReadQuick(true);
    client.game.items->quickSlots.UseQuick(*client.game.items->quickSlots.At(7));
  }));
  // The seal is an item for riding too, so this makes sure that none of the three ways put the
  // player on a mount.
  EXPECT_EQ(client.game.state->main->mountVnum, 0);
}

TEST(Journals, AChangeIsReviewedSentOnceAndAnswered) {
  Keeper client;
  client.OpenNursery();
  EXPECT_TRUE(client.Shows("Nincs aktív társ. Válassz saját pecsétet!"));
  client.DoubleTap("Őt választom");
  EXPECT_TRUE(client.Shows("Jóváhagyom")) << "it leads there, and not back at once";
  // The review opened when the first tap on the other button was released. These two taps are
  // released roughly 0.5 and 0.75 s after that, which is still too early, while Confirm's full
  // second is enough.
  client.DoubleTap("Jóváhagyom");
  client.Seconds(2);
  EXPECT_FALSE(client.Dragon().owned) << "that was too soon to be meant";
  client.Press("Jóváhagyom");
  EXPECT_EQ(client.game.ui->messageText, "Elküldve; szerveres igazolásra várunk.");
  // Pressed again before the answer is in. The serial below counts requests, so it would be 2 if
  // this press had sent another.
  client.Press("Jóváhagyom");
  client.Seconds(2);
  EXPECT_EQ(client.game.systems->journals.request.serial, 1) << "it was sent twice";
  EXPECT_TRUE(client.Shows("✓ Az utolsó változást a szerver visszaigazolta."));
  EXPECT_EQ(client.game.ui->messageText, "✓ Az utolsó változást a szerver visszaigazolta.");
  client.Press("Vissza a naplóhoz");
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("Parázssárkány · 1. szint"));
}

TEST(Journals, WhatNobodyAnswersIsNotSentAgain) {
  Keeper client;
  int sent = 0;
  // The handler counts and returns true in one expression. The action is thus accepted, but no
  // dragon is changed, and the client goes on waiting for a result.
  client.server->OnWorldAction("journal_dragon_select", [&](auto) { return ++sent > 0; });
  client.OpenNursery();
  client.Change("Őt választom");
  client.Press("Őt választom");
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, Quests::nursery) << "the first one is still on its way";
  // Change left about 3 s after the approval and one more followed, so some 10.5 s have now gone
  // by without an answer. After 4 s the client was still waiting, and the wait has to end between
  // the two.
  client.Seconds(6.5);
  constexpr std::string_view nothingCame =
      "Nem érkezett teljes szerverválasz. Frissítsd az adatokat; nincs automatikus ismétlés.";
  EXPECT_EQ(client.game.ui->messageText, nothingCame);
  client.Press("Őt választom");
  client.Confirm();
  // One for each approval: neither the press during the wait nor the end of the wait sent
  // anything.
  EXPECT_EQ(sent, 2);
  client.Seconds(10);
  EXPECT_EQ(client.game.ui->messageText, nothingCame) << "who waits at the review is told so, too";
}

TEST(Journals, ALateAnswerIsToldForWhatItIs) {
  Keeper client;
  client.OpenNursery();
  client.server->lateness = 4;
  client.Seconds(0.5);
  // The seal is taken away on the server only, after the lateness is set, so the client still
  // offers a dragon that the server will refuse.
  client.server->Get<PracticeInventory>().Change(
      [](PracticeBelongings& own) { own.TakeAll(emberDragon, 1); });
  client.Press("Őt választom");
  client.Confirm();
  EXPECT_TRUE(client.Shows("Elküldve; szerveres igazolásra várunk."));
  // With a lateness of 4, nothing has come 2 s after the approval, and the refusal has come after
  // 6.
  client.Seconds(4);
  EXPECT_EQ(client.game.ui->messageText,
            "A feladat vagy a várakozási idő még nem teljesült. Frissítsd a naplót.");
  client.Seconds(10);
  EXPECT_FALSE(client.Dragon().owned);
}

TEST(Journals, TheShownDragonStaysWhileOthersComeAndGo) {
  Keeper client;
  client.OpenNursery();
  client.Press("Következő ›");
  client.Frames(2);
  ASSERT_TRUE(client.Shows("Jégsárkány"));
  // The newcomer sorts before the dragon on show. A page that remembered a position instead of a
  // seal would now show a different one.
  client.server->Get<PracticeInventory>().Change(
      [](PracticeBelongings& own) { own.Add(PracticeItemState(170022)); });  // whose number is lower
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("Jégsárkány"));
  client.Press("‹ Előző");
  client.Frames(2);
  EXPECT_TRUE(client.Shows("Parázssárkány"));
}

TEST(Journals, OpenOnceWhenTheServerWishesItAndTheHandsAreFree) {
  Playing client;
  QzSystems systems{.journals = {.schema = 1, .worldEpoch = 7, .yonah = {.openSerial = 2}}};
  systems.social224.emplace();
  systems.community226.emplace();
  // A finger on the attack button keeps the panel shut while the document arrives. The wish isn't
  // lost, as the panel opens once the finger is lifted.
  client.engine.input.TouchDown(3, attackButton);
  client.session->Says("systems", systems);
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "");
  client.engine.input.TouchUp(3);
  client.Seconds(5);
  EXPECT_EQ(client.game.panel, "Yonah precizitása");
  client.Press(Key::Escape);

  // The world and the journals move to epoch 8 together while openSerial stays 2. That wish has
  // been fulfilled already, so a new world alone must not open the panel again.
  client.world.worldEpoch = systems.journals.worldEpoch = 8;
  client.session->Says("systems", systems);
  client.Tell();
  client.Until([&] { return client.game.WorldShows(); });
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "") << "in another world it doesn't come back";
}

TEST(Journals, APlanEndsWhenTheBagsChangeOrAfterHalfAMinute) {
  Keeper client;
  client.OpenNursery();
  client.Press("Őt választom");
  client.Frames(2);
  // Drinking a potion through the session changes the bags behind the open review, which was made
  // for the bags as they were before.
  const QzItemState& potion = client.Find(smallPotion);
  client.game.session->UseItemChecked(client.game.inventory->revision, potion.window, potion.cell,
                                      potion.vnum);
  client.Seconds(1);
  client.Confirm();
  EXPECT_FALSE(client.Dragon().owned);
  EXPECT_TRUE(client.Shows("Lejárt vagy megváltozott a művelet. Ellenőrizd újra az adatokat."));

  client.Press("Vissza a naplóhoz");
  client.Seconds(1);
  client.Press("Őt választom");
  // Together with Confirm's own second the plan is about 32 s old when it is approved, just past
  // its half minute.
  client.Seconds(31);
  client.Confirm();
  EXPECT_FALSE(client.Dragon().owned);
}

TEST(Journals, WhatTheServerRefusesIsExplained) {
  Keeper client;
  client.OpenNursery();
  client.Change("Őt választom");
  client.Press("Következő szint");
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, Quests::nursery) << "its tasks aren't done";
  client.Press("Sárkánybefogás ›");
  client.Frames(2);
  client.Press("Elindulok a próbára");
  client.Frames(2);
  // Set only now, with the review already open, so that the refusal meets the approval itself. The
  // plan is used up by it, and nothing is left to approve.
  client.server->OnWorldAction("journal_dragon_capture", [](auto) { return false; });
  client.Confirm();
  EXPECT_EQ(client.game.ui->messageText, "Nem indult el. Frissítsd a naplót.");
  EXPECT_TRUE(client.Shows("Nincs jóváhagyható művelet."));
}

TEST(Journals, WhoeverRidesADragonGetsDownInTheNursery) {
  Keeper client;
  client.OpenNursery();
  client.Change("Felülök");
  // A mountVnum of 0 means on foot, so this one field tells both halves of the test.
  EXPECT_EQ(client.game.state->main->mountVnum, 20156);
  client.Change("Leszállás");
  EXPECT_EQ(client.game.state->main->mountVnum, 0);
}

TEST(Journals, ADaysRewardIsClaimedOnce) {
  Keeper client;
  OpenPanel("Kalóz krónika");
  client.Seconds(1);
  client.Change("Átveszem");
  // The count is the whole stack after the reward, so it also depends on what the practice server
  // hands out at the start.
  EXPECT_EQ(client.Find(smallPotion).count, 250);
  EXPECT_TRUE(client.Shows("✓ Átvéve"));
  EXPECT_FALSE(client.Shows("Átveszem"));

  client.Change("Prémium feloldása · 7500 SÉ");
  EXPECT_TRUE(client.Shows("✓ Prémium aktív"));
  // The free reward's button is gone by now, so this press can only reach the premium one that the
  // unlocking brought.
  client.Change("Átveszem");
  EXPECT_TRUE(client.Has(falconWings));
}

TEST(Journals, YonahTeachesWhoStandsNearHer) {
  Keeper client;
  OpenPanel("Yonah precizitása");
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("Lépj közelebb Yonahhoz, és nyisd meg újra a tanulmányt."));
  client.Press("Beszélek a közeli Yonahval");
  client.Seconds(1);
  client.Reply("1.   Tanulnék a műhelyedben.");
  client.Seconds(1);
  // Pressed about two seconds into the page, which is too early to count as read, so the study
  // stays at 1 / 5.
  client.Press("Tovább");
  client.Seconds(2);
  EXPECT_TRUE(client.Shows("Műhelytanulmány · 1 / 5")) << "it isn't read yet";
  client.Seconds(45);  // a slow reader
  client.Press("Tovább");
  client.Seconds(2);
  EXPECT_TRUE(client.Shows("Műhelytanulmány · 2 / 5"));
}

TEST(Journals, WhoTapsOnDoesntAnswerYonahsNextQuestion) {
  Keeper client;
  QzSystems systems = *client.game.systems;
  systems.journals.yonah.ready = systems.journals.yonah.valid = true;
  systems.journals.yonah.phase = 1;
  int answers = 0;
  // The test plays the server's part with its own document: each step raises the number of correct
  // answers and the request serial, and the handler for "systems" then sends the changed document.
  // The client moves to the next question because of that.
  client.server->OnAction("journal_yonah_step", [&](auto) {
    ++systems.journals.yonah.correct;
    ++systems.journals.request.serial;
    return ++answers > 0;
  });
  client.server->On("systems", [&] { return WriteRecord(systems); });
  OpenPanel("Yonah precizitása");
  client.Seconds(1.5);
  client.Press("Igaz");
  EXPECT_EQ(answers, 1);
  ASSERT_TRUE(client.Until([&] { return client.Shows("Tudáspróba · 2 / 5"); }));
  // Only 0.6 s after the second question appears, a hasty tap must not count as its answer. A
  // second later the same button works again.
  client.Seconds(0.6);
  TapHastily(client, "Igaz");
  EXPECT_EQ(answers, 1) << "nobody has read it yet";
  client.Seconds(1);
  client.Press("Igaz");
  EXPECT_EQ(answers, 2);
}

}  // namespace
