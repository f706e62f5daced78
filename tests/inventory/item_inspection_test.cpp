/*
 * An inspection is taken from one entry of the bags, the shop or the exchange, and Current later
 * tells whether that entry is still as it was. Offers keeps its own copy of all three documents. A
 * test edits these copies and then calls Show, and until that call the client still sees the old
 * state.
 */
#include "inventory/item_inspection.h"

#include <gtest/gtest.h>

#include "session/shop_document.h"
#include "session/systems_document.h"
#include "tests/hud/playing.h"

namespace {

using Inspection = QzItemInspection;

// Who owns a sword, and stands before a shop and an exchange that offer one thing each.
struct Offers : Playing {
  Offers() { Reset(); }
  // Assigns the documents anew instead of repairing them, so nothing that an earlier case changed
  // is left over.
  void Reset() {
    bags = {.revision = 3, .items = {{.window = 1, .cell = 4, .vnum = 19, .count = 1}}};
    shop = {.revision = 5, .open = true, .ready = true};
    shop.tabs = {{.coin = 1, .items = {{.position = 7, .vnum = 27001, .count = 5, .price = 90}}}};
    systems.cube = {.revision = 6, .npc = 20016, .open = true, .ready = true};
    systems.cube.rows = {{.index = 2, .reward = 29, .count = 1, .copy = 1, .materials = {{30003, 4, 9}}}};
    Show();
  }
  // Hands out fresh copies, so later edits of the members don't reach into what the client already
  // holds.
  void Show() {
    game.StandInDocuments().inventory = std::make_shared<QzInventory>(bags);
    game.StandInDocuments().shop = std::make_shared<QzShop>(shop);
    game.StandInDocuments().systems = std::make_shared<QzSystems>(systems);
  }

  QzInventory bags;
  QzShop shop;
  QzSystems systems;
};

TEST(ItemInspection, CountsWhileItsSourceStaysTheSame) {
  Offers client;
  // The lambdas look when they are called, that is after Reset, and not while the table is built.
  // With a third argument, Cube looks at a material of the row instead of its reward.
  const auto own = [&] { return Inspection::Inventory(client.game, client.bags.items[0]); };
  const auto offer = [&] { return Inspection::Shop(client.game, 0, 7); };
  const auto result = [&] { return Inspection::Cube(client.game, 2); };
  const auto material = [&] { return Inspection::Cube(client.game, 2, 0); };
  struct Case {
    const char* what;
    std::function<std::optional<Inspection>()> look;
    void (*change)(Offers& client);
  };
  const Case cases[] = {
      {"a stack that shrinks", own, [](Offers& c) { c.bags.items[0].count = 2; }},
      {"two things in one cell", own, [](Offers& c) { c.bags.items.push_back(c.bags.items[0]); }},
      {"another price", offer, [](Offers& c) { c.shop.tabs[0].items[0].price = 91; }},
      {"another coin", offer, [](Offers& c) { c.shop.tabs[0].coin = 0; }},
      {"a shop that closes", offer, [](Offers& c) { c.shop.open = false; }},
      {"another chance", result, [](Offers& c) { c.systems.cube.rows[0].percent = 50; }},
      {"another merchant", material, [](Offers& c) { c.systems.cube.npc = 20017; }},
  };
  for (const Case& c : cases) {
    client.Reset();
    const auto inspection = c.look();
    ASSERT_TRUE(inspection) << c.what;
    EXPECT_TRUE(inspection->Current(client.game)) << c.what;
    // None of the changes raises a revision, so Current has to compare the contents. Equal
    // revisions alone would let a new price pass.
    c.change(client);
    client.Show();
    EXPECT_FALSE(inspection->Current(client.game)) << c.what;
  }
}

TEST(ItemInspection, ShowsOnlyWhatIsThere) {
  Offers client;
  EXPECT_EQ(Inspection::Shop(client.game, 0, 7)->Price(), 90);
  EXPECT_TRUE(Inspection::Cube(client.game, 2)->CopiesBonuses());
  EXPECT_EQ(Inspection::Cube(client.game, 2, 0)->Item().vnum, 30003);
  // The row has a single material, so index 1 is past its end and -2 is before its start. Both
  // give nothing instead of falling back to the reward.
  EXPECT_FALSE(Inspection::Cube(client.game, 2, 1));
  EXPECT_FALSE(Inspection::Cube(client.game, 2, -2));
  EXPECT_FALSE(Inspection::Shop(client.game, 1, 7));
  // The thing does lie in the bags, but its number is above 2'000'000, and such an item can't be
  // inspected.
  client.bags.items[0].vnum = 2'000'001;
  client.Show();
  EXPECT_FALSE(Inspection::Inventory(client.game, client.bags.items[0]));
}

}  // namespace
