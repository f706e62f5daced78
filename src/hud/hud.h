#pragma once
#include <optional>
#include <string_view>

#include "core/room.h"
#include "hud/attack_button.h"
#include "hud/experience.h"
#include "hud/hud_buttons.h"
#include "hud/hud_layout.h"
#include "hud/hud_tint.h"
#include "hud/quick_bar.h"
#include "hud/skill_bar.h"
#include "hud/skill_looks.h"
#include "hud/vitals.h"

// What the player sees over the world while playing.
//
// Whoever draws an element of it, such as "pickup", asks where:
//
//   const Rect r = game.hud->HudRect("pickup");
//   const HudTint tint = game.hud->PaintHud("pickup", r);
//   ...
class Hud : public Room {
 public:
  explicit Hud(QzMorvGame& game);

  void ReadPreferences() override { layout.Load(); }
  void ForgetWorld() override { skillLooks.ReleaseFreeformSkills(); }
  void DrawHud() override;
  std::vector<PanelRow> Panels() override;

  // On the canvas, inside the safe area, and as the player has arranged it. An element whose place depends on
  // others brings its own box.
  Rect HudRect(std::string_view element, const Rect& standardBox = {}) const {
    return layout.HudRect(element, standardBox);
  }
  Rect HudSkillRect(int index) const;  // 0..5
  Rect QuickRect257(int index) const;  // 0..7
  Rect PageAnchor254() const { return HudRect("quickpage"); }
  Rect MinimapBounds() const { return HudRect("minimap"); }

  // Until the tint goes, the element is drawn. Its box is kept from the world.
  HudTint PaintHud(std::string_view element, const Rect& box);

  bool Shown(std::string_view element) const;  // the player hasn't faded it out, so it can be touched
  // Which of a series of elements, such as "quick", can be touched there.
  std::optional<int> FindAt(std::string_view series, int count, Vec2 point) const;
  bool AttackHit(Vec2 point) const;
  std::optional<int> SkillAt(Vec2 point) const { return skillBar.SkillAt(point); }
  bool PcHudReserved(Vec2 point) const;  // something of the HUD lies there, so the world gets no tap

  SkillLooks skillLooks;  // names, grades and icons

  QuickBar quickBar;

 private:
  HudLayout layout;
  ShownElements elements;
  HudButtons buttons;
  AttackButton attack;
  SkillBar skillBar;
  Vitals vitals;
  Experience experience;
};
