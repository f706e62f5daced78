/*
 * Draws the castable skills in their fixed places on the HUD and casts the one that is pressed.
 * The skill at index i belongs to the element box at index i, and Count bounds both lists for
 * drawing and for hit tests alike.
 */
#include "hud/skill_bar.h"

#include <algorithm>

#include "control/control.h"
#include "game/game.h"
#include "hud/element_boxes.h"
#include "hud/hud.h"
#include "session/skills_document.h"
#include "ui/clarity.h"
#include "ui/ui.h"

namespace {

constexpr float cooling = 0.42f;  // light of what can't be cast yet
constexpr LinearColor active{0.3f, 1, 0.4f};

// Rounded up, so that 1 ms still reads 1 s and 1001 ms reads 2 s; 0 s can't show while a skill
// waits.
std::string SecondsLeft(int64_t milliseconds) { return std::to_string((milliseconds + 999) / 1000) + " s"; }

}  // namespace

// Skills beyond the number of places are neither drawn nor found; without skill data there are
// none.
int SkillBar::Count() const {
  return game.skills ? std::min(static_cast<int>(game.skills->skills.size()), int(std::size(skillElements)))
                     : 0;
}

std::optional<int> SkillBar::SkillAt(Vec2 point) const {
  // Only the places in use are searched, so the index found is valid for the skills too.
  const std::optional<int> place = game.hud->FindAt(std::span(skillElements).first(size_t(Count())), point);
  return place ? std::optional(game.skills->skills[static_cast<size_t>(*place)].id) : std::nullopt;
}

void SkillBar::SkillHUD() const {
  for (int i = 0; i < Count(); ++i) {
    const QzSkill& skill = game.skills->skills[static_cast<size_t>(i)];
    const Rect r = game.hud->HudSkillRect(i);
    const HudTint tint = game.hud->PaintHud(skillElements[i], r);
    // Drawing belongs to the repaint pass, but the hit area is asked in every pass.
    if (gui::Repainting()) DrawSlot(skill, r);
    if (UiHitAreaV158(r)) return game.control->casting.Cast(skill.id);  // which replaces the skills
  }
}

void SkillBar::DrawSlot(const QzSkill& skill, const Rect& r) const {
  // The block confines the dimming to the picture; the grade, the active mark and the seconds stay
  // at full light. Alpha is left as it was.
  const bool waits = skill.remainingMs > 0;
  {
    const gui::Keep keep;
    if (waits)
      gui::color = {cooling * gui::color.r, cooling * gui::color.g, cooling * gui::color.b, gui::color.a};
    game.hud->skillLooks.DrawSkill(skill.id, skill.grade, r);
  }
  ReadableVitalText({r.x + 2, r.y - 14, r.width - 4, 22}, game.hud->skillLooks.Grade(skill), 14,
                    Anchor::UpperRight);
  if (skill.active) Round({r.Right() - 16, r.Bottom() - 16, 12, 12}, active);
  if (waits)
    ReadableVitalText({r.x + 4, r.Center().y - 14, r.width - 8, 28}, SecondsLeft(skill.remainingMs), 19);
}
