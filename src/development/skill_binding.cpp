#include "development/skill_binding.h"

#include "development/development.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "session/skills_document.h"
#include "ui/ui.h"

namespace {
constexpr ListAndDetails at({282, 229, 742, 340}, 358, 14);
}

void SkillBinding::Begin(int skill) {
  on = true;
  skills = {};
  skills.chosen = skill;
  slot.Begin();
}

bool SkillBinding::End() { return std::exchange(on, false); }

void SkillBinding::LegacySkillJournalGUIV135() {
  SystemHeading(LL("Gyorspanel · válassz helyet", "Quick bar · choose a slot"),
                LL("Koppints egy képességre, majd a helyére.", "Tap a skill, then the slot that it gets."),
                "skillDevelopment");
  const std::vector<const QzSkill*> known = Skills();
  const auto chosen = skills.Draw(
      at.list, {.count = known.size(), .height = 50, .idOf = [&](size_t i) { return known[i]->id; }},
      {.known = false,
       .waiting =
           LL("A készségadatok még nem érkeztek meg. A lap a szerver válasza után automatikusan frissül.",
              "Waiting for the server's skill list. This window refreshes automatically.")},
      [&](size_t i, const Rect& row, bool isChosen) {
        DrawSkill(*known[i], row, isChosen);
        return UiHitAreaV158(row);
      });
  SystemSection(at.details);
  if (chosen) SkillQuickBindingGUI(*known[*chosen]);
  CharacterTabsGUI();
  SystemFooter(LL("Ami most a gyorshelyen van, lekerül róla. A módosítást a szerver igazolja vissza.",
                  "What the slot holds now is replaced. The server confirms the change."));
}

std::vector<const QzSkill*> SkillBinding::Skills() const {
  std::vector<const QzSkill*> found;
  if (game.skills)
    for (const QzSkill& skill : game.skills->skills)
      if (QzQuickSlotPolicy::SkillPosition(skill.id) > 0 && skill.level > 0) found.push_back(&skill);
  return found;
}

void SkillBinding::DrawSkill(const QzSkill& skill, const Rect& r, bool chosen) const {
  SystemSection(r, chosen);
  game.hud->skillLooks.JournalSkillIcon(skill, {r.x + 8, r.y + 4, 42, 42});
  Text({r.x + 62, r.y + 2, r.width - 130, r.height - 4}, game.development->ReaderName207(skill), 17);
  Text({r.Right() - 66, r.y, 56, r.height}, game.hud->skillLooks.Grade(skill), 17, Anchor::MiddleRight);
}

void SkillBinding::SkillQuickBindingGUI(const QzSkill& skill) {
  game.hud->skillLooks.JournalSkillIcon(skill, {674, 243, 52, 52});
  Text({738, 241, 270, 56}, game.development->ReaderName207(skill), 20);
  const QzQuickSlot content{.type = QuickSlotType::skill,
                            .skill = skill.id,
                            .position = QzQuickSlotPolicy::SkillPosition(skill.id)};
  if (const auto pressed = slot.Draw({674, 308});
      pressed && game.items->quickSlots.BindQuick(content, *pressed))
    End();
  if (PagedButton({674, 512, 330, 46}, LL("Vissza a készséghez", "Back to skill"), true)) End();
}
