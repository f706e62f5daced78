#include <gtest/gtest.h>

#include "companions/item_list.h"
#include "development/skill_answer.h"
#include "entry/creation_layout.h"
#include "session/inventory_document.h"
#include "session/party_document.h"
#include "session/skills_document.h"
#include "session/systems_document.h"
#include "social/social.h"
#include "support/support.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"
#include "world/map.h"

namespace {

using namespace practice_items;

constexpr int tripleCut = 1;  // a skill

struct NewPlayer : PracticeGuest {
  void EnterWorld() {
    ASSERT_TRUE(Until([this] { return Shows("Belépés a világba"); }));
    Press("Belépés a világba");
    ASSERT_TRUE(Until([this] { return game.WorldShows(); }));
    Seconds(0.5);
  }
  void Select(std::string_view name) {
    TapOn(*this, std::ranges::find(game.state->actors, name, &QzActorSnapshot::name)->id);
    Seconds(0.5);
  }
  void AnswerFirstLoot() {
    if (game.panel == "Első tárgyad") Press("Igen, bekapcsolom");
  }
  // Walks up to the nearest wild dog and strikes.
  void Hunt() {
    const auto away = [&](const QzActorSnapshot& actor) {
      return actor.race == 101 && !actor.dead
                 ? glm::distance(Vec2(actor.x, actor.y), game.control->ServerPlace())
                 : INFINITY;
    };
    const QzActorSnapshot dog = *std::ranges::min_element(game.state->actors, {}, away);
    WalkTo(Vec2(dog.x - villageX, dog.y - villageY) / 100.0f);
    engine.input.TouchDown(1, attackButton);
    Seconds(3);
    engine.input.TouchUp(1);
  }
  int64_t Count(int64_t vnum) const {
    int64_t count = 0;
    for (const QzItemState& item : game.inventory->items) count += item.vnum == vnum ? item.count : 0;
    return count;
  }
  int Level(int skill) const { return FindSkill(*game.skills, skill)->level; }
  bool IsFriend(std::string_view name) const {
    return std::ranges::count(game.systems->social224->friends, name, &QzFriend224::name) > 0;
  }
};

// What the player does, and how it shows. Each goes on from the one before.
struct Step {
  const char* name;
  void (*act)(NewPlayer& player);
  bool (*done)(const NewPlayer& player);
};
const Step steps[] = {
    {"is shown around",
     [](NewPlayer& player) {
       player.game.support->offers = true;
       player.Until([&] { return player.Shows("Kihagyás"); });
       player.Seconds(0.4);
       player.game.support->offers = false;  // more would follow while the player shops
       player.Press("Kihagyás");
     },
     [](const NewPlayer& player) { return !player.Shows("Kihagyás"); }},
    {"asks the helper",
     [](NewPlayer& player) {
       player.Seconds(0.5);
       player.Press("?  Segíthetek?");
       player.Seconds(0.5);
       player.Press("Ide írd a kérdésedet…");
       player.engine.input.VisibleKeyboard()->SetText("kamera");
       player.Frames(2);
       player.Press("Küldés");
       player.Frames(2);
     },
     [](const NewPlayer& player) { return player.Shows("Mutasd a beállítást"); }},
    {"buys potions",
     [](NewPlayer& player) {
       player.Press(Key::Escape);  // ends the typing
       player.Press(Key::Escape);
       player.Until([&] { return !player.Shows("JUTALOM ÁTADVA"); });  // it lies over the people
       player.Seconds(0.5);
       player.Select("Kalmár");
       player.Until([&] { return player.Shows("1.   Mutasd az árudat!"); });
       player.Press("1.   Mutasd az árudat!");
       player.Until([&] { return player.game.panel == "Bolt"; });
       player.Seconds(0.5);
       player.screen.Tap({98, 210});
       player.Press("Vásárlás ellenőrzése");
       player.Seconds(1);
       player.Press("Vásárlás jóváhagyása");
       player.Seconds(2);
       player.Press(Key::Escape);
     },
     [](const NewPlayer& player) { return player.game.state->gold < 25'000; }},
    {"fights and levels up",
     [](NewPlayer& player) {
       player.WalkTo({0, 30});
       for (int dogs = 0; dogs < 20 && player.game.state->level == 1; ++dogs) {
         player.AnswerFirstLoot();
         player.Hunt();
       }
       player.Seconds(6);  // until the fight is over
       player.AnswerFirstLoot();
     },
     [](const NewPlayer& player) { return player.game.state->level == 2; }},
    {"learns",
     [](NewPlayer& player) {
       player.Press("Képesség");
       player.Seconds(1);
       const Rect name = player.screen.FindText("Hármas vágás")->rect;
       player.screen.Tap({name.Right() - 20, name.y + 64});
       player.Seconds(1);
       player.Press(Key::Escape);
     },
     [](const NewPlayer& player) { return player.Level(tripleCut) == 13; }},
    {"trades",
     [](NewPlayer& player) {
       for (const Vec2& place : {Vec2(0, 30), Vec2(0, 3), Vec2(7, -1)}) player.WalkTo(place);
       player.game.control->Look(90, 34);
       player.Frames(2);
       player.Select("Anna");
       player.Press("Kereskedés");
       player.Seconds(2.5);
       player.Press("Yang megadása");
       player.screen.Tap({600, 267});
       player.screen.Type("9000");
       player.Press("Yang-ajánlat elküldése");
       player.Seconds(3);
       player.Press("Ajánlat ellenőrzése és elfogadás");
       player.Seconds(1);
       player.Press("Ellenőriztem · elfogadom az ajánlatot");
       player.Seconds(3);
       player.Press(Key::Escape);
     },
     [](const NewPlayer& player) { return player.game.state->gold < 20'000; }},
    {"finds a friend",
     [](NewPlayer& player) {
       player.Select("Anna");
       player.Press("Barát");
     },
     [](const NewPlayer& player) { return player.IsFriend("Anna"); }},
    {"forms a party",
     [](NewPlayer& player) {
       player.Select("Bence");
       player.Press("Csoport");
     },
     [](const NewPlayer& player) {
       const QzPartySnapshot* party = player.game.social->party.Told();
       return party && party->members->size() == 2;
     }},
    {"travels",
     [](NewPlayer& player) {
       player.Press("›");
       player.Press("Teleport");
       player.Seconds(0.5);
       player.Press("Javorn");
       player.Seconds(0.5);
       player.Press("Utazás ide");
     },
     [](const NewPlayer& player) {
       return player.game.WorldShows() && player.game.map->MapName == "kelvor2_map_a3";
     }},
};

// By touch, as on a phone, and in one go.
TEST(WholeWay, ANewPlayerFindsEverythingAgain) {
  NewPlayer player;
  player.AcceptRules();
  player.SignIn();
  ASSERT_TRUE(player.Until([&] { return player.Shows("Üres hely"); }));
  player.Press("Üres hely");
  player.screen.Tap(QzPcEntryLayout::CreateName.Center());
  player.screen.Type("Zoárd");
  player.Press("Kész");
  player.Press("ELLENŐRZÉS");
  player.Seconds(1);
  player.Press("LÉTREHOZÁS");
  player.EnterWorld();
  ASSERT_EQ(player.game.state->main->name, "Zoárd");
  for (const auto& [name, act, done] : steps) {
    act(player);
    ASSERT_TRUE(player.Until([&] { return done(player); })) << name;
  }

  player.Seconds(0.5);
  const int64_t gold = player.game.state->gold, potions = player.Count(smallPotion),
                amber = player.Count(resin);
  for (const char* press : {"Játékmenet", "Fiók", "Kijelentkezés", "Folytatás"}) {
    if (player.game.panel.empty()) player.Press(Key::Escape);
    player.Seconds(0.5);
    player.Press(press);
  }
  player.Seconds(1);
  EXPECT_EQ(player.game.Stage(), "idle");
  player.TypePassword("titok");
  player.Press("Belépés a játékba");
  ASSERT_TRUE(player.Until([&] { return player.Shows("Zoárd"); }));
  player.Press("Zoárd");
  player.EnterWorld();
  EXPECT_EQ(player.game.map->MapName, "kelvor2_map_a3");
  EXPECT_EQ(player.game.state->level, 2);
  EXPECT_EQ(player.game.state->gold, gold);
  EXPECT_EQ(player.Count(smallPotion), potions);
  EXPECT_EQ(player.Count(resin), amber);
  EXPECT_EQ(player.Level(tripleCut), 13);
  EXPECT_TRUE(player.IsFriend("Anna"));
}

}  // namespace
