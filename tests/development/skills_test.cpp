/*
 * Plays through the skills page and the choice of a branch as a player would, by pressing buttons
 * and looking at what is shown or spent. Tests with Learner or InTheVillage talk to the practice
 * village, which really changes points and levels. Those with Playing set the news themselves
 * through Says and read the requests from the recorded calls. Time matters throughout: buttons
 * that spend or settle something ignore a tap that comes too soon after they appear, so a short
 * wait before a press means a hasty player and a full second a deliberate one.
 */
#include <gtest/gtest.h>

#include "development/branch_choice.h"
#include "development/skill_answer.h"
#include "inventory/inventory.h"
#include "session/skills_document.h"
#include "tests/hud/playing.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"

namespace {

struct Learner : InTheVillage {
  // The second lets the page become ready for taps, so that a test's first press on a plus counts.
  Learner() {
    OpenPanel("Képességek");
    Seconds(1);
  }
  // The button beside a skill's name
  void PressPlus(std::string_view name) {
    // The button is found from the place of the name: 17 units in from the text's right edge and
    // 50 further along y. The name has to be on the screen, as the result isn't checked, and a
    // changed layout needs new numbers here.
    const Rect text = screen.FindText(name)->rect;
    screen.Tap({text.Right() - 17, text.y + 50});
  }
  int Level(int skill) const { return FindSkill(*game.skills, skill)->level; }
  const std::string& Told() const { return game.ui->messageText; }
};

TEST(SkillsPage, SpendsPoints) {
  Learner client;
  const int points = client.game.skills->skillPoints, level = client.Level(1);
  client.PressPlus("Hármas vágás");
  // The second press comes before the first is answered and must be dropped: one point is spent,
  // the level rises by one and no message complains.
  client.PressPlus("Hármas vágás");
  client.Seconds(1);
  EXPECT_EQ(client.Level(1), level + 1);
  EXPECT_EQ(client.game.skills->skillPoints, points - 1);
  EXPECT_EQ(client.Told(), "");
  // This skill is past the stage where points help, so the page names the book it needs and leads
  // to the panel for reading.
  client.Press("Kardörvény");
  EXPECT_TRUE(client.Shows("Mesterfok: a hozzá tartozó képességkönyv szükséges."));
  client.Press("Könyv / lélekkő");
  EXPECT_EQ(client.game.panel, "PC képességfejlesztés");
}

TEST(SkillsPage, SpendsNothingForWhoeverTapsOnAsItOpens) {
  Learner client;
  const int points = client.game.skills->skillPoints;
  // The fixture has had the page open for a second already, so it is closed and opened anew. Half
  // a second after that a tap on the plus is still too early and no point may go.
  OpenPanel("");
  client.Seconds(1);
  OpenPanel("Képességek");
  client.Seconds(0.5);
  client.PressPlus("Hármas vágás");
  client.Seconds(1);
  EXPECT_EQ(client.game.skills->skillPoints, points);
}

TEST(SkillsPage, PutsASkillWithinReach) {
  Learner client;
  client.Press("Kardaura");
  client.Press("Gyorspanel…");
  client.Frames(2);
  // Turns to page C of the quick slots, whose last place is slot 23 counted from 0. The tap below
  // goes to a fixed point on the screen, so it depends on this page being shown.
  client.Press("C");
  client.screen.Tap({965, 451});  // the last place
  client.Seconds(1);
  EXPECT_EQ(client.game.items->quickSlots.Told()->slots[23].skill, 4);
  EXPECT_TRUE(client.Shows("Használat")) << "back to the skills";
}

// Beside the skill that gets a slot, the list's other pages show what theirs can do.
TEST(SkillsPage, ReadsOnceThatIsAskedForTwice) {
  Playing client;
  // The epoch 7 and the revision 5 come back in the request that is looked for below, which ties
  // the request to the news the player saw.
  QzSkills skills{.worldEpoch = 7, .revision = 5, .group = 1, .ready = true};
  for (const int id : {1, 2, 3, 4, 5, 6, 16})
    skills.skills.push_back({.id = id, .level = 20, .canRead = true, .upgradeReason = "book"});
  client.session->Says("skills", skills);
  OpenPanel("Képességek");
  client.Seconds(1);
  client.Press("Gyorspanel…");
  client.Frames(2);
  EXPECT_TRUE(client.Shows("Gyorspanel · válassz helyet"));
  // Turns the list while a place for the first skill is still being picked. Reading must then be
  // asked for skill 16 on this page and not for the skill that gets the slot.
  client.Press("›");
  client.Frames(2);
  // Compares the whole text of the call: epoch 7, revision 5, skill 16. A request for another
  // skill or with another revision wouldn't be counted.
  const auto asked = [&] {
    return std::ranges::count(client.session->calls, R"(systemAction("skill_read", [7 5 16]))");
  };
  client.Press("Fejlesztés könyvvel / lélekkővel…");
  client.Frames(2);
  // Only two frames have passed since the question appeared, so this press is dropped. The same
  // press a second later sends the request, and pressing the first button again after that doesn't
  // send another.
  client.Press("Megerősítem · 1 olvasás");
  EXPECT_EQ(asked(), 0) << "that was hasty";
  client.Seconds(1);
  client.Press("Megerősítem · 1 olvasás");
  client.Press("Fejlesztés könyvvel / lélekkővel…");
  EXPECT_EQ(asked(), 1);
  EXPECT_EQ(client.game.ui->messageText, "Olvasás elküldve; az eredményt a szerver jelzi.");
}

TEST(SkillsPage, ShowsSupportsHoweverManyThereAre) {
  Playing client;
  QzSkills skills{.worldEpoch = 7, .group = 1, .ready = true};
  for (int id = 121; id <= 130; ++id) skills.skills.push_back({.id = id, .level = 1});
  // Index 9 is the skill with id 130, the last of the ten. It alone has the text about the highest
  // grade, so seeing that text proves that the tenth skill can be reached.
  skills.skills[9].upgradeReason = "maximum";
  client.session->Says("skills", skills);
  OpenPanel("Képességek");
  client.Seconds(1);
  client.Press("›");
  client.Seconds(0.5);
  client.screen.Tap({546, 506});  // the third
  client.Frames(2);
  EXPECT_TRUE(client.Shows("Elérted a legmagasabb támogatott fokozatot."));
  // Turning on from the last page leads back to the first, where the same spot holds another skill
  // and the text must be gone.
  client.Press("›");
  client.Seconds(0.5);
  client.screen.Tap({546, 506});
  client.Frames(2);
  EXPECT_FALSE(client.Shows("Elérted a legmagasabb támogatott fokozatot.")) << "the first ones again";
}

TEST(PointShortcuts, OpenAndCloseTheCharactersWindow) {
  InTheVillage client;
  client.Seconds(0.5);
  // The order matters, because each press starts from the panel the last one left. Either button
  // closes an open window, even if it belongs to the other page: "Képesség" first closes
  // "Karakter" and opens its own page only when pressed again.
  const std::pair<const char*, const char*> presses[] = {
      {"Státusz", "Karakter"}, {"Képesség", ""}, {"Képesség", "Képességek"}, {"Státusz", ""}};
  for (const auto& [button, panel] : presses) {
    client.Press(button);
    client.Frames(2);
    EXPECT_EQ(client.game.panel, panel) << button;
  }
}

TEST(BranchChoice, IsForPlayersOfLevelFive) {
  struct Case {
    int race, level, group;
    bool ready, due;
  };
  // A choice is due from level 5, for races 0 and 7 but not 8, while no group is set and the data
  // is ready. Each refused row breaks one of these conditions.
  const Case cases[] = {{0, 5, 0, true, true},   {7, 90, 0, true, true}, {0, 4, 0, true, false},
                        {8, 90, 0, true, false}, {0, 5, 1, true, false}, {0, 5, 0, false, false}};
  for (const Case& c : cases)
    EXPECT_EQ(QzSkillTrainingPolicy::Eligible(c.race, c.level, c.group, c.ready), c.due)
        << c.race << ' ' << c.level;
  EXPECT_EQ(QzSkillTrainingPolicy::Name(5, 2, true), "Archer ninja");
  EXPECT_EQ(QzSkillTrainingPolicy::Name(0, 0, true), "");
}

TEST(BranchChoice, IsOfferedOnceAndConfirmed) {
  Playing client;
  QzSkills skills{.worldEpoch = 7, .characterRevision = 3, .ready = true};
  skills.training = {.canSelect = true, .branches = {{.group = 1, .skills = {1, 2}}, {.group = 2}}};
  client.session->Says("skills", skills);
  client.world.level = 5;
  // The finger goes down before the news is told, so the offer becomes due while the player is
  // attacking. It has to wait until the finger is lifted.
  client.engine.input.TouchDown(3, attackButton);
  client.Tell();
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "") << "the player's hands aren't free";
  client.engine.input.TouchUp(3);
  client.Seconds(5);
  ASSERT_EQ(client.game.panel, "Szakágválasztás");
  // Closing the offer without choosing counts as an answer for now, so it must not open again by
  // itself. The choice stays within reach on the skills page.
  client.Press(Key::Escape);
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "") << "it doesn't insist";

  OpenPanel("Képességek");
  client.Frames(2);
  client.Press("Ezt a szakágat választom");
  EXPECT_TRUE(client.Shows("Véglegesíted? Testi harcos"));
  // The question was asked about revision 3. Once the character has revision 4 it must vanish, or
  // the player would confirm something based on old data.
  skills.characterRevision = 4;
  client.session->Says("skills", skills);
  client.Seconds(1);
  EXPECT_FALSE(client.Shows("Megerősítés")) << "the character has changed";
  // The refusal comes first, so that the choice is still open for the round that accepts. In both
  // rounds an immediate press is dropped, and the message about sending appears only if the action
  // was taken.
  for (const bool accepts : {false, true}) {
    client.session->Says("systemAction", accepts);
    client.Press("Ezt a szakágat választom");
    client.Press("Megerősítés");
    EXPECT_FALSE(client.game.ui->messageText.starts_with("Választás elküldve")) << "that was hasty";
    client.Seconds(1);
    client.Press("Megerősítés");
    EXPECT_EQ(client.game.ui->messageText.starts_with("Választás elküldve"), accepts);
  }
  // A choice already on its way to the server keeps the question from being raised again.
  skills.training.pending = 1;
  client.session->Says("skills", skills);
  client.Seconds(1);
  client.Press("Ezt a szakágat választom");
  EXPECT_FALSE(client.Shows("Megerősítés")) << "the server hasn't answered yet";
}

}  // namespace
