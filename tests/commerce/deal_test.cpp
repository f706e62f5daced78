/*
 * Checks that a deal is judged by the gold that went, not by the number of things in the bag.
 */
#include "commerce/deal.h"

#include <gtest/gtest.h>

#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "tests/support/in_the_village.h"

namespace {

// As many potions are drunk meanwhile as were to be bought.
TEST(Deal, IsKnownByWhatWasPaid) {
  const std::string_view refused = "A szerver elutasította a kérést. Nem történt változás.";
  // The change in gold comes first: less gold means bought, while the same or more means refused.
  const std::pair<int64_t, std::string_view> cases[] = {{-100, "Megvetted."}, {0, refused}, {50, refused}};
  for (const auto& [yang, told] : cases) {
    InTheVillage client;
    Deal deal(client.game);
    deal.Begin(practice_items::smallPotion, 10, "Megvetted.");
    client.server->Get<PracticeInventory>().Change([=](PracticeBelongings& all) {
      all.gold += yang;
      // The new revision marks the bags as changed.
      ++all.bags.revision;
    });
    client.Seconds(0.5);
    deal.Observe(true, "");
    EXPECT_EQ(client.game.ui->messageText, told) << yang;
  }
}

}  // namespace
