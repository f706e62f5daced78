#include "development/skills_page.h"

#include <algorithm>

#include "control/control.h"
#include "development/development.h"
#include "development/skill_growth.h"
#include "engine/base/find.h"
#include "game/game.h"
#include "hud/hud.h"
#include "session/skills_document.h"
#include "ui/system_window.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Képességek", developmentName = "Képességfejlesztés";
constexpr LinearColor chosen{0.72f, 0.55f, 0.2f, 0.14f};
constexpr size_t supportPlaces = 8;
constexpr Pager pager{{408, 448, 45, 29}, {460, 448, 360, 29}, {829, 448, 45, 29}, Pager::Arrows, 12};

}  // namespace

std::vector<PanelRow> SkillsPage::Rows() {
  const PanelRow skills{
      .names = {panel, developmentName},
      .draw =
          [this] {
            const auto told = game.skills;  // a request replaces it
            if (branch.Due())
              branch.SkillTrainingGUI();
            else if (binding.On())
              binding.LegacySkillJournalGUIV135(skillJournalId);
            else
              PcSkillsGUIV135();
          },
      .bounds =
          [this] { return InOwnWindow() ? QzPcCharacterLayoutV135::Frame : QzSystemWindowLayout::Frame; },
      .context = [this] { return std::string(InOwnWindow() ? panel : developmentName); },
      .swipe = [this](Vec2) -> std::optional<SwipeSurface> {
        if (branch.Due()) return {};
        if (binding.On()) return binding.Swiped();
        return pages.Swiped(QzPcCharacterLayoutV135::ActiveSkills, Skills(true).size());
      }};
  return {skills, branch.Row()};
}

bool SkillsPage::InOwnWindow() const { return !branch.Due() && !binding.On(); }

std::vector<const QzSkill*> SkillsPage::Skills(bool main) const {
  std::vector<const QzSkill*> skills;
  if (game.skills)
    for (const QzSkill& skill : game.skills->skills)
      if (skill.id > 0 && QzPcSkillPagesV146::MainPage(skill.id) == main) skills.push_back(&skill);
  return skills;
}

void SkillsPage::PcSkillsGUIV135() {
  const std::vector<const QzSkill*> main = Skills(true), support = Skills(false);
  const auto find = [&]() -> const QzSkill* {
    for (const auto* skills : {&main, &support})
      if (const auto* found = FindIn(*skills, skillJournalId, &QzSkill::id)) return *found;
    return nullptr;
  };
  reading.Look(true);
  if (!find()) skillJournalId = !main.empty() ? main[0]->id : !support.empty() ? support[0]->id : 0;
  DrawHeading();
  const int pressed = std::max(DrawMainSkills(main), DrawSupports(support));
  if (pressed > 0) {
    skillJournalId = pressed;
    growth.skillReadConfirm = 0;
  }
  const QzSkill* selected = find();
  Text(QzPcCharacterLayoutV135::SkillDetails,
       !selected ? LL("A képességadatokra várunk…", "Waiting for skill data…")
       : growth.skillReadConfirm == selected->id
           ? LL("1 olvasás: könyv/lélekkő fogyhat, a siker nem biztos.",
                "One reading may consume a book/stone; success is not guaranteed.")
           : growth.Reason(*selected),
       12);
  DrawButtons(selected);
  PcCharacterTabsV135();
}

void SkillsPage::DrawHeading() const {
  const bool ready = game.skills && game.skills->ready;
  Text({408, 115, 288, 26}, branch.Name(), 17);
  Text({698, 115, 176, 26},
       Phrase(LL("Pontok: {}", "Points: {}"), ready ? Number(game.skills->skillPoints) : std::string("—")),
       15, Anchor::MiddleRight);
  Text({408, 144, 466, 23}, LL("Aktív képességek", "Active skills"), 14);
}

int SkillsPage::DrawMainSkills(const std::vector<const QzSkill*>& skills) {
  int pressed = 0;
  const auto [first, end] = pages.Of(skills.size());
  for (size_t i = first; i < end; ++i) pressed = std::max(pressed, DrawMainSkill(int(i - first), *skills[i]));
  if (const int count = pages.Count(skills.size()); count > 1)
    pager.Draw(pages.page, count);
  else
    Text({408, 455, 466, 24}, LL("Támogató képességek", "Support skills"), 14);
  return pressed;
}

int SkillsPage::DrawMainSkill(int place, const QzSkill& skill) {
  const Rect r = QzPcCharacterLayoutV135::Skill(place);
  const gui::Item own({0, 0, 1280, 720}, skill.id);  // no press is meant for the next one in its place
  SkinSmallFrame(r);
  if (skill.id == skillJournalId) Fill(r, chosen);
  game.hud->skillLooks.JournalSkillIcon(skill, {r.x + 4, r.y + 9, 48, 48});
  Text({r.x + 60, r.y + 2, r.width - 65, 29}, game.development->SkillName(skill.id), 13);
  Text({r.x + 60, r.y + 34, 104, 33}, game.hud->skillLooks.Grade(skill) + (skill.active ? " ●" : ""), 14);
  if (PcPanelPlusV135(QzPcCharacterLayoutV135::SkillPlus(place),
                      reading.Done() && !skill.canRead && growth.CanRequest(skill))) {
    growth.DevelopSkill(skill.id, false);
    return skill.id;
  }
  return UiHitAreaV158({r.x, r.y, r.width - 48, r.height}) ? skill.id : 0;
}

// Where there are too many for one row, its last place leads to the next ones.
int SkillsPage::DrawSupports(const std::vector<const QzSkill*>& skills) {
  if (skills.empty())
    Text({408, 484, 466, 44},
         LL("Még nincs megtanult támogató képesség.", "No support skills have been learned yet."), 12);
  const auto place = [](size_t i) { return Rect{408 + 58 * static_cast<float>(i), 484, 44, 44}; };
  const size_t shown = skills.size() > supportPlaces ? supportPlaces - 1 : supportPlaces;
  if (firstSupport >= skills.size()) firstSupport = 0;
  int pressed = 0;
  for (size_t i = 0; i < std::min(skills.size() - firstSupport, shown); ++i) {
    const QzSkill& skill = *skills[firstSupport + i];
    game.hud->skillLooks.JournalSkillIcon(skill, place(i));
    if (skill.id == skillJournalId) Fill(place(i), chosen);
    const gui::Item own(place(i), skill.id);
    if (UiHitAreaV158({0, 0, 44, 44})) pressed = skill.id;
  }
  if (shown < supportPlaces && PagedButton(place(shown), "›", true)) firstSupport += shown;
  return pressed;
}

void SkillsPage::DrawButtons(const QzSkill* selected) {
  const int id = selected ? selected->id : 0;
  if (PagedButton({408, 563, 132, 42}, LL("Használat", "Use skill"),
                  selected && !game.offline && selected->canUse))
    return game.control->casting.Cast(id, true);
  if (PagedButton({547, 563, 188, 42},
                  selected && growth.skillReadConfirm == id ? LL("Megerősítem", "Confirm reading")
                                                            : LL("Könyv / lélekkő", "Book / Soul Stone"),
                  selected && selected->canRead && growth.CanRequest(*selected)))
    return game.development->OpenReader207(SourceFor(*selected));
  if (PagedButton({742, 563, 132, 42}, LL("Gyorspanel…", "Quick bar…"), selected && binding.Takes(*selected)))
    binding.Begin(id);
}
