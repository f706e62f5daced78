// The guide's panel, in the practice village.
#include <gtest/gtest.h>

#include "companions/guide_people.h"
#include "engine/device/preferences.h"
#include "session/systems_document.h"
#include "support/guide_book.h"
#include "support/guide_npcs.h"
#include "support/knowledge.h"
#include "support/knowledge_guide.h"
#include "support/support.h"
#include "tests/support/in_the_village.h"
#include "tests/support/logged_in.h"
#include "ui/panels.h"

namespace {

struct Reader : InTheVillage {
  Reader() {
    OpenPanel(KnowledgeGuide::panel);
    Frames(12);
  }
  // The field is found by its place on the screen, not by its text, so a new layout of the panel
  // needs a new point here. The frames let the list follow the words.
  void Search(std::string_view words) {
    screen.Tap({600, 222});
    screen.Type(words);
    Frames(12);
  }
};

TEST(KnowledgeGuide, FindsWhatAPlayerTypesAndLeadsThere) {
  Reader client;
  EXPECT_TRUE(client.Shows("Mobilon: itt kezdd!"));
  client.Search("lovam");
  EXPECT_TRUE(client.Shows("Honnan lesz lovam?"));
  EXPECT_FALSE(client.Shows("Mobilon: itt kezdd!"));
  client.Press("Pej ló pecsétje");
  const auto texts = client.screen.Texts();
  // Heading, blank line and source are parts of one longer text, so it is searched for the three
  // together; this also proves that the source comes right after the heading.
  EXPECT_TRUE(std::ranges::any_of(texts, [](const std::string& text) {
    return text.find("HOL SZEREZHETŐ MEG?\n\nItemshop") != text.npos;
  }));
  client.Search("xyz");
  EXPECT_TRUE(client.Shows("Nincs ilyen találat."));
}

TEST(KnowledgeGuide, TakesPlayersToWhomTheyReadAbout) {
  Reader client;
  // The guide can only lead to people who stand in the village, so each of them is looked for
  // among the actors by race.
  for (const GuidePerson& person : guide_people::all)
    EXPECT_TRUE(std::ranges::count(client.game.state->actors, person.race, &QzActorSnapshot::race))
        << person.english;
  client.game.support->guide->OpenTopic("yonah");
  client.Frames(12);
  const Vec2 before = client.Place();
  // Pressed too early on purpose: until the server has been greeted the button must leave the
  // panel open. Four seconds later the same press closes it and moves the player.
  client.Press("Teleportálás hozzá");
  EXPECT_EQ(client.game.panel, KnowledgeGuide::panel) << "the server hasn't been greeted";
  client.Seconds(4);
  client.Press("Teleportálás hozzá");
  EXPECT_EQ(client.game.panel, "");
  client.Seconds(2);
  EXPECT_GT(glm::distance(before, client.Place()), 1);
  const auto yonah = std::ranges::find(client.game.state->actors, 20005, &QzActorSnapshot::race);
  // The first distance only proves that the player moved at all; this one, taken against the
  // actor's own x and y, proves that it was to the right person.
  EXPECT_LT(glm::distance(client.game.control->ServerPlace(), Vec2(yonah->x, yonah->y)), 300);
}

TEST(KnowledgeGuide, ShowsWhatWeaponsBecomeAndWhatThatNeeds) {
  // Goes down from the list to a recipe and on to one of its materials, then back a level at a
  // time: the material returns to the recipe, and only that to the list.
  Reader client;
  client.Press("Fejleszthető felszerelés");
  client.Press("Részletek");
  client.Press("Vasérc");
  client.Press("‹ Vissza a recepthez");
  EXPECT_TRUE(client.Shows("Átváltó megnyitása"));
  client.Press("‹ Vissza a listához");
  EXPECT_TRUE(client.Shows("Részletek"));
  TryCloseJourneyPanel();
  EXPECT_EQ(client.game.panel, "");
}

TEST(KnowledgeGuide, GreetsTheServerThreeTimesAtMost) {
  Reader client;
  client.server->lateness = INFINITY;  // it never hears
  int greetings = 0;
  bool taken = false;
  // The handler reads taken by reference, so setting it later turns refusals into greetings that
  // are accepted but never answered.
  client.server->OnWorldAction("guide_hello267", [&](auto) {
    ++greetings;
    return taken;
  });
  client.Seconds(5);
  EXPECT_GE(greetings, 2) << "one that is refused is tried again soon";
  greetings = 0;
  taken = true;
  client.Seconds(60);
  // At least two were refused before and three still follow, so refused ones don't use up the
  // three.
  EXPECT_EQ(greetings, 3);
}

TEST(KnowledgeGuide, ShowsItselfOnceToWhoHasComeFarEnough) {
  InTheVillage client;
  // 19 and 9 are what the tour and the first steps keep once they are skipped. Without them they
  // would come up instead of the guide.
  client.engine.preferences.SetInt("QzPlayerTourV165.halvanor-live-beta.1.content200", 19);
  client.engine.preferences.SetInt("QzStarterGuide226.live.1", 9);
  while (client.game.state->level < 32) {
    // The hero gains on the server, and the frames let the client's own state hear of the level
    // that the loop waits for.
    client.server->world.hero.Gain(1000);
    client.Frames(2);
  }
  client.Seconds(5);
  DropPanel();  // they choose what they want to learn, too
  client.game.support->offers = true;
  EXPECT_TRUE(client.Until([&] { return client.game.panel == KnowledgeGuide::panel; }));
  TryCloseJourneyPanel();
  // Offers are still switched on, so only having been shown before keeps the guide away.
  client.Seconds(8);
  EXPECT_EQ(client.game.panel, "");
}

}  // namespace
