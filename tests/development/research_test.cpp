// Players who hand things in for research.
#include <gtest/gtest.h>

#include <set>

#include "companions/item_list.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"
#include "session/systems_document.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"

namespace {

constexpr std::string_view deliver = "Egy tárgy leadása";

struct Researcher : InTheVillage {
  // Waits for the task itself and not just for the panel, since Owned depends on the task's item.
  // The extra second lets tests press a button at once without being too early.
  Researcher() {
    OpenPanel("Biológus");
    Until([this] { return Task().ready; });
    Seconds(1);
  }
  const QzBiologist& Task() const { return game.systems->biologist; }
  // The item is taken from the current task, so numbers from before and after a change of task
  // count different things and can't be compared.
  int64_t Owned() const { return game.items->belongings->OwnedCount(Task().vnum); }
  // Until the research is complete, as patiently as it takes.
  void Complete() {
    // The loop goes by what was counted as delivered and not by the number of presses, because a
    // thing can be handed in without being of use. It also ends when the player has none left, so
    // callers must check that the task really moved on.
    while (Task().delivered < Task().count && Owned() > 0) {
      Until([this] { return Task().cooldown == 0; });
      Seconds(1);
      Press(deliver);
      Seconds(2);
    }
  }
};

TEST(Research, TakesOneThingForEachConfirmedTapAndThenRests) {
  Researcher client;
  // The answer takes a second, so the hasty taps below fall into the time in which the first
  // delivery is still open.
  client.server->lateness = 1;
  const int64_t before = client.Owned();
  client.Press(deliver);
  TapHastily(client, deliver);
  client.Seconds(2);
  EXPECT_EQ(client.Owned(), before - 1);
  EXPECT_GT(client.Task().cooldown, 0);
  EXPECT_FALSE(client.game.ui->messageText.starts_with("Közben megváltozott")) << "the player did that";
  // The answer has come by now, but the cooldown it brought is still running, so this press must
  // not cost a second item.
  client.Press(deliver);
  client.Seconds(2);
  EXPECT_EQ(client.Owned(), before - 1) << "not yet";
}

TEST(Research, GivesABonusForGoodAndTheChosenOneOfSeveral) {
  Researcher client;
  const int64_t life = client.game.state->main->maxHp;
  client.Complete();
  client.Press("Jutalom átvétele");
  client.Seconds(2);
  // The first task's reward is seen in the character's greatest health, which rises by 500. The
  // task after it has to offer a choice, or the rest of the test would have nothing to press.
  EXPECT_EQ(client.game.state->main->maxHp, life + 500);
  ASSERT_TRUE(client.Task().choose);

  client.Complete();
  const std::string_view choose = "Ezt a bónuszt választom", confirm = "Igen, végleg ezt kérem";
  client.Press(choose);
  // The question has only just appeared under the finger, so quick taps on its button don't count.
  // The same button works two seconds later, and the task's index then stands at 2.
  TapHastily(client, confirm);
  client.Seconds(2);
  EXPECT_TRUE(client.Task().choose) << "nobody has read it yet";
  client.Press(confirm);
  client.Seconds(2);
  EXPECT_EQ(client.Task().index, 2);
}

TEST(Research, TellsWhenAThingWasGivenInVain) {
  Researcher client;
  // Gathers the two possible outcomes, useful and in vain. They may come in either order, so the
  // loop hands in things until both were seen, the first task is over or the supply is gone.
  std::set<bool> seen;
  while (seen.size() < 2 && client.Task().index == 0 && client.Owned() > 0) {
    const int delivered = client.Task().delivered;
    client.Press(deliver);
    client.Seconds(2);
    // A delivery was in vain if the task's count stayed the same. The message has to appear in
    // just those rounds, so it is compared with the outcome both ways.
    const bool inVain = client.Task().delivered == delivered;
    EXPECT_EQ(client.game.ui->messageText == "A biológus ezt a darabot nem tudta felhasználni.", inVain);
    seen.insert(inVain);
    client.Until([&] { return client.Task().cooldown == 0; });
    client.Seconds(1);
  }
  EXPECT_EQ(seen.size(), 2U);
}

TEST(Research, IsntAskedForTwiceWhenTheServerIsSilent) {
  Researcher client;
  int asked = 0;
  // The request is counted and accepted, but no change of the task follows. A second press one
  // second later must therefore not be sent.
  client.server->OnAction("biologist_deliver", [&](auto) { return ++asked > 0; });
  client.Press(deliver);
  client.Seconds(1);
  client.Press(deliver);
  EXPECT_EQ(asked, 1);
}

}  // namespace
