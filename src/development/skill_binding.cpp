#include "development/skill_binding.h"

#include "development/character_parts.h"
#include "development/development.h"
#include "development/skill_answer.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "session/skills_document.h"
#include "ui/ui.h"

namespace {

constexpr Rect details{654, 229, 370, 340};
constexpr std::string_view pageNames[] = {"A", "B", "C", "D"};
constexpr int across = 4;  // slots

}  // namespace

void SkillBinding::Begin(int skill) {
  skillBindId = skill;
  skillBindPage = game.items->quickSlots.quickPage;
  list = {};
}

bool SkillBinding::End() { return std::exchange(skillBindId, 0) != 0; }

void SkillBinding::LegacySkillJournalGUIV135() {
  const QzSkill* skill = game.skills ? FindSkill(*game.skills, skillBindId) : nullptr;
  SystemHeading(LL("Gyorspanel · válassz helyet", "Quick bar · choose a slot"),
                LL("Koppints egy képességre, majd a helyére.", "Tap a skill, then the slot that it gets."),
                "skillDevelopment");
  DrawSkills();
  SystemSection(details);
  if (skill)
    SkillQuickBindingGUI(*skill);
  else
    Text({674, 250, 330, 200},
         LL("A készségadatok még nem érkeztek meg. A lap a szerver válasza után automatikusan frissül.",
            "Waiting for the server's skill list. This window refreshes automatically."),
         17, Anchor::UpperLeft);
  CharacterTabsGUI();
  SystemFooter(LL("Ami most a gyorshelyen van, lekerül róla. A módosítást a szerver igazolja vissza.",
                  "What the slot holds now is replaced. The server confirms the change."));
}

void SkillBinding::DrawSkills() {
  std::vector<const QzSkill*> skills;
  if (game.skills)
    for (const QzSkill& skill : game.skills->skills)
      if (QzQuickSlotPolicy::SkillPosition(skill.id) > 0 && skill.level > 0) skills.push_back(&skill);
  list.Draw({282, 229, 358, 340}, {.count = skills.size(), .height = 50}, [&](size_t i, const Rect& r) {
    const QzSkill& skill = *skills[i];
    SystemSection(r, skill.id == skillBindId);
    game.hud->skillLooks.JournalSkillIcon(skill, {r.x + 8, r.y + 4, 42, 42});
    Text({r.x + 62, r.y + 2, r.width - 130, r.height - 4}, game.development->ReaderName207(skill), 17);
    Text({r.Right() - 66, r.y, 56, r.height}, game.hud->skillLooks.Grade(skill), 17, Anchor::MiddleRight);
    if (UiHitAreaV158(r)) skillBindId = skill.id;
  });
}

void SkillBinding::SkillQuickBindingGUI(const QzSkill& skill) {
  QuickSlots& slots = game.items->quickSlots;
  slots.ReadQuick();
  game.hud->skillLooks.JournalSkillIcon(skill, {674, 243, 52, 52});
  Text({738, 241, 270, 56}, game.development->ReaderName207(skill), 20);
  for (int page = 0; page < QzQuickSlotPolicy::pages; ++page)
    if (SystemTab({674 + 84 * static_cast<float>(page), 308, 78, 44}, pageNames[page], page == skillBindPage))
      skillBindPage = page;
  const QzQuickSnapshot* told = slots.Told();
  const QzQuickSlot content{.type = QuickSlotType::skill,
                            .skill = skill.id,
                            .position = QzQuickSlotPolicy::SkillPosition(skill.id)};
  for (int place = 0; place < QzQuickSlotPolicy::places; ++place) {
    const Rect r{674 + 84 * static_cast<float>(place % across), 364 + 70 * static_cast<float>(place / across),
                 78, 62};
    const bool pressed = PagedButton(r, "", told && QzQuickSlotPolicy::Editable(*told));
    if (told) {
      const QzQuickSlot& slot = told->slots[size_t(skillBindPage * QzQuickSlotPolicy::places + place)];
      if (slot.type != 0) game.hud->quickBar.DrawContent(slot, {r.x + 28, r.y + 8, 46, 46});
    }
    Text({r.x + 8, r.y, 24, r.height}, std::to_string(place + 1), 18);
    if (pressed && slots.BindQuick(content, skillBindPage, place)) End();
  }
  if (PagedButton({674, 512, 330, 46}, LL("Vissza a készséghez", "Back to skill"), true)) End();
}
