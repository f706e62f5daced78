/*
 * Stages the pictures of the character panel, with its skills, books, soul stones and ranks.
 * CharacterMoments hands out a fixed table whose entries build on one another: one opens a panel,
 * a later one presses a button in it. Grow puts invented progress in place from the rank entry on,
 * so the entries before it show the game as it was.
 */
#include "development/development.h"
#include "engine/engine.h"
#include "engine/gui/gui_probe.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr double serverAnswers = 0.7;  // s
constexpr double reading = 1;          // s; sooner nothing can be confirmed

void Press(QzMorvGame& game, std::string_view hungarian, std::string_view english) {
  GuiProbe screen(game.GetEngine());
  // The frame between making the probe and pressing gives a panel opened just before, in the same
  // moment, a pass in which to be drawn.
  game.GetEngine().Frame();
  screen.Press(LL(hungarian, english));
}

// The player has come far, and knows some more skills.
void Grow(QzMorvGame& game) {
  game.offline = true;
  game.state->main->alignment = 26'482'000;
  // A copy is changed and then put in place, so the document the game held stays as it was.
  auto skills = std::make_shared<QzSkills>(*game.skills);
  int level = 116;
  // The level drops before it is assigned: 103, 90, 77 and so on, down to 12 for an eighth skill.
  for (QzSkill& skill : skills->skills) skill.level = level -= 13;
  for (QzSkill skill : skills->readerSupports207) {
    skill.level = 20;
    skills->skills.push_back(skill);
  }
  skills->group = 1;
  game.StandInDocuments().skills = skills;
}

const Moment moments[] = {
    {"character", [](QzMorvGame&) { OpenPanel("Karakter"); }},
    {"character-skills", [](QzMorvGame&) { OpenPanel("Képességek"); }, 0.2},
    {"character-quick-slot", [](QzMorvGame& game) { Press(game, "Gyorspanel…", "Quick bar…"); }},
    {"character-books", [](QzMorvGame& game) { game.development->OpenReader207(ReadFrom::Book); }, reading},
    {"character-book-read", [](QzMorvGame& game) { Press(game, "Egyszeri olvasás", "Read once"); },
     serverAnswers},
    {"character-passive", [](QzMorvGame& game) { Press(game, "Passzív képességek", "Passive skills"); }},
    {"character-soul-stones", [](QzMorvGame& game) { game.development->OpenReader207(ReadFrom::SoulStone); },
     reading},
    {"character-branches", [](QzMorvGame&) { OpenPanel("Szakágválasztás"); }},
    {"character-rank",
     [](QzMorvGame& game) {
       Grow(game);
       OpenPanel("Rang");
     }},
    {"character-next-rank", [](QzMorvGame& game) { Press(game, "Következő rang", "Next rank"); }},
    {"character-skill-list",
     [](QzMorvGame& game) {
       OpenPanel("Képességek");
       Press(game, "›", "›");
     }},
    {"character-grown", [](QzMorvGame& game) { Press(game, "Vezetés", "Leadership"); }},
};

}  // namespace

std::span<const Moment> CharacterMoments() { return moments; }
