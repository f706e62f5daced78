// What monsters and places can be expected to leave.
#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "quests/target_loot.h"
#include "quests/travel_loot.h"
#include "session/systems_document.h"
#include "tests/support/in_the_village.h"
#include "ui/panels.h"

namespace {

constexpr int dog = 101, stone = 8001;
// Answers are checked against this: same target, epoch, race and page, and a revision above 10.
constexpr QzTargetLootRequest request{.target = 7, .epoch = 3, .race = dog, .page = 1, .afterRevision = 10};

// Builds an answer that fits the request. The row's source, chance and flags are the highest
// allowed, so one more makes each of them wrong.
QzTargetLootSnapshot Answer(int total, size_t rows) {
  const QzTargetLootRow row{.vnum = 1, .low = 1, .high = 2, .source = 14, .chance = 1'000'000, .flags = 511};
  return {.revision = 11,
          .phase = 2,
          .token = 1,
          .race = dog,
          .page = 1,
          .total = total,
          .code = 1,
          .epoch = 3,
          .vid = 7,
          .rows = std::vector(rows, row)};
}

}  // namespace

TEST(TargetDrops, OneWrongNumberMakesAnAnswerNone) {
  // Pages hold eight rows and count from 0, so of nine rows page 1 has exactly one. With a total
  // of 10 it would need two.
  EXPECT_TRUE(QzTargetLootPolicy::Matches(Answer(9, 1), request));
  using Page = QzTargetLootSnapshot;
  const struct {
    const char* wrong;
    void (*change)(Page& page);
  } cases[] = {
      {"old", [](Page& p) { p.revision = 10; }},
      {"of another world", [](Page& p) { p.epoch = 4; }},
      {"of another target", [](Page& p) { p.vid = 8; }},
      {"of another kind", [](Page& p) { p.race = stone; }},
      {"of another page", [](Page& p) { p.page = 0; }},
      {"without a token", [](Page& p) { p.token = 0; }},
      {"no phase", [](Page& p) { p.phase = 4; }},
      {"no code", [](Page& p) { p.code = 7; }},
      {"too many", [](Page& p) { p.total = 2049; }},
      {"not whole", [](Page& p) { p.total = 10; }},
      {"without rows", [](Page& p) { p.rows.reset(); }},
      {"pending with rows", [](Page& p) { p.phase = 1; }},
      {"gone with rows", [](Page& p) { p.code = 0; }},
      {"no item", [](Page& p) { p.rows->at(0).vnum = 0; }},
      {"nothing of it", [](Page& p) { p.rows->at(0).low = 0; }},
      {"less than least", [](Page& p) { p.rows->at(0).high = 0; }},
      {"no source", [](Page& p) { p.rows->at(0).source = 15; }},
      {"more than certain", [](Page& p) { p.rows->at(0).chance = 1'000'001; }},
      {"no such flag", [](Page& p) { p.rows->at(0).flags = 512; }},
  };
  for (const auto& [wrong, change] : cases) {
    // A fresh answer for each case, so that only one number is wrong at a time.
    Page page = Answer(9, 1);
    change(page);
    EXPECT_FALSE(QzTargetLootPolicy::Matches(page, request)) << wrong;
  }
}

TEST(TargetDrops, PagesEndWithTheRows) {
  // Asks whether one can go one page forward from here.
  const auto next = [](int page, int total) {
    QzTargetLootSnapshot answer = Answer(total, 0);
    answer.page = page;
    return QzTargetLootPolicy::CanPage(&answer, 1);
  };
  EXPECT_FALSE(next(0, 8));
  EXPECT_TRUE(next(0, 9));
  // 2048 rows fill 256 pages, so from 254 there is still page 255, and after that none.
  EXPECT_TRUE(next(254, 2048));
  EXPECT_FALSE(next(255, 2049)) << "there are no more pages";
}

TEST(TargetDrops, TellAmountsAndChances) {
  // Chances are counted in millionths: 250,000 is 25 %, and 1 is 0.0001 %. Amounts have a
  // non-breaking space between thousands.
  const QzTargetLootRow some{.low = 1000, .high = 2500, .chance = 250'000};
  EXPECT_EQ(QzTargetLootPolicy::Count(some), "1\u00a0000–2\u00a0500 db");
  EXPECT_EQ(QzTargetLootPolicy::Chance(some), "Szerveres dobás: 25%");
  EXPECT_EQ(QzTargetLootPolicy::Chance({.chance = 1, .flags = 1}), "Közös jutalomdobás: 0.0001%");
  EXPECT_EQ(QzTargetLootPolicy::Count({.low = 3, .high = 3}), "3 db");
  // This flag hides the numbers, although low and high are given.
  EXPECT_EQ(QzTargetLootPolicy::Count({.low = 1, .high = 3, .flags = 0x40}), "Változó mennyiség");
}

namespace {

struct Hunter : InTheVillage {
  // Selects one that the player stands before.
  void Select(int race) {
    // A being of this race must be near, as the result of the search is used unchecked.
    const auto& actors = game.state->actors;
    const auto being = std::ranges::find(actors, race, &QzActorSnapshot::race);
    target = being->id;
    game.session->Target(target);
    Seconds(0.5);
  }
  // Needs a selected target, whose button this presses, and leaves the server a second to answer.
  void OpenDrops() {
    Press("Droplista");
    Seconds(1);
  }
  // The token goes up by one with each request, so the difference between two readings counts the
  // requests.
  int Asked() const { return game.systems->targetLoot.token; }
  int64_t target = 0;
};

}  // namespace

TEST(TargetDrops, ListsWhatTheServerTellsPageByPage) {
  Hunter client;
  client.Select(dog);
  client.OpenDrops();
  EXPECT_TRUE(client.Shows("Oldal: 1 / 2"));
  client.Press("Kis gyógyital");
  EXPECT_TRUE(client.Shows("Szerverdrop\n\nSzerveres dobás: 100%"));
  const int asked = client.Asked();
  client.Press("Frissítés");
  client.Seconds(0.5);
  client.Press("Következő ›");
  client.Seconds(2);
  EXPECT_TRUE(client.Shows("Oldal: 2 / 2"));
  EXPECT_EQ(client.Asked(), asked + 2) << "once for each press";

  // Target 0 selects nobody. The list belongs to its target, so it closes and says why.
  client.game.session->Target(0);
  client.Seconds(0.5);
  EXPECT_EQ(client.game.panel, "");
  EXPECT_EQ(client.game.ui->messageText, "A célpont megváltozott. Válassz új célpontot a droplistához.");
}

TEST(TargetDrops, NothingIsMadeUpForASilentServer) {
  Hunter client;
  client.Select(stone);
  // The server stays silent, so after six seconds the panel must say so and list nothing of its
  // own.
  client.server->lateness = INFINITY;
  client.OpenDrops();
  EXPECT_TRUE(client.Shows("A futó szerver válaszára várunk…"));
  client.Seconds(6);
  EXPECT_TRUE(client.Shows("Nem érkezett szerverválasz. Nincs helyi, helyettesítő droplista."));
  client.server->lateness = 0;
  // Late answers are not enough here; the player asks again.
  client.Press("Frissítés");
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("Nagy gyógyital"));
}

// ---- Of places

namespace {

// The smallest catalogue that is accepted. It has the same key twice, once as a dungeon and once
// not, and two level slices that meet without overlapping, 1 to 10 and 11 to 500.
TravelLootDocument Catalogue() {
  const QzTravelLootRow240 row{.vnum = 10, .category = 2, .hu = "Kard", .en = "Sword"};
  return {.version = 240,
          .pcDisplayOnly = true,
          .entries{{{"spider_1", false, {{{1, 10, {{row}}}, {11, 500, {{row, row}}}}}},
                    {"spider_1", true, {{}}}}}};
}

// Gives the reason why a catalogue is refused, or nothing if it is accepted. An exception of
// another type is not caught and fails the test.
std::string Refusal(const TravelLootDocument& document) {
  try {
    const QzTravelLoot240 loot(WriteRecord(document));
    return {};
  } catch (const FormatError& failure) {
    return failure.what();
  }
}

}  // namespace

TEST(MapDrops, AreKnownByPlaceAndLevel) {
  const QzTravelLoot240 loot(WriteRecord(Catalogue()));
  const auto count = [&](int level) { return loot.Rows("spider_1", false, level).size(); };
  // Below the lowest slice there is nothing, while a level above 500 gets the rows of the last
  // slice.
  EXPECT_EQ(count(0), 0);
  EXPECT_EQ(count(10), 1);
  EXPECT_EQ(count(11), 2);
  EXPECT_EQ(count(900), 2) << "the highest that is known";
  EXPECT_TRUE(loot.Has("spider_1", true));
  EXPECT_TRUE(loot.Rows("spider_1", true, 10).empty());
  EXPECT_FALSE(loot.Has("spider_2", false));
}

TEST(MapDrops, ADamagedCatalogueIsNotUsedAtAll) {
  using Document = TravelLootDocument;
  // Each change damages one thing in a catalogue that is otherwise accepted. A minimum of 10, for
  // example, overlaps the slice that ends at 10, and clearing dungeon makes two entries for the
  // same place.
  const struct {
    const char* refusal;
    void (*change)(Document& document);
  } cases[] = {
      {"Loot catalogue", [](Document& d) { d.version = 241; }},
      {"Loot catalogue", [](Document& d) { d.pcDisplayOnly = false; }},
      {"Loot catalogue", [](Document& d) { d.entries.reset(); }},
      {"Loot destination", [](Document& d) { d.entries->at(1).dungeon = false; }},
      {"Loot destination", [](Document& d) { d.entries->at(1).key = "Spider-1"; }},
      {"Loot destination", [](Document& d) { d.entries->at(1).levels.reset(); }},
      {"Loot level slice", [](Document& d) { d.entries->at(0).levels->at(1).min = 10; }},
      {"Loot level slice", [](Document& d) { d.entries->at(0).levels->at(1).max = 501; }},
      {"Loot level slice", [](Document& d) { d.entries->at(0).levels->at(0).rows->resize(4097); }},
      {"Loot row", [](Document& d) { d.entries->at(0).levels->at(0).rows->at(0).category = 3; }},
      {"Loot row", [](Document& d) { d.entries->at(0).levels->at(0).rows->at(0).vnum = 0; }},
      {"Loot row",
       [](Document& d) { d.entries->at(0).levels->at(0).rows->at(0).en = std::string(601, 'x'); }},
  };
  // Shows that the undamaged catalogue passes, so a refusal below comes from the change.
  EXPECT_EQ(Refusal(Catalogue()), "");
  for (const auto& [refusal, change] : cases) {
    Document document = Catalogue();
    change(document);
    EXPECT_EQ(Refusal(document), refusal);
  }
}

TEST(MapDrops, AreListedForADestinationWhichTheyLeadBackTo) {
  InTheVillage client;
  client.Seconds(0.5);
  OpenPanel("Teleport");
  client.Frames(12);
  client.Press("Javorn");
  client.Frames(12);
  client.Press("Lehetséges zsákmány  ›");
  EXPECT_TRUE(client.Shows("Javorn · Szinted: 1"));
  // The categories are folded groups: one opens its items, and an item shows where it is found and
  // at which levels.
  client.Press("Alapanyagok (7)");
  client.Press("Vasérc");
  EXPECT_TRUE(client.Shows("Kelvorkő · 1–5"));
  client.Press("‹ Vissza a célpontokhoz");
  EXPECT_EQ(client.game.panel, "Teleport");
  EXPECT_TRUE(client.Shows("Utazás ide")) << "the place is still chosen";
}
