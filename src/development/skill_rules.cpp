#include "development/skill_rules.h"

#include <algorithm>

#include "engine/base/find.h"
#include "hud/skill_names.h"
#include "session/skills_document.h"
#include "ui/language_pick.h"

namespace {

constexpr int firstBook = 20, firstStone = 30;  // levels

struct ReasonText {
  std::string_view reason, hungarian, english;
};
constexpr ReasonText reasons[] = {
    {"point", "1 képességpont felhasználásával fejleszthető.", "Spend 1 skill point."},
    {"book", "Mesterfok: a hozzá tartozó képességkönyv szükséges.",
     "Master: requires the matching skill book."},
    {"stone", "Lélekkő szükséges; a rangot és a várakozást a szerver ellenőrzi.",
     "Requires a Soul Stone. The server checks the rank and reading delay."},
    {"busy", "Előbb fejezd be a műveletet vagy az NPC-párbeszédet.",
     "Finish the current action or NPC dialog first."},
    {"maximum", "Elérted a legmagasabb támogatott fokozatot.",
     "The maximum supported level has been reached."},
    {QzSkillDevelopment::waits, "Az előző fejlesztés szerverválaszára várunk.",
     "Waiting for the previous server response."},
    {"no_points", "Nincs szabad képességpontod. Fejlődj a következő szintre.",
     "No unused skill points. Level up to obtain more."},
    {"choose_branch", "Előbb válaszd ki a képességágadat.", "Choose your skill branch first."}};
constexpr ReasonText unknown{"", "Aktuális karakter- és képességadatokra várunk.",
                             "Waiting for current character and skill data."};

}  // namespace

bool QzSkillDevelopment::CanRequest(bool offline, bool blocked, const QzSkills* skills, const QzSkill* skill,
                                    double now, double nextRead) {
  if (offline || blocked || !skills || !skill || !skills->ready) return false;
  if (skill->canUpgrade && skill->upgradeReason == "point") return true;
  return skill->canRead && (skill->upgradeReason == "book" || skill->upgradeReason == "stone") &&
         now >= nextRead;
}

std::string_view QzSkillDevelopment::Reason(std::string_view reason, bool english) {
  const auto* known = FindIn(reasons, reason, &ReasonText::reason);
  const ReasonText& text = known ? *known : unknown;
  return LL(text.hungarian, text.english, english);
}

ReadFrom SourceFor(const QzSkill& skill) {
  return skill.level < firstStone ? ReadFrom::Book : ReadFrom::SoulStone;
}

bool CanReadFrom(const QzSkill& skill, ReadFrom source) {
  return skill.level >= firstBook && SourceFor(skill) == source;
}

bool QzPcSkillPagesV146::MainPage(int skill) {
  const auto within = [skill](int first, int last) { return skill >= first && skill <= last; };
  return QzSkillProgress279::Active(skill) || within(137, 140) || within(170, 175);
}
