// The bonus switcher, and what players let it look for.
#include <gtest/gtest.h>

#include <algorithm>

#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "development/switch_rules.h"
#include "engine/base/find.h"
#include "inventory/inventory.h"
#include "session/systems_document.h"
#include "tests/engine/device/scratch_folder.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"

namespace {

using Policy = QzSwitchPolicyV160;

// ---- The rules

struct Known {
  // Slot 2 and the item in cell 2 agree in vnum and count, so Plan accepts the pair until a test
  // changes one of them. The catalogue lines hold the set, the type, the highest value and whether
  // they are for the rare row.
  QzSwitchSlot slot{.slot = 2, .set = 1, .vnum = 19, .count = 1};
  QzItemState item{.window = ItemWindow::bonusSwitcher,
                   .cell = 2,
                   .vnum = 19,
                   .count = 1,
                   .attributes = {{1, 500}, {5, 0}, {0, 3}, {7, 8}, {8, 1}, {15, 2}}};
  QzSwitchbot bot{.catalogReady = true,
                  .rareReady = true,
                  .catalog = {{1, 1, 2000, false},
                              {1, 5, 12, false},
                              {1, 7, 40'000, false},
                              {1, 9, 10, false},
                              {1, 9, 10, false},
                              {2, 8, 20, false},
                              {1, 15, 5, true}}};

  int Most(int row, int type) const { return Policy::Maximum(bot, slot, &item, row, type); }
  // Starts from an empty plan and puts each target where its alternative and index belong, so the
  // order in the list doesn't matter.
  bool Takes(std::initializer_list<QzSwitchTarget> targets) const {
    SwitchTargets plan = Policy::Copy(nullptr);
    for (const QzSwitchTarget& target : targets)
      plan[Policy::Entry(target.alternative, target.index)] = target;
    return Policy::Plan(bot, slot, &item, plan);
  }
};

TEST(SwitchRules, LetEachRowHaveWhatTheCatalogueAllows) {
  Known known;
  EXPECT_EQ(known.Most(0, 1), 2000);
  // The catalogue says 40000, but the answer is capped at the largest signed 16-bit number.
  EXPECT_EQ(known.Most(0, 7), 32767);
  EXPECT_EQ(known.Most(0, 9), 0) << "two say something about it";
  EXPECT_EQ(known.Most(0, 8), 0) << "that is for other things";
  EXPECT_EQ(known.Most(0, 71), 0);
  // Row 1 holds type 5 with value 0 and row 2 holds type 0 with value 3; either zero makes a row
  // empty.
  EXPECT_EQ(known.Most(1, 1), 0) << "the thing has no such bonus";
  EXPECT_EQ(known.Most(2, 1), 0);
  // Row 5 goes by the rare lines: type 15 is marked so, type 1 isn't.
  EXPECT_EQ(known.Most(5, 15), 5);
  EXPECT_EQ(known.Most(5, 1), 0);
  known.bot.rareReady = false;
  EXPECT_EQ(known.Most(5, 15), 0);
  // Type 71 isn't in the catalogue. Row 3 takes it up to 9999 once the item has type 72, but row 5
  // still doesn't.
  known.item.attributes[0].type = 72;
  EXPECT_EQ(known.Most(3, 71), 9999);
  EXPECT_EQ(known.Most(5, 71), 0);
}

TEST(SwitchRules, TakeOnlyWholePlansForTheVeryThing) {
  const Known known;
  // Both want type 1, but in different alternatives, and 2000 is exactly the limit. A double
  // counts only within one alternative.
  EXPECT_TRUE(known.Takes({{0, 0, 1, 2000}, {1, 3, 1, 5}}));
  EXPECT_FALSE(known.Takes({{0, 0, 1, 2001}}));
  EXPECT_FALSE(known.Takes({{0, 0, 1, 0}}));
  EXPECT_FALSE(known.Takes({{0, 1, 1, 5}})) << "there is no such bonus to reroll";
  EXPECT_FALSE(known.Takes({{0, 0, 1, 5}, {0, 3, 1, 5}})) << "the same bonus twice";
  // The plus turns each lambda into a plain function pointer, as the list needs one type for all.
  // Every change breaks one condition on the slot and its item, so even an empty plan is refused.
  for (const auto spoil :
       {+[](Known& k) { k.item.count = 2; }, +[](Known& k) { k.item.cell = 1; },
        +[](Known& k) { k.item.window = ItemWindow::carried; }, +[](Known& k) { k.slot.vnum = 20; }}) {
    Known other;
    spoil(other);
    EXPECT_FALSE(other.Takes({}));
  }
  SwitchTargets plan = Policy::Copy(nullptr);
  // An entry has to name the alternative of its place in the list, and the list must have its full
  // length.
  plan[8].alternative = 0;
  EXPECT_FALSE(Policy::IsPlan(plan));
  plan = Policy::Copy(nullptr);
  plan.pop_back();
  EXPECT_FALSE(Policy::IsPlan(plan));
}

// ---- As a player

constexpr int emerald = 11216;  // it has all seven bonuses
constexpr Vec2 firstSearch{705, 308}, firstValue{838, 308};

struct Collector : InTheVillage {
  // Bot() dereferences both of these, so nothing may call it before the switchbot's state has
  // arrived.
  explicit Collector(const Options& options = {}) : InTheVillage(options) {
    OpenPanel("Switchbot");
    Until([this] { return game.systems && game.systems->switchbot; });
    Seconds(0.5);
  }
  const QzSwitchbot& Bot() const { return *game.systems->switchbot; }
  const QzSwitchSlot& Slot(int slot = 0) const { return Bot().slots[size_t(slot)]; }
  // Counts what the server has, not what the client shows, so a tap that spends something is
  // noticed even before the client is told.
  int64_t Switchers() const { return server->Get<PracticeInventory>().Own().Count(practice_items::switcher); }
  const QzItemState* Inside() const {
    return FindIn(game.inventory->items, ItemWindow::bonusSwitcher, &QzItemState::window);
  }

  void PutIn(std::string_view thing = "Smaragdvért+6") {
    Press("Felszerelés behelyezése");
    Press(thing);
    Press("Kijelölt tárgy behelyezése");
    Seconds(1.5);
  }
  void Want(std::string_view bonus, Vec2 search = firstSearch) {
    screen.Tap(search);
    Press(bonus);
  }
  // Wants so much that it takes a while.
  void StartForLong() {
    // Taps the search fields at heights 308, 350, 434 and 476, leaving out the third row.
    for (const float row : {0.0f, 1.0f, 3.0f, 4.0f}) {
      screen.Tap(firstSearch + Vec2(0, 42 * row));
      screen.Tap({500, 265});  // the first that is still possible
    }
    Start();
  }
  // The second between the two presses is needed: an "Indítom" tapped in haste is not accepted.
  void Start() {
    Press("Indítás");
    Seconds(1);
    Press("Indítom");
    Seconds(1.5);
  }
};

TEST(Switchbot, LooksForWhatThePlayerWantsUntilItIsThere) {
  Collector client;
  client.PutIn();
  ASSERT_EQ(client.Slot().vnum, emerald);
  client.Want("Max. TP +2\u00a0000");
  const int64_t switchers = client.Switchers();
  client.Press("Indítás");
  TapHastily(client, "Indítom");
  client.Seconds(2);
  EXPECT_EQ(client.Switchers(), switchers) << "nobody has read it yet";
  client.Press("Indítom");
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("Forgatás folyamatban · a szerver használja fel az anyagokat."));
  ASSERT_TRUE(client.Until([&] { return client.Slot().finished; }));
  EXPECT_EQ(client.Inside()->attributes[0], (QzAttribute{1, 2000}));
  const int64_t left = client.Switchers();
  EXPECT_LT(left, switchers);
  client.Seconds(3);
  EXPECT_EQ(client.Switchers(), left);

  client.Press("Kiveszem");
  client.Seconds(1.5);
  EXPECT_EQ(client.Slot().vnum, 0);
  EXPECT_EQ(client.Inside(), nullptr);
}

TEST(Switchbot, SpendsNothingOnWhatIsThereAlready) {
  Collector client;
  client.PutIn();
  client.Want("Max. TP +2\u00a0000");
  client.screen.Tap(firstValue);
  // Backspace makes 200 of the 2000. The item's 1200 is enough for that, so the slot finishes
  // without a switcher being used.
  client.Press(Key::Backspace);
  client.Press(Key::Return);
  const int64_t switchers = client.Switchers();
  client.Press("Indítás");
  client.Seconds(1);
  client.Press("Indítom");
  EXPECT_TRUE(client.Until([&] { return client.Slot().finished; }));
  EXPECT_EQ(client.Inside()->attributes[0], (QzAttribute{1, 1200}));
  EXPECT_EQ(client.Switchers(), switchers);
}

TEST(Switchbot, StopsWhenThePlayerWantsIt) {
  Collector client;
  // The buttons count from 1 and Slot() from 0, so this one is Slot(1).
  client.Press("2");
  client.PutIn();
  client.StartForLong();
  ASSERT_TRUE(client.Slot(1).active);
  client.Press("Leállítás");
  client.Seconds(1);
  const int64_t left = client.Switchers();
  client.Seconds(3);
  EXPECT_FALSE(client.Slot(1).active);
  EXPECT_EQ(client.Switchers(), left);
}

TEST(Switchbot, ConfirmsNothingThatHasChanged) {
  Collector client;
  client.PutIn();
  client.Want("Max. TP +2\u00a0000");
  client.Press("Indítás");
  // Changes the second bonus, which isn't even wanted, before the player confirms. What was to be
  // confirmed is no longer what lies there, so the confirmation has to go.
  client.server->Get<PracticeInventory>().Change([](PracticeBelongings& own) {
    FindIn(own.bags.items, ItemWindow::bonusSwitcher, &QzItemState::window)->attributes[1].value = 9;
    ++own.bags.revision;
  });
  client.Seconds(1);
  EXPECT_FALSE(client.Shows("Indítom"));
  EXPECT_EQ(client.game.ui->messageText, "Az adatok megváltoztak. Ellenőrizd újra a célokat.");
  client.Press("Indítás");
  client.screen.Tap(firstValue);
  client.Press(Key::Backspace);
  EXPECT_FALSE(client.Shows("Indítom")) << "it looks for something else now";
  EXPECT_TRUE(client.Shows("Max. TP +200"));
}

// Each turn changes the bags and the switchbot, about once a second.
TEST(Switchbot, StartsASecondSlotMeanwhile) {
  Collector client;
  client.PutIn();
  // Four goals keep the first slot turning while the second is filled and started; with a single
  // one it could be finished too early.
  client.StartForLong();
  ASSERT_TRUE(client.Slot(0).active);
  client.Press("2");
  client.PutIn(client.game.items->ItemName(11203));
  client.Want("Max. TP +2\u00a0000");
  client.Start();
  EXPECT_TRUE(client.Slot(0).active);
  EXPECT_TRUE(client.Slot(1).active);
}

TEST(Switchbot, LeavesAnExchangeToConfirmMeanwhile) {
  Collector client;
  client.PutIn();
  client.StartForLong();
  client.TalkTo("Sel-Vorong", "Mi lehet a holmimból?");
  client.Seconds(1.5);
  // A reference to the server's belongings, so the last line counts them anew, while resin keeps
  // the number from before the exchange.
  const PracticeBelongings& own = client.server->Get<PracticeInventory>().Own();
  const int64_t resin = own.Count(practice_items::resin);
  client.Press("Átváltás ellenőrzése");
  client.Seconds(1);
  client.Press("Jóváhagyom · 50 Yang");
  client.Seconds(2);
  EXPECT_TRUE(client.Slot().active);
  EXPECT_EQ(own.Count(practice_items::resin), resin + 1);
}

TEST(Switchbot, KeepsWhatIsEditedWhileTheServerIsSlow) {
  Collector client;
  client.PutIn();
  client.Want("Max. TP +2\u00a0000");
  // Answers now come late, and the checks follow right after the press, so they see what the
  // client keeps by itself and not what the server sends back.
  client.server->lateness = 1;
  client.Press("Mentés");
  EXPECT_TRUE(client.game.ui->messageText.starts_with("A célok eltárolva, a friss kijelzésre várunk."));
  EXPECT_TRUE(client.Shows("Max. TP +2\u00a0000"));
  client.Seconds(2);
  client.Press("Indítás");
  client.Seconds(1);
  client.Press("Indítom");
  EXPECT_TRUE(client.Until([&] { return client.Slot().finished; }));
}

TEST(Switchbot, TakesOnlyNumbersForValues) {
  Collector client;
  client.PutIn();
  client.Want("Max. TP +2\u00a0000");
  client.screen.Tap(firstValue);
  client.screen.Type("x");
  EXPECT_FALSE(gui::HasKeyboard());
  EXPECT_TRUE(client.Shows("Max. TP +2\u00a0000"));
  client.screen.Tap(firstValue);
  client.screen.Type("5");
  EXPECT_TRUE(client.Shows("Korábbi vagy hibás cél: ürítsd / javítsd a célokat."));
}

TEST(Switchbot, KeepsProfilesForOtherThings) {
  const ScratchFolder folder;
  // The two clients follow each other and are given the same folder. The first saves the profile
  // and is gone at the continue; the second has to find it there.
  for (const bool again : {false, true}) {
    Collector client({.dataFolder = folder / ""});
    client.PutIn();
    if (!again) client.Want("Max. TP +2\u00a0000");
    client.Press("Profilok");
    if (!again) {
      client.screen.Tap({540, 144});
      client.screen.Type("Életerő");
      client.Press("Profil mentése");
      continue;
    }
    EXPECT_TRUE(client.Shows("A: 1 · B: 0 cél"));
    client.Press("Profil betöltése");
    client.Seconds(0.5);
    ASSERT_FALSE(client.Slot().attributes.empty());
    EXPECT_EQ(client.Slot().attributes[0], (QzSwitchTarget{0, 0, 1, 2000}));
    EXPECT_FALSE(client.Slot().active) << "that is up to the player";

    client.game.ui->notices.Reset();
    client.Seconds(0.5);
    client.Press("Profilok");
    client.Press("Profil törlése");
    // A tap in haste deletes nothing: the profile is still shown a second later, and only the next
    // press takes it away.
    TapHastily(client, "Igen, törlöm");
    client.Seconds(1);
    EXPECT_TRUE(client.Shows("Életerő"));
    client.Press("Igen, törlöm");
    EXPECT_TRUE(client.Shows("Még nincs mentett profil. Adj nevet a jelenlegi céloknak."));
  }
}

}  // namespace
