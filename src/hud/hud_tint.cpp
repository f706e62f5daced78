#include "hud/hud_tint.h"

#include <algorithm>

#include "ui/kit.h"
#include "ui/phone_layout.h"
#include "ui/ui.h"

namespace {

constexpr float leastWhileArranging = 0.25f;

// It opens a panel, and may do so over another one, too.
bool UsableShortcut(std::string_view element) {
  const UiKit& kit = UiKit::Now();
  return QzMobileOverhaulPolicy::Shortcut(element) &&
         QzMobileOverhaulPolicy::ShortcutPanel(kit.panels.panel) && !kit.questions.Loading() &&
         !kit.questions.QuestOverlayOpen() && !CanvasInputBlocked() && !PanelGestureBlocksClick();
}

}  // namespace

HudTint::HudTint(std::string_view element, float opacity, bool usable) {
  const bool arranging = UiKit::Now().panels.panel == "Elrendezés";
  gui::color.a *= arranging ? std::max(opacity, leastWhileArranging) : opacity;
  gui::enabled = usable && !arranging && opacity > 0 && !OverlayOwnsHud249() &&
                 (gui::enabled || UsableShortcut(element));
}
