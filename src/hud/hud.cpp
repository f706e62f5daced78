#include "hud/hud.h"

#include "control/control.h"
#include "core/game.h"
#include "engine/engine.h"
#include "hud/element_boxes.h"
#include "ui/canvas.h"

namespace {
constexpr float leastOpacity = 0.001f;  // of what can be touched
}

Hud::Hud(QzMorvGame& game)
    : Room(game),
      skillLooks(game),
      quickBar(game),
      buttons(game),
      attack(game),
      skillBar(game),
      vitals(game),
      experience(game) {}

// Where two meet, the first gets the press. The farming window also lies on top.
void Hud::DrawHud() {
  Control& control = *game.control;
  if (!gui::Repainting()) control.farmWindow.PcAutoFarmHUD();
  buttons.PcBottomBarGUI();
  control.autoAttack.AutoAttackGUI();
  control.pickup.AutoPickupGUI();
  buttons.ShortcutsGUI();
  attack.Draw();
  skillBar.SkillHUD();
  vitals.PaintVitals247();
  experience.ExperienceHUD();
  quickBar.QuickHUD();
  if (gui::Repainting()) control.farmWindow.PcAutoFarmHUD();
}

std::vector<PanelRow> Hud::Panels() { return {vitals.Sheet(), quickBar.Pages()}; }

Rect Hud::HudSkillRect(int index) const { return HudRect(Numbered("skill", index)); }
Rect Hud::QuickRect257(int index) const { return HudRect(Numbered("quick", index)); }

HudTint Hud::PaintHud(std::string_view element, const Rect& box) {
  if (gui::Repainting() && Shown(element)) elements.Add(element, box);
  return {element, layout.Opacity(element)};
}

bool Hud::Shown(std::string_view element) const { return layout.Opacity(element) > leastOpacity; }

std::optional<int> Hud::FindAt(std::string_view series, int count, Vec2 point) const {
  for (int i = 0; i < count; ++i)
    if (const std::string element = Numbered(series, i); Shown(element) && HudRect(element).Contains(point))
      return i;
  return {};
}

bool Hud::AttackHit(Vec2 point) const { return HudRect("attack").Contains(point); }

bool Hud::PcHudReserved(Vec2 point) const {
  return elements.At(point) || QzAndroidCanvas::Bottom(SafeCanvas()).Contains(point);
}
