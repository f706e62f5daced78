/*
 * Checks how the inventory told by the server becomes things in cells, and how the phone is asked
 * for what is known about them. The client's inventory documents come from a session that the test
 * speaks for, and the phone is a local module whose answers the tests change and whose calls they
 * count. So they can tell remembered facts and texts from newly asked ones.
 */
#include "inventory/belongings.h"

#include <gtest/gtest.h>

#include "engine/modules/local_module.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "tests/hud/playing.h"

namespace {

constexpr int sword = 19, potion = 27001;

// Whose phone knows what the test says it does.
struct Bags : Playing {
  Bags() {
    phone->On("inventoryFacts", [this](PhoneObject, std::string_view bags) {
      const auto told = ReadRecord<QzInventory>(std::string(bags));
      // When the phone isn't ready it still lists the facts; only this flag says that they don't
      // count yet.
      QzItemFacts facts{.ready = knows};
      for (const QzItemState& item : told->items)
        facts.items.push_back({.window = item.window,
                               .cell = item.cell,
                               .size = item.vnum == sword ? 2 : 1,
                               .type = item.vnum == sword ? ItemType::weapon : ItemType::use,
                               .vnum = item.vnum});
      return WriteRecord(facts);
    });
    phone->On("itemDescription", [this](PhoneObject, int32_t, std::string_view) { return description; });
    // Registered under the name by which the game calls the phone, so its questions arrive at the
    // handlers above.
    engine.modules.Add("hu.skelna.mobile.MorvAssetsNative", phone);
  }
  void Tell(std::vector<QzItemState> items) {
    // Each document has a higher revision than the last, so that it counts as news, and the half
    // second lets the client take it in and ask the phone.
    session->Says("inventory", QzInventory{.revision = ++revision, .items = std::move(items)});
    Seconds(0.5);
  }

  std::shared_ptr<LocalModule> phone = std::make_shared<LocalModule>();
  bool knows = true;
  std::string description;
  int revision = 0;
  Belongings& own = *game.items->belongings;
};

TEST(Belongings, LieInTheirCells) {
  Bags client;
  client.Tell({{.window = 1, .cell = 3, .vnum = sword, .count = 1},
               {.window = 2, .cell = 3469, .vnum = sword, .count = 1},
               {.window = 2, .cell = 4, .vnum = sword, .count = 1},
               {.window = 4, .cell = 5, .vnum = sword, .count = 1}});
  // A cell counts only together with its window: 3469 is found in window 2 but 4 isn't, and window
  // 4 gives nothing. Numbers outside the range give null too.
  for (const auto& [cell, there] :
       {std::pair(3, true), {3469, true}, {4, false}, {5, false}, {-1, false}, {3497, false}})
    EXPECT_EQ(client.own.ItemAt(cell) != nullptr, there) << cell;
  // Three stacks claim one cell. Two of them are alike, but no majority decides.
  client.Tell({{.window = 1, .cell = 3, .vnum = sword, .count = 1},
               {.window = 1, .cell = 3, .vnum = potion, .count = 1},
               {.window = 1, .cell = 3, .vnum = potion, .count = 1}});
  EXPECT_EQ(client.own.ItemAt(3), nullptr) << "nobody knows which of them";
}

TEST(Belongings, AskOnlyAboutWhatIsNew) {
  Bags client;
  const auto asked = [&] { return client.phone->Calls("inventoryFacts"); };
  client.Tell({{.window = 1, .cell = 3, .vnum = sword, .count = 1}});
  EXPECT_TRUE(client.own.FactsSettled());
  EXPECT_EQ(asked(), 1);
  // Facts belong to the kind of thing and not to its cell, so the sword in cell 13 needs no second
  // question.
  client.Tell({{.window = 1, .cell = 13, .vnum = sword, .count = 1}});
  EXPECT_EQ(asked(), 1) << "it only moved";
  EXPECT_EQ(client.own.Fact(*client.own.ItemAt(13))->size, 2);

  client.knows = false;
  client.Tell({{.window = 1, .cell = 13, .vnum = potion, .count = 1}});
  EXPECT_FALSE(client.own.FactsSettled());
  client.knows = true;
  // No new document comes here: the client asks again by itself until the phone is ready.
  client.Seconds(0.5);
  EXPECT_TRUE(client.own.FactsSettled());
  EXPECT_EQ(client.own.Fact(*client.own.ItemAt(13))->type, ItemType::use);
}

TEST(ItemTexts, AskAgainForADescriptionThatIsOnItsWay) {
  Bags client;
  const QzItemState item{.window = 1, .cell = 3, .vnum = potion, .count = 1};
  // The phone gives this text while it is still loading the description. It is shown, but not kept
  // for good like a finished one.
  client.description = "A tárgyleírás betöltése folyamatban…";
  const auto shown = [&] { return client.game.items->ItemDescription(item); };
  EXPECT_EQ(shown(), client.description);
  client.description = "Gyógyít.";
  EXPECT_NE(shown(), "Gyógyít.") << "not at once";
  client.Seconds(0.6);
  EXPECT_EQ(shown(), "Gyógyít.");
  // A finished description is remembered, so this call doesn't reach the phone: one question
  // brought the loading text and one the real one.
  shown();
  EXPECT_EQ(client.phone->Calls("itemDescription"), 2);
}

TEST(ItemTexts, NameWhatNobodyKnows) {
  Bags client;
  // An unknown number still gets a name that can be shown, but no icon, so whoever draws it must
  // expect null.
  EXPECT_EQ(client.game.items->ItemName(999'999'999), "Ismeretlen tárgy #999999999");
  EXPECT_EQ(client.game.items->Icon(999'999'999), nullptr);
  EXPECT_NE(client.game.items->Icon(1'101'000), nullptr);
}

}  // namespace
