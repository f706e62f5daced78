/*
 * Checks the labels of skill levels, the cutting of icons from their sheets, and the casting of
 * skills from the bar. The first two are plain functions tried with values. The last needs a
 * client that was told a skills document, and counts the requests its taps send.
 */
#include <gtest/gtest.h>

#include "hud/hud.h"
#include "hud/hud_glyph.h"
#include "hud/skill_names.h"
#include "session/skills_document.h"
#include "tests/hud/playing.h"

namespace {

TEST(SkillNames, GradesClimbTheLadder) {
  // Levels below 20 are shown as numbers, those above as a letter and a step. From J1 at 62 on,
  // each letter has eleven steps: the next begin at 73, 84 and 95, and 105 is I11. The ladder ends
  // at 116; what lies outside it gets a question mark.
  const std::pair<int, const char*> levels[] = {
      {0, "0"},   {19, "19"}, {20, "M1"}, {29, "M10"}, {30, "G1"},   {40, "P"},    {41, "L1"}, {61, "H11"},
      {62, "J1"}, {73, "K1"}, {84, "O1"}, {95, "I1"},  {105, "I11"}, {116, "X11"}, {117, "?"}, {-1, "?"}};
  for (const auto& [level, label] : levels) EXPECT_EQ(QzSkillProgress279::Label(level), label);
  EXPECT_EQ(QzSkillProgress279::Next(115, false), "Következő: X11 · MAX: X11");
  EXPECT_EQ(QzSkillProgress279::Next(116, true), "X11 · MAX");
  EXPECT_TRUE(QzSkillProgress279::Active(111));
  EXPECT_FALSE(QzSkillProgress279::Active(7));
}

TEST(SkillIcons, AreCutWhereTheSheetsHaveThem) {
  const std::string warriors = "ui/classic/746d65e49952580caf994e65.dds";
  // On this sheet a row that is asked for at 96 is cut from 92 and only 30 high. A position that
  // doesn't fit the rows, or any other sheet, is left as it was.
  EXPECT_EQ(QzHudGlyph::SourceRectV140(warriors, {64, 96, 32, 32}), Rect(64, 92, 32, 30));
  EXPECT_EQ(QzHudGlyph::SourceRectV140(warriors, {0, 160, 32, 32}), Rect(0, 160, 32, 32)) << "below the rows";
  EXPECT_EQ(QzHudGlyph::SourceRectV140(warriors, {0, 90, 32, 32}), Rect(0, 90, 32, 32));
  EXPECT_EQ(QzHudGlyph::SourceRectV140("ui/classic/other.dds", {0, 96, 32, 32}), Rect(0, 96, 32, 32));
}

// A player who has two skills, the first of which can't be cast again yet. The document takes the
// epoch of the world that was told, so that both speak of the same one.
struct Caster : Playing {
  Caster() {
    skills.worldEpoch = world.worldEpoch;
    skills.skills = {{.id = 1, .level = 20, .remainingMs = 1500}, {.id = 5, .level = 3}};
    session->Says("skills", skills);
    Seconds(0.5);
  }
  QzSkills skills{.ready = true};
};

TEST(SkillBar, CastsWhatIsTapped) {
  Caster client;
  EXPECT_TRUE(client.Shows("M1"));
  EXPECT_TRUE(client.Shows("2 s")) << "until it can be cast again";
  // The second skill has no time left to wait, so the tap sends one request. The place after it is
  // empty, and a tap there must leave the count at 1.
  client.screen.Tap(client.game.hud->HudSkillRect(1).Center());
  EXPECT_EQ(client.session->Calls("useSkill"), 1);
  client.screen.Tap(client.game.hud->HudSkillRect(2).Center());
  EXPECT_EQ(client.session->Calls("useSkill"), 1) << "there is no third skill";
}

}  // namespace
