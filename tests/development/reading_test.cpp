// Players read in the practice village.
#include <gtest/gtest.h>

#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "development/development.h"
#include "development/skill_answer.h"
#include "inventory/belongings.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_use.h"
#include "session/inventory_document.h"
#include "session/skills_document.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"

namespace {

using namespace practice_items;

constexpr int spinningSword = 2, leadership = 121;
constexpr std::string_view leadershipBook = "Passzív könyv olvasása · 1 db",
                           waits = "Az előző fejlesztés szerverválaszára várunk.";

struct Reader : InTheVillage {
  // Half a second passes before a test acts, so the village has had time to send its first news.
  Reader() { Seconds(0.5); }

  int Level(int skill) const { return FindSkill(*game.skills, skill)->level; }
  int64_t Owned(int64_t item) const { return game.items->belongings->OwnedCount(item); }
  // The result of the search is used without looking at the end of the list, so the item has to be
  // in the inventory already. The item is chosen first because UseChosen takes no argument, and
  // the two frames afterwards let the panel open.
  void UseFromTheBags(int64_t vnum) {
    game.items->chosen->CaptureItem(*std::ranges::find(game.inventory->items, vnum, &QzItemState::vnum));
    game.items->use->UseChosen();
    Frames(2);
  }
  // The second of waiting belongs to the press: the tests call Press directly where a tap is meant
  // to be too early or to come while an answer is awaited.
  void Confirm(std::string_view button) {  // once it could be read
    Seconds(1);
    Press(button);
  }
  const std::string& Told() const { return game.ui->messageText; }
};

TEST(Reading, RaisesASkillSoonerOrLater) {
  Reader client;
  client.UseFromTheBags(skillBook);
  EXPECT_EQ(client.game.panel, "PC képességfejlesztés");
  const int64_t books = client.Owned(skillBook);
  const int level = client.Level(spinningSword);
  int read = 0;
  // One book may not be enough to raise the level, so the loop reads on until the level changes.
  // The number of books held at the start keeps it from running for ever.
  while (client.Level(spinningSword) == level && read < books) {
    client.Confirm("Egyszeri olvasás");
    client.Press("Egyszeri olvasás");  // a hasty player
    client.Seconds(1.5);
    // Two presses were made in this round but one book may be missing. The increment happens
    // inside the expectation, so the first round compares with books - 1 and the second with books
    // - 2.
    EXPECT_EQ(client.Owned(skillBook), books - ++read);
  }
  EXPECT_EQ(client.Told(), "Sikerült! Kardörvény: M2.");
}

TEST(Reading, GoesOnByItselfUntilTheBooksAreUsedUp) {
  Reader client;
  client.UseFromTheBags(skillBook);
  const int level = client.Level(spinningSword);
  client.Confirm("Automatikus könyvolvasás");
  client.Confirm("Automatikus könyvolvasás");
  // Nothing is waited for after the message, so by the time success is told the last book has to
  // be gone and the level has to be higher.
  EXPECT_TRUE(client.Until([&] { return client.Told().starts_with("Sikerült!"); }));
  EXPECT_EQ(client.Owned(skillBook), 0);
  EXPECT_GT(client.Level(spinningSword), level);

  client.Press("Kardörvény");
  client.Confirm("Egyszeri olvasás");
  EXPECT_TRUE(client.Told().starts_with("A fejlesztés nem indult el.")) << "there is no book";
}

TEST(Reading, TellsThatNoAnswerComesAndReadsNoMore) {
  Reader client;
  int asked = 0;
  // Counts the requests and accepts them, since ++asked > 0 holds from the first call on. No news
  // of the skill follows, which leaves the client waiting.
  client.server->OnAction("skill_reader207", [&](auto) { return ++asked > 0; });
  client.UseFromTheBags(soulStone);
  client.Confirm("Egyszeri olvasás");
  client.Seconds(4);
  // Four seconds after the request the client still waits, so this press must not send another.
  // Five seconds later the missing answer is told, and the press after that is held back too:
  // asked stays at 1.
  client.Press("Egyszeri olvasás");
  client.Seconds(5);
  EXPECT_TRUE(client.Told().starts_with("Nem érkezett válasz a szervertől."));
  client.Press("Egyszeri olvasás");
  EXPECT_EQ(asked, 1);
  EXPECT_TRUE(client.Shows(waits));
}

// They may have gone without a word.
TEST(Reading, KeepsTheBooksWhileTheServerIsSilent) {
  Reader client;
  client.UseFromTheBags(skillBook);
  client.Seconds(1);
  client.Press("Passzív képességek");
  client.Press("Vezetés");
  // Counts the books on the server's side, because the client's own number can't change while no
  // answer reaches it.
  const auto books = [&] { return client.server->Get<PracticeInventory>().Own().Count(50301); };
  const int64_t before = books();
  // Requests still arrive and are carried out, but their answers never come back. That is how a
  // book can be gone without the client knowing.
  client.server->lateness = INFINITY;
  // Three presses, each ten seconds after the one before, may cost one book in all: the first is
  // used up, and the later two aren't sent while its answer is missing.
  for (int i = 0; i < 3; ++i) {
    client.Confirm(leadershipBook);
    client.Seconds(9);
  }
  EXPECT_EQ(books(), before - 1);
  EXPECT_TRUE(client.Shows("A vezetés könyve I\n6 db\n" + std::string(waits)));
  OpenPanel("Képességek");
  client.Seconds(1);
  EXPECT_TRUE(client.screen.FindControl("Egy pont hozzáadása")->enabled) << "nothing is used up by that";

  // With answers coming again the wait ends and reading is possible once more. The total is then
  // before - 2: one book from the silent time and one from now.
  client.server->lateness = 0;
  OpenPanel("PC képességfejlesztés");
  client.Confirm(leadershipBook);
  client.Seconds(1);
  EXPECT_EQ(books(), before - 2);
}

TEST(Reading, TeachesWhatIsntCastFromItsOwnBooks) {
  Reader client;
  client.UseFromTheBags(skillBook);
  client.Seconds(1);
  client.Press("Passzív képességek");
  EXPECT_FALSE(client.Told().starts_with("Közben megváltozott")) << "the player has done so";
  client.Press("Vezetés");
  // Ends when the first level is reached or the books run out. If they ran out first, the message
  // checked below the loop would be missing and the test would fail.
  while (client.Level(leadership) == 0 && client.Owned(50301) > 0) {
    const int64_t books = client.Owned(50301);
    client.Confirm(leadershipBook);
    client.Press(leadershipBook);
    client.Seconds(1);
    EXPECT_EQ(client.Owned(50301), books - 1);
  }
  EXPECT_EQ(client.Told(), "Sikerült! Vezetés: 1.");
}

TEST(Reading, DoesntBeginUnderTheFingerOfWhoFights) {
  Reader client;
  QuickSlots& slots = client.game.items->quickSlots;
  // Slot 7 is dereferenced further down, so the test stops here if the stone couldn't be bound.
  ASSERT_TRUE(slots.BindQuickItem(
      *std::ranges::find(client.game.inventory->items, soulStone, &QzItemState::vnum), 7));
  client.Seconds(1);
  slots.ReadQuick(true);
  const int64_t stones = client.Owned(soulStone);
  // Fifteen taps of 0.1 seconds down and 0.2 seconds up make about 4.5 seconds of steady
  // attacking.
  const auto hammer = [&] {
    for (int tap = 0; tap < 15; ++tap) {
      client.engine.input.TouchDown(4, attackButton);
      client.Seconds(0.1);
      client.engine.input.TouchUp(4);
      client.Seconds(0.2);
    }
  };
  hammer();
  // The stone is used between two rounds of attacks. The panel has to stay closed through the
  // whole second round and open within four seconds of the last tap, and opening it mustn't use up
  // a stone.
  slots.UseQuick(*slots.At(7));
  hammer();
  EXPECT_EQ(client.game.panel, "");
  client.Seconds(4);
  EXPECT_EQ(client.game.panel, "PC képességfejlesztés") << "once that is over";
  EXPECT_EQ(client.Owned(soulStone), stones);
}

}  // namespace
