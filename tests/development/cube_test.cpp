/*
 * Tests the exchange of items from its rules up to the player's panel. The first tests call the
 * rules, the equipment table and the recipe search directly with values. The later ones run a
 * client: those with Playing hand it documents that the test has written, and so decide what the
 * server says and when, while those with Customer talk to Sel-Vorong on a practice server. Time
 * passes in a client through calls such as Seconds, so a panel, an answer or a message is looked
 * for after one of them.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "development/cube_recipes.h"
#include "development/cube_rules.h"
#include "development/development.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "tests/hud/playing.h"
#include "tests/support/content.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"
#include "ui/notices.h"

namespace {

// ---- The rules

TEST(CubeRules, LetOnlyWhatIsThereBeExchanged) {
  // One exchange takes 3 of the 9 owned and 4 yang. Three need 9 pieces and 12 yang, which just
  // fits; four would need 12 pieces. The last two arguments of CanExchange are the bags' revision,
  // which has to equal the cube's 7, and the yang at hand.
  const QzCubeRecipe potion{.index = 3,
                            .reward = 27001,
                            .count = 5,
                            .gold = 4,
                            .stack = true,
                            .affordable = true,
                            .materials = {{.vnum = 27002, .count = 3, .owned = 9}}};
  const QzCubeState cube{.inventory = 7, .open = true, .ready = true, .rows = {potion, {.index = 4}}};
  EXPECT_TRUE(CubeRules::CanExchange(cube, potion, 3, 7, 12));
  EXPECT_FALSE(CubeRules::CanExchange(cube, potion, 3, 7, 11)) << "too little yang";
  EXPECT_FALSE(CubeRules::CanExchange(cube, potion, 4, 7, 100)) << "too little of the material";
  EXPECT_FALSE(CubeRules::CanExchange(cube, potion, 3, 8, 100)) << "the bags have changed";
  // Each function spoils one thing in a fresh copy; the last gives both rows index 3, so that the
  // index no longer names a single recipe. The plus turns each lambda into a function pointer,
  // which gives the list one type.
  for (const auto spoil :
       {+[](QzCubeState& c) { c.open = false; }, +[](QzCubeState& c) { c.phase = CubeRules::waiting; },
        +[](QzCubeState& c) { c.phase = CubeRules::uncertain; },
        +[](QzCubeState& c) { c.rows[1].index = 3; }}) {
    QzCubeState spoilt = cube;
    spoil(spoilt);
    // One exchange with 100 yang would be well within reach, so the refusal can come from nothing
    // but the spoilt state.
    EXPECT_FALSE(CubeRules::CanExchange(spoilt, potion, 1, 7, 100));
  }
}

// Just digits from 1 to 200 count, with leading zeros allowed. Signs, spaces, a decimal point and
// an empty text give no quantity instead of being corrected.
TEST(CubeRules, ReadQuantities) {
  const QzCubeRecipe many{.stack = true}, copies{.copy = 1, .stack = true};
  EXPECT_EQ(CubeRules::Quantity(many, "005"), 5);
  EXPECT_EQ(CubeRules::Quantity(many, "200"), 200);
  for (const char* text : {"0", "201", "+5", " 5", "5.0", "-1", ""})
    EXPECT_EQ(CubeRules::Quantity(many, text), std::nullopt) << text;
  // With copy set, 2 is refused even though the recipe has stack set as well.
  EXPECT_EQ(CubeRules::Quantity(copies, "2"), std::nullopt);
}

// ---- The kinds of equipment

TEST(CubeBrowser, KnowsWhatThingsAreAndWhoCanUseThem) {
  // Each row has six numbers between tabs. The second says how far the row reaches beyond its
  // first item: 101 with 9 covers 101 to 110, and 108 with 5 covers 108 to 113. Windows line ends
  // and blank lines are passed over. The literal is broken inside the last row's fifth number,
  // which is 28.
  const QzCubeBrowser browser(
      "101\t9\t1\t0\t0\t30\r\n\n105\t0\t1\t1\t0\t30\n200\t0\t2\t0\t56\t1\n201\t0\t2\t0\t0\t1\n108\t5\t1\t4\t2"
      "8\t1");
  // The recipe's own category serves for items that the table doesn't know, trimmed and in
  // capitals: " shield " becomes SHIELD.
  const auto category = [&](int item) { return browser.Category({.reward = item, .category = " shield "}); };
  EXPECT_EQ(category(101), "SWORD");
  EXPECT_EQ(category(105), "DAGGER") << "its own row counts";
  EXPECT_EQ(category(108), "BELL");
  EXPECT_EQ(category(110), "SWORD") << "the first range counts";
  EXPECT_EQ(category(113), "BELL");
  EXPECT_EQ(category(114), "SHIELD") << "nobody knows it";
  EXPECT_EQ(category(200), "QZ_ARMOR_WARRIOR");
  EXPECT_EQ(category(201), "ARMOR");
  // Here the recipe's word goes before the table, which has 101 as a sword.
  EXPECT_EQ(browser.Category({.reward = 101, .category = "specials"}), "specials");
  EXPECT_EQ(QzCubeBrowser::Label("QZ_ARMOR_WARRIOR", false), "Harcos · Vért");
  EXPECT_TRUE(browser.Suits(108, 3));
  // 113 lies in the range of 108 and shares its restriction: job 3 may use it, job 0 may not. An
  // item without a row is kept from nobody.
  EXPECT_FALSE(browser.Suits(113, 0));
  EXPECT_TRUE(browser.Suits(114, 0));
}

// Apart from the two empty ones, each table is a sound row with one thing wrong: a missing column,
// a number out of range, a letter, or the same first item twice. One bad row has to make the whole
// table fail, not just be skipped.
TEST(CubeBrowser, RefusesABrokenTable) {
  for (const char* table :
       {"", "1\t0\t1\t0\t0", "1\t0\t3\t0\t0\t1", "1\t0\t1\t256\t0\t1", "1\t0\t1\t0\t0\t10001", "\r\n",
        "x\t0\t1\t0\t0\t1", "1\t0\t1\t0\t0\t1\n1\t0\t1\t0\t0\t1"})
    EXPECT_NE(FailureOf([&] { QzCubeBrowser browser(table); }), "") << table;
}

// ---- Tens of thousands of recipes

struct Exchange {
  QzSystems systems;
  // The player has a single 101 and nothing else, which decides what ownedOnly finds.
  QzInventory inventory{.items = {{.window = ItemWindow::carried, .cell = 4, .vnum = 101, .count = 1}}};
  QzCubeBrowser browser{"101\t9\t1\t0\t32\t1\n200\t0\t2\t1\t0\t1"};
  CubeRecipes recipes{
      [](int64_t item) { return item == 101 ? "Árnypenge" : "Kincs " + std::to_string(item); }};

  // Row 0 needs 900, which the player lacks; row 1 needs one 101, which is there; row 3 needs two.
  // Row 2 has no reward and must never be found, yet it keeps its place, because the results are
  // row numbers.
  Exchange() {
    systems.cube.rows = {{.reward = 101, .materials = {{.vnum = 900, .count = 1}}},
                         {.reward = 200, .materials = {{.vnum = 101, .count = 1}}},
                         {.reward = 0},
                         {.reward = 300, .category = "stone", .materials = {{.vnum = 101, .count = 2}}}};
  }
  // Both documents are copied anew for each search, so a change that a test makes in between
  // arrives as another document, as it would from the server. Without `known` there is no
  // equipment table.
  std::vector<size_t> Find(const CubeWish& wish, bool known = true) {
    recipes.Look({std::make_shared<QzSystems>(systems), std::make_shared<QzInventory>(inventory),
                  known ? &browser : nullptr},
                 wish);
    return recipes.Found();
  }
};

TEST(CubeRecipes, AreFoundByClassKindNameAndWhatOneHas) {
  using Rows = std::vector<size_t>;
  Exchange exchange;
  EXPECT_EQ(exchange.Find({}), (Rows{0, 1, 3}));
  EXPECT_EQ(exchange.recipes.Categories(), (std::vector<std::string>{"SWORD", "HELMET", "STONE"}));
  // The 32 in the table keeps 101 from job 3, so row 0 drops out.
  EXPECT_EQ(exchange.Find({.job = 3}), (Rows{1, 3}));
  EXPECT_EQ(exchange.Find({.ownedOnly = true}), Rows{1}) << "one isn't enough for the other";
  EXPECT_EQ(exchange.Find({.category = "STONE"}), Rows{3});
  // Spaces around the words don't matter, nor do capitals, also for letters with accents: " árnyp
  // " finds Árnypenge.
  EXPECT_EQ(exchange.Find({.search = " árnyp "}), Rows{0});
  EXPECT_EQ(exchange.Find({.search = "swo"}), Rows{0}) << "by its kind";
  EXPECT_EQ(exchange.Find({.search = "kincs"}), (Rows{1, 3}));
  // Without the table neither filter works, so not even ownedOnly hides anything, although the
  // bags are known.
  EXPECT_EQ(exchange.Find({.job = 3, .ownedOnly = true}, false), (Rows{0, 1, 3}))
      << "nobody knows the equipment";
  // The old rows 1, 2 and 3 are now 0, 1 and 2, and the one without a reward is the middle one.
  // Results kept from the former list would point to the wrong recipes.
  exchange.systems.cube.rows.erase(exchange.systems.cube.rows.begin());
  EXPECT_EQ(exchange.Find({}), (Rows{0, 2})) << "the server's list is another one now";
}

// ---- As a player

struct Customer : InTheVillage {
  // These are the server's bags, so a test counts what was really exchanged and not what the
  // client shows.
  PracticeBelongings& Own() const { return server->Get<PracticeInventory>().Own(); }
  const QzCubeState& Cube() const { return game.systems->cube; }
  void TalkToSel() {
    TalkTo("Sel-Vorong", "Mi lehet a holmimból?");
    Seconds(1.5);
  }
  // Reviewing and confirming are two steps. The second button carries the price, so this suits
  // exchanges for 50 yang.
  void Exchange() {
    Press("Átváltás ellenőrzése");
    Seconds(1);
    Press("Jóváhagyom · 50 Yang");
  }
};

// Its document may be late.
TEST(Cube, OpensOnlyInTheWorldThatItBelongsTo) {
  Playing client;
  // One of these is the client's own epoch. The document for the other world also says that the
  // cube is open, and must still show nothing.
  for (const int64_t epoch : {6, 7}) {
    client.session->Says("systems", QzSystems{.worldEpoch = epoch,
                                              .community226 = QzCommunity226(),
                                              .social224 = QzFriends224(),
                                              .cube = {.revision = 3, .open = true, .ready = true}});
    client.Seconds(1);
    EXPECT_EQ(client.game.panel, epoch == client.world.worldEpoch ? "Cube · átváltás" : "");
  }
}

TEST(Cube, StaysBehindWhenThePlayerIsCarriedAway) {
  Customer client;
  client.TalkToSel();
  ASSERT_EQ(client.game.panel, "Cube · átváltás");
  const int64_t before = client.game.state->worldEpoch;
  client.server->Travel({villageX, villageY});
  // During the journey the panel could be missing just because no world shows. So the test waits
  // for the new epoch and a visible world, and then 2 s more in which the panel could come back.
  client.Until([&] { return client.game.state->worldEpoch != before && client.game.WorldShows(); });
  client.Seconds(2);
  EXPECT_EQ(client.game.panel, "");
}

TEST(Cube, MakesWhatWasReviewedOnce) {
  Customer client;
  client.TalkToSel();
  ASSERT_EQ(client.game.panel, "Cube · átváltás");
  const int64_t ore = client.Own().Count(practice_items::ore),
                resin = client.Own().Count(practice_items::resin);
  const int64_t yang = client.Own().gold;
  client.Exchange();
  // Impatient taps right after the confirmation. Ore may still fall by just 3 and the yang by 50,
  // as for one exchange.
  for (int tap = 0; tap < 4; ++tap) client.screen.Tap({814, 660});
  client.Seconds(3);
  EXPECT_EQ(client.Own().Count(practice_items::ore), ore - 3);
  EXPECT_EQ(client.Own().Count(practice_items::resin), resin + 1);
  EXPECT_EQ(client.Own().gold, yang - 50);
  EXPECT_TRUE(client.Shows("Az eredmény megérkezett."));
}

TEST(Cube, ShowsWhatHasBecomeBetterOnThePlayer) {
  Customer client;
  const auto earrings = std::ranges::find(client.game.inventory->items, 17000, &QzItemState::vnum);
  client.game.development->GiveToSel(*earrings);
  client.Seconds(2);
  client.Press("Átváltás ellenőrzése");
  client.Seconds(1);
  // The thousands are set apart by a no-break space; with an ordinary one the text would be
  // another.
  client.Press("Jóváhagyom · 1\u00a0500 Yang");
  EXPECT_TRUE(client.Until([&] { return client.game.panel == "Felszerelésváltás"; }));
  client.Seconds(0.1);
  EXPECT_TRUE(client.Shows("Ezüst fülbevaló+3"));
  EXPECT_FALSE(NoticeShows());
  EXPECT_FALSE(client.Cube().open) << "it would lie over them";
}

// The message is worked out from the bags: with 2 of the reward before and 5 after, it tells of 3.
// If the material went and the reward stayed at 2, the exchange has failed.
TEST(Cube, TellsWhatCameOfIt) {
  constexpr int material = practice_items::ore, reward = practice_items::resin;
  const struct {
    int made;
    std::string_view told;
  } cases[] = {{3, "Elkészült: Borostyángyanta × 3."}, {0, "Ezúttal nem sikerült: nem készült el semmi."}};
  for (const auto& [made, told] : cases) {
    Playing client;
    QzInventory bags{.revision = 1,
                     .items = {{.window = ItemWindow::carried, .cell = 0, .vnum = material, .count = 9},
                               {.window = ItemWindow::carried, .cell = 1, .vnum = reward, .count = 2}}};
    QzSystems systems{.worldEpoch = client.world.worldEpoch,
                      .community226 = QzCommunity226(),
                      .social224 = QzFriends224(),
                      .cube = {.revision = 3,
                               .inventory = 1,
                               .open = true,
                               .ready = true,
                               .rows = {{.reward = reward,
                                         .count = 3,
                                         .affordable = true,
                                         .materials = {{.vnum = material, .count = 1, .owned = 9}}}}}};
    const auto tell = [&] {
      client.session->Says("inventory", bags);
      client.session->Says("systems", systems);
      client.Seconds(1);
    };
    tell();
    client.Press("Átváltás ellenőrzése");
    client.Seconds(1);
    client.Press("Jóváhagyom · 0 Yang");
    // The cube says that it is done while the bags are still at revision 1, so the client can't
    // yet tell success from failure and has to go on waiting.
    systems.cube.phase = CubeRules::done;
    systems.cube.revision = 4;
    tell();
    EXPECT_TRUE(client.game.ui->messageText.starts_with("Elküldve.")) << "the bags are old";
    --bags.items[0].count;
    bags.items[1].count += made;
    // This raises the bags' revision to 2 and gives the cube the same number, so the two documents
    // belong together again.
    systems.cube.inventory = ++bags.revision;
    tell();
    EXPECT_EQ(client.game.ui->messageText, told);
  }
}

TEST(Cube, TellsThatNoAnswerComes) {
  Customer client;
  client.TalkToSel();
  // Set after the talk, since the panel itself needs an answer from the server to open.
  client.server->lateness = INFINITY;
  client.Exchange();
  client.Seconds(9);
  EXPECT_TRUE(client.game.ui->messageText.starts_with("Nincs biztos válasz a szervertől."));
}

// Also above a phone's keyboard.
TEST(Cube, ShowsTheQuantityWhileItIsTyped) {
  Customer client;
  client.engine.input.mobile = true;
  client.TalkToSel();
  client.screen.Tap({823, 596});
  client.screen.Type("2");
  client.Seconds(0.5);
  // The field already holds 1, so the typed 2 makes it 12.
  const auto typed = std::ranges::find_if(client.screen.Items(), [](const GuiItem& item) {
    return item.kind == GuiItem::Kind::TextField && item.text == "12";
  });
  ASSERT_NE(typed, client.screen.Items().end());
  EXPECT_LT(typed->seen.Bottom(), 420);
}

TEST(Cube, RepeatsNothingThatIsUncertain) {
  Customer client;
  client.TalkToSel();
  // For this recipe the practice server first reports an uncertain result and sends the real one
  // later. The client must not offer a second try meanwhile, but the player isn't locked in: the
  // panel can be closed and comes back with the result.
  client.Press("Lélekkő");
  client.Exchange();
  client.Seconds(3);
  EXPECT_TRUE(client.Shows("Bizonytalan válasz. Ne ismételd!"));
  EXPECT_EQ(client.Cube().phase, CubeRules::uncertain);
  EXPECT_TRUE(TryCloseJourneyPanel()) << "one may leave";
  client.Seconds(20);
  EXPECT_EQ(client.game.panel, "Cube · átváltás") << "the result has come";
  EXPECT_TRUE(client.Shows("Az eredmény megérkezett."));
}

TEST(Cube, StaysOpenWhileAThingIsLookedAt) {
  Customer client;
  client.TalkToSel();
  // The item view takes the cube's place on the screen while the exchange stays open on the
  // server. So the first close leads back to the cube, and only the second one ends it, which
  // takes the server a moment to confirm.
  client.Press("Tulajdonságok ›");
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "Tárgyszemle");
  EXPECT_TRUE(client.Cube().open);
  TryCloseJourneyPanel();
  EXPECT_EQ(client.game.panel, "Cube · átváltás");
  TryCloseJourneyPanel();
  client.Seconds(1);
  EXPECT_FALSE(client.Cube().open);
}

TEST(Cube, ShowsTheRecipeForWhatSelVorongIsGiven) {
  Customer client;
  // A copy, because the inventory may be replaced while time passes below.
  const QzItemState sword = *std::ranges::find(client.game.inventory->items, 13, &QzItemState::vnum);
  client.game.development->GiveToSel(sword);
  client.Seconds(1.5);
  EXPECT_EQ(client.game.panel, "Cube · átváltás");
  EXPECT_TRUE(client.Shows("Sikeresély: 76%  ·  Bónuszátvitel"));
  // The bags hold this sword with another count, so the item given no longer matches what is there
  // and is refused with a message.
  QzItemState two = sword;
  two.count = 2;
  client.game.development->GiveToSel(two);
  EXPECT_EQ(client.game.ui->messageText, "A tárgy vagy a környezet változott. Ellenőrizd újra.");
}

}  // namespace
