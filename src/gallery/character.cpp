#include "core/game.h"
#include "development/development.h"
#include "engine/engine.h"
#include "engine/gui/gui_probe.h"
#include "gallery/moments.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr double serverAnswers = 0.7;  // s

void Press(QzMorvGame& game, std::string_view hungarian, std::string_view english) {
  GuiProbe screen(game.GetEngine());
  game.GetEngine().Frame();
  screen.Press(LL(hungarian, english));
}

// The first skills have come far, and the character has gained a name.
void Grow(QzMorvGame& game) {
  game.offline = true;
  game.state->main->alignment = 26'450'000;
  auto skills = std::make_shared<QzSkills>(*game.skills);
  for (int level = 116; QzSkill & skill : skills->skills) skill.level = level -= 13;
  game.skills = skills;
}

const Moment moments[] = {
    {"character", [](QzMorvGame&) { OpenPanel("Karakter"); }},
    {"character-skills", [](QzMorvGame&) { OpenPanel("Képességek"); }, 0.2},
    {"character-quick-slot", [](QzMorvGame& game) { Press(game, "Gyorspanel…", "Quick bar…"); }},
    {"character-books", [](QzMorvGame& game) { game.development->OpenReader207(ReadFrom::Book); }},
    {"character-book-read", [](QzMorvGame& game) { Press(game, "Egyszeri olvasás", "Read once"); },
     serverAnswers},
    {"character-passive", [](QzMorvGame& game) { Press(game, "Passzív képességek", "Passive skills"); }},
    {"character-soul-stones", [](QzMorvGame& game) { game.development->OpenReader207(ReadFrom::SoulStone); }},
    {"character-branches", [](QzMorvGame&) { OpenPanel("Szakágválasztás"); }},
    {"character-rank",
     [](QzMorvGame& game) {
       Grow(game);
       OpenPanel("Rang");
     }},
    {"character-next-rank", [](QzMorvGame& game) { Press(game, "Következő rang", "Next rank"); }},
    {"character-grown", [](QzMorvGame&) { OpenPanel("Karakter"); }},
    {"character-skills-grown", [](QzMorvGame&) { OpenPanel("Képességek"); }},
};

}  // namespace

std::span<const Moment> CharacterMoments() { return moments; }
