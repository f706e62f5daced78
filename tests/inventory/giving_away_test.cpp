// What players part with or overwrite: only what they have read, however slow the server is.
#include <gtest/gtest.h>

#include <limits>

#include "inventory/batch_actions.h"
#include "inventory/item_drop.h"
#include "inventory/item_moves.h"
#include "inventory/multi_selection.h"
#include "tests/inventory/owner.h"

namespace {

using namespace practice_items;
using Operation = QzBatchAction244::Operation;

// These tests put time or a change between a question and its answer: between opening a
// confirmation and pressing it, or between a request and the server's reply. A confirmation has to
// be readable for a while before it can be pressed, and it lapses when the bags change or the
// application is left. A request under way ends with exactly one message and isn't sent again. A
// lateness of never means that no answer arrives however long the test waits.
constexpr double never = std::numeric_limits<double>::infinity();

// Marks one stack and opens the question for it. As a template without captures, each kind fits
// the same function pointer as the lambdas in the tables. Dropping has an opening call of its own,
// so the kind is decided at compile time.
template <Operation kind>
void GiveAway(Owner& client) {
  client.own.multi->Begin();
  client.own.multi->ToggleMulti244(client.Find(bigPotion));
  if constexpr (kind == Operation::Drop)
    client.own.batches->BeginBatchDrop();
  else
    client.own.batches->BeginMulti244(kind);
}

TEST(GivingAway, TakesOnlyWhatCouldBeReadAndIsStillSo) {
  struct Case {
    std::string_view button;
    void (*open)(Owner& client);
    bool ofTheseBags = true;  // whatever changes there, it has to be looked at again
  };
  const Case cases[] = {
      {"Igen · kidobom a kijelölt mennyiséget",
       [](Owner& client) { client.own.drop->BeginDrop(client.Find(bigPotion), 5); }},
      {"Igen, eladom a felsorolt halmokat", GiveAway<Operation::Sell>},
      {"Igen, végleg megsemmisítem", GiveAway<Operation::Delete>},
      {"Igen · a felsorolt teljes halmokat a földre dobom", GiveAway<Operation::Drop>},
      {"Csere jóváhagyása",
       [](Owner& client) {
         OpenPanel("Gyorshely");
         client.Press("Viharkard+3");
       },
       false},
      {"Rendezés",
       [](Owner& client) {
         OpenPanel("Leltártípus");
         client.Press("Rendezés / halmozás…");
       }},
  };
  for (const Case& c : cases) {
    Owner client;
    c.open(client);
    // Some questions come up only after a few frames, and the time for reading must be counted
    // from the moment the button exists.
    client.Until([&] { return client.screen.FindControl(c.button); });
    // The button is still locked after half a second and free after a whole one, so a tap meant
    // for what was there before can't confirm anything.
    client.Seconds(0.5);
    EXPECT_FALSE(client.MayPress(c.button)) << "it has just come up: " << c.button;
    client.Seconds(0.5);
    EXPECT_TRUE(client.MayPress(c.button)) << c.button;
    const QzItemState potion = client.Find(smallPotion);
    // A small potion is drunk, which none of the questions is about. The bags get a new revision
    // all the same, and whatever rests on them has to be looked at again.
    client.game.session->UseItemChecked(client.game.inventory->revision, 1, potion.cell, potion.vnum);
    client.Seconds(2);
    // MayPress is also false when the button is gone, so a question may either lock or close.
    EXPECT_EQ(client.MayPress(c.button), !c.ofTheseBags) << "the bags have changed: " << c.button;
  }
}

TEST(GivingAway, IsAskedAgainAfterThePlayerHasLeftTheApplication) {
  const std::pair<std::string_view, void (*)(Owner&)> cases[] = {
      {"Igen, eladom a felsorolt halmokat", GiveAway<Operation::Sell>},
      {"Igen, végleg megsemmisítem", GiveAway<Operation::Delete>},
      {"Igen · a felsorolt teljes halmokat a földre dobom", GiveAway<Operation::Drop>},
  };
  for (const auto& [button, open] : cases) {
    Owner client;
    open(client);
    client.Until([&] { return client.screen.FindControl(button); });
    // No frame runs between leaving and coming back, so the pause itself has to end the question.
    // A check made once per frame would miss it.
    client.game.OnPause(true);
    client.game.OnPause(false);
    client.Seconds(1);
    EXPECT_FALSE(client.screen.FindControl(button)) << button;
  }
}

TEST(Moving, EndsWithAWordHoweverTheServerAnswers) {
  struct Case {
    double lateness;  // s
    std::string_view told;
  };
  // At 4 s the answer is still out after the first 3 s and has come well before 11 s. Without any
  // answer, the time limit has to end the wait within the same 11 s.
  const Case cases[] = {
      {4, "Az áthelyezést a szerver visszaigazolta."},
      {never,
       "Nem érkezett egyértelmű visszaigazolás. Ellenőrizd a friss leltárat; nem küldtem újabb kérést."},
  };
  for (const Case& c : cases) {
    Owner client;
    const int from = client.Find(smallPotion).cell;
    client.server->lateness = c.lateness;
    client.Seconds(0.5);
    client.own.moves->BeginDirectInventoryMoveV150(client.Find(smallPotion), 220);
    client.Seconds(3);
    EXPECT_TRUE(client.own.moves->MoveWaits());
    // A second move during the wait must be ignored. Otherwise it would replace the first one, and
    // the message and the cells below would no longer belong to it.
    client.own.moves->BeginDirectInventoryMoveV150(client.Find(smallPotion), 219);
    client.Seconds(8);
    EXPECT_FALSE(client.own.moves->MoveWaits());
    EXPECT_EQ(client.Told(), c.told);
    // When the server stays silent, the client has heard of no change and still shows the potions
    // where they were.
    EXPECT_EQ(client.At(from), c.lateness == never ? smallPotion : 0);
  }
}

TEST(Moving, EndsWhenThePlayerCantWatchIt) {
  const std::pair<void (*)(Owner&), std::string_view> cases[] = {
      {[](Owner& client) { client.game.OnPause(true); },
       "Az alkalmazás háttérbe került. Ellenőrizd a leltárat; nem küldök újabb kérést."},
      {[](Owner& client) { client.server->world.hero.TakeLife(1'000'000); },
       "A játékhelyzet megváltozott. Ellenőrizd a friss leltárat; a kérés nem ismétlődik meg."},
  };
  for (const auto& [leave, told] : cases) {
    Owner client;
    // The server accepts and does nothing, so neither an answer nor a change in the bags can end
    // the move before the player is gone.
    client.server->On("moveItem", [](int32_t, int32_t, int32_t, int64_t, int64_t) { return true; });
    client.own.moves->BeginDirectInventoryMoveV150(client.Find(smallPotion), 220);
    ASSERT_TRUE(client.own.moves->MoveWaits());
    leave(client);
    client.Until([&] { return !client.own.moves->MoveWaits(); });
    EXPECT_EQ(client.Told(), told);
  }
}

TEST(QuickDesk, SendsNothingMoreAfterSilence) {
  Owner client;
  client.server->OnAction("quick_bind", [](auto) { return true; });  // and forgets it
  OpenPanel("Gyorshely");
  client.Press("Viharkard+3");
  client.Confirm("Csere jóváhagyása");
  EXPECT_FALSE(client.Shows("Koppints egy elemre a listában."));  // but what was sent
  EXPECT_FALSE(client.MayPress("Mégse"));
  client.Seconds(9);
  // Choosing something else must not bring the button back: it isn't known whether the first
  // change was made, and a second one could overwrite it.
  client.Press("Smaragdvért+6");
  client.Seconds(12);  // the toast is gone by then
  EXPECT_TRUE(client.Shows("Nem érkezett visszaigazolás. Ne ismételd meg; újrabelépés után ellenőrizd."));
  EXPECT_FALSE(client.MayPress("Csere jóváhagyása"));
}

TEST(QuickDesk, TakesNothingElseWhenTheBagsChangeUnderTheFinger) {
  Owner client;
  OpenPanel("Gyorshely");
  client.Seconds(1);
  const Vec2 row = client.screen.FindControl("Viharkard+3")->seen.Center();
  // Controls count y from the opposite edge to touches, hence the turn within a height of 720.
  client.engine.input.TouchDown(0, {row.x, 720 - row.y});
  client.Frames(1);
  auto next = std::make_shared<QzInventory>(*client.game.inventory);
  // The sword vanishes from the list while the finger rests on its row, so another row may move up
  // under it. Letting go must then choose nothing.
  std::erase_if(next->items, [](const QzItemState& item) { return item.vnum == 13; });
  client.game.StandInDocuments().inventory = next;
  client.Frames(1);
  client.engine.input.TouchUp(0);
  client.Frames(2);
  EXPECT_TRUE(client.Shows("Koppints egy elemre a listában."));
}

}  // namespace
