#include "development/skills_page.h"

#include <algorithm>

#include "control/control.h"
#include "development/development.h"
#include "development/skill_growth.h"
#include "engine/base/find.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/quick_slots.h"
#include "session/skills_document.h"
#include "ui/character_layout.h"
#include "ui/system_window.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Képességek", developmentName = "Képességfejlesztés";
constexpr LinearColor chosen{0.72f, 0.55f, 0.2f, 0.14f};
constexpr size_t supportPlaces = 8;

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
              binding.LegacySkillJournalGUIV135();
            else
              PcSkillsGUIV135();
          },
      .bounds =
          [this] { return InOwnWindow() ? QzPcCharacterLayoutV135::Frame : QzSystemWindowLayout::Frame; },
      .opened = [this](std::string_view) { binding.End(); },
      .back = [this] { return binding.End(); },
      .context = [this] { return std::string(InOwnWindow() ? panel : developmentName); }};
  return {skills, branch.Row()};
}

bool SkillsPage::InOwnWindow() const { return !branch.Due() && !binding.On(); }

void SkillsPage::ForgetWorld() {
  binding.End();
  branch.ResetSkillTraining();
}

void SkillsPage::PcSkillsGUIV135() {
  std::vector<const QzSkill*> main, support;
  if (game.skills)
    for (const QzSkill& skill : game.skills->skills)
      if (skill.id > 0) (QzPcSkillPagesV146::MainPage(skill.id) ? main : support).push_back(&skill);
  const auto find = [&]() -> const QzSkill* {
    for (const auto* skills : {&main, &support})
      if (const auto* found = FindIn(*skills, skillJournalId, &QzSkill::id)) return *found;
    return nullptr;
  };
  reading.Look(true);
  if (!find()) skillJournalId = !main.empty() ? main[0]->id : !support.empty() ? support[0]->id : 0;
  DrawHeading();
  const int pressed = std::max(DrawMainSkills(main), DrawSupports(support));
  if (pressed > 0) skillJournalId = pressed;
  const QzSkill* selected = find();
  const std::string_view reason =
      selected ? growth.Waits() ? QzSkillDevelopment::waits : std::string_view(selected->upgradeReason) : "";
  const Rect& place = QzPcCharacterLayoutV135::SkillDetails;
  const std::string_view details = selected ? QzSkillDevelopment::Reason(reason, InEnglish())
                                            : LL("A képességadatokra várunk…", "Waiting for skill data…");
  Text(place, details, FittingSize(details, place.width, 15));
  DrawButtons(selected);
  PcCharacterTabsV135();
}

void SkillsPage::DrawHeading() const {
  const bool ready = game.skills && game.skills->ready;
  Text({408, 113, 288, 30}, branch.Name(), 19);
  Text({698, 113, 176, 30},
       Phrase(LL("Pontok: {}", "Points: {}"), ready ? Number(game.skills->skillPoints) : std::string("—")),
       17, Anchor::MiddleRight);
  Text({408, 143, 466, 25}, LL("Aktív képességek", "Active skills"), 16);
}

int SkillsPage::DrawMainSkills(const std::vector<const QzSkill*>& skills) {
  int pressed = 0;
  list.Draw(
      QzPcCharacterLayoutV135::ActiveSkills,
      {.count = skills.size(), .columns = 2, .height = 88, .idOf = [&](size_t i) { return skills[i]->id; }},
      [&](size_t i, const Rect& cell) { pressed = std::max(pressed, DrawMainSkill(cell, *skills[i])); });
  return pressed;
}

int SkillsPage::DrawMainSkill(const Rect& r, const QzSkill& skill) {
  SkinSmallFrame(r);
  if (skill.id == skillJournalId) Fill(r, chosen);
  game.hud->skillLooks.JournalSkillIcon(skill, {r.x + 6, r.y + 18, 52, 52});
  Text({r.x + 64, r.y + 2, r.width - 70, 44}, game.development->ReaderName207(skill), 17);
  Text({r.x + 64, r.y + 46, 100, 38}, game.hud->skillLooks.Grade(skill) + (skill.active ? " ●" : ""), 18);
  const Rect plus{r.Right() - 48, r.Bottom() - 46, 44, 44};
  if (PcPanelPlusV135(plus, reading.Done() && !skill.canRead && growth.CanRequest(skill))) {
    growth.DevelopSkill(skill.id);
    return skill.id;
  }
  return UiHitAreaV158(r) ? skill.id : 0;
}

// Where there are too many for one row, its last place leads to the next ones.
int SkillsPage::DrawSupports(const std::vector<const QzSkill*>& skills) {
  Text({408, 455, 466, 25}, LL("Támogató képességek", "Support skills"), 16);
  if (skills.empty())
    Text({408, 484, 466, 44},
         LL("Még nincs megtanult támogató képesség.", "No support skills have been learned yet."), 16);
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
  if (PagedButton({547, 563, 188, 42}, LL("Könyv / lélekkő", "Book / Soul Stone"),
                  selected && selected->canRead && growth.CanRequest(*selected)))
    return game.development->OpenReader207(SourceFor(*selected));
  if (PagedButton(
          {742, 563, 132, 42}, LL("Gyorspanel…", "Quick bar…"),
          selected && !game.offline && selected->level > 0 && QzQuickSlotPolicy::SkillPosition(id) > 0))
    binding.Begin(id);
}
