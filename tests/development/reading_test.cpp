// Players read in the practice village.
#include <gtest/gtest.h>

#include "companions/item_list.h"
#include "development/development.h"
#include "development/skill_answer.h"
#include "inventory/belongings.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_use.h"
#include "session/inventory_document.h"
#include "session/skills_document.h"
#include "tests/support/in_the_village.h"

namespace {

using namespace practice_items;

constexpr int spinningSword = 2, leadership = 121;

struct Reader : InTheVillage {
  Reader() { Seconds(0.5); }

  int Level(int skill) const { return FindSkill(*game.skills, skill)->level; }
  int64_t Owned(int64_t item) const { return game.items->belongings->OwnedCount(item); }
  void UseFromTheBags(int64_t vnum) {
    game.items->chosen->CaptureItem(*std::ranges::find(game.inventory->items, vnum, &QzItemState::vnum));
    game.items->use->UseChosen();
    Frames(2);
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
  while (client.Level(spinningSword) == level && read < books) {
    client.Press("Egyszeri olvasás");
    client.Press("Egyszeri olvasás");  // a hasty player
    client.Seconds(1.5);
    EXPECT_EQ(client.Owned(skillBook), books - ++read);
  }
  EXPECT_EQ(client.Told(), "Sikerült! Kardörvény: M2.");
}

TEST(Reading, GoesOnByItselfUntilTheBooksAreUsedUp) {
  Reader client;
  client.UseFromTheBags(skillBook);
  const int level = client.Level(spinningSword);
  client.Press("Automatikus könyvolvasás");
  client.Seconds(1);
  client.Press("Automatikus könyvolvasás");
  EXPECT_TRUE(client.Until([&] { return client.Told().starts_with("Sikerült!"); }));
  EXPECT_EQ(client.Owned(skillBook), 0);
  EXPECT_GT(client.Level(spinningSword), level);

  client.Press("Kardörvény");
  client.Press("Egyszeri olvasás");
  EXPECT_TRUE(client.Told().starts_with("A fejlesztés nem indult el.")) << "there is no book";
}

TEST(Reading, TellsThatNoAnswerComes) {
  Reader client;
  int asked = 0;
  client.server->OnAction("skill_reader207", [&](auto) { return ++asked > 0; });
  client.UseFromTheBags(soulStone);
  client.Press("Egyszeri olvasás");
  client.Seconds(4);
  client.Press("Egyszeri olvasás");
  client.Seconds(5);
  EXPECT_EQ(asked, 1);
  EXPECT_TRUE(client.Told().starts_with("Nem érkezett válasz a szervertől."));
}

TEST(Reading, TeachesWhatIsntCastFromItsOwnBooks) {
  Reader client;
  client.UseFromTheBags(skillBook);
  client.Press("Passzív képességek");
  client.Press("Vezetés");
  while (client.Level(leadership) == 0 && client.Owned(50301) > 0) {
    const int64_t books = client.Owned(50301);
    client.Press("Passzív könyv olvasása · 1 db");
    client.Press("Passzív könyv olvasása · 1 db");
    client.Seconds(1);
    EXPECT_EQ(client.Owned(50301), books - 1);
  }
  EXPECT_EQ(client.Told(), "Sikerült! Vezetés: 1.");
}

}  // namespace
